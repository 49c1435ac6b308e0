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
