#include "match/states/PoolStates.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "match/rules/NineBallRules.h"

namespace Ordova {
inline namespace UI {

namespace {
// Text keys by foul code: about this device's player, and about the other one.
struct FoulKeys {
    const char *You, *He;
};
constexpr FoulKeys EightBallFouls[] = {
    {"", ""},
    {"ID_SnookerYouHitWrong", "ID_HeHitWrong"},
    {"ID_YouNeedToHit", "ID_HeHitWrong"},
    {"ID_CueNotStrike", "ID_CueNotStrike"},
    {"ID_YouPottedCueBall", "ID_HePottedCueBall"},
    {"ID_YouDroppedBall", "ID_HeDroppedBall"},
    {"ID_NoHitRail", "ID_NoHitRail"},
    {"ID_NoHitRailBreak", "ID_NoHitRailBreak"},
    {"ID_YouFaulBreak", "ID_HeFaulBreak"},
    {"ID_BreakEightballPocketed", "ID_BreakEightballPocketed"},
};
constexpr FoulKeys NineBallFouls[] = {
    {"", ""},
    {"ID_CueNotStrike", "ID_CueNotStrike"},
    {"ID_NoHitRailBreak", "ID_NoHitRailBreak"},
    {"ID_NoHitRail", "ID_NoHitRail"},
    {"ID_YouPottedCueBall", "ID_HePottedCueBall"},
    {"ID_YouDroppedBall", "ID_HeDroppedBall"},
    {"ID_YouHitWrongBallFirst", "ID_HeHitWrongBallFirst"},
};
} // namespace

int PoolState::NextStateAfterRunout() {
    return IsEightBall() && IsBreak() ? BreakReposition : FaulReposition;
}

std::string PoolState::NextPlayerGetsByClock() const {
    return IsEightBall() && IsBreak() ? WhoBreaks(!Players().IsItMyTurn()) : NextPlayerGets();
}

void PoolState::MarkBallToHit() {
    if (auto *nineBall = dynamic_cast<NineBallRules *>(&Rules())) nineBall->StartLowestIndicator();
}

void PoolBreakRepositionState::Prepare() {
    constexpr double seconds = 7;
    const bool mine = Players().IsItMyTurn();
    Screen().DropWaitingMessages(); // who breaks says whose turn it is
    Screen().SetInfoMessage(WhoBreaks(mine), Screen().GetGoodLuckMessage(), seconds);
    if (Players().IsSomebodyHereToPlay() && IsEightBall()) Screen().PlayYouAreBreaking();
    MarkBallToHit();
    if (mine ? !mMatch.IsNewUser() : !mMatch.IsOpponentNewUser()) {
        mMatch.StartEightballBreakReposition();
        return;
    }
    mMatch.ResetTable();
    States().ChangeState(Break);
    mMatch.ChangeTargetToWhiteBall();
}

void PoolBreakState::Prepare() {
    Rules().ResetTable();
    Rules().SetBreakShot(true);
}

int PoolGameplayState::NextState() {
    constexpr double seconds = 2;
    using enum OrdovaNetwork::EightBallFoul;
    if (Rules().IsGameOver()) return Gameover;
    if (!Rules().IsFaul()) return Gameplay;

    const auto foul = OrdovaNetwork::EightBallFoul(Rules().GetFoulType());
    if (!IsEightBall() || (foul != BREAK_FAUL && foul != BREAK_EIGHTBALL_POCKETED)) {
        Say(FoulText(), NextPlayerGets(), seconds, Tone::Foul);
        return FaulReposition;
    }
    Say(FoulText(), WhoBreaks(!Players().IsItMyTurn()), seconds, Tone::Foul);
    mMatch.ResetTable();
    return BreakReposition;
}

std::string PoolGameplayState::FoulText() const {
    const int foul = Rules().GetFoulType();
    const FoulKeys keys = IsEightBall() ? EightBallFouls[foul] : NineBallFouls[foul];
    if (!SpeaksToPlayer()) return YouOrHe(keys.You, keys.He);
    return FormatText(Localization::Localize(keys.You),
                      Players().ThisPlayer()->GetBallTypeSingularString(true));
}

void PoolFaulRepositionState::Prepare() {
    mMatch.StartEightballFreeReposition();
    MarkBallToHit();
}

void PoolGuiUpdateState::Prepare() {
    if (IsEightBall())
        Screen().InitEightballScoreboard();
    else
        Screen().InitNineBallScoreboard();
}

} // namespace UI
} // namespace Ordova
