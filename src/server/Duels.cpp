/*
 * Keeps at most one open invitation for each sender in the world's memory and turns an accepted
 * one into a friendly, casual match. RequestDuel replaces the sender's entry and pushes its id to
 * the friend. AnswerDuel finds the entry by that id, checks that it still holds, and either lets
 * Begin agree on the match or tells the sender of the refusal.
 */
#include "server/Duels.h"
#include "protocol/DuelData.h"
#include "server/Friends.h"
#include "server/Matches.h"
#include "server/Presence.h"
#include "server/Subjects.h"
#include "server/World.h"
#include <algorithm>

// Friends invite each other to a match.
namespace OrdovaServer {
using namespace OrdovaService;
using Ordova::PlayerOnlineState;

constexpr std::chrono::seconds InviteLasts(180);

namespace {
struct Invite {
    std::string Id, To;
    Ordova::GameType GameType = Ordova::GameType::EightBall;
    DateTime Made;
};
struct Invites {
    std::map<std::string, Invite> Open; // by who sent it: one each
};
} // namespace

// Does nothing when the player has no open invitation, so callers needn't check first.
void EndInviteOf(Visit &visit, const std::string &userId) {
    visit.TheWorld().Memory<Invites>().Open.erase(userId);
}

static DuelResponse RequestDuel(Visit &visit, const DuelRequestToUser &request) {
    CheckVersion(request.MainVersion, request.SubVersion);
    const UserData &own = visit.Player().User;
    EndInviteOf(visit, own.UserId); // also when this one can't be sent
    CheckPace(visit);
    if (!IsKnown(request.GameType, Ordova::Bet::Casual) || !visit.TheWorld().LivePort)
        throw Refused{ResponseCode::NotAllowed};
    if (own.EnergyCount < 1) throw Refused{ResponseCode::InsufficientEnergy};
    if (!AreFriends(visit, own.UserId, request.OpponentId) ||
        OnlineStateOf(visit, request.OpponentId) != PlayerOnlineState::Available)
        throw Refused{ResponseCode::Fail};

    // The new id tells this invitation from an earlier one by the same sender: an answer to a
    // replaced one finds nothing in AnswerDuel.
    const Invite invite{RandomGuid(), request.OpponentId, request.GameType, visit.Now()};
    visit.TheWorld().Memory<Invites>().Open[own.UserId] = invite;
    visit.Push(request.OpponentId, "DuelRequestReceivedEvent",
               DuelRequestFromUser{own.UserId, own.DisplayName, request.GameType, invite.Id, own.Elo});
    return {invite.Id};
}

static MatchResponse Begin(Visit &visit, const std::string &inviter, Ordova::GameType gameType) {
    const std::string &own = visit.From().UserId;
    // Energy is looked at again, since either player may have spent it after the invitation was
    // sent. If the inviter lacks it, the one who accepts gets MatchNotFound.
    if (visit.Player().User.EnergyCount < 1) throw Refused{ResponseCode::InsufficientEnergy};
    if (visit.PlayerById(inviter).User.EnergyCount < 1) throw Refused{ResponseCode::MatchNotFound};
    const std::string match =
        AgreeOnMatch(visit, {inviter, own, gameType, Ordova::MatchType::Friendly, Ordova::Bet::Casual}, 1);
    visit.Push(inviter, "SentDuelRequestAcceptedEvent", TellOfMatch(visit, match, inviter));
    return TellOfMatch(visit, match, own);
}

static MatchResponse AnswerDuel(Visit &visit, const DuelResponseRequest &request) {
    CheckVersion(request.MainVersion, request.SubVersion);
    const std::string &own = visit.From().UserId;
    auto &open = visit.TheWorld().Memory<Invites>().Open;
    const auto found = std::ranges::find_if(open, [&](const auto &entry) {
        const Invite &invite = entry.second;
        // An invitation holds up to and including 180 seconds after it was made, for its addressee
        // alone, and while the sender is still a friend and has a line. An expired entry isn't
        // erased here, it just isn't found.
        return invite.Id == request.DuelId && invite.To == own && visit.Now() - invite.Made <= InviteLasts &&
               AreFriends(visit, own, entry.first) && visit.TheWorld().HasLine(entry.first);
    });
    if (found == open.end()) {
        if (request.Accepted) throw Refused{ResponseCode::MatchNotFound};
        return {}; // nobody waits for the refusal
    }
    // A copy, because the sender's id is still needed after the entry is erased.
    const auto [inviter, invite] = *found;
    // If Begin refuses, its exception skips the erase below, so the invitation isn't used up by
    // the failed attempt.
    const MatchResponse match = request.Accepted ? Begin(visit, inviter, invite.GameType) : MatchResponse();
    open.erase(inviter);
    if (request.Accepted)
        EndInviteOf(visit, own);
    else
        visit.Push(inviter, "SentDuelRequestRejectedEvent", Nothing());
    return match;
}

void OpenDuels(Answers &answers) {
    answers.On(Calls::RequestDuel, &RequestDuel);
    answers.On(Calls::AnswerDuel, &AnswerDuel);
}

} // namespace OrdovaServer
