/*
 * Registers the catalogue's part of GameData: OpenCatalogue hands FillGame to Answers, which runs
 * it whenever that record is completed. The lists are the same for everybody, the season rewards
 * are asked for the account.
 */
#include "protocol/GameData.h"
#include "server/Goods.h"
#include "server/Season.h"
#include "server/Subjects.h"
#include "server/World.h"

// What each login is told of the catalogue.
namespace OrdovaServer {
using namespace OrdovaService;

static void FillGame(Visit &visit, Account &account, GameData &game) {
    const Catalogue &catalogue = visit.TheWorld().Catalogue;
    game.Divisions = catalogue.Divisions;
    game.PaymentItems = catalogue.PaymentItems;
    game.VideoAdsData.VideoAds = catalogue.VideoAds;
    game.SeasonRewards = SeasonRewardsOf(visit, account.User.UserId);
    game.RankPrice = catalogue.ShopRules.RankPrice;
    game.RookiePack = catalogue.RookiePack;
    // With several tickets among the wares, the last one stays.
    for (const Ware &ware : catalogue.Wares)
        if (ware.Item.ItemClass == ItemClassType::Ticket) game.TicketItem = SaleEntry(ware, nullptr);
}

void OpenCatalogue(Answers &answers) {
    answers.Fill<GameData>(&FillGame);
}

} // namespace OrdovaServer
