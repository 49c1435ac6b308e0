/*
 * Holds the rules of the disciplines as fixed tables of text keys and hands out the one for a
 * GameType. All tables are built at the first call of Of and live until the program ends, so
 * callers may keep the reference. Within a page the first list of sections is the left column and
 * the second the right one. Goal() takes the very first rule of the first left section, so each
 * table needs one there that tells the aim.
 */
#include "foundation/RulesText.h"

namespace Ordova {

static std::vector<std::string> Reds(size_t count) {
    return std::vector<std::string>(count, "red");
}

const RulesText &RulesText::Of(GameType discipline) {
    // One page: the left column holds two sections, how to play and how to lose, the right one the
    // fouls. Rules 6 to 8 of the fouls stand under losing.
    static const RulesText eightBall{
        "ID_EightBallRulesTitle",
        {"8"},
        {{{{"ID_HowToPlay",
            {"ID_EightBallHowToPlayRule1", "ID_EightBallHowToPlayRule2", "ID_EightBallHowToPlayRule3",
             "ID_EightBallHowToPlayRule4"}},
           {"ID_YouLoseIfYou",
            {"ID_EightBallFoulsRule6", "ID_EightBallFoulsRule7", "ID_EightBallFoulsRule8"}}},
          {{"ID_Fouls",
            {"ID_EightBallFoulsRule1", "ID_EightBallFoulsRule2", "ID_EightBallFoulsRule3",
             "ID_EightBallFoulsRule4", "ID_EightBallFoulsRule5"}}}}}};
    static const RulesText nineBall{"ID_NineBallRulesTitle",
                                    {"9"},
                                    {{{{"ID_HowToPlay",
                                        {"ID_NineBallHowToPlayRule1", "ID_NineBallHowToPlayRule2",
                                         "ID_NineBallHowToPlayRule3", "ID_NineBallHowToPlayRule4"}}},
                                      {{"ID_Fouls",
                                        {"ID_NineBallFoulsRule1", "ID_NineBallFoulsRule2",
                                         "ID_NineBallFoulsRule3", "ID_NineBallFoulsRule4"}}}}}};
    // Two pages, one for the phases and one for the fouls. The true after phase 2 sets
    // HasColourValues.
    static const RulesText snooker{
        "ID_SnookerRulesTitle",
        Reds(15),
        {{{{"ID_SnookerRulesPhase1",
            {"ID_SnookerHowToPlayRule1", "ID_SnookerHowToPlayRule2", "ID_SnookerHowToPlayRule3",
             "ID_SnookerHowToPlayRule4", "ID_SnookerHowToPlayRule5", "ID_SnookerSkipTurnRule"}}},
          {{"ID_SnookerRulesPhase2", {"ID_SnookerHowToPlayRule6", "ID_SnookerHowToPlayRule7"}, true}}},
         {{{"ID_Fouls", {"ID_SnookerFoulsRule1", "ID_SnookerFoulsRule2", "ID_SnookerFoulsRule3"}}},
          {{"", {"ID_SnookerFoulsRule4", "ID_SnookerFoulsRule5", "ID_SnookerFoulsRule6"}}}}}};
    // Copies the pages of snooker, so it must come after it; title and number of reds differ.
    static const RulesText sixRed{"ID_SixRedSnookerRulesTitle", Reds(6), snooker.Pages};
    static const RulesText carom{
        "ID_CaromRulesTitle",
        {"white", "yellow", "red"},
        {{{{"ID_HowToPlay", {"ID_CaromHowToPlayRule1", "ID_CaromHowToPlayRule2", "ID_CaromHowToPlayRule3"}}},
          {{"ID_Fouls", {"ID_CaromFoulsRule1", "ID_CaromFoulsRule2", "ID_CaromFoulsRule3"}}}}}};
    static const RulesText threeCushion{
        "ID_CushionRulesTitle",
        {"white", "yellow", "red"},
        {{{{"ID_HowToPlay",
            {"ID_CushionHowToPlayRule1", "ID_CushionHowToPlayRule2", "ID_CushionHowToPlayRule3",
             "ID_CushionHowToPlayRule4", "ID_CushionHowToPlayRule5"}}},
          {{"ID_Fouls",
            {"ID_CushionFoulsRule1", "ID_CushionFoulsRule2", "ID_CushionFoulsRule3",
             "ID_CushionFoulsRule4"}}}}}};
    switch (discipline) {
    // Leaves the switch for the return below, which also serves a number outside the enum.
    case GameType::EightBall: break;
    case GameType::NineBall: return nineBall;
    case GameType::Snooker: return snooker;
    case GameType::SixRedSnooker: return sixRed;
    case GameType::Carom: return carom;
    case GameType::ThreeCushion: return threeCushion;
    }
    return eightBall;
}

} // namespace Ordova
