#pragma once
#include "foundation/ui/VantikPanel.h"
#include "home/PlayPanel.h"
#include "views/Solo.h"

namespace Ordova {
inline namespace UI {
class TipsManager;

// Ways to play that count for nothing: with a friend, two at this screen, against the computer, or alone.
class PracticePanel : public VantikPanel {
public:
    Views::Solo View;

    void OnCreate() override;
    void HidePanel() override;
    void OnHide() override;

private:
    void ShowChatMarker(); // a friend wrote
    void Offer(Engine::Button &card, Engine::Image &art, Engine::Button &info, const char *picture,
               const char *tip, const char *name, std::function<void()> go); // name: for the statistics
    void GoToPlayPanel(PlayPanel::PlayPanelType type);

    Engine::Ref<TipsManager> mTips;
};

} // namespace UI
} // namespace Ordova
