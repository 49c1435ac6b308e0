/*
 * Takes three players through friendships, presence, chat and duel invitations, and checks both
 * the answers and what is pushed to the other side. The OnPush hook collects the pushes in Pushed
 * and Argument, so a test clears Pushed before the step it wants to look at. Befriend and Come set
 * the scene: chat needs a friendship, and an invitation also needs a friend who is there and not
 * busy. An invitation's DuelId then leads from Invite to Answer, which makes a match of it or
 * turns it down.
 */
#include "server/Friends.h"
#include "protocol/ChatData.h"
#include "protocol/DuelData.h"
#include "protocol/MatchRequest.h"
#include "server/Mail.h"
#include "server/Presence.h"
#include "support/TestPlayer.h"
#include <gmock/gmock.h>

using namespace OrdovaServer;
using namespace OrdovaService;
using Ordova::GameType;
using Ordova::PlayerOnlineState;
using Ordova::RelationRequestType;
using Ordova::VantikRelationType;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {
struct Friends : testing::Test {
    TestServerWorld World;
    std::vector<std::pair<std::string, std::string>> Pushed; // to whom, and which method
    // Each push overwrites it, so it has to be read before the next one comes.
    std::string Argument;                                    // of the last push
    TestPlayer Ann{World}, Ben{World}, Cem{World};

    Friends() {
        World.LivePort = 1;
        // The players are members and exist before this body runs, so pushes from their making
        // aren't recorded.
        World.OnPush = [this](const Visit::Pushed &push) {
            Pushed.emplace_back(push.UserId, push.Method);
            Argument = push.Argument;
        };
        // Nobody has friends yet, so these arrivals leave Pushed empty.
        for (auto *player : {&Ann, &Ben, &Cem}) Come(*player);
    }
    void Come(TestPlayer &player, bool isThere = true) {
        World.Do([&](Visit &visit) { ComeOrGo(visit, player.UserId, isThere); });
    }
    ResponseCode Update(TestPlayer &who, const std::string &whom, VantikRelationType type,
                        RelationRequestType what = RelationRequestType::AddOrAccept) {
        return who.Ask(Calls::UpdateRelation, {whom, {}, type, what}).Status;
    }
    // Takes both sides, a request and then the other's consent. The pushes of both stay in Pushed.
    void Befriend(TestPlayer &one, TestPlayer &other) {
        Update(one, other.UserId, VantikRelationType::RequestFriend);
        Update(other, one.UserId, VantikRelationType::Friend);
    }
    std::vector<std::string> FriendsOf(TestPlayer &player) {
        std::vector<std::string> ids;
        // The list can hold more than friends, such as open requests, so the type decides.
        for (const auto &item : player.Ask(Calls::GetRelations, "relation").Data.VantikRelationItems)
            if (item.VantikRelationType == VantikRelationType::Friend) ids.push_back(item.UserId);
        return ids;
    }
    void Ping(TestPlayer &player, PlayerOnlineState state) {
        OnlinePlayersRequest ping;
        ping.PlayerOnlineState = state;
        player.Ask(Calls::Ping, ping);
    }
    ResponseResult<DuelResponse> Invite(TestPlayer &from, TestPlayer &to, GameType game = GameType::Snooker) {
        return from.Ask(Calls::RequestDuel, {to.UserId, game, 1, 37, Ordova::DuelType::Casual});
    }
    ResponseResult<MatchResponse> Answer(TestPlayer &player, const std::string &duel, bool accepted) {
        return player.Ask(Calls::AnswerDuel, {duel, accepted, 1, 37});
    }
};
} // namespace

TEST_F(Friends, NobodyBecomesOneWhoWasntAsked) {
    EXPECT_EQ(Update(Ann, Ben.UserId, VantikRelationType::Friend), ResponseCode::NotAllowed);
    EXPECT_EQ(Update(Ann, Ann.UserId, VantikRelationType::RequestFriend), ResponseCode::NotAllowed);
    EXPECT_EQ(Update(Ann, "a made-up opponent", VantikRelationType::RequestFriend), ResponseCode::Fail);
    // With an empty user id the player is looked up by the short id, which here belongs to nobody.
    EXPECT_EQ(Ann.Ask(Calls::UpdateRelation, {"", "00000000"}).Status, ResponseCode::UserNotFound);

    // The type is left at its default, which makes this a request: Ben can accept it below.
    EXPECT_TRUE(Ann.Ask(Calls::UpdateRelation, {"", Ben.Data().ShortId}).Succeeded());
    EXPECT_THAT(FriendsOf(Ann), IsEmpty());
    EXPECT_EQ(Update(Ann, Ben.UserId, VantikRelationType::Friend),
              ResponseCode::NotAllowed); // not his answer
    EXPECT_EQ(Update(Ben, Ann.UserId, VantikRelationType::Friend), ResponseCode::Success);
    EXPECT_THAT(FriendsOf(Ann), ElementsAre(Ben.UserId));
    EXPECT_THAT(FriendsOf(Ben), ElementsAre(Ann.UserId));
}

TEST_F(Friends, ARequestIsALetterOnceAndAnsweringItWritesBack) {
    // Asking twice must push no more than asking once: one letter and one notice.
    for (int i = 0; i < 2; ++i) Update(Ann, Ben.UserId, VantikRelationType::RequestFriend);
    using Push = std::pair<std::string, std::string>;
    EXPECT_THAT(Pushed, ElementsAre(Push(Ben.UserId, "OnMailItemReceived"),
                                    Push(Ben.UserId, "OnFriendRequestReceived")));
    Pushed.clear();
    Update(Ben, Ann.UserId, VantikRelationType::RequestFriend); // he asks too: that's a yes
    EXPECT_THAT(Pushed, ElementsAre(Push(Ann.UserId, "OnMailItemReceived")));
    EXPECT_THAT(FriendsOf(Ann), ElementsAre(Ben.UserId));

    Pushed.clear();
    // One side is enough to end a friendship; the other is told and loses the entry too.
    Update(Ann, Ben.UserId, VantikRelationType::Friend, RelationRequestType::RemoveOrReject);
    EXPECT_THAT(Pushed, ElementsAre(Push(Ben.UserId, "OnFriendRemoved")));
    EXPECT_THAT(FriendsOf(Ben), IsEmpty());
}

TEST_F(Friends, SeeEachOtherComeGoAndPlay) {
    Befriend(Ann, Ben);
    // Clears Pushed on each look, so the sizes checked below count only what came since the last
    // one.
    const auto seen = [&] {
        Pushed.clear();
        return Ann.Ask(Calls::GetRelations, "relation").Data.VantikRelationItems.at(0).PlayerOnlineState;
    };
    EXPECT_EQ(seen(), PlayerOnlineState::Available);
    Ping(Ben, PlayerOnlineState::Busy);
    EXPECT_EQ(Pushed.size(), 1u);
    EXPECT_EQ(Engine::ReadJson<FriendStateUpdateData>(Argument)->CurrentState, PlayerOnlineState::Busy);
    EXPECT_EQ(seen(), PlayerOnlineState::Busy);
    Ping(Ben, PlayerOnlineState::Busy);
    EXPECT_THAT(Pushed, IsEmpty()); // nothing new
    // Going offline replaces the Busy he last reported himself.
    Come(Ben, false);
    EXPECT_EQ(Pushed.size(), 1u);
    EXPECT_EQ(seen(), PlayerOnlineState::Offline);
}

TEST_F(Friends, OnlyFriendsWriteToEachOther) {
    EXPECT_EQ(Ann.Ask(Calls::SendChatMessage, {Ben.UserId, "hi "}).Status, ResponseCode::NotAllowed);
    EXPECT_THAT(Pushed, IsEmpty());
    Befriend(Ann, Ben);
    // No state comes back while Ben is there; it's filled in only when the message finds him away,
    // so that Ann learns of it.
    EXPECT_FALSE(Ann.Ask(Calls::SendChatMessage, {Ben.UserId, "hi "}).Data.FriendStateData);
    // The name of the sender comes from the server, as Ann's request names only the receiver.
    const auto message = Engine::ReadJson<ReceivedChatMessageData>(Argument);
    EXPECT_EQ(message->PlayerId, Ann.UserId);
    EXPECT_EQ(message->Message, "hi ");
    Come(Ben, false);
    const auto late = Ann.Ask(Calls::SendChatMessage, {Ben.UserId, "still there? "}).Data.FriendStateData;
    ASSERT_TRUE(late);
    EXPECT_EQ(late->UserId, Ben.UserId);
}

TEST_F(Friends, ADuelThatIsAcceptedBringsBothToTheSameMatch) {
    Befriend(Ann, Ben);
    const auto invite = Invite(Ann, Ben);
    ASSERT_TRUE(invite.Succeeded());
    EXPECT_EQ(Engine::ReadJson<DuelRequestFromUser>(Argument)->FromUserId, Ann.UserId);
    // Knowing the id isn't enough. Cem gets the same status as for a duel that doesn't exist.
    EXPECT_EQ(Answer(Cem, invite.Data.DuelId, true).Status, ResponseCode::MatchNotFound); // not meant for him

    const auto match = Answer(Ben, invite.Data.DuelId, true);
    ASSERT_TRUE(match.Succeeded());
    // Ben gets the match as his answer and Ann gets hers as a push; both must name the same match
    // and each other as opponents.
    const auto other = Engine::ReadJson<MatchResponse>(Argument);
    EXPECT_EQ(match.Data.MatchId, other->MatchId);
    EXPECT_EQ(match.Data.GameType, GameType::Snooker);
    EXPECT_EQ(match.Data.Opponent->UserId, Ann.UserId);
    EXPECT_EQ(other->Opponent->UserId, Ben.UserId);
    // Both must be left with the same energy, whether they came by the answer or by the push.
    EXPECT_EQ(Ann.Data().EnergyCount, 4);
    EXPECT_EQ(Ben.Data().EnergyCount, 4);
    EXPECT_EQ(Answer(Ben, invite.Data.DuelId, true).Status, ResponseCode::MatchNotFound); // only once
}

TEST_F(Friends, ARefusalIsTold) {
    Befriend(Ann, Ben);
    const auto invite = Invite(Ann, Ben);
    // Drops the pushes of the friendship and the invitation, so only the refusal is left to
    // compare.
    Pushed.clear();
    EXPECT_TRUE(Answer(Ben, invite.Data.DuelId, false).Succeeded());
    EXPECT_THAT(Pushed, ElementsAre(std::pair(Ann.UserId, std::string("SentDuelRequestRejectedEvent"))));
}

TEST_F(Friends, WhoeverIsAwayBusyOrAStrangerCantBeInvited) {
    // Ben is there and free, so only the missing friendship stands in the way.
    EXPECT_EQ(Invite(Ann, Ben).Status, ResponseCode::Fail);
    Befriend(Ann, Ben);
    Ping(Ben, PlayerOnlineState::Busy);
    EXPECT_EQ(Invite(Ann, Ben).Status, ResponseCode::Fail);
    Ping(Ben, PlayerOnlineState::Available);
    EXPECT_TRUE(Invite(Ann, Ben).Succeeded());
    // Ben could be invited now, as the line before shows, so this refusal is about the game and
    // has a status of its own.
    EXPECT_EQ(Invite(Ann, Ben, GameType(77)).Status, ResponseCode::NotAllowed);
    Come(Ben, false);
    EXPECT_EQ(Invite(Ann, Ben).Status, ResponseCode::Fail);
}

TEST_F(Friends, AnInvitationEndsWhenWhoSentItDoesSomethingElse) {
    // Dan never becomes a friend, so inviting him fails, yet even that attempt ends the invitation
    // to Ben.
    TestPlayer Dan{World};
    Befriend(Ann, Ben);
    Befriend(Ann, Cem);
    // Each entry has to end a fresh invitation by itself. The last one replaces World.HasLine for
    // good, so an entry added after it would run with Ann's line already gone.
    const std::function<void()> ends[] = {
        [&] { Invite(Ann, Cem); },
        [&] { EXPECT_FALSE(Invite(Ann, Dan).Succeeded()) << "a stranger"; },
        [&] { Ann.Ask(Calls::RegisterMatch, {}); },
        [&] { Ping(Ann, PlayerOnlineState::Busy); },
        [&] { Come(Ann, false); },
        [&] { World.Time += std::chrono::seconds(181); },
        [&] { World.HasLine = [&](const std::string &userId) { return userId != Ann.UserId; }; },
    };
    for (const auto &end : ends) {
        // Spreads the invitations over time, since too many at one moment are held back, as
        // NobodyIsFlooded shows.
        World.Time += std::chrono::minutes(1);
        // Earlier rounds may have left Ann offline or busy; both are undone before she invites
        // again.
        Come(Ann);
        Ping(Ann, PlayerOnlineState::Available);
        const auto invite = Invite(Ann, Ben);
        ASSERT_TRUE(invite.Succeeded());
        end();
        EXPECT_EQ(Answer(Ben, invite.Data.DuelId, true).Status, ResponseCode::MatchNotFound);
    }
}

TEST_F(Friends, WhoIsNotAFriendAnyMoreCantAcceptAnInvitation) {
    Befriend(Ann, Ben);
    const auto invite = Invite(Ann, Ben);
    // The friendship has to last until the answer; having been friends at the invitation isn't
    // enough.
    Update(Ann, Ben.UserId, VantikRelationType::Friend, RelationRequestType::RemoveOrReject);
    EXPECT_EQ(Answer(Ben, invite.Data.DuelId, true).Status, ResponseCode::MatchNotFound);
}

TEST_F(Friends, NobodyIsFlooded) {
    Befriend(Ann, Ben);
    Pushed.clear();
    // The test doesn't move the clock during these hundred calls, and ten pushes at most may come
    // of them.
    for (int i = 0; i < 50; ++i) {
        Ann.Ask(Calls::SendChatMessage, {Ben.UserId, "hi "});
        Invite(Ann, Ben);
    }
    EXPECT_LT(Pushed.size(), 11u);
    // Ten seconds later a message goes through again, so the limit is a pause and not a ban.
    World.Time += std::chrono::seconds(10);
    EXPECT_TRUE(Ann.Ask(Calls::SendChatMessage, {Ben.UserId, "sorry "}).Succeeded());
}

TEST_F(Friends, ARequestThatFellOutOfAFullMailboxCanBeMadeAgain) {
    Update(Ann, Ben.UserId, VantikRelationType::RequestFriend);
    const auto fill = [&](MailBoxItemType type) {
        World.Do([&](Visit &visit) {
            UserMailBoxItemData letter;
            letter.ItemType = type;
            for (int i = 0; i < 100; ++i) {
                // A different sender for each letter, so none can pass for a repeat of another.
                letter.RequesterUserId = std::to_string(i);
                SendMail(visit, Ben.UserId, letter);
            }
        });
    };
    const auto isThere = [&] {
        return std::ranges::count(Ben.Ask(Calls::GetMail, "").Data.MailBoxItemDataList, Ann.UserId,
                                  &UserMailBoxItemData::RequesterUserId) > 0;
    };
    // A hundred notices don't drive out the request, but a hundred other requests do.
    fill(MailBoxItemType::Notification);
    EXPECT_TRUE(isThere()) << "old notices go first";
    fill(MailBoxItemType::FriendRequest);
    EXPECT_FALSE(isThere());
    Pushed.clear();
    Update(Ann, Ben.UserId, VantikRelationType::RequestFriend);
    // Letter and notice both come again, as for a first request; a mere repeat would push nothing.
    EXPECT_EQ(Pushed.size(), 2u);
}
