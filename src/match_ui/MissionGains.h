#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {
class WebApiConnection;
inline namespace UI {

// On the result screen: how far the match brought today's missions. Shown only if it did.
class MissionGains : public VantikBehaviour {
public:
    Engine::Ref<Engine::Widget> Lines; // where they go; the object that this sits on holds a heading, too

    void Show(WebApiConnection &connection); // once the backend has booked the match
};

} // namespace UI
} // namespace Ordova
