#pragma once
#include "foundation/BackendTypes.h"
#include "foundation/MatchKinds.h"
#include "protocol/MatchRequest.h"
#include "server/Visit.h"
#include "server/live/LiveHouse.h"

// Matches that the server agreed to, and what they bring.
namespace OrdovaServer {

// Whether such matches exist: games send both as numbers.
inline bool IsKnown(Ordova::GameType gameType, Ordova::Bet bet) {
    return gameType >= Ordova::GameType::EightBall && gameType <= Ordova::GameType::SixRedSnooker &&
           bet >= Ordova::Bet::Casual && bet <= Ordova::Bet::Ranked;
}
using OrdovaNetwork::V2GameOverData;

// One player's match, as every subject sees it that has to do with matches. Answers::Fill<MatchOutcome> is
// called for each player once the match is booked: add to what it brings, count a mission, give a trophy.
struct MatchOutcome {
    Ordova::GameType GameType = Ordova::GameType::EightBall;
    Ordova::Bet Bet = Ordova::Bet::Casual;
    bool AgainstComputer = false; // also when it posed as a person
    bool ForNothing = false;      // he chose the computer himself: nothing that it brings is given
    bool Won = false;
    bool PlayedToTheEnd = false;  // or left alone
    bool IsTooShort = false;      // nobody can have played it: it brings nothing, though a defeat may cost
    bool IsChampion = false;      // won the last round of an arena
    std::optional<int> TierIndex; // the arena of which it was a round
    double OpponentElo = 0;
    std::chrono::seconds Length{0};

    double EloGain = 0;          // below 0: lost
    int XPGain = 0, XPBoost = 0; // the boost, in percent, is in the gain
    struct Reward {
        std::string Reason; // text key
        int Amount = 0;
        Ordova::PriceType Currency = Ordova::PriceType::Chip;
    };
    std::vector<Reward> Rewards;
    std::string DivisionEntered; // its name, when the player rose into it
};

// A match between two people, from the moment that they were paired. The game server lets these two play, and
// books the result.
struct LiveMatch : LivePairing {
    static constexpr const char *Kind = "LiveMatch"; // owner: the match id

    std::string Password;
    DateTime Agreed;
    int Energy = 0;                       // that each of them has paid
    std::string PaidBackTo;               // it never began: who came has his energy again
    std::vector<std::string> PlayedOn;    // against the computer, for the energy that they had paid
    std::optional<V2GameOverData> Result; // once it is booked; Win is Player1's
    static void List(Engine::RecordFields &fields);
};
// Lets two players meet at the game server, and takes energy from each. Answers with the match's id.
std::string AgreeOnMatch(Visit &visit, const LivePairing &pairing, int energy = 0);
// The match never began. Once, and only to who came for it.
void GiveEnergyBack(Visit &visit, const std::string &matchId, const std::string &whoCame);
// The server ended before these matches did: nobody has paid for them.
void GiveEnergyBackAfterEnd(World &world);
// Settles a match, once: later calls answer with what was booked first.
V2GameOverData BookLiveMatch(Visit &visit, const std::string &matchId, const LiveVerdict &verdict);
// Somebody goes on to something else: a live match that he hasn't left yet ends at once, as if he had left it
// by the menu, and nobody waits for him any more. Call it before anything else: it may throw First.
void LeaveLiveMatch(Visit &visit, const std::string &userId);
// What a player's game gets to know of a match that he was paired for.
OrdovaService::MatchResponse TellOfMatch(Visit &visit, const std::string &matchId, const std::string &userId);

// Matches against the computer that the server offered, because nobody else came, and that aren't reported
// yet.
struct ComputerMatches {
    static constexpr const char *Kind = "ComputerMatches"; // owner: the player

    struct Offer {
        std::optional<Ordova::GameType> GameType; // none: any
        Ordova::Bet Bet = Ordova::Bet::Casual;
        DateTime Made;
        static void List(Engine::RecordFields &fields);
    };
    struct Booked {
        DateTime GameStartTime; // by the player's clock: tells his matches apart
        V2GameOverData Result;
        static void List(Engine::RecordFields &fields);
    };
    std::vector<Offer> Offers;
    std::vector<Booked> Results; // the newest
    std::string LastPairing;     // a live match, in which the computer may take an absent opponent's place
    static void List(Engine::RecordFields &fields);

    void Add(std::optional<Ordova::GameType> gameType, Ordova::Bet bet, DateTime now);
};

// Wins that bring something extra: the first and the third of a day, the seventh of a week.
struct WinQuests {
    static constexpr const char *Kind = "WinQuests"; // owner: the player

    int Day = 0, Week = 0; // that the numbers are of, counted from 1970 in the player's time
    int WinsOfDay = 0, WinsOfWeek = 0;
    int DayBefore = 0, WeekBefore = 0; // that go on if only a clock was ahead
    int WinsOfDayBefore = 0, WinsOfWeekBefore = 0;
    static void List(Engine::RecordFields &fields);
};

// How often somebody played, for his statistics.
struct MatchCounts {
    static constexpr const char *Kind = "MatchCounts"; // owner: the player

    struct Count {
        Ordova::GameType GameType = Ordova::GameType::EightBall;
        Ordova::Bet Bet = Ordova::Bet::Casual;
        int Played = 0, Won = 0;
        int64_t Seconds = 0;
        static void List(Engine::RecordFields &fields);
    };
    struct Wins { // one after the other
        int Now = 0, Longest = 0;
        static void List(Engine::RecordFields &fields);
    };
    std::vector<Count> Counts;
    std::vector<Wins> Streaks; // by GameType; the last one counts all
    static void List(Engine::RecordFields &fields);

    Count &Of(Ordova::GameType gameType, Ordova::Bet bet);
    void AddToStreaks(Ordova::GameType gameType, bool won);
    int LongestStreak(Ordova::GameType gameType) const;
};

} // namespace OrdovaServer
