#pragma once
#include "startup/login/LoginConnection.h"
#include <functional>
#include <optional>

namespace Ordova {
class PlatformAccount;

// The account that the player has with his platform. Where there is none it says so in the next frame, and a
// guest plays. Signing in is tried again after a while; while the platform's own screen is open, it waits.
class GoogleConnection : public LoginConnection {
public:
    static constexpr double FirstLook = 0.5, NextLook = 2; // seconds

    explicit GoogleConnection(WebApiConnection &webConnection);

    bool IsAvailable() const override;
    void SignIn() override;
    void RetryConnection() override;
    void SignOut() override;
    bool ReadyForConnection() const override;
    OrdovaService::LoginRequest GetLoginRequest() const override;
    void GetUserId(UserIdHandler told) override;

protected:
    void OnGameDataReceived() override;

private:
    PlatformAccount &Account() const;
    void Begin();
    void Look(); // is he signed in? else asks him, or gives up
    void OnAuthenticate(bool success);
    void GiveUp();
    void SendAchievements(); // what he has reached, also at other devices, and what money came and went
    void SendTrophy(const std::string &name);
    void SendMovement(const std::string &currency, int64_t amount); // negative: he spent it

    struct Money {
        int64_t Chips, Gold;
    };
    std::optional<Money> mMoney; // as the platform knows it
    UserIdHandler mIdWanted;     // by whoever links accounts; none: he logs in
    std::string mAccessToken;
    int mLooks = 0, mLooksSinceAsked = 0; // of this sign-in
    bool mWasAsked = false;               // then it looks twice before it asks again
    bool mHasBegun = false;               // once
};

} // namespace Ordova
