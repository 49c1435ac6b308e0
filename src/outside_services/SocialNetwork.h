#pragma once
#include "backend/RootService.h"
#include "engine/storage/Record.h"
#include "outside_services/StandIn.h"
#include <functional>
#include <optional>

namespace Ordova {

// A network of people in which players may have an account. FacebookConnection and FriendFinder ask it. What
// the network's own software does beside that, such as stories and payments, the game has no use for.
class SocialNetwork {
public:
    struct Session { // of who is logged in there
        std::string UserId, AccessToken;
        Engine::DateTime Expires;
    };
    enum class Answer { LoggedIn, Cancelled, Failed };

    virtual ~SocialNetwork() = default;
    virtual bool Exists() const = 0; // false: this version has none
    virtual std::optional<Session> CurrentSession() const = 0;
    virtual void LogIn(const std::vector<std::string> &permissions,
                       std::function<void(Answer)> answered) = 0; // told once, in a later frame
    virtual void LogOut() = 0;
    virtual std::string AppLink() const = 0; // that opened the game; "" when none did
    // Where the network says what somebody looks like; "" when it tells nobody.
    virtual std::string PictureOf(const std::string &userId) const = 0;
    virtual void GetFriends(std::function<void(std::vector<std::string> userIds)> told) = 0; // who play, too
    virtual void LogEvent(const std::string &name) = 0; // for its statistics of this game
};

// This version has none. Where tests say that it has, "ann" logs in, unless it refuses.
class NoSocialNetwork : public VantikBehaviour, public SocialNetwork, public StandIn {
public:
    bool IsThere = false;
    std::string Link;
    Answer Refusal = Answer::Cancelled; // while it refuses

    void OnCreate() override { World().Provide<SocialNetwork>(*this); }
    void OnDestroy() override { World().Withdraw<SocialNetwork>(*this); }
    bool Exists() const override { return IsThere; }
    std::optional<Session> CurrentSession() const override { return mSession; }
    std::string AppLink() const override { return Link; }
    void LogIn(const std::vector<std::string> &permissions, std::function<void(Answer)> answered) override {
        for (const std::string &permission : permissions) Note(permission);
        After(0, [this, answered = std::move(answered)] {
            if (!Refuses)
                mSession =
                    Session{"ann", "token of ann", std::chrono::system_clock::now() + std::chrono::hours(24)};
            answered(Refuses ? Refusal : Answer::LoggedIn);
        });
    }
    void LogOut() override {
        Note("log out");
        mSession.reset();
    }
    std::string PictureOf(const std::string &) const override { return ""; }
    void GetFriends(std::function<void(std::vector<std::string>)> told) override {
        Note("friends");
        After(0, [told = std::move(told)] { told({}); });
    }
    void LogEvent(const std::string &name) override {
        if (IsThere) Note(name);
    }

private:
    std::optional<Session> mSession;
};

} // namespace Ordova
