/*
 * Takes players into arenas, past rounds and out again, at the prices of the catalogue's tiers.
 * Progress lies in the account's user data, one entry for each game type, which ProgressOf finds
 * or adds. CurrentRoundIndex tells whether he is inside: Enter sets it to 0 and SkipRound raises
 * it. Requests are checked before anything is paid.
 */
#include "protocol/LoginData.h"
#include "server/Matches.h"
#include "server/Subjects.h"
#include "server/World.h"

// The ranked road: arenas to enter for a fee, and their rounds.
namespace OrdovaServer {
using namespace OrdovaService;
using Ordova::PriceType;

// The reference points into the list. Another call may add an entry and move the list, so don't
// keep it across one.
static UserTournamentProgressData &ProgressOf(UserData &user, Ordova::GameType gameType) {
    for (auto &progress : user.UserTournamentProgressList)
        if (progress.GameType == gameType) return progress;
    auto &fresh = user.UserTournamentProgressList.emplace_back();
    fresh.GameType = gameType;
    return fresh;
}

// Whoever is there already never heard the answer: he is told the same, and doesn't pay again.
static TournamentEntryResponse Enter(Visit &visit, const TournamentEntryRequest &request) {
    const TournamentTierData *tier = visit.TheWorld().Catalogue.FindTier(request.TierIndex);
    if (!tier || tier->GameType != request.GameType || !tier->IsEnabled)
        throw Refused{ResponseCode::RecordNotFound};
    Account &player = visit.Player();
    auto &progress = ProgressOf(player.User, request.GameType);
    // He needs both the earlier arenas and the level. Progress is measured against ViewIndex,
    // while TierIndex identifies the tier.
    const bool open =
        progress.MaxAchievedTierIndex >= tier->ViewIndex && player.User.GetLevel() >= tier->LevelRequirement;
    const bool isInside = progress.CurrentRoundIndex.has_value();
    // Inside one arena, he can't enter another of the same game type.
    if (!open || (isInside && progress.CurrentTierIndex != tier->TierIndex))
        throw Refused{ResponseCode::NotAllowed};

    TournamentEntryResponse answer;
    const bool gold = tier->EntryPriceType == PriceType::Gold;
    const int fee = gold ? tier->EntryGoldFee : tier->EntryChipFee;
    (gold ? answer.SpentGolds : answer.SpentChips) = fee;
    if (!isInside) {
        player.Pay(tier->EntryPriceType, fee);
        progress.CurrentTierIndex = tier->TierIndex;
        progress.CurrentRoundIndex = 0;
    }
    answer.UserProgress = progress;
    return answer;
}

// Passes the current round without a match, and without its prize, for the price of the next one.
static SkipRoundResponse SkipRound(Visit &visit, const SkipRoundRequest &request) {
    Account &player = visit.Player();
    auto &progress = ProgressOf(player.User, request.GameType);
    const TournamentTierData *tier =
        progress.CurrentTierIndex ? visit.TheWorld().Catalogue.FindTier(*progress.CurrentTierIndex) : nullptr;
    // With 3 rounds, a player in round 0 pays the skip price of round 1. In round 2 next is 3,
    // past the end, so the last round can't be skipped. Whoever isn't inside is refused as well;
    // the 0 only stands in until then.
    const size_t next = size_t(progress.CurrentRoundIndex.value_or(0)) + 1;
    if (!tier || !progress.CurrentRoundIndex || next >= tier->Rounds.size())
        throw Refused{ResponseCode::NotAllowed};
    player.Pay(tier->Rounds[next].SkipPriceType, tier->Rounds[next].SkipAmount);
    progress.SkippedRounds.push_back(*progress.CurrentRoundIndex);
    progress.CurrentRoundIndex = int(next);
    return {player.User.Chips, player.User.Gold, progress};
}

static QuitTierResponse Quit(Visit &visit, const QuitTierRequest &request) {
    // Comes before ProgressOf, which would add an entry for whatever game type was sent.
    if (!IsKnown(request.GameType, Ordova::Bet::Ranked)) throw Refused{ResponseCode::NotAllowed};
    auto &progress = ProgressOf(visit.Player().User, request.GameType);
    progress.RemoveProgress();
    return {progress};
}

static void FillTiers(Visit &visit, Account &, LoginData &login) {
    // Every tier is sent without a look at IsEnabled; Enter refuses the disabled ones.
    login.TournamentTierData = visit.TheWorld().Catalogue.Tiers;
}

void OpenTournaments(Answers &answers) {
    answers.On(Calls::EnterTier, &Enter);
    answers.On(Calls::SkipRound, &SkipRound);
    answers.On(Calls::QuitTier, &Quit);
    answers.Fill<LoginData>(&FillTiers);
}

} // namespace OrdovaServer
