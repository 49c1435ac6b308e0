#pragma once
#include "engine/input/Input.h"

namespace Engine {
class World;
}
namespace Ordova {

// The keys of the developer's tools. None while somebody writes into a text field.
class Hotkeys {
public:
    explicit Hotkeys(const Engine::World &world);

    bool Pressed(Engine::Key key) const { return mInput && mInput->Pressed(key); }
    bool Held(Engine::Key key) const { return mInput && mInput->Held(key); }
    bool Pressed(char sign) const { return Pressed(Engine::KeyOf(sign)); } // 'Z'
    bool Held(char sign) const { return Held(Engine::KeyOf(sign)); }
    template <class K>
    double Axis(K back, K forth) const { // -1, 0 or 1
        return Held(forth) - Held(back);
    }

private:
    const Engine::Input *mInput;
};

} // namespace Ordova
