#pragma once
#include "foundation/ui/PanelOwner.h"
#include "protocol/PlayerDetailData.h"
#include "protocol/ResponseCode.h"
#include "social/WornItems.h"
#include "views/Fact.h"
#include "views/FriendDetail.h"

namespace Ordova {
inline namespace UI {

// What others may know of a player, in the popup about him: who he is, what he wears, how he played.
class DetailedPlayerInfo : public VantikBehaviour {
public:
    Views::FriendDetail View;
    Engine::Ref<PanelOwner> Owner;
    Engine::Event<> OnPlayerDetailReceived; // he is known: the popup can open

    // Asks the backend, by either id. Nothing of the last player is shown any more.
    void InitData(const std::string &userId, const std::string &shortId);
    void Forget(); // the popup has closed: what is still under way comes too late
    const OrdovaService::PlayerDetailData &PlayerData() const { return mPlayerData; }

    void OnCreate() override;

private:
    using Statistics = std::vector<std::pair<std::string, std::string>>;
    void ResponseGetPlayerDetails(const OrdovaService::PlayerDetailData &player);
    void SayWhyNot(OrdovaService::ResponseCode why);
    void GetStatistics(const std::string &userId, const std::string &shortId);
    void ShowStatistics(const Statistics &statistics);

    OrdovaService::PlayerDetailData mPlayerData;
    WornItems mEquipment;
    std::vector<Views::Fact> mStatistics;
    int mAsked = 0; // answers to earlier questions aren't heard
};

} // namespace UI
} // namespace Ordova
