#pragma once
#include "foundation/ui/VantikPanel.h"
#include "views/Minigames.h"

namespace Ordova {
inline namespace UI {
class TipsManager;

// The way to hi-lo and to the lucky spin. Each has a tip that tells the player his chances.
class MinigamesPanel : public VantikPanel {
public:
    Views::Minigames View;

    void OnCreate() override;
    void HidePanel() override;
    void OnHide() override;

private:
    void Offer(Engine::Button &card, Engine::Button &info, Ordova::PanelType game,
               std::function<std::string()> tip);

    Engine::Ref<TipsManager> mTips;
};

} // namespace UI
} // namespace Ordova
