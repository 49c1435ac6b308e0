/*
 * Makes the player's invitation link, his user id behind a '#', and on a new player's device reads
 * the inviter out of such a link. That link and the login data may come in either order: both lead
 * to ThankInviter, which waits until it has the two.
 */
#include "outside_services/OrdovaDynamicLink.h"
#include "backend/LoginCoordinator.h"
#include "backend/WebApiConnection.h"
#include "foundation/Logger.h"
#include "outside_services/LinkService.h"
#include "protocol/AccountData.h"
#include "protocol/LoginData.h"
#include "protocol/RelationData.h"
#include "protocol/UserData.h"

namespace Ordova {
using namespace OrdovaService;

void OrdovaDynamicLink::OnCreate() {
    RootService::OnCreate();
    World().Get<LinkService>().LinkReceived = [this](const std::string &link) {
        // "page#u42" gives the inviter "u42". A link without the mark names nobody and is ignored.
        const size_t mark = link.find('#');
        if (mark == link.npos) return;
        mInviter = link.substr(mark + 1);
        ThankInviter();
    };
    World().Get<LoginCoordinator>().GameDataResponseReceived.Add(this, &OrdovaDynamicLink::ThankInviter);
}

bool OrdovaDynamicLink::IsAvailable() const {
    return World().Get<LinkService>().IsAvailable();
}

void OrdovaDynamicLink::GenerateDynamicLink(Engine::Ref<Engine::Component> owner,
                                            std::function<void(const std::string &)> done) {
    const auto &connection = *Object().Find<WebApiConnection>();
    const std::string link = connection.Config.Pages.WebSite + "#" + connection.PlayerData->UserData->UserId;
    World().Get<LinkService>().Shorten(link, [owner, done = std::move(done)](const std::string &shortLink) {
        // The answer comes later, when the owner may be gone; then done isn't called, as it may
        // use the owner.
        if (shortLink.empty())
            Logger::LogError("There is no link for friends.");
        else if (owner)
            done(shortLink);
    });
}

// Once the backend knows the player. It rewards an inviter once, and only for somebody new.
void OrdovaDynamicLink::ThankInviter() {
    auto &connection = *Object().Find<WebApiConnection>();
    if (mInviter.empty() || !connection.PlayerData->LoginData) return;
    // Taken out before the checks, so whatever they decide, the next game data response finds no
    // inviter and posts nothing twice.
    const std::string inviter = std::exchange(mInviter, {});
    const bool isNew = connection.PlayerData->LoginData->IsNewUser;
    // Following one's own link earns nothing.
    if (!isNew || inviter == connection.PlayerData->UserData->UserId) return;
    connection.Post(Calls::GiveReferralReward, {inviter, ""});
    connection.Post(Calls::UpdateRelation, {.RelationUserId = inviter, .RelationShortId = {}});
}

} // namespace Ordova
