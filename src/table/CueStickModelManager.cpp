#include "table/CueStickModelManager.h"
#include "backend/WebApiConnection.h"
#include "table/TableMatch.h"

namespace Ordova {
inline namespace UI {
using Engine::Ref;
using Engine::SceneObject;

void CueStickModelManager::OnStart() {
    const auto &children = gameObject().Children();
    if (!children.empty()) DefaultCueStickModel = children.front()->Find<CueStickModel>();
    for (auto &model : {DefaultCueStickModel, PlayerCueStickModel, OpponentCueStickModel})
        if (model) model->Initialize(*Match);
    UpdateCueStickModels(); // the cue may have been shown already
}

Ref<CueStickModel> CueStickModelManager::InstantiateCueStickModel(const Engine::ObjectTemplate &prefab) {
    if (!prefab) return nullptr;
    Ref<CueStickModel> model = prefab(gameObject()).Find<CueStickModel>();
    if (model) model->Initialize(*Match);
    return model;
}

void CueStickModelManager::Renew(Ref<CueStickModel> &model, bool &isDirty, const EquippedItemData &equipped) {
    if (!isDirty && (model || !equipped.EquippedCueStickModel)) return;
    if (model) model->gameObject().Destroy();
    model = InstantiateCueStickModel(equipped.EquippedCueStickModel);
    isDirty = false;
}

void CueStickModelManager::UpdateCueStickModels() {
    if (!ShouldRender || !Match->WebConnection) return HideCueStickModel();
    const PlayerData &data = *Match->WebConnection->PlayerData;
    Renew(PlayerCueStickModel, IsUserCuestickDirty, data.UserEquippedItemData);
    Renew(OpponentCueStickModel, IsOpponentCuestickDirty, data.OpponentEquippedItemData);
    const auto &own = Match->IsItMyTurn() ? PlayerCueStickModel : OpponentCueStickModel;
    Show(own ? own : DefaultCueStickModel);
}

void CueStickModelManager::Show(Ref<CueStickModel> shown) {
    for (auto &model : {DefaultCueStickModel, PlayerCueStickModel, OpponentCueStickModel})
        if (model && !(model == shown)) model->gameObject().SetActive(false);
    if (!shown) return;
    shown->gameObject().SetActive(true);
    shown->ChargeEffects();
}

} // namespace UI
} // namespace Ordova
