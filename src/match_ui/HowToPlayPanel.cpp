#include "match_ui/HowToPlayPanel.h"
#include "match_ui/IngameUIManager.h"
#include "views/Rule.h"
#include "views/Looks.h"

namespace Ordova {
inline namespace UI {
namespace {

struct Section {
    const char *Heading;
    std::vector<const char *> Rules;
    bool HasColourValues = false; // of snooker
};
struct Page {
    const char *Title;
    std::vector<Section> Left, Right;
};

const Page &PageOf(GameType discipline) {
    static const Page eightBall{
        "ID_EightBallRulesTitle",
        {{"ID_HowToPlay",
          {"ID_EightBallHowToPlayRule1", "ID_EightBallHowToPlayRule2", "ID_EightBallHowToPlayRule3",
           "ID_EightBallHowToPlayRule4"}},
         {"ID_YouLoseIfYou", {"ID_EightBallFoulsRule6", "ID_EightBallFoulsRule7", "ID_EightBallFoulsRule8"}}},
        {{"ID_Fouls",
          {"ID_EightBallFoulsRule1", "ID_EightBallFoulsRule2", "ID_EightBallFoulsRule3",
           "ID_EightBallFoulsRule4", "ID_EightBallFoulsRule5"}}}};
    static const Page nineBall{"ID_NineBallRulesTitle",
                               {{"ID_HowToPlay",
                                 {"ID_NineBallHowToPlayRule1", "ID_NineBallHowToPlayRule2",
                                  "ID_NineBallHowToPlayRule3", "ID_NineBallHowToPlayRule4"}}},
                               {{"ID_Fouls",
                                 {"ID_NineBallFoulsRule1", "ID_NineBallFoulsRule2", "ID_NineBallFoulsRule3",
                                  "ID_NineBallFoulsRule4"}}}};
    static const Page snooker{
        "ID_SnookerRulesTitle",
        {{"ID_SnookerRulesPhase1",
          {"ID_SnookerHowToPlayRule1", "ID_SnookerHowToPlayRule2", "ID_SnookerHowToPlayRule3",
           "ID_SnookerHowToPlayRule4", "ID_SnookerHowToPlayRule5", "ID_SnookerSkipTurnRule"}}},
        {{"ID_SnookerRulesPhase2", {"ID_SnookerHowToPlayRule6", "ID_SnookerHowToPlayRule7"}, true},
         {"ID_Fouls",
          {"ID_SnookerFoulsRule1", "ID_SnookerFoulsRule2", "ID_SnookerFoulsRule3", "ID_SnookerFoulsRule4",
           "ID_SnookerFoulsRule5", "ID_SnookerFoulsRule6"}}}};
    static const Page sixRed{"ID_SixRedSnookerRulesTitle", snooker.Left, snooker.Right};
    static const Page carom{
        "ID_CaromRulesTitle",
        {{"ID_HowToPlay", {"ID_CaromHowToPlayRule1", "ID_CaromHowToPlayRule2", "ID_CaromHowToPlayRule3"}}},
        {{"ID_Fouls", {"ID_CaromFoulsRule1", "ID_CaromFoulsRule2", "ID_CaromFoulsRule3"}}}};
    static const Page threeCushion{
        "ID_CushionRulesTitle",
        {{"ID_HowToPlay",
          {"ID_CushionHowToPlayRule1", "ID_CushionHowToPlayRule2", "ID_CushionHowToPlayRule3",
           "ID_CushionHowToPlayRule4", "ID_CushionHowToPlayRule5"}}},
        {{"ID_Fouls",
          {"ID_CushionFoulsRule1", "ID_CushionFoulsRule2", "ID_CushionFoulsRule3", "ID_CushionFoulsRule4"}}}};
    switch (discipline) {
    case GameType::NineBall: return nineBall;
    case GameType::Snooker: return snooker;
    case GameType::SixRedSnooker: return sixRed;
    case GameType::Carom: return carom;
    case GameType::ThreeCushion: return threeCushion;
    default: return eightBall;
    }
}

void Write(Engine::SceneObject &column, const std::vector<Section> &sections, Engine::SceneObject &values) {
    for (const Section &section : sections) {
        auto &heading = column.Child("Heading").Add<Engine::Text>();
        heading.SetLook(Looks::Chapter);
        heading.SetKey(section.Heading);
        for (const char *rule : section.Rules) Views::Rule(column).Text->SetKey(rule);
        if (section.HasColourValues) {
            values.SetParent(column, Engine::SceneObject::Keep::LocalPlace);
            values.SetActive(true);
        }
    }
}

} // namespace

const char *HowToPlayPanel::GoalOf(GameType discipline) {
    return PageOf(discipline).Left.front().Rules.front();
}

void HowToPlayPanel::SetUp(IngameUIManager &interface, GameType discipline) {
    Initialize(interface);
    const Page &page = PageOf(discipline);
    View.Title->SetKey(page.Title);
    Write(View.Left->Object(), page.Left, View.Values->Object());
    Write(View.Right->Object(), page.Right, View.Values->Object());
    View.Close->Clicked.Add(Engine::Ref<Engine::Component>(this), [this, &interface] {
        interface.PlaySound(SoundType::ButtonClick, true);
        HidePanel();
    });
}

} // namespace UI
} // namespace Ordova
