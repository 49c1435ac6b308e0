#include "server/Levels.h"
#include "protocol/RewardData.h"
#include "server/Season.h"
#include "server/World.h"

namespace OrdovaServer {
using namespace OrdovaService;

void GainXP(Visit &visit, Account &account, int amount) {
    LevelUpData rise;
    rise.OldLevel = account.User.GetLevel();
    account.User.XP += amount;
    rise.NewLevel = account.User.GetLevel();
    if (rise.NewLevel <= rise.OldLevel) return;
    rise.StarsGained = visit.TheWorld().Catalogue.SeasonRules.StarsPerLevel * (rise.NewLevel - rise.OldLevel);
    rise.FinalStarAmount = account.User.UserSeasonProgressData.TotalStarsGained;
    if (!IsSeasonOver(visit, account, visit.Now())) rise.FinalStarAmount += rise.StarsGained;
    visit.TheWorld().Answers.Complete(visit, account, rise);
    visit.PushToStay(account.User.UserId, "OnPlayerLevelUp", rise);
    GainStars(visit, account, rise.StarsGained); // the game shows new ranks after the level
}

std::string GainElo(Visit &visit, Account &account, double amount) {
    const Catalogue &catalogue = visit.TheWorld().Catalogue;
    const DivisionData *before = catalogue.DivisionOf(account.User.Elo);
    account.User.Elo += amount;
    const DivisionData *now = catalogue.DivisionOf(account.User.Elo);
    if (now) account.User.DivisionData = *now;
    if (!before || !now || now->DivisionId == before->DivisionId) return {};
    DivisionChange change{before->DivisionId, now->DivisionId};
    visit.TheWorld().Answers.Complete(visit, account, change);
    if (change.To < change.From) return {};
    visit.PushToStay(account.User.UserId, "OnPlayerDivisionUp", now->DivisionId);
    return now->DivisionName;
}

} // namespace OrdovaServer
