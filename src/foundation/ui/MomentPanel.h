#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "foundation/ui/PopupPanel.h"
#include "foundation/ui/RemotePictures.h"
#include "foundation/ui/UIAnimation.h"

namespace Ordova {
inline namespace UI {

// Base of the popups that show what the player has won or reached: alone in the dark, before rays that turn.
// Their layouts are a `moment` with a `sight`, or name these parts as those do.
template <class Layout>
class MomentPanel : public PopupPanel<Layout> {
public:
    void OnCreate() override {
        const Layout &view = this->View;
        mPictures = this->gameObject().template Add<RemotePictures>();
        this->DefaultHighlightedButton = view.Continue;
        this->BeginsSelected = true;
        view.Continue->Clicked.Add(this, &VantikPanel::OnCloseButtonClicked);
        UIAnimation::TurnSlowly(view.Rays->Object());
    }

protected:
    Engine::Ref<RemotePictures> mPictures; // of what is shown
};

} // namespace UI
} // namespace Ordova
