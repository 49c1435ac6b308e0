#include "protocol/AccountData.h"
#include "protocol/RewardData.h"
#include "server/Subjects.h"
#include "server/World.h"

// Players who brought others.
namespace OrdovaServer {
using namespace OrdovaService;

namespace {
struct Referral {
    static constexpr const char *Kind = "Referral"; // owner: the player

    std::string Inviter; // who brought him: user id
    int Brought = 0;     // others, by him
    static void List(Engine::RecordFields &fields) { fields.Add<&Referral::Inviter, &Referral::Brought>(); }
};

// Once for each newcomer, and before he has played.
std::string GiveReferralReward(Visit &visit, const ReferralUserRewardRequest &request) {
    const Account &player = visit.Player();
    Referral &referral = visit.Mine<Referral>();
    Account &inviter =
        visit.PlayerById(request.UserId.empty() ? visit.FindUserId(request.ShortId) : request.UserId);
    if (!referral.Inviter.empty()) throw Refused{ResponseCode::RewardAlreadyClaimed};
    const bool isNew = player.User.XP == 0 && player.User.SignupDate > inviter.User.SignupDate;
    const NewAccount &rules = visit.TheWorld().Catalogue.NewAccount;
    int &brought = visit.Of<Referral>(inviter.User.UserId).Brought;
    if (!isNew || brought >= rules.MostReferrals) throw Refused{ResponseCode::NotAllowed};
    ++brought;
    referral.Inviter = inviter.User.UserId;
    inviter.Gain(Ordova::PriceType::Chip, rules.ReferralChips);
    inviter.User.RewardItems.push_back({.ChipAmount = rules.ReferralChips}); // he is told when he comes
    visit.Push(inviter.User.UserId, "OnUserDataChanged", Nothing());
    return {};
}
} // namespace

void OpenReferrals(Answers &answers) {
    answers.On(Calls::GiveReferralReward, &GiveReferralReward);
}

} // namespace OrdovaServer
