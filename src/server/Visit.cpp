#include "server/Visit.h"
#include "server/World.h"

namespace OrdovaServer {
using OrdovaService::ResponseCode;

Visit::Visit(World &world, Session session)
    : mWorld(world), mSession(std::move(session)), mNow(world.Clock()) {}

Store &Visit::TheStore() const {
    return mWorld.Store;
}
bool Visit::Exists(const std::string &userId) {
    return mRecords.contains({Account::Kind, userId}) || TheStore().ReadText(Account::Kind, userId);
}
std::string Visit::FindUserId(const std::string &shortId) {
    Rows rows =
        TheStore().Sql.Run("SELECT owner FROM records WHERE kind = ? AND value ->> '$.User.ShortId' = ?",
                           Account::Kind, shortId);
    return rows.Next() ? rows.Text(0) : std::string();
}
std::vector<std::string> Visit::AllPlayers() {
    std::vector<std::string> ids;
    Rows rows = TheStore().Sql.Run("SELECT owner FROM records WHERE kind = ?", Account::Kind);
    while (rows.Next()) ids.push_back(rows.Text(0));
    return ids;
}
Account &Visit::PlayerById(const std::string &userId) {
    if (userId.empty() || !Exists(userId)) throw Refused{ResponseCode::UserNotFound};
    Account &account = Of<Account>(userId);
    account.BringUpToDate(mNow);
    for (auto &owned : account.User.UserItems) // as the catalogue describes them now
        if (const Ware *ware = mWorld.Catalogue.FindWare(owned.ItemData.ItemId)) {
            const auto lasting = owned.ItemData.ItemType;
            owned.ItemData = ware->Item;
            if (lasting.ShopItemType != ware->Item.ItemType.ShopItemType) // such as a week of it
                owned.ItemData.ItemType = lasting;
        }
    return account;
}
Account &Visit::Player() {
    return PlayerById(mSession.UserId);
}

void Visit::Save() {
    for (auto &[key, record] : mRecords) {
        std::string json = record.Write();
        if (json == record.Before) continue;
        TheStore().WriteText(key.first, key.second, json);
        record.Before = std::move(json);
    }
}

} // namespace OrdovaServer
