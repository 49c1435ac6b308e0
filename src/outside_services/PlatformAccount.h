#pragma once
#include "backend/RootService.h"
#include "outside_services/StandIn.h"
#include <functional>

namespace Ordova {

// The account that the player has with his platform, and what he has reached there. Only GoogleConnection
// signs him in.
class PlatformAccount {
public:
    virtual ~PlatformAccount() = default;
    virtual bool Exists() const = 0;          // false: this platform has none
    virtual bool IsAuthenticated() const = 0; // he is signed in
    virtual void Authenticate(std::function<void(bool success)> answered) = 0; // told once, in a later frame
    virtual void SignOut() = 0;
    virtual std::string UserId() const = 0;         // of who is signed in
    virtual std::string ServerAuthCode() const = 0; // by which the backend learns the same from the platform
    // Nothing happens unless he is signed in.
    virtual void Unlock(const std::string &achievement) = 0;                 // "WonCarom"
    virtual void ReportScore(const std::string &ranking, int64_t score) = 0; // "Elo"
    virtual void Count(const std::string &event, int64_t times) = 0;         // "GoldSpent": so many more
};

// This platform has no accounts. Where tests say that it has, "ann" signs in, unless it refuses.
class NoPlatformAccount : public VantikBehaviour, public PlatformAccount, public StandIn {
public:
    bool IsThere = false;

    void OnCreate() override { World().Provide<PlatformAccount>(*this); }
    void OnDestroy() override { World().Withdraw<PlatformAccount>(*this); }
    bool Exists() const override { return IsThere; }
    bool IsAuthenticated() const override { return mIsAuthenticated; }
    void Authenticate(std::function<void(bool)> answered) override {
        Note("authenticate");
        After(0, [this, answered = std::move(answered)] {
            mIsAuthenticated = !Refuses;
            answered(mIsAuthenticated);
        });
    }
    void SignOut() override {
        Note("sign out");
        mIsAuthenticated = false;
    }
    std::string UserId() const override { return mIsAuthenticated ? "ann" : ""; }
    std::string ServerAuthCode() const override { return mIsAuthenticated ? "code of ann" : ""; }
    void Unlock(const std::string &achievement) override {
        if (mIsAuthenticated) Note(achievement);
    }
    void ReportScore(const std::string &ranking, int64_t score) override {
        if (mIsAuthenticated) Note(ranking + "=" + std::to_string(score));
    }
    void Count(const std::string &event, int64_t times) override {
        if (mIsAuthenticated) Note(event + "+" + std::to_string(times));
    }

private:
    bool mIsAuthenticated = false;
};

} // namespace Ordova
