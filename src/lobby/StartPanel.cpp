#include "lobby/StartPanel.h"
#include "engine/ui/Tween.h"
#include "foundation/Localization.h"
#include "lobby/TableBackdrop.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {

static constexpr double CurtainSeconds = 0.3;

struct StartPanel::Discipline {
    GameType Type;
    Engine::Ref<Engine::Toggle> Views::Start::*Card;
    const char *Name, *Pitch;
};
const std::vector<StartPanel::Discipline> &StartPanel::Disciplines() {
    using V = Views::Start;
    static const std::vector<Discipline> all = {
        {GameType::EightBall, &V::EightBall, "ID_8Ball", "ID_EightBallHowToPlayRule1"},
        {GameType::NineBall, &V::NineBall, "ID_9Ball", "ID_NineBallHowToPlayRule1"},
        {GameType::Snooker, &V::Snooker, "ID_Snooker", "ID_SnookerHowToPlayRule1"},
        {GameType::SixRedSnooker, &V::SixRed, "ID_SixRedSnooker", "ID_SnookerHowToPlayRule1"},
        {GameType::Carom, &V::Carom, "ID_Carom", "ID_CaromHowToPlayRule1"},
        {GameType::ThreeCushion, &V::ThreeCushion, "ID_3cushion", "ID_CushionHowToPlayRule1"},
    };
    return all;
}

void StartPanel::OnCreate() {
    auto choose = [this](Engine::Toggle &card, const Engine::Ref<Engine::Widget> &group, bool isChosen,
                         auto take) {
        card.Group = group;
        card.SetOn(isChosen);
        card.Changed.Add(Engine::Ref<Engine::Component>(this), [this, take](bool on) {
            if (!on) return;
            take();
            mOwner->PlaySound(SoundType::MenuClick, true);
            Refresh();
        });
    };
    for (const Discipline &one : Disciplines())
        choose(*(View.*one.Card), View.Games, one.Type == sChoice.Discipline,
               [type = one.Type] { sChoice.Discipline = type; });
    const std::pair<Engine::Ref<Engine::Toggle>, MatchType> ways[] = {{View.Practice, MatchType::Practice},
                                                                      {View.Hotseat, MatchType::Hotseat},
                                                                      {View.Computer, MatchType::VersusAI}};
    for (auto &[card, kind] : ways)
        choose(*card, View.Ways, kind == sChoice.Kind, [kind = kind] { sChoice.Kind = kind; });

    auto step = [this](int by) {
        return [this, by] {
            sChoice.Level = std::clamp(sChoice.Level + by, 0, MatchChoice::Levels - 1);
            mOwner->PlaySound(SoundType::MenuClick, true);
            Refresh();
        };
    };
    DefaultHighlightedButton = View.Play;
    Engine::Tween::Run(
        *this, CurtainSeconds, [this](double t) { View.Curtain->Alpha = 1 - t; }, // after a match it was shut
        [this] { View.Curtain->Object().SetActive(false); });
    const Engine::Ref<Engine::Component> self = this;
    View.Easier->Clicked.Add(self, step(-1));
    View.Harder->Clicked.Add(self, step(1));
    View.Settings->Clicked.Add(self, [this] {
        mOwner->PlaySound(SoundType::ButtonClick, true);
        mOwner->GoToPanel(Ordova::PanelType::SettingsPanel);
    });
    View.Play->Clicked.Add(self, [this] {
        mOwner->PlaySound(SoundType::ButtonClick, true);
        Chosen(sChoice);
    });
}

void StartPanel::Refresh() {
    static constexpr const char *levels[MatchChoice::Levels] = {"ID_Rookie",  "ID_Bronze", "ID_Silver",
                                                                "ID_Diamond", "ID_Master", "ID_Legend"};
    const auto &all = Disciplines();
    const auto chosen =
        std::find_if(all.begin(), all.end(), [](auto &one) { return one.Type == sChoice.Discipline; });
    View.Name->SetText(Localization::Localize(chosen->Name));
    View.Pitch->SetText(Localization::Localize(chosen->Pitch));
    View.LevelName->SetText(Localization::Localize(levels[sChoice.Level]));
    View.Strength->Value = (sChoice.Level + 1.) / MatchChoice::Levels;
    View.Level->Object().SetActive(sChoice.Kind == MatchType::VersusAI);
    View.Easier->Interactable = sChoice.Level > 0;
    View.Harder->Interactable = sChoice.Level < MatchChoice::Levels - 1;
    if (Backdrop) Backdrop->Show(sChoice.Discipline);
}

} // namespace UI
} // namespace Ordova
