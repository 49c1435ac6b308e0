#pragma once
#include "match/Forward.h"
#include "player_ui/StatManager.h"
#include "views/PlayerCard.h"
#include "views/WornThing.h"

namespace OrdovaService {
struct PlayerStatistics;
}

namespace Ordova {
inline namespace UI {

// One player's card in the details of a match: who he is, what he plays with, and how he has played so far.
// The computer has a name only, unless it poses as a person; then his past is made up from his Elo.
class InGameDetailedPlayerInfo {
public:
    using Statistics = std::vector<std::pair<std::string, std::string>>; // text key and value

    InGameDetailedPlayerInfo(IngameUIManager &interface, Engine::SceneObject &parent);
    void UpdateData(const V2VantikPlayer &player);

    static Statistics GenerateRandomBotStats(double elo, int played);

private:
    void UpdateEquippedItems(const OrdovaService::UserData &user);
    void ShowItem(int kind);
    void OnAddFriendButtonClicked();
    void UpdateStatistics(const V2VantikPlayer &player);
    void ShowStatistics(const Statistics &statistics);

    IngameUIManager &mInterface;
    const V2VantikPlayer *mPlayer = nullptr; // whose card it is
    Views::PlayerCard mView;
    std::vector<Views::WornThing> mPlaces; // for equipment, one for each kind
    StatManager mPlayerStatManager;
    bool mPlayerStatsReceived = false;
};

} // namespace UI
} // namespace Ordova
