#include "economy/IngameRechargeManager.h"
#include "backend/WebApiConnection.h"
#include "backend/contracts/UserData.h"
#include "match/V2VantikGameManager.h"

namespace Ordova {
inline namespace UI {

void IngameRechargeManager::OnCreate() {
    mGameManager = Object().Find<V2VantikGameManager>();
    mGameManager->ShotPlayed.Add(this, &IngameRechargeManager::SpendItemCharges);
}

void IngameRechargeManager::SpendItemCharges() {
    if (!mGameManager->IsVersusAI || !mGameManager->WebConnection->IsAIOpponentFromDatabase) return;
    for (auto &item : mGameManager->GamePlayerManager->ThisPlayer()->VantikUserData->UserItems) {
        const bool charged = item.ItemData.ItemType.ShopItemType == OrdovaService::ShopItemType::Charged;
        if (!item.Equipped || !charged || item.Amount < 1) continue;
        --item.Amount;
        ++mSpentItemCharges[item.ItemData.ItemId];
    }
}

} // namespace UI
} // namespace Ordova
