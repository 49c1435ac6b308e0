#pragma once
#include "foundation/VantikBehaviour.h"
#include "views/ChestTest.h"

namespace Ordova {

// Shows how a chest is opened, as often as it is asked.
class ChestAnimationTest : public VantikBehaviour {
public:
    Views::ChestTest View;

    void OnIdleClicked(); // a closed one
    void OnPlayClicked();

    void OnCreate() override;
};

} // namespace Ordova
