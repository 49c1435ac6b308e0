#include "startup/OutsideServices.h"
#include "backend/WebApiConnection.h"
#include "challenges/tutorial/TutorialManager.h"
#include "economy/EconomyServices.h"
#include "startup/MatchFunnel.h"
#include "startup/services/AdvertisementCard.h"
#include "startup/services/DevicePermissions.h"
#include "startup/services/FunnelManager.h"
#include "startup/services/LinkService.h"
#include "social/ChatFlowController.h"
#include "startup/services/NotificationManager.h"
#include "startup/services/OneSignalConnection.h"
#include "startup/services/OrdovaAnalytics.h"
#include "startup/services/OrdovaDynamicLink.h"
#include "startup/services/PermissionManager.h"
#include "startup/services/PlatformAccount.h"
#include "startup/services/PushService.h"
#include "startup/services/SocialNetwork.h"
#include "startup/services/VideoAdManager.h"

namespace Ordova {
namespace {
template <class... Services>
void Add(Engine::SceneObject &object) {
    (object.Add<Services>(), ...);
}
} // namespace

void AddOutsideServices(WebApiConnection &connection) {
    Engine::SceneObject &object = connection.Object();
    Add<AdvertisementCard, FreeDevice, NoAnalytics, NoLinkService, NoPlatformAccount, NoPushService,
        NoSocialNetwork>(object);
    Add<FunnelManager, MatchFunnel, NotificationManager, OneSignalConnection, OrdovaDynamicLink,
        PermissionManager, VideoAdManager>(object);
    AddEconomyServices(connection);
    Add<ChatFlowController, TutorialManager>(object);
}

} // namespace Ordova
