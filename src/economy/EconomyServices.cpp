#include "economy/EconomyServices.h"
#include "backend/WebApiConnection.h"
#include "economy/LobbyRechargePopupManager.h"
#include "economy/Purchases.h"
#include "economy/store/StoreCard.h"
#include "economy/store/StorePurchaseConnection.h"

namespace Ordova {

void AddEconomyServices(WebApiConnection &connection) {
    Engine::SceneObject &object = connection.Object();
    object.Add<StoreCard>();
    object.Add<StorePurchaseConnection>();
    object.Add<Purchases>();
    object.Add<LobbyRechargePopupManager>();
}

} // namespace Ordova
