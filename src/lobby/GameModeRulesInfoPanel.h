#pragma once
#include "foundation/MatchKinds.h"
#include "foundation/RulesText.h"
#include "foundation/ui/PopupPanel.h"
#include "views/Rules.h"

namespace Ordova {
inline namespace UI {

// The rules of a discipline, on one page or two.
class GameModeRulesInfoPanel : public PopupPanel<Views::Rules> {
public:
    void OnCreate() override;
    void SetShowOption(GameType type); // before it opens
    void ShowSample() override { SetShowOption(GameType::Snooker); }

private:
    void ShowPage(int page);
    void Write(Engine::SceneObject &column, const std::vector<RulesText::Section> &sections);

    const RulesText *mRules = nullptr;
    int mPage = 0;
    int mNumber = 0; // of the rule written last
    std::vector<Engine::Ref<Engine::SceneObject>> mWritten;
};

} // namespace UI
} // namespace Ordova
