#include "foundation/FormatText.h"
#include "protocol/PlayerDetailData.h"
#include "protocol/UserData.h"
#include "server/Matches.h"
#include "server/Subjects.h"
#include "server/World.h"
#include <algorithm>

// What players may know of each other.
namespace OrdovaServer {
using namespace OrdovaService;
using Ordova::GameType;

// The computer's players, who pose as people, make up the same figures.
static PlayerStatistics StatisticsOf(const MatchCounts &counts, GameType gameType) {
    int played = 0, won = 0;
    int64_t seconds = 0;
    for (const auto &count : counts.Counts)
        if (gameType == PlayerStatisticsRequest::EveryGameType || count.GameType == gameType) {
            played += count.Played;
            won += count.Won;
            seconds += count.Seconds;
        }
    return {gameType,
            {{"ID_WinRatio", Ordova::FormatText("{0:n2} %", played ? 100. * won / played : 0.)},
             {"ID_MatchesWon", std::to_string(won)},
             {"ID_MatchesPlayed", std::to_string(played)},
             {"ID_TotalPlayTime", std::to_string(seconds / 3600) + " h"}}};
}

static std::string Whom(Visit &visit, const std::string &userId, const std::string &shortId) {
    const std::string found = userId.empty() ? visit.FindUserId(shortId) : userId;
    if (!visit.Exists(found)) throw Refused{ResponseCode::UserNotFound};
    return found;
}

// Of one discipline; or the figures over all of them, followed by each.
static PlayerStatisticsResponse GetPlayerStatistics(Visit &visit, const PlayerStatisticsRequest &request) {
    const MatchCounts &counts = visit.Of<MatchCounts>(Whom(visit, request.UserId, request.ShortId));
    const GameType all = PlayerStatisticsRequest::EveryGameType, wanted = request.GameType.value_or(all);
    if (wanted != all) return {{StatisticsOf(counts, wanted)}};
    PlayerStatisticsResponse answer;
    for (const GameType type : {all, GameType::EightBall, GameType::NineBall, GameType::Snooker,
                                GameType::SixRedSnooker, GameType::Carom, GameType::ThreeCushion}) {
        PlayerStatistics &figures = answer.PlayerStatistics.emplace_back(StatisticsOf(counts, type));
        figures.StatsData.emplace_back("ID_WinningStreak", std::to_string(counts.LongestStreak(type)));
    }
    return answer;
}

static PlayerDetailData GetPlayerDetails(Visit &visit, const GetPlayerDetailsRequest &request) {
    const UserData user = AsOthersSee(visit.PlayerById(Whom(visit, request.UserId, request.ShortId)));
    PlayerDetailData details;
    details.UserId = user.UserId;
    details.Name = user.Name;
    details.DisplayName = user.DisplayName;
    details.ImageUrl = user.ImageUrl;
    details.Level = user.GetLevel();
    details.Elo = user.Elo;
    if (user.DivisionData) details.DivisionName = user.DivisionData->DivisionName;
    details.Location = user.Location;
    details.IsFlagShown = user.FlagShown;
    if (request.IncludeEquippedItems) details.EquippedItems = user.UserItems;
    return details;
}

void OpenPlayers(Answers &answers) {
    answers.On(Calls::GetPlayerDetails, &GetPlayerDetails);
    answers.On(Calls::GetPlayerStatistics, &GetPlayerStatistics);
}

} // namespace OrdovaServer
