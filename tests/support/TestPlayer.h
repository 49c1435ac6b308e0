/*
 * Lets tests talk to the server's logic directly, with no network between. TestServerWorld
 * supplies the clock and a fixed place, and TestPlayer logs in as a guest when constructed and
 * then sends its token with each call. Requests and answers still pass through JSON, so their
 * written form is tested too.
 */
#pragma once
#include "protocol/LoginData.h"
#include "protocol/LoginRequest.h"
#include "protocol/UserData.h"
#include "server/World.h"
#include <gtest/gtest.h>

// A server's world without a network, its clock in the test's hands.
struct TestServerWorld : OrdovaServer::World {
    OrdovaServer::DateTime Time =
        std::chrono::sys_days(std::chrono::year(2026) / 12 / 25) + std::chrono::hours(18);

    explicit TestServerWorld(const std::string &file = ":memory:") : World(file) {
        // Reads Time at each call, so a test moves the server's clock by assigning to it.
        Clock = [this] { return Time; };
        Where = [] { return OrdovaServer::Place{"DE", 0}; };
    }
};

// Somebody with a game who asks that world, as his game would. The same secret is the same player.
class TestPlayer {
public:
    OrdovaService::LoginData Login;
    std::string UserId;
    // Stays as it was at login; Data asks the server afresh.
    std::shared_ptr<const OrdovaService::UserData> AtLogin; // what he heard of himself

    explicit TestPlayer(OrdovaServer::World &world, const std::string &secret = OrdovaServer::RandomText(32))
        : mWorld(world) {
        OrdovaService::LoginRequest request;
        request.Platform = Ordova::Platform::Android;
        request.GuestLoginData = OrdovaService::GuestLoginData{secret};
        request.MainVersion = 1;
        request.SubVersion = 37;
        const auto answer = Ask(OrdovaService::Calls::Login, request);
        EXPECT_TRUE(answer.Succeeded());
        // After a failed login the token and UserId stay empty and AtLogin stays null.
        if (!answer.Data.LoginData) return;
        Login = *answer.Data.LoginData;
        AtLogin = answer.Data.UserData;
        UserId = AtLogin->UserId;
    }

    // The types come from the call alone, so the request may be anything that converts to its
    // type, such as a plain string.
    template <class Request, class Answer>
    OrdovaService::ResponseResult<Answer> Ask(const OrdovaService::Call<Request, Answer> &call,
                                              const std::type_identity_t<Request> &request,
                                              const std::string &id = "") {
        const auto answer = mWorld.Answer({call.Path, Login.Token, id, Engine::WriteJson(request)});
        // Only the status is checked here; whether the call succeeded is for the caller to look
        // at. A body that cannot be read gives a default result.
        EXPECT_EQ(answer.Status, 200) << call.Path;
        return Engine::ReadJson<OrdovaService::ResponseResult<Answer>>(answer.Body)
            .value_or(OrdovaService::ResponseResult<Answer>());
    }
    OrdovaService::UserData Data() { return Ask(OrdovaService::Calls::GetUserData, "getuserdata").Data; }

    // Changes the player's record, as no call could.
    void Change(const std::function<void(OrdovaServer::Account &)> &change) {
        // Finds the record by UserId, so the login must have succeeded.
        mWorld.Do([&](OrdovaServer::Visit &visit) { change(visit.PlayerById(UserId)); });
    }

private:
    OrdovaServer::World &mWorld;
};
