/*
 * Answers three calls: a finished challenge step, a look at a challenge's rewards, and a spent
 * ticket. OpenChallenges ties each call to its handler. The stars of a challenge are added up from
 * the player's progress whenever they are needed, and CompleteStep compares the sums before and
 * after a step to see what it has brought. A request that is refused here throws before anything
 * of the player's is changed.
 */
#include "backend/TokenGenerator.h"
#include "backend/WebConfig.h"
#include "engine/storage/Files.h"
#include "server/Goods.h"
#include "server/Levels.h"
#include "server/Missions.h"
#include "server/Subjects.h"
#include "server/World.h"
#include <algorithm>

// Challenges that a player masters alone: which steps he has won, what their stars bring, and his tickets.
namespace OrdovaServer {
using namespace OrdovaService;

static int StarsIn(const UserData &user, ChallengeItemType type) {
    int stars = 0;
    for (const ChallengeProgress &step : user.ChallengeProgress)
        if (step.ChallengeItemType == type) stars += step.StepScore;
    return stars;
}

// Steps are won one after the other, and only the player's own game knows how to say so.
static void ExpectWon(const Account &player, const Challenge &challenge,
                      const ChallengeCompleteRequest &won) {
    static const auto config = Ordova::WebConfig::Read(Engine::ContentFolder() / "config/web.txt");
    // With nothing won yet, -1 lets step 0 through. If 2 is the best so far, steps 0 to 2 may be
    // played again and 3 is the next, while 4 is refused.
    int best = -1;
    for (const ChallengeProgress &step : player.User.ChallengeProgress)
        if (step.ChallengeItemType == won.Challenge) best = std::max(best, step.ChallengeStep);
    const bool isStep = won.Step >= 0 && won.Step < challenge.Steps && won.Step <= best + 1;
    // Computed afresh with the UserId of the player on this visit; the proof in the request has to
    // equal it.
    const std::string proof = TokenGenerator(config.TokenSalt)
                                  .GenerateSha1(won.ProvenText(player.User.UserId, config.ChallengeSecret));
    if (!isStep || won.Stars < 1 || won.Stars > 3 || won.Proof != proof)
        throw Refused{ResponseCode::NotAllowed};
}

// A thing that he has is chips to him, unless his stars have brought it: then he has it from here.
static std::vector<ChallengeRewardData> RewardsFor(const Account &player, const Challenge &challenge) {
    // A copy, since the exchange for chips concerns this player alone and the catalogue's list has
    // to stay as it is.
    std::vector<ChallengeRewardData> rewards = challenge.Rewards;
    const int reached = StarsIn(player.User, challenge.Type);
    std::vector<TrackReward> track;
    // With 5 stars reached, a reward at 3 is flagged at once, and one at 8 only if IsOfUse agrees.
    for (auto &[stars, reward] : rewards)
        track.push_back({stars, reward, stars <= reached || IsOfUse(player, reward)});
    PutInChips(track);
    return rewards;
}

static ChallengeCompleteResponse CompleteStep(Visit &visit, const ChallengeCompleteRequest &won) {
    const Catalogue &catalogue = visit.TheWorld().Catalogue;
    const Challenge *challenge = catalogue.FindChallenge(won.Challenge);
    if (!challenge) throw Refused{ResponseCode::RecordNotFound};
    Account &player = visit.Player();
    ExpectWon(player, *challenge, won);

    ChallengeCompleteResponse answer;
    answer.PreviousXp = player.User.XP;
    const int before = StarsIn(player.User, won.Challenge);
    // This has to come before the progress is added. Afterwards the rewards that this very step
    // reaches would be flagged as brought already, even those that he has from elsewhere.
    const auto rewards = RewardsFor(player, *challenge);
    player.User.AddChallengeProgress({won.Challenge, won.Step, won.Stars});
    const int after = StarsIn(player.User, won.Challenge);
    // Only thresholds crossed by this step count: going from 4 to 6 stars brings the rewards at 5
    // and 6, but not the one at 4 again. A replay that adds no stars brings nothing.
    for (const ChallengeRewardData &reward : rewards)
        if (reward.RequiredStarCount > before && reward.RequiredStarCount <= after) {
            Give(visit, player, reward.ItemDetailData);
            answer.ItemDetailData.push_back(reward.ItemDetailData);
        }
    if (after > before) {
        GainXP(visit, player, (after - before) * catalogue.XPPerChallengeStar);
        CountForMissions(visit, player, ObjectiveType::CollectStarsInChallengeGames, after - before);
    }
    answer.CurrentXp = player.User.XP;
    return answer;
}

static ChallengeRewardResponse GetRewards(Visit &visit, const ChallengeItemType &type) {
    const Challenge *challenge = visit.TheWorld().Catalogue.FindChallenge(type);
    if (!challenge) throw Refused{ResponseCode::RecordNotFound};
    // The same RewardsFor serves CompleteStep, so the list shown is what a step would draw on
    // while the player's stars and goods stay as they are.
    return {StarsIn(visit.Player().User, type), RewardsFor(visit.Player(), *challenge)};
}

static int ConsumeTicket(Visit &visit, const std::string &) {
    UserData &player = visit.Player().User;
    if (player.GetUserTicketCount() < 1) throw Refused{ResponseCode::ItemNotFound};
    player.AddTickets(-1);
    return player.GetUserTicketCount();
}

void OpenChallenges(Answers &answers) {
    answers.On(Calls::CompleteChallengeStep, &CompleteStep);
    answers.On(Calls::GetChallengeRewards, &GetRewards);
    answers.On(Calls::ConsumeTicket, &ConsumeTicket);
}

} // namespace OrdovaServer
