#pragma once
#include "backend/WebApiConnection.h"
#include "engine/core/Log.h"
#include "protocol/UserData.h"
#include "support/Person.h"
#include "support/ServerAtTest.h"
#include <gmock/gmock.h>

// The whole game without a window, with a server of its own, and somebody new before it, who is at home:
//
//     TEST_F(GameAtHome, FriendsAreFoundByTheirNumber) {
//         Ann.Tap(*Ann.The<MainPanel>().View.Mailbox);
//         ASSERT_TRUE(Ann.WaitFor([&] { return Ann.The<MailboxPanel>().IsActive; }));
//
// Warnings and errors in the log fail the test.
struct GameAtHome : testing::Test {
    std::vector<std::string> Complaints;
    Engine::LogSink Before = Engine::SetLogSink([this](Engine::LogKind kind, std::string_view message) {
        if (kind != Engine::LogKind::Normal) Complaints.emplace_back(message);
    });
    ServerAtTest Server;
    Ordova::GameApplication Game{Options(Server)};
    Person Ann{Game};

    ~GameAtHome() override {
        EXPECT_THAT(Complaints, testing::IsEmpty());
        Engine::SetLogSink(Before);
        Ordova::WebApiConnection::IsOfflineModeEnabled = true;
    }
    static Ordova::GameOptions Options(const ServerAtTest &server) {
        auto options = Ordova::GameOptions::Read({"--size", "1280x720", "--screenshot", "never"});
        options.Backend = server.Url();
        return options;
    }
    const OrdovaService::UserData &User() {
        return *Ann.The<Ordova::WebApiConnection>().PlayerData->UserData;
    }
    template <class Panel, class View, class Button>
    void Press(Engine::Ref<Button> View::*button) {
        Ann.Press<Panel>(button);
    }
};
