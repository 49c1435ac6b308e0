#include "lobby/GameModeRulesInfoPanel.h"
#include "engine/ui/Toggle.h"
#include "views/Looks.h"
#include "views/RulePoint.h"

namespace Ordova {
inline namespace UI {

void GameModeRulesInfoPanel::OnCreate() {
    DefaultHighlightedButton = View.Close;
    View.Close->Clicked.Add(this, &GameModeRulesInfoPanel::OnCloseButtonClicked);
    const Engine::Ref<Engine::Component> self = this;
    const auto turnTo = [this](int page) {
        mOwner->PlaySound(SoundType::ButtonClick, true);
        ShowPage(page);
    };
    View.Left->Clicked.Add(self, [this, turnTo] { turnTo(mPage - 1); });
    View.Right->Clicked.Add(self, [this, turnTo] { turnTo(mPage + 1); });
    int page = 0;
    for (Engine::SceneObject *dot : View.Pages->Object().Children())
        dot->Find<Engine::Toggle>()->Changed.Add(self, [turnTo, page = page++](bool) { turnTo(page); });
}

void GameModeRulesInfoPanel::SetShowOption(GameType type) {
    mRules = &RulesText::Of(type);
    View.Title->SetKey(mRules->Title);
    View.Balls->Balls = mRules->Balls;
    View.Balls->Count = int(mRules->Balls.size());
    View.Paging->Object().SetActive(mRules->Pages.size() > 1);
    ShowPage(0);
}

void GameModeRulesInfoPanel::ShowPage(int page) {
    mPage = page;
    View.Left->Object().SetActive(page > 0);
    View.Right->Object().SetActive(page + 1 < int(mRules->Pages.size()));
    int i = 0;
    for (Engine::SceneObject *dot : View.Pages->Object().Children())
        dot->Find<Engine::Widget>()->On = i++ == page;

    View.Colours->Object().SetActive(false);
    for (const auto &written : std::exchange(mWritten, {}))
        if (written) written->Destroy();
    Write(View.First->Object(), mRules->Pages[size_t(page)].Left);
    Write(View.Second->Object(), mRules->Pages[size_t(page)].Right);
}

void GameModeRulesInfoPanel::Write(Engine::SceneObject &column,
                                   const std::vector<RulesText::Section> &sections) {
    for (const RulesText::Section &section : sections) {
        auto &heading = column.Child("Heading").Add<Engine::Text>();
        heading.SetLook(Looks::Chapter);
        if (*section.Heading) { // else the list of the other column goes on
            heading.SetKey(section.Heading);
            mNumber = 0;
        }
        mWritten.push_back(heading.Object());
        for (const char *rule : section.Rules) {
            const Views::RulePoint point(column);
            point.Number->SetText(std::to_string(++mNumber));
            point.Text->SetKey(rule);
            mWritten.push_back(point.Root->Object());
        }
        if (!section.HasColourValues) continue;
        View.Colours->Object().SetParent(column, Engine::SceneObject::Keep::LocalPlace); // now the last
        View.Colours->Object().SetActive(true);
    }
}

} // namespace UI
} // namespace Ordova
