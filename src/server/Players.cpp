#include "backend/contracts/PlayerDetailData.h"
#include "server/Matches.h"
#include "server/Subjects.h"
#include "server/World.h"

// What players may know of each other.
namespace OrdovaServer {
using namespace OrdovaService;
using Ordova::GameType;

static PlayerStatistics StatisticsOf(const MatchCounts &counts, GameType gameType) {
    int played = 0, won = 0;
    int64_t seconds = 0;
    for (const auto &count : counts.Counts)
        if (count.GameType == gameType) {
            played += count.Played;
            won += count.Won;
            seconds += count.Seconds;
        }
    char ratio[16];
    std::snprintf(ratio, sizeof ratio, "%.2f %%", played ? 100. * won / played : 0.);
    return {gameType,
            {{"ID_WinRatio", ratio},
             {"ID_MatchesWon", std::to_string(won)},
             {"ID_MatchesPlayed", std::to_string(played)},
             {"ID_TotalPlayTime", std::to_string(seconds / 3600) + " h"}}};
}

static PlayerStatisticsResponse GetPlayerStatistics(Visit &visit, const PlayerStatisticsRequest &request) {
    const std::string userId = request.UserId.empty() ? visit.FindUserId(request.ShortId) : request.UserId;
    if (!visit.Exists(userId)) throw Refused{ResponseCode::UserNotFound};
    const MatchCounts &counts = visit.Of<MatchCounts>(userId);
    PlayerStatisticsResponse answer;
    const GameType wanted = request.GameType.value_or(PlayerStatisticsRequest::EveryGameType);
    for (int type = 0; type < int(PlayerStatisticsRequest::EveryGameType); ++type)
        if (wanted == GameType(type) || wanted == PlayerStatisticsRequest::EveryGameType)
            answer.PlayerStatistics.push_back(StatisticsOf(counts, GameType(type)));
    return answer;
}

void OpenPlayers(Answers &answers) {
    answers.On(Calls::GetPlayerStatistics, &GetPlayerStatistics);
}

} // namespace OrdovaServer
