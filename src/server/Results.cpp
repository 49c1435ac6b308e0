#include "protocol/MatchResultRequest.h"
#include "protocol/PlayerDetailData.h"
#include "server/Levels.h"
#include "server/Matches.h"
#include "server/Subjects.h"
#include "server/World.h"
#include <algorithm>
#include <cmath>

// What a match brings to those who played it.
namespace OrdovaServer {
using namespace OrdovaService;
using Ordova::Bet;
using Ordova::GameResultType;

constexpr size_t OffersKept = 20, ResultsKept = 50;

// ---- What one player gains ----

static double EloGain(const MatchRules &rules, double own, double opponent, bool won) {
    const double expected = 1 / (1 + std::pow(10, (opponent - own) / 400));
    return std::round(rules.EloStake * ((won ? 1 : 0) - expected));
}

// A round won opens the next, and the last one the next arena; a round lost is the end of the road.
static void AdvanceOnRoad(Visit &visit, UserData &user, MatchOutcome &outcome) {
    const auto progress = std::ranges::find(user.UserTournamentProgressList, outcome.GameType,
                                            &UserTournamentProgressData::GameType);
    if (progress == user.UserTournamentProgressList.end() || !progress->CurrentTierIndex ||
        !progress->CurrentRoundIndex)
        return;
    const TournamentTierData *tier = visit.TheWorld().Catalogue.FindTier(*progress->CurrentTierIndex);
    const int round = *progress->CurrentRoundIndex;
    outcome.TierIndex = progress->CurrentTierIndex;
    if (!outcome.Won || !tier || round >= int(tier->Rounds.size())) return progress->RemoveProgress();

    const TournamentRoundData &won = tier->Rounds[size_t(round)];
    outcome.Rewards.push_back({"ID_Prize", won.RoundReward, won.RoundRewardPriceType});
    progress->CurrentRoundIndex = round + 1;
    if (round + 1 < int(tier->Rounds.size())) return;
    progress->RemoveProgress();
    outcome.IsChampion = true;
    progress->MaxAchievedTierIndex = std::max(progress->MaxAchievedTierIndex, tier->ViewIndex + 1);
}

static void CountWin(Visit &visit, Account &account, MatchOutcome &outcome) {
    UserData &user = account.User;
    const MatchRules &rules = visit.TheWorld().Catalogue.MatchRules;
    WinQuests &quests = visit.Of<WinQuests>(user.UserId);
    const int day = int(account.DayOf(visit.Now()).time_since_epoch().count());
    const int week = (day + 3) / 7; // the first day of 1970 was a Thursday, and weeks begin on Monday
    const auto enter = [](int now, int &period, int &wins, int &periodBefore, int &winsBefore) {
        if (period == now) return;
        std::swap(period, periodBefore);
        std::swap(wins, winsBefore);
        if (std::exchange(period, now) != now) wins = 0;
    };
    enter(day, quests.Day, quests.WinsOfDay, quests.DayBefore, quests.WinsOfDayBefore);
    enter(week, quests.Week, quests.WinsOfWeek, quests.WeekBefore, quests.WinsOfWeekBefore);
    quests.WinsOfDay += outcome.Won;
    quests.WinsOfWeek += outcome.Won;
    user.QuestProgress = {std::min(quests.WinsOfDay / 1.f, 1.f), std::min(quests.WinsOfDay / 3.f, 1.f),
                          std::min(quests.WinsOfWeek / 7.f, 1.f)};
    if (!outcome.Won) return;
    if (quests.WinsOfDay == 1)
        outcome.Rewards.push_back({"ID_FirstWinTodayDescription", rules.FirstWinOfDay});
    if (quests.WinsOfDay == 3)
        outcome.Rewards.push_back({"ID_ThirdWinTodayDescription", rules.ThirdWinOfDay});
    if (quests.WinsOfWeek == 7)
        outcome.Rewards.push_back({"ID_SevenWinWeeklyDescription", rules.SeventhWinOfWeek});
}

static void CountMatch(Visit &visit, UserData &user, const MatchOutcome &outcome) {
    if (outcome.IsTooShort && outcome.Won) return; // a defeat stays one, however soon he gave up
    MatchCounts &counts = visit.Of<MatchCounts>(user.UserId);
    counts.AddToStreaks(outcome.GameType, outcome.Won);
    auto &count = counts.Of(outcome.GameType, outcome.Bet);
    ++count.Played;
    count.Won += outcome.Won;
    count.Seconds += outcome.Length.count();
    user.MatchesWon += outcome.Won;
}

static void Book(Visit &visit, Account &account, MatchOutcome &outcome) {
    const MatchRules &rules = visit.TheWorld().Catalogue.MatchRules;
    UserData &user = account.User;
    outcome.IsTooShort |= outcome.Length < rules.ShortestWin;
    if (!outcome.IsTooShort) {
        outcome.XPGain = rules.XP(user.GetLevel(), outcome.Won);
        if (const UserItemData *booster = user.GetXpBooster()) outcome.XPBoost = booster->ItemData.XPBoost;
        outcome.XPGain += outcome.XPGain * outcome.XPBoost / 100;
    }
    if (outcome.Bet == Bet::Ranked && (!outcome.IsTooShort || !outcome.Won)) {
        outcome.EloGain = std::max(EloGain(rules, user.Elo, outcome.OpponentElo, outcome.Won), -user.Elo);
        AdvanceOnRoad(visit, user, outcome);
    } else if (outcome.Won && !outcome.IsTooShort)
        outcome.Rewards.push_back({"ID_Prize", rules.CasualPrize});

    if (!outcome.IsTooShort) CountWin(visit, account, outcome);
    visit.TheWorld().Answers.Complete(visit, account, outcome);
    CountMatch(visit, user, outcome);
    for (const auto &reward : outcome.Rewards) account.Gain(reward.Currency, reward.Amount);
    GainXP(visit, account, outcome.XPGain);
    outcome.DivisionEntered = GainElo(visit, account, outcome.EloGain);
}

static V2GameOverData Record(const Account &first, const MatchOutcome &gain) {
    V2GameOverData data;
    data.Win = gain.Won;
    data.P1Elo = first.User.Elo;
    data.P1Chips = first.User.Chips;
    data.P1XP = first.User.XP;
    data.P1EloDif = gain.EloGain;
    data.P1XpDif = gain.XPGain;
    data.P1XPBoost = gain.XPBoost;
    data.P1DivisionEnteredName = gain.DivisionEntered;
    data.P1WinProgress = first.User.QuestProgress;
    for (const auto &reward : gain.Rewards) {
        data.P1MatchRewards.emplace_back(reward.Reason, reward.Amount);
        if (reward.Currency == Ordova::PriceType::Chip) data.P1ChipDif += reward.Amount;
    }
    return data;
}
static void AddSecond(V2GameOverData &data,
                      const V2GameOverData &second) { // whose record has him in the first seat
    data.P2Elo = second.P1Elo;
    data.P2Chips = second.P1Chips;
    data.P2XP = second.P1XP;
    data.P2EloDif = second.P1EloDif;
    data.P2XpDif = second.P1XpDif;
    data.P2XPBoost = second.P1XPBoost;
    data.P2MatchRewards = second.P1MatchRewards;
    data.P2DivisionEnteredName = second.P1DivisionEnteredName;
    data.P2WinProgress = second.P1WinProgress;
    data.P2ChipDif = second.P1ChipDif;
}

// ---- Against the computer ----

static bool CanBe(const MatchResultRequest &request) {
    return request.MatchType == Ordova::MatchType::VersusAI && IsKnown(request.GameType, request.Bet) &&
           request.Result <= GameResultType::Player2Win &&
           (request.Result != GameResultType::Player1Win || request.NormalFinished);
}

// Both clocks may have been set back meanwhile: then they tell nothing.
static std::chrono::seconds LengthOf(const MatchResultRequest &request, const ComputerMatches::Offer *offer,
                                     const MatchRules &rules, DateTime now) {
    std::optional<DateTime::duration> length;
    const auto isAtMost = [&length](DateTime::duration time) {
        if (time >= DateTime::duration::zero()) length = std::min(length.value_or(time), time);
    };
    isAtMost(request.GameEndTime - request.GameStartTime);
    if (offer) isAtMost(now - offer->Made);
    return std::chrono::floor<std::chrono::seconds>(length.value_or(rules.ShortestWin));
}

static V2GameOverData ReportResult(Visit &visit, const MatchResultRequest &request) {
    Account &player = visit.Player();
    if (request.P1PlayerId != player.User.UserId) throw Refused{ResponseCode::NotAllowed};
    // The same match can be reported twice: as the defeat that was stored at its start, and as it ended.
    ComputerMatches &matches = visit.Mine<ComputerMatches>();
    const auto known =
        std::ranges::find(matches.Results, request.GameStartTime, &ComputerMatches::Booked::GameStartTime);
    if (known != matches.Results.end()) return known->Result;

    const MatchRules &rules = visit.TheWorld().Catalogue.MatchRules;
    // Whoever chose the computer himself plays for nothing.
    const auto offer =
        std::find_if(matches.Offers.rbegin(), matches.Offers.rend(), [&](const ComputerMatches::Offer &made) {
            return made.Bet == request.Bet && made.GameType.value_or(request.GameType) == request.GameType;
        });
    const bool isOffered = offer != matches.Offers.rend();
    MatchOutcome outcome;
    outcome.GameType = request.GameType;
    outcome.Bet = request.Bet;
    outcome.AgainstComputer = true;
    outcome.Won = request.Result == GameResultType::Player1Win;
    outcome.PlayedToTheEnd = request.NormalFinished;
    outcome.Length = LengthOf(request, isOffered ? &*offer : nullptr, rules, visit.Now());
    if (!CanBe(request)) throw Refused{ResponseCode::NotAllowed};
    const double opponentElo = request.AIUserData ? request.AIUserData->Elo : player.User.Elo;
    outcome.OpponentElo = std::clamp(opponentElo, player.User.Elo - rules.ComputerEloRange,
                                     player.User.Elo + rules.ComputerEloRange);
    if (isOffered) {
        matches.Offers.erase(std::next(offer).base());
        Book(visit, player, outcome);
    } else {
        if (request.Bet == Bet::Ranked) throw Refused{ResponseCode::NotAllowed};
        outcome.ForNothing = true;
        visit.TheWorld().Answers.Complete(visit, player, outcome);
    }

    V2GameOverData data = Record(player, outcome);
    data.Result = request.Result;
    data.NormalFinished = request.NormalFinished;
    data.P2Elo = opponentElo;
    if (request.AIUserData) data.P2XP = request.AIUserData->XP;
    matches.Results.push_back({request.GameStartTime, data});
    if (matches.Results.size() > ResultsKept) matches.Results.erase(matches.Results.begin());
    return data;
}

// ---- Between two people ----

V2GameOverData BookLiveMatch(Visit &visit, const std::string &matchId, const LiveVerdict &verdict) {
    LiveMatch &match = visit.Of<LiveMatch>(matchId);
    if (match.Player1.empty()) throw Refused{ResponseCode::RecordNotFound};
    if (match.Result) return *match.Result;
    Account &first = visit.PlayerById(match.Player1), &second = visit.PlayerById(match.Player2);
    const auto outcomeOf = [&](const Account &opponent, GameResultType victory) {
        MatchOutcome outcome;
        outcome.GameType = match.GameType;
        outcome.Bet = match.Bet;
        outcome.Won = verdict.Result == victory;
        outcome.PlayedToTheEnd = verdict.PlayedToTheEnd || outcome.Won;
        outcome.Length = std::chrono::floor<std::chrono::seconds>(visit.Now() - match.Agreed);
        if (outcome.Length.count() < 0) // the clock was set back: it tells nothing
            outcome.Length = visit.TheWorld().Catalogue.MatchRules.ShortestWin;
        outcome.IsTooShort = match.Bet == Bet::Casual && !verdict.IsPlayed;
        outcome.OpponentElo = opponent.User.Elo;
        return outcome;
    };
    MatchOutcome one = outcomeOf(second, GameResultType::Player1Win),
                 two = outcomeOf(first, GameResultType::Player2Win);
    if (verdict.Result != GameResultType::Undefined && match.MatchType != Ordova::MatchType::Friendly) {
        Book(visit, first, one);
        Book(visit, second, two);
    }
    V2GameOverData data = Record(first, one);
    AddSecond(data, Record(second, two));
    data.Result = verdict.Result;
    data.NormalFinished = verdict.PlayedToTheEnd;
    data.Conceded = verdict.Conceded;
    first.User.LastPlayedPlayer = match.Player2;
    second.User.LastPlayedPlayer = match.Player1;
    match.Result = data;
    for (const std::string &player : {match.Player1, match.Player2}) // one of them may be at home already
        visit.Push(player, "OnUserDataChanged", Nothing());
    return data;
}

// ---- Records ----

void ComputerMatches::Add(std::optional<Ordova::GameType> gameType, Bet bet, DateTime now) {
    Offers.push_back({gameType, bet, now});
    if (Offers.size() > OffersKept) Offers.erase(Offers.begin());
}
void MatchCounts::AddToStreaks(Ordova::GameType gameType, bool won) {
    constexpr auto all = size_t(PlayerStatisticsRequest::EveryGameType);
    Streaks.resize(all + 1);
    for (Wins *streak : {&Streaks[size_t(gameType)], &Streaks[all]}) {
        streak->Now = won ? streak->Now + 1 : 0;
        streak->Longest = std::max(streak->Longest, streak->Now);
    }
}
int MatchCounts::LongestStreak(Ordova::GameType gameType) const {
    return size_t(gameType) < Streaks.size() ? Streaks[size_t(gameType)].Longest : 0;
}
MatchCounts::Count &MatchCounts::Of(Ordova::GameType gameType, Bet bet) {
    for (Count &count : Counts)
        if (count.GameType == gameType && count.Bet == bet) return count;
    return Counts.emplace_back(Count{gameType, bet});
}

void LiveMatch::List(Engine::RecordFields &fields) {
    fields.Add<&LiveMatch::Player1, &LiveMatch::Player2, &LiveMatch::GameType, &LiveMatch::MatchType,
               &LiveMatch::Bet, &LiveMatch::Gone, &LiveMatch::Password, &LiveMatch::Agreed,
               &LiveMatch::Energy, &LiveMatch::PaidBackTo, &LiveMatch::PlayedOn, &LiveMatch::Result>();
}
void ComputerMatches::Offer::List(Engine::RecordFields &fields) {
    fields.Add<&Offer::GameType, &Offer::Bet, &Offer::Made>();
}
void ComputerMatches::Booked::List(Engine::RecordFields &fields) {
    fields.Add<&Booked::GameStartTime, &Booked::Result>();
}
void ComputerMatches::List(Engine::RecordFields &fields) {
    fields.Add<&ComputerMatches::Offers, &ComputerMatches::Results, &ComputerMatches::LastPairing>();
}
void WinQuests::List(Engine::RecordFields &fields) {
    using Q = WinQuests;
    fields.Add<&Q::Day, &Q::Week, &Q::WinsOfDay, &Q::WinsOfWeek, &Q::DayBefore, &Q::WeekBefore,
               &Q::WinsOfDayBefore, &Q::WinsOfWeekBefore>();
}
void MatchCounts::Count::List(Engine::RecordFields &fields) {
    fields.Add<&Count::GameType, &Count::Bet, &Count::Played, &Count::Won, &Count::Seconds>();
}
void MatchCounts::Wins::List(Engine::RecordFields &fields) {
    fields.Add<&Wins::Now, &Wins::Longest>();
}
void MatchCounts::List(Engine::RecordFields &fields) {
    fields.Add<&MatchCounts::Counts, &MatchCounts::Streaks>();
}

void OpenResults(Answers &answers) {
    answers.On(Calls::ReportResult, &ReportResult);
}

} // namespace OrdovaServer
