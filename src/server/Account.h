#pragma once
#include "engine/storage/Record.h"
#include "protocol/TransactionData.h"
#include "protocol/UserData.h"

namespace OrdovaServer {
using OrdovaService::DateTime;

// A player as the server keeps him.
struct Account {
    static constexpr const char *Kind = "Account"; // owner: the user id

    OrdovaService::UserData User; // as his own game gets it, but for what subjects fill in (Answers::Fill)
    DateTime EnergyTime;          // when EnergyCount was right
    std::optional<DateTime> VipUntil;                      // once somebody subscribed
    std::vector<OrdovaService::UserItemData> ExpiredItems; // come back if only a clock was ahead
    std::optional<int> LastCameraSetting;
    std::string PushNotifId;
    std::vector<std::string> Sessions; // tokens of the newest logins, the last one last

    // Takes a price, or refuses with InsufficientChip or InsufficientGold.
    void Pay(Ordova::PriceType currency, int64_t price);
    void Gain(Ordova::PriceType currency, int64_t amount);
    OrdovaService::BaseTransactionResponse Balances() const; // for answers that change them
    // His days begin at his own midnight.
    std::chrono::sys_days DayOf(DateTime time) const;
    DateTime EndOfDay(DateTime time) const;
    int EnergyCapacity() const { return User.IsVipPlayer ? 10 : 5; }

    void BringUpToDate(DateTime now); // what comes with time
    static void List(Engine::RecordFields &fields);
};

// What others may know of a player.
OrdovaService::UserData AsOthersSee(const Account &account);

// Whom a provider's identity belongs to.
struct Identity {
    static constexpr const char *Kind =
        "Identity"; // owner: the provider's number and a digest of the identity

    std::string UserId;
    static void List(Engine::RecordFields &fields);
};

// Refuses games whose protocol is too old, with ClientOutDated.
void CheckVersion(int mainVersion, int subVersion);

// One login of a game.
struct Session {
    static constexpr const char *Kind = "Session"; // owner: its token

    std::string UserId, Token;
    OrdovaService::Guid Id = OrdovaService::NoGuid;
    Ordova::Platform Platform = Ordova::Platform::NotSpecified;
    DateTime Began;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaServer
