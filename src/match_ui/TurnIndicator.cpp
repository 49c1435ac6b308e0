#include "match_ui/TurnIndicator.h"
#include "engine/ui/Bar.h"
#include "match/V2PlayerInfo.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "match_ui/V2CenterMessage.h"
#include "views/Looks.h"
#include <utility>

namespace Ordova {
inline namespace UI {

void TurnIndicator::Initialize(IngameUIManager &interface) {
    mInterface = interface;
    mPlayer = Object().Find<V2PlayerInfo>();
    mPlayer->TurnTimer.OnTick.Add(Engine::Ref<Engine::Component>(this), [this](int wholeSeconds) {
        if (mInterface->GameManager->GamePlayerManager->IsSomebodyHereToPlay())
            mInterface->CenterMessage->SetSecondsLeft(wholeSeconds + 1);
    });
}

void TurnIndicator::TurnStart(bool playSound) {
    if (std::exchange(mNewTurn, false) && playSound) mInterface->PlaySound(SoundType::TurnPass, true);
    if (mHalf.Half) mHalf.Half->On = true;
}
void TurnIndicator::TurnEnd() {
    mNewTurn = true;
    if (mHalf.Half) mHalf.Half->On = false;
}

void TurnIndicator::TurnAboutToEnd(bool panic) {
    if (panic == std::exchange(mPanic, panic)) return;
    if (!panic) mInterface->CenterMessage->SetSecondsLeft({});
    if (!mHalf.Half) return;
    mHalf.Half->SetLook(Looks::Late, panic);
    mHalf.Clock->SetLook(Looks::Hurry, panic);
}

void TurnIndicator::OnFrame() {
    if (!mHalf.Clock) return;
    mHalf.Clock->Value = mPlayer->TurnTimer.Fill();
    mHalf.Clock->Object().SetActive(mHalf.Half->On);
    mHalf.Line->Alpha = mHalf.Half->On ? 1 : 0.6;
}

} // namespace UI
} // namespace Ordova
