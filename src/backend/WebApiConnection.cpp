#include "backend/WebApiConnection.h"
#include "backend/ServerAtHome.h"
#include "backend/contracts/UserData.h"
#include "engine/storage/PreferenceStore.h"
#include "foundation/Localization.h"

namespace Ordova {

void WebApiConnection::OnCreate() {
    World().Provide(Config);
    Object().Add<ServerAtHome>();
    Object().Add<RequestPipeline>();
    auto &store = World().Get<Engine::PreferenceStore>();
    SettingsManager = std::make_unique<Ordova::SettingsManager>(store);
    PopupQueueManager = std::make_unique<Ordova::PopupQueueManager>(store);
}

void WebApiConnection::OnDestroy() {
    World().Withdraw(Config);
}

void WebApiConnection::OnLaterFrame(std::function<void()> action) {
    Start([action]() -> Engine::Routine {
        co_await Engine::NextFrame();
        action();
    });
}

void WebApiConnection::SendPlayerState(PlayerState state) {
    PlayerData->PlayerState = std::max(PlayerData->PlayerState, state);
}

std::shared_ptr<OrdovaService::UserData> WebApiConnection::GetRandomAIOpponent(bool) {
    OrdovaService::UserItemData cue;
    cue.ItemData.Name = cue.ItemData.ImageName = "Hardwood";
    cue.ItemData.Description = "ID_Hardwood";
    cue.ItemData.Power = cue.ItemData.Spin = 50;
    cue.ItemData.Helper = 40;
    cue.ItemData.ItemType.ShopItemType = OrdovaService::ShopItemType::Periodic;
    cue.Amount = 1;
    cue.Equipped = true;

    AIOpponentUser = std::make_shared<OrdovaService::UserData>();
    AIOpponentUser->Name = AIOpponentUser->DisplayName = Localization::Localize("ID_AI_Player_Name");
    AIOpponentUser->Elo = 1000;
    AIOpponentUser->XP = 1; // no beginner, who doesn't place the cue ball for his break
    AIOpponentUser->UserItems.push_back(std::move(cue));
    return AIOpponentUser;
}

} // namespace Ordova
