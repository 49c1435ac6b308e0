#include "backend/contracts/MatchRequest.h"
#include "backend/contracts/UserData.h"
#include "server/Duels.h"
#include "server/Matches.h"
#include "server/Subjects.h"
#include "server/World.h"
#include <algorithm>
#include <set>

// Finds opponents: other people who search at the same time, and after a while the computer.
namespace OrdovaServer {
using namespace OrdovaService;
using Ordova::Bet;
using Ordova::GameType;
using std::chrono::seconds;

constexpr seconds LongestSearch(8), LongestFirstSearch(3), LongestPause(5); // games ask each second

namespace {
struct Search {
    int Flag = 0;
    DateTime Began, LastAsked;
    std::string MatchId; // once somebody was found
};
struct Queue { // who searches, by user id
    std::map<std::string, Search> Searches;
    std::set<std::string> Left; // who left; one of their questions may still be on its way
};
} // namespace

static GameType GameOf(int flag) {
    return GameType(flag & 15);
}
static Bet BetOf(int flag) {
    return Bet(flag >> 4 & 15);
}

// Who is being led to his first ranked match meets the computer soon.
static seconds PatienceOf(const UserData &user) {
    const bool isLed = int(user.TutorialState) & int(TutorialState::Module2);
    return isLed ? LongestFirstSearch : LongestSearch;
}

static bool MayPlay(Account &player, int flag) {
    if (!IsKnown(GameOf(flag), BetOf(flag))) return false;
    if (BetOf(flag) != Bet::Ranked) return true;
    return std::ranges::any_of(player.User.UserTournamentProgressList, [&](const auto &progress) {
        return progress.GameType == GameOf(flag) && progress.CurrentRoundIndex;
    });
}

std::string AgreeOnMatch(Visit &visit, const LivePairing &pairing) {
    const std::string id = RandomGuid();
    LiveMatch &match = visit.Of<LiveMatch>(id);
    static_cast<LivePairing &>(match) = pairing;
    match.Password = RandomText(32);
    match.Agreed = visit.Now();
    return id;
}

static std::string Pair(Visit &visit, const std::string &first, const std::string &second, int flag) {
    const Bet bet = BetOf(flag);
    return AgreeOnMatch(
        visit, {first, second, GameOf(flag),
                bet == Bet::Ranked ? Ordova::MatchType::Tournament : Ordova::MatchType::Normal, bet});
}

MatchResponse TellOfMatch(Visit &visit, const std::string &matchId, const std::string &userId) {
    const LiveMatch &match = visit.Of<LiveMatch>(matchId);
    const std::string &opponent = match.Player1 == userId ? match.Player2 : match.Player1;
    MatchResponse answer;
    answer.ServerAddress = "127.0.0.1";
    answer.TcpPort = visit.TheWorld().LivePort;
    answer.ServerPassword = match.Password;
    answer.Bet = match.Bet;
    answer.MatchType = match.MatchType;
    answer.GameType = match.GameType;
    answer.Opponent = std::make_shared<UserData>(AsOthersSee(visit.PlayerById(opponent)));
    answer.Status = ResponseCode::Success;
    answer.MatchId = matchId;
    return answer;
}

static Reply<MatchResponse> Register(Visit &visit, const MatchRequest &request) {
    Account &player = visit.Player();
    const std::string &userId = player.User.UserId;
    EndInviteOf(visit, userId);
    auto &[searches, left] = visit.TheWorld().Memory<Queue>();
    if (request.Cancelled) {
        searches.erase(userId);
        left.insert(userId);
        return ResponseCode::MatchCancelled;
    }
    if (request.FirstTime) left.erase(userId);
    if (left.contains(userId)) return ResponseCode::MatchCancelled;
    if (!MayPlay(player, request.MatchFlag)) return ResponseCode::NotAllowed;
    if (player.User.EnergyCount < 1) return ResponseCode::InsufficientEnergy;

    std::erase_if(searches,
                  [&](const auto &search) { return search.second.LastAsked < visit.Now() - LongestPause; });
    Search &own = searches[userId];
    if (own.Flag != request.MatchFlag || own.Began == DateTime())
        own = {request.MatchFlag, visit.Now(), {}, {}};
    own.LastAsked = visit.Now();

    if (own.MatchId.empty() && visit.TheWorld().LivePort)
        for (auto &[otherId, other] : searches)
            if (otherId != userId && other.Flag == own.Flag && other.MatchId.empty()) {
                own.MatchId = other.MatchId = Pair(visit, otherId, userId, own.Flag);
                break;
            }
    if (!own.MatchId.empty()) {
        const std::string match = own.MatchId;
        searches.erase(userId);
        --player.User.EnergyCount;
        visit.Mine<ComputerMatches>().LastPairing = match;
        return TellOfMatch(visit, match, userId);
    }
    if (visit.Now() - own.Began < PatienceOf(player.User)) return ResponseCode::MatchNotFound;

    searches.erase(userId);
    --player.User.EnergyCount;
    visit.Mine<ComputerMatches>().Add(GameOf(request.MatchFlag), BetOf(request.MatchFlag), visit.Now());
    MatchResponse computer;
    computer.GameType = GameOf(request.MatchFlag);
    computer.Bet = BetOf(request.MatchFlag);
    computer.MatchId = RandomGuid();
    computer.Status = ResponseCode::Timeout;
    return {computer, ResponseCode::Timeout};
}

// The opponent of a live match never came, or left: the player goes on against the computer.
static Nothing OpponentTimedOut(Visit &visit, const std::string &) {
    ComputerMatches &matches = visit.Mine<ComputerMatches>();
    const std::string match = std::exchange(matches.LastPairing, "");
    if (match.empty() || visit.Of<LiveMatch>(match).Result) throw Refused{ResponseCode::NotAllowed};
    matches.Add({}, Bet::Casual, visit.Now());
    return {};
}

// The game server itself sees who leaves.
static std::string ReportDisconnect(Visit &, const DisconnectRequest &) {
    return {};
}

void OpenMatchmaking(Answers &answers) {
    answers.On(Calls::RegisterMatch, &Register);
    answers.On(Calls::OpponentTimedOut, &OpponentTimedOut);
    answers.On(Calls::ReportDisconnect, &ReportDisconnect);
}

} // namespace OrdovaServer
