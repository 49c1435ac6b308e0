#include "server/LiveMatches.h"
#include "backend/TokenGenerator.h"
#include "backend/WebConfig.h"
#include "engine/storage/Files.h"
#include "match/MatchReferee.h"
#include "protocol/LoginData.h"
#include "server/Goods.h"
#include "server/Matches.h"
#include "server/World.h"

namespace OrdovaServer {
using OrdovaNetwork::V2GameOverData;

namespace {
struct Logins { // by what games show here in place of their tokens
    std::map<std::string, std::string> Tokens;

    void Add(const std::string &token) {
        static const OrdovaService::TokenGenerator tokens(
            Ordova::WebConfig::Read(Engine::ContentFolder() / "config/web.txt").TokenSalt);
        Tokens[tokens.GenerateSha1(token)] = token;
    }
};
} // namespace

static void AddLogin(Visit &visit, Account &, OrdovaService::LoginData &login) {
    visit.TheWorld().Memory<Logins>().Add(login.Token);
}

LiveMatches::LiveMatches(World &world) : mWorld(world) {
    for (Rows tokens = world.Store.Sql.Run("SELECT owner FROM records WHERE kind = ?", Session::Kind);
         tokens.Next();)
        world.Memory<Logins>().Add(tokens.Text(0));
    world.Answers.Fill<OrdovaService::LoginData>(&AddLogin);
    GiveEnergyBackAfterEnd(world);
}

std::string LiveMatches::PlayerOf(const std::string &tokenFingerprint) {
    const auto &tokens = mWorld.Memory<Logins>().Tokens;
    const auto token = tokens.find(tokenFingerprint);
    const auto session = token == tokens.end() ? std::nullopt : mWorld.FindSession(token->second);
    return session ? session->UserId : "";
}

bool LiveMatches::HasLine(const std::string &player) {
    return mWorld.HasLine(player);
}

std::optional<LivePairing> LiveMatches::FindPairing(const std::string &matchId) {
    const auto match = mWorld.Store.Read<LiveMatch>(matchId);
    if (!match || match->Result) return {}; // over: nobody sits down to it again
    return *match;
}

V2GameOverData LiveMatches::Book(const std::string &matchId, const LiveVerdict &verdict) {
    V2GameOverData data;
    mWorld.Do([&](Visit &visit) { data = BookLiveMatch(visit, matchId, verdict); });
    return data;
}

void LiveMatches::CallOff(const std::string &matchId, const std::string &whoCame) {
    mWorld.Do([&](Visit &visit) { GiveEnergyBack(visit, matchId, whoCame); });
}

std::string LiveMatches::AgreeOnRematch(const std::string &matchId) {
    const auto last = mWorld.Store.Read<LiveMatch>(matchId);
    if (!last || last->Bet == Ordova::Bet::Ranked) return {}; // each round is paid for
    LivePairing next = *last;
    next.Gone.clear();
    std::string id;
    mWorld.Do([&](Visit &visit) { id = AgreeOnMatch(visit, next); });
    return id;
}

OrdovaNetwork::SessionItemData LiveMatches::ItemsOf(const std::string &player) {
    OrdovaNetwork::SessionItemData items;
    const auto account = mWorld.Store.Read<Account>(player);
    if (!account) return items;
    items.Chips = account->User.Chips;
    items.Gold = account->User.Gold;
    for (const auto &owned : account->User.UserItems) {
        if (!owned.Equipped) continue;
        const auto &item = owned.ItemData;
        items.PlayerItems.push_back({item.ItemId, item.ItemClass, item.Name, item.Description, item.Power,
                                     item.Spin, item.Helper, item.Time, item.XPBoost,
                                     item.ItemType.ShopItemType, owned.Amount, true, item.ItemType.ItemValue,
                                     item.ImageName});
    }
    return items;
}

double LiveMatches::TurnTimeOf(const std::string &player, Ordova::GameType game) {
    const auto account = mWorld.Store.Read<Account>(player);
    return account ? Ordova::MatchReferee::TurnTimeOf(account->User, game) : 0;
}

LiveRecharge LiveMatches::SpendCharges(const std::string &player, const std::map<std::string, int> &spent) {
    OrdovaService::ChargeAmountResponse booked;
    mWorld.Do(
        [&](Visit &visit) { booked = OrdovaServer::SpendCharges(visit, visit.PlayerById(player), spent); });
    return {{booked.P1ChargeFailedItems}, booked.P1AutoRechargedItems};
}

std::optional<std::pair<int, int>> LiveMatches::TakeEnergy(const std::string &player1,
                                                           const std::string &player2, int energy) {
    std::optional<std::pair<int, int>> left;
    mWorld.Do([&](Visit &visit) {
        int &first = visit.PlayerById(player1).User.EnergyCount,
            &second = visit.PlayerById(player2).User.EnergyCount;
        if (std::min(first, second) < energy) return;
        left = {first -= energy, second -= energy};
    });
    return left;
}

} // namespace OrdovaServer
