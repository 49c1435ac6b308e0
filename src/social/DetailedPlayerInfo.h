#pragma once
#include "backend/contracts/PlayerDetailData.h"
#include "foundation/ui/PanelOwner.h"
#include "views/FriendDetail.h"

namespace Ordova {
inline namespace UI {

// What others may know of a player, in the popup about him.
class DetailedPlayerInfo : public VantikBehaviour {
public:
    Views::FriendDetail View;
    Engine::Ref<PanelOwner> Owner;
    Engine::Event<> OnPlayerDetailReceived;

    void InitData(const std::string &userId, const std::string &shortId); // either; asks the backend
    void Forget();                                                        // what is under way comes too late
    const OrdovaService::PlayerDetailData &PlayerData() const { return mPlayerData; }

    void OnCreate() override;

private:
    void Show();
    OrdovaService::PlayerDetailData mPlayerData;
    int mAsked = 0;
};

} // namespace UI
} // namespace Ordova
