#pragma once
#include "engine/ui/Image.h"
#include "foundation/VantikBehaviour.h"

namespace Ordova {
inline namespace UI {

// Shows another picture while a control is selected or the pointer is on it. Sits on the control's object.
// For colours use the forms of its look instead ("button:over").
class ButtonAnimationHelper : public VantikBehaviour {
public:
    Engine::Ref<Engine::Image> TargetImage; // none: the first one on the control or inside it
    Engine::PicturePtr HighlightedSprite;
    bool DisableTargetImageOnNormalState = false;

    void OnCreate() override;
    void OnDisable() override;

protected:
    virtual void UpdateState(); // after every change of the two
    bool mIsSelected = false, mIsHighlighted = false;

private:
    void Set(bool &flag, bool value);
    Engine::PicturePtr mNormalSprite;
};

} // namespace UI
} // namespace Ordova
