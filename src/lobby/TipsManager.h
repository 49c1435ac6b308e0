#pragma once
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "foundation/VantikBehaviour.h"

namespace Ordova {
inline namespace UI {

// The bubble that explains something, below or above what it is about. A touch anywhere closes it. Sits on
// the `Tips` of a layout's `tip`:
//
//     mTips = TipsManager::Of(View);
class TipsManager : public VantikBehaviour {
public:
    Engine::Ref<Engine::Widget> Bubble;
    Engine::Ref<Engine::Icon> Pointer;
    Engine::Ref<Engine::Text> Words;
    double SideEdge = 32; // the bubble stays so far from the sides; canvas units

    template <class Layout>
    static Engine::Ref<TipsManager> Of(const Layout &view) {
        return view.Tips->Object().template Add<TipsManager>([&view](TipsManager &tips) {
            tips.Bubble = view.Tip;
            tips.Words = view.Tip;
            tips.Pointer = view.TipPointer;
        });
    }
    void ShowTip(const Engine::Widget &about, const std::string &text); // asked twice for the same: closes it
    void CloseAll() { gameObject().SetActive(false); }
    bool IsOpen() const { return gameObject().Active(); }
    void OnCreate() override;

private:
    Engine::Ref<const Engine::Widget> mAbout;
};

} // namespace UI
} // namespace Ordova
