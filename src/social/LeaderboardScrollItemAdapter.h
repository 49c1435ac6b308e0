#pragma once
#include "foundation/ui/VantikScrollAdapter.h"
#include "protocol/LeagueData.h"
#include "views/Standing.h"

namespace Ordova {
inline namespace UI {

// The players of a ranking, each with his place, where he comes from and what he is ranked by. The player's
// own row is lit; while it is out of sight, a copy of it stays in the place that the screen has for it. So
// does his standing far below the last row.
class LeaderboardScrollItemAdapter : public VantikScrollAdapterOf<Views::Standing> {
public:
    using Player = OrdovaService::LeagueUserData;
    enum class Value { Elo, SeasonRank };

    Engine::Ref<Engine::Widget> OwnRowPlace;

    // own: where the player stands, also if his row isn't among them. With trends, unless it is a ranking
    // among friends.
    void ShowItems(std::vector<Player> players, const std::optional<Player> &own, Value value,
                   bool hasTrends);
    void OnFrame() override;

protected:
    void OnRowMade(const Views::Standing &) override {}
    void UpdateViewsHolder(const Views::Standing &row, int index) override;

private:
    void Fill(const Views::Standing &row, const Player &player) const;
    void ShowTrend(const Views::Standing &row, const Player &player) const;
    std::string ValueOf(const Player &player) const;
    const std::string &OwnId() const;

    std::vector<Player> mPlayers;
    Value mValue = Value::Elo;
    bool mHasTrends = false;
    int mOwnIndex = -1; // his row isn't among them
    bool mIsRanked = false;
    std::optional<Views::Standing> mOwnRow;
};

} // namespace UI
} // namespace Ordova
