#include "startup/services/OutsideServices.h"
#include "backend/WebApiConnection.h"
#include "startup/services/AdvertisementCard.h"
#include "startup/services/VideoAdManager.h"

namespace Ordova {

void AddOutsideServices(WebApiConnection &connection) {
    Engine::SceneObject &object = connection.Object();
    object.Add<AdvertisementCard>();
    object.Add<VideoAdManager>();
}

} // namespace Ordova
