/*
 * Pairs players who search for the same game and bet, and offers the computer to those who have
 * waited too long. Games ask again and again through Register, which keeps one Search per player
 * in memory; a pair becomes a LiveMatch record, and both players' ComputerMatches remember its id.
 * One player of a pair is told at once, the other at his next question. Energy is taken when a
 * match is agreed on or the computer is offered, and the remaining functions give it back or carry
 * it over when a live match fails.
 */
#include "protocol/MatchRequest.h"
#include "protocol/UserData.h"
#include "server/Duels.h"
#include "server/Matches.h"
#include "server/Subjects.h"
#include "server/World.h"
#include "server/live/GameServer.h"
#include <algorithm>
#include <set>

// Finds opponents: other people who search at the same time, and after a while the computer.
namespace OrdovaServer {
using namespace OrdovaService;
using Ordova::Bet;
using Ordova::GameType;
using std::chrono::seconds;

constexpr seconds LongestSearch(8), LongestFirstSearch(3);
constexpr seconds LongestPause(5);  // games ask each second
constexpr seconds LongestDelay(60); // once somebody was found: he waits for so long

namespace {
// While neither MatchId nor Told is set, the search is open. MatchId without Told means that an
// opponent was found but this player hasn't heard of him. An offer of the computer sets Told
// alone.
struct Search {
    int Flag = 0;
    double Elo = 0;
    DateTime Began{}, LastAsked{};
    std::string MatchId{}; // once somebody was found
    std::optional<Reply<MatchResponse>> Told{};

    bool IsOver() const { return Told || !MatchId.empty(); }
};
using Searches = std::map<std::string, Search>; // by user id
struct Queue { // an answer may still be on its way to those whose search is over
    Searches Searching;
    std::set<std::string> Left; // who left; one of their questions may still be on its way
};
} // namespace

// The lowest four bits of a flag are the game, the next four the bet: 33 is game 1 with bet 2.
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

// The flag comes from the game as a bare number, so it is checked before anything relies on it. A
// ranked match also needs tournament progress in that very game, with a CurrentRoundIndex.
static bool MayPlay(Account &player, int flag) {
    if (!IsKnown(GameOf(flag), BetOf(flag))) return false;
    if (BetOf(flag) != Bet::Ranked) return true;
    return std::ranges::any_of(player.User.UserTournamentProgressList, [&](const auto &progress) {
        return progress.GameType == GameOf(flag) && progress.CurrentRoundIndex;
    });
}

std::string AgreeOnMatch(Visit &visit, const LivePairing &pairing, int energy) {
    const std::string id = RandomGuid();
    LiveMatch &match = visit.Of<LiveMatch>(id);
    // Only the pairing part of the record is assigned; the fields of LiveMatch itself are set one
    // by one.
    static_cast<LivePairing &>(match) = pairing;
    match.Password = RandomText(32);
    match.Agreed = visit.Now();
    match.Energy = energy;
    for (const std::string &player : {match.Player1, match.Player2}) {
        int &left = visit.PlayerById(player).User.EnergyCount;
        left = std::max(left - energy, 0);
        // This id is how OpponentTimedOut, LeaveLiveMatch and ReportDisconnect find the match
        // again.
        visit.Of<ComputerMatches>(player).LastPairing = id;
    }
    return id;
}

void GiveEnergyBack(Visit &visit, const std::string &matchId, const std::string &whoCame) {
    LiveMatch &match = visit.Of<LiveMatch>(matchId);
    // Energy goes back to one player at most, and not to somebody who has already used it against
    // the computer.
    const bool isSettled = !match.PaidBackTo.empty() || std::ranges::count(match.PlayedOn, whoCame);
    if (!match.Energy || whoCame.empty() || isSettled) return;
    match.PaidBackTo = match.Gone = whoCame; // nobody plays it for less
    visit.PlayerById(whoCame).User.EnergyCount += match.Energy;
    visit.Push(whoCame, "OnUserDataChanged", Nothing()); // he may be at home already
}

void GiveEnergyBackAfterEnd(World &world) {
    // The ids are collected first, so that the query is done before the records change.
    std::vector<std::string> matches;
    for (Rows rows =
             world.Store.Sql.Run("SELECT owner FROM records WHERE kind = ? AND value ->> '$.Energy' > 0 "
                                 "AND value ->> '$.Result' IS NULL AND value ->> '$.PaidBackTo' = ''",
                                 LiveMatch::Kind);
         rows.Next();)
        matches.push_back(rows.Text(0));
    world.Do([&](Visit &visit) {
        for (const std::string &id : matches) {
            LiveMatch &match = visit.Of<LiveMatch>(id);
            // With Energy at 0 the query no longer finds the match, so another run gives nothing
            // twice.
            const int energy = std::exchange(match.Energy, 0); // they may still play it
            for (const std::string &userId : {match.Player1, match.Player2}) {
                if (std::ranges::count(match.PlayedOn, userId)) continue;
                Account &player = visit.PlayerById(userId); // whom time may have given enough since
                int &left = player.User.EnergyCount;
                // Fills up to the capacity but takes nothing away. With a capacity of 5 and 1 to
                // give, 4 becomes 5, 5 stays 5, and 7 stays 7.
                left = std::max(left, std::min(left + energy, player.EnergyCapacity()));
            }
        }
    });
}

static std::string Pair(Visit &visit, const std::string &first, const std::string &second, int flag) {
    const Bet bet = BetOf(flag);
    return AgreeOnMatch(visit,
                        {first, second, GameOf(flag),
                         bet == Bet::Ranked ? Ordova::MatchType::Tournament : Ordova::MatchType::Normal, bet},
                        1);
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

void LeaveLiveMatch(Visit &visit, const std::string &userId) {
    GameServer *const live = visit.TheWorld().Live;
    // Thrown before anything is changed here. The action that it carries makes the player leave
    // his seat at the game server.
    if (live && live->HasSeat(userId)) throw First{[live, userId] { live->Leave(userId); }};
    // A match that already has a result is left as it is.
    const auto leave = [&](const std::string &match) {
        if (!match.empty() && !visit.Of<LiveMatch>(match).Result) visit.Of<LiveMatch>(match).Gone = userId;
    };
    leave(visit.Of<ComputerMatches>(userId).LastPairing);
    Searches &searches = visit.TheWorld().Memory<Queue>().Searching;
    const auto own = searches.find(userId);
    // A search that is still open stays, and keeps the time at which it began.
    if (own == searches.end() || !own->second.IsOver()) return;
    leave(own->second.MatchId); // of which he may not have been told yet
    searches.erase(own);
}

// Times may lie ahead, of a clock that has been set back since.
static bool IsWithin(DateTime::duration length, DateTime time, DateTime now) {
    // The distance counts in both directions: a time 3 seconds ahead is as good as one 3 seconds
    // ago, but one that lies an hour ahead is out of range and doesn't keep a search alive.
    return std::chrono::abs(now - time) <= length;
}

// Of those who search for the same, and whose games are still there. The longer one of the two has waited,
// the less it matters how well they play.
static Searches::value_type *FindOpponent(Visit &visit, Searches &searches, const Search &own) {
    const MatchRules &rules = visit.TheWorld().Catalogue.MatchRules;
    const auto distance = [&own](const Search &other) { return std::abs(other.Elo - own.Elo); };
    Searches::value_type *nearest = nullptr;
    for (auto &search : searches) {
        const Search &other = search.second;
        if (&other == &own || other.Flag != own.Flag || other.IsOver()) continue;
        if (!visit.TheWorld().HasLine(search.first)) continue;
        // The earlier start of the two counts, so a newcomer can be matched at once with somebody
        // who has waited long. If the range were 100 and grew by 10 a second, 6 seconds of waiting
        // would allow a distance of 160.
        const std::chrono::duration<double> waited = visit.Now() - std::min(own.Began, other.Began);
        const double range = rules.OpponentRange + waited.count() * rules.OpponentRangeGrowth;
        // Only a strictly smaller distance replaces the nearest, so among equals the first by user
        // id is taken.
        if (distance(other) <= range && (!nearest || distance(other) < distance(nearest->second)))
            nearest = &search;
    }
    return nearest;
}

static Reply<MatchResponse> TellOfOpponent(Visit &visit, Search &own) {
    // The time in which the answer can be repeated starts anew when the player hears of the match.
    own.LastAsked = visit.Now();
    own.Told = TellOfMatch(visit, own.MatchId, visit.From().UserId);
    visit.IsAnswerKept = true;
    return *own.Told;
}

static Reply<MatchResponse> OfferComputer(Visit &visit, int flag) {
    visit.Mine<ComputerMatches>().Add(GameOf(flag), BetOf(flag), visit.Now());
    MatchResponse computer;
    computer.GameType = GameOf(flag);
    computer.Bet = BetOf(flag);
    computer.MatchId = RandomGuid();
    computer.Status = ResponseCode::Timeout;
    return {computer, ResponseCode::Timeout};
}

// Every question runs through the same steps: drop old searches, handle a cancellation, repeat or
// deliver an answer that is already settled, and only then search. Settled answers come before the
// checks of energy, because the match that they tell of has been paid for.
static Reply<MatchResponse> Register(Visit &visit, const MatchRequest &request) {
    const std::string &userId = visit.From().UserId;
    EndInviteOf(visit, userId);
    auto &[searches, left] = visit.TheWorld().Memory<Queue>();
    // This comes before the player's own search is looked up, so his own stale one goes as well.
    // An open search lasts 5 seconds without a question, a finished one 60.
    std::erase_if(searches, [&](const auto &search) {
        return !IsWithin(search.second.IsOver() ? LongestDelay : LongestPause, search.second.LastAsked,
                         visit.Now());
    });
    const auto known = searches.find(userId);
    const bool isOver =
        known != searches.end() && known->second.IsOver() && known->second.Flag == request.MatchFlag;
    if (request.Cancelled) {
        if (isOver) return ResponseCode::NotAllowed; // too late: his next question brings the match
        searches.erase(userId);
        // A question sent before the cancellation may arrive after it. It must not start a new
        // search, so the player is turned away until a request with FirstTime comes.
        left.insert(userId);
        return ResponseCode::MatchCancelled;
    }
    if (request.FirstTime) left.erase(userId);
    if (left.contains(userId)) return ResponseCode::MatchCancelled;
    // A repeated question gets the same answer, without a second match or a second payment.
    if (isOver && known->second.Told && !request.FirstTime) return *known->second.Told;
    if (isOver && !known->second.Told) return TellOfOpponent(visit, known->second);
    // This may erase the entry that known points to, so known must not be used from here on.
    if (request.FirstTime) LeaveLiveMatch(visit, userId);
    Account &player = visit.Player();
    if (!MayPlay(player, request.MatchFlag)) return ResponseCode::NotAllowed;
    if (player.User.EnergyCount < 1) return ResponseCode::InsufficientEnergy;

    Search &own = searches[userId];
    // Began at its default marks an entry that was made just now. A different flag starts the
    // search afresh, which also clears an old MatchId and Told.
    if (own.Flag != request.MatchFlag || own.Began == DateTime())
        own = {.Flag = request.MatchFlag, .Began = visit.Now()};
    own.Elo = player.User.Elo;
    own.LastAsked = visit.Now();
    // If the clock was set back, Began would lie ahead and the waiting time would be negative.
    own.Began = std::min(own.Began, visit.Now());

    if (visit.TheWorld().LivePort && visit.TheWorld().HasLine(userId))
        if (auto *other = FindOpponent(visit, searches, own)) {
            // Both searches get the id, which closes them to others. The opponent's Told stays
            // empty, so his next question delivers the match.
            own.MatchId = other->second.MatchId = Pair(visit, other->first, userId, own.Flag);
            return TellOfOpponent(visit, own);
        }
    if (visit.Now() - own.Began < PatienceOf(player.User)) return ResponseCode::MatchNotFound;
    // Pair takes the energy for a live match; for the computer it is taken here. Keeping the
    // answer in Told stops repeated questions from paying again.
    --player.User.EnergyCount;
    own.Told = OfferComputer(visit, own.Flag);
    return *own.Told;
}

// The opponent of a live match never came, or left: the player goes on against the computer, for the same
// energy.
static Nothing OpponentTimedOut(Visit &visit, const std::string &) {
    // Comes first because it may throw First, and LastPairing must still be there for it to mark
    // the match as left.
    LeaveLiveMatch(visit, visit.From().UserId);
    ComputerMatches &matches = visit.Mine<ComputerMatches>();
    // Emptied as it is read, so one pairing gives one match against the computer.
    const std::string match = std::exchange(matches.LastPairing, "");
    if (match.empty() || visit.Of<LiveMatch>(match).Result) throw Refused{ResponseCode::NotAllowed};
    // Who got his energy back pays again. For the other one, PlayedOn records that his payment is
    // used up, which keeps GiveEnergyBack from returning it.
    if (visit.Of<LiveMatch>(match).PaidBackTo == visit.From().UserId) {
        int &energy = visit.Player().User.EnergyCount;
        if (energy < 1) throw Refused{ResponseCode::InsufficientEnergy};
        --energy;
    } else
        visit.Of<LiveMatch>(match).PlayedOn.push_back(visit.From().UserId);
    matches.Add({}, Bet::Casual, visit.Now());
    return {};
}

// The game server waits for somebody whose line broke, until he says that he won't come back.
static std::string ReportDisconnect(Visit &visit, const DisconnectRequest &request) {
    // A report about an earlier match must not end the one that the player is in now.
    if (visit.Mine<ComputerMatches>().LastPairing == request.MatchId)
        LeaveLiveMatch(visit, visit.From().UserId);
    return {};
}

void OpenMatchmaking(Answers &answers) {
    answers.On(Calls::RegisterMatch, &Register);
    answers.On(Calls::OpponentTimedOut, &OpponentTimedOut);
    answers.On(Calls::ReportDisconnect, &ReportDisconnect);
}

} // namespace OrdovaServer
