/*
 * Adds a fixed set of components to the scene object that already carries the backend connection.
 * They come in four steps: the service interfaces' implementations first, then the managers, the
 * economy's services, and last chat and tutorial.
 */
#include "startup/OutsideServices.h"
#include "backend/WebApiConnection.h"
#include "economy/EconomyServices.h"
#include "outside_services/AdvertisementCard.h"
#include "outside_services/DevicePermissions.h"
#include "outside_services/FunnelManager.h"
#include "outside_services/LinkService.h"
#include "outside_services/NotificationManager.h"
#include "outside_services/OneSignalConnection.h"
#include "outside_services/OrdovaAnalytics.h"
#include "outside_services/OrdovaDynamicLink.h"
#include "outside_services/PermissionManager.h"
#include "outside_services/PlatformAccount.h"
#include "outside_services/PushService.h"
#include "outside_services/SocialNetwork.h"
#include "outside_services/VideoAdManager.h"
#include "social/ChatFlowController.h"
#include "startup/MatchFunnel.h"
#include "tutorial/TutorialManager.h"

namespace Ordova {
namespace {
// The fold over the comma operator calls object.Add once per type, from left to right, so the
// order in a type list is the order of adding.
template <class... Services>
void Add(Engine::SceneObject &object) {
    (object.Add<Services>(), ...);
}
} // namespace

void AddOutsideServices(WebApiConnection &connection) {
    Engine::SceneObject &object = connection.Object();
    // These come first, so that they are already on the object when the later groups join it.
    Add<AdvertisementCard, FreeDevice, NoAnalytics, NoLinkService, NoPlatformAccount, NoPushService,
        NoSocialNetwork>(object);
    Add<FunnelManager, MatchFunnel, NotificationManager, OneSignalConnection, OrdovaDynamicLink,
        PermissionManager, VideoAdManager>(object);
    AddEconomyServices(connection);
    Add<ChatFlowController, TutorialManager>(object);
}

} // namespace Ordova
