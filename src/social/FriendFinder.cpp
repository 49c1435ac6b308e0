#include "social/FriendFinder.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/PanelOwner.h"
#include "lobby/AccountLinks.h"
#include "outside_services/SocialNetwork.h"
#include "protocol/RelationData.h"
#include "social/FriendListPanel.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

static constexpr LoginProvider Network = LoginProvider::Facebook;

bool FriendFinder::IsOffered() const {
    const auto *links = World().Try<AccountLinks>();
    return links && links->IsOffered(Network);
}

void FriendFinder::FindAndAddFacebookFriend() {
    auto &links = World().Get<AccountLinks>();
    const bool isLinked = links.IsLinked(Network);
    const auto search = [this] { GetSocialNetworkFriends(); };
    const auto link = [&links] { links.AccountAction(Network); };
    const char *question = isLinked ? "ID_FindMySocialNetworkFriends" : "ID_FindMyFacebookFriends";
    Owner->PlaySound(SoundType::Info, true);
    Owner->ShowMessageBox({.Title = Say("ID_FindMyFriends"),
                           .Description = FormatText(Say(question), Say("ID_Facebook"), Say("ID_GameName")),
                           .Buttons = {isLinked ? MessageBoxButtonData{Say("ID_Confirm"), search}
                                                : MessageBoxButtonData{Say("ID_LinkAccountButton"), link},
                                       {Say("ID_Cancel"), {}, MessageBoxButtonData::Yellow}}});
}

void FriendFinder::GetSocialNetworkFriends() {
    Owner->EnableBlocker(*this);
    World().Get<SocialNetwork>().GetFriends(
        [self = Engine::Ref<FriendFinder>(this)](const std::vector<std::string> &ids) {
            if (self) self->Add(ids);
        });
}

void FriendFinder::Add(const std::vector<std::string> &networkIds) {
    const UpdateProviderVantikRelationRequest request{{{"Facebook", networkIds}}};
    Owner->WebConnection->Post(Calls::FindProviderFriends, request, this, [this](const auto &answer) {
        Owner->DisableBlocker(*this);
        if (!answer.Succeeded()) return Owner->ShowErrorMessageBox();
        auto &friends = *Owner->Find<FriendListPanel>();
        const int before = friends.Count();
        friends.Take(answer.Data.VantikRelationItems);
        ShowNewFriendsAddedMessage(friends.Count() - before);
    });
}

void FriendFinder::ShowNewFriendsAddedMessage(int count) {
    Owner->PlaySound(SoundType::Info, true);
    Owner->ShowMessageBox({.Title = Say("ID_FindMyFriends"),
                           .Description = count > 0 ? FormatText(Say("ID_FriendsWereAddedToYourList"), count)
                                                    : Say("ID_NotFoundNewFriend"),
                           .Buttons = {{Say("ID_Ok")}}});
}

} // namespace UI
} // namespace Ordova
