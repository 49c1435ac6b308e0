#include "table/CueStickModelManager.h"
#include "backend/WebApiConnection.h"
#include "match/V2PlayerManager.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "match/V2MultiSessionClient.h"
#include "table/V2PowerController.h"

namespace Ordova {
inline namespace UI {
using Engine::Ref;
using Engine::SceneObject;

void CueStickModelManager::OnStart() {
    mWebApiConnection = GameManager->ClientConnection->WebConnection();
    const auto &children = gameObject().Children();
    if (!children.empty()) DefaultCueStickModel = children.front()->Find<CueStickModel>();
    for (auto &model : {DefaultCueStickModel, PlayerCueStickModel, OpponentCueStickModel})
        if (model) model->Initialize(*GameManager);
    UpdateCueStickModels(); // the cue may have been shown already
}

Ref<CueStickModel> CueStickModelManager::InstantiateCueStickModel(const Engine::ObjectTemplate &prefab) {
    if (!prefab) return nullptr;
    Ref<CueStickModel> model = prefab(gameObject()).Find<CueStickModel>();
    if (model) model->Initialize(*GameManager);
    return model;
}

void CueStickModelManager::Renew(Ref<CueStickModel> &model, bool &isDirty, const EquippedItemData &equipped) {
    if (!isDirty && (model || !equipped.EquippedCueStickModel)) return;
    if (model) model->gameObject().Destroy();
    model = InstantiateCueStickModel(equipped.EquippedCueStickModel);
    isDirty = false;
}

void CueStickModelManager::UpdateCueStickModels() {
    if (!ShouldRender || !mWebApiConnection) return HideCueStickModel();
    const PlayerData &data = *mWebApiConnection->PlayerData;
    Renew(PlayerCueStickModel, IsUserCuestickDirty, data.UserEquippedItemData);
    Renew(OpponentCueStickModel, IsOpponentCuestickDirty, data.OpponentEquippedItemData);
    const bool mine = GameManager->GamePlayerManager && GameManager->GamePlayerManager->IsItMyTurn();
    const auto &own = mine ? PlayerCueStickModel : OpponentCueStickModel;
    Show(own ? own : DefaultCueStickModel);
}

void CueStickModelManager::Show(Ref<CueStickModel> shown) {
    for (auto &model : {DefaultCueStickModel, PlayerCueStickModel, OpponentCueStickModel})
        if (model && !(model == shown)) model->gameObject().SetActive(false);
    if (!shown) return;
    shown->gameObject().SetActive(true);
    if (GameManager->IngameUIManager)
        GameManager->IngameUIManager->PowerController->SetCueTexture(shown->GuiTexture);
    shown->ChargeEffects();
}

} // namespace UI
} // namespace Ordova
