#pragma once
#include "engine/core/World.h"
#include "foundation/VantikBehaviour.h"

namespace Ordova {

// A component of the object "WebConnection", there for the whole run: others find it as World().Get<T>().
template <class T>
class RootService : public VantikBehaviour {
public:
    void OnCreate() override { World().Provide(static_cast<T &>(*this)); }
    void OnDestroy() override { World().Withdraw(static_cast<T &>(*this)); }
};

} // namespace Ordova
