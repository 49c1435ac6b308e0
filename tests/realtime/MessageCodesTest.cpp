#include "engine/storage/Digest.h"
#include "foundation/EnumNames.h"
#include "realtime/GameServerLine.h"
#include "server/live/GameServer.h"
#include "server/live/LiveSession.h"
#include <gtest/gtest.h>
using namespace OrdovaNetwork;

template <class Code, class... Tables>
static void ExpectAllTaken(const Tables &...tables) {
    for (size_t code = 0; code < Ordova::EnumNames<Code>.size(); ++code)
        if (const auto name = Ordova::EnumNames<Code>[code]; !name.empty())
            EXPECT_TRUE((tables.Takes(Code(code)) || ...)) << name;
}

// Whoever sends what nobody takes is hung up on.
TEST(MessageCodes, EachIsTakenByItsReceiver) {
    ExpectAllTaken<V2ServerRpcCode>(OrdovaServer::GameServer::Handlers(),
                                    OrdovaServer::LiveSession::Handlers());
    ExpectAllTaken<V2ClientRpcCode>(Ordova::GameServerLine::Messages());
}

// As docs/servers.md shows it to those who write other servers.
TEST(MessageCodes, AMessageOnTheLine) {
    const auto message = MakeMessage(V2ServerRpcCode::GetTurnStart, TurnStartData{7, ClientType::Player1});
    const Engine::PeerFrame frame{Engine::PeerFrame::Kind::Message, message.Write()};
    EXPECT_EQ(Engine::Hex(frame.Write()), "08000000021501000419020701");
}
