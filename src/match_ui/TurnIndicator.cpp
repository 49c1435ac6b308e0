#include "match_ui/TurnIndicator.h"
#include "engine/core/World.h"
#include "engine/ui/Bar.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "match/V2PlayerInfo.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "views/Looks.h"
#include <utility>

namespace Ordova {
inline namespace UI {

void TurnIndicator::Initialize(IngameUIManager &interface) {
    mInterface = interface;
    mPlayer = Object().Find<V2PlayerInfo>();
    mPlayer->TurnTimer.OnTick.Add(this, &TurnIndicator::OnTick);
}

void TurnIndicator::ShowOn(const BoardHalf &half) {
    mHalf = half;
    mHalf.Half->On = false;
}

void TurnIndicator::TurnStart(bool playSound) {
    if (std::exchange(mNewTurn, false) && playSound) mInterface->PlaySound(SoundType::TurnPass, true);
    if (!mHalf.Half) return;
    mHalf.Half->On = true;
    SayWhoseTurn();
}
void TurnIndicator::TurnEnd() {
    mNewTurn = true;
    if (mHalf.Half) mHalf.Half->On = false;
}

void TurnIndicator::TurnAboutToEnd(bool panic) {
    if (panic == std::exchange(mPanic, panic) || !mHalf.Half) return;
    mHalf.Half->SetLook(Looks::Late, panic);
    mHalf.Clock->SetLook(Looks::Hurry, panic);
    mHalf.Turn->SetLook(Looks::Alert, panic);
    if (!panic) SayWhoseTurn();
}

void TurnIndicator::SayWhoseTurn() {
    const bool isLeft = mPlayer->PlayerSide == V2PlayerInfo::PlayerSideType::LeftPlayer;
    mSecondsLeft = -1;
    mHalf.TurnText->SetKey(!mInterface->GameManager->IsHotseat ? "ID_YourTurn"
                           : isLeft                            ? "ID_Player1Turn"
                                                               : "ID_Player2Turn");
}

void TurnIndicator::OnTick(int secondsLeft) {
    if (!mHalf.Half || secondsLeft == std::exchange(mSecondsLeft, secondsLeft)) return;
    mHalf.TurnText->SetText(FormatText(Localization::Localize("ID_SecondsLeft"), secondsLeft, "\n"));
    if (secondsLeft % 2 == 0) mBeat = 0;
}

Engine::Widget *TurnIndicator::Box() const {
    return mHalf.Turn && mHalf.Turn->Object().Active() ? mHalf.Turn.Get() : nullptr;
}

std::string TurnIndicator::Says() const {
    return Box() && mHalf.Half->On && !mIsCovered ? mHalf.TurnText->Shown() : "";
}

void TurnIndicator::OnFrame() {
    if (!mHalf.Clock) return;
    mHalf.Clock->Value = mPlayer->TurnTimer.Fill();
    mHalf.Clock->Object().SetActive(mHalf.Half->On);
    mHalf.Line->Alpha = mHalf.Half->On ? 1 : 0.6;
    MoveBox();
}

void TurnIndicator::MoveBox() {
    constexpr double seconds = 0.2;                              // to come and to go
    constexpr double beatOut = 0.2, beatBack = 0.33, size = 0.1; // a beat's seconds, and how much it grows
    const bool isLeft = mPlayer->PlayerSide == V2PlayerInfo::PlayerSideType::LeftPlayer;
    const bool speaks = mHalf.Half->On && (isLeft || mInterface->GameManager->IsHotseat);
    mShown = Engine::MoveTowards(mShown, speaks, World().FrameTime() / seconds);
    mBeat += World().FrameTime();
    const double beat = mBeat < beatOut ? mBeat / beatOut : 1 - (mBeat - beatOut) / beatBack;
    mHalf.Turn->Object().SetActive(mShown > 0);
    mHalf.Turn->Alpha = mIsCovered ? 0 : mShown;
    mHalf.Turn->Object().Transform.LocalScale =
        Engine::Vector3(0.8 + 0.2 * mShown + (mPanic ? size * Engine::Clamp01(beat) : 0));
}

} // namespace UI
} // namespace Ordova
