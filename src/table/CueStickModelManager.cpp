#include "table/CueStickModelManager.h"
#include "backend/WebApiConnection.h"
#include "table/CuePicture.h"
#include "table/TableMatch.h"
#include "table/look/CueLook.h"
#include <utility>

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

// One that has loaded while its owner's cue is shown takes the place of the default.
void CueStickModelManager::OnFrame() {
    if (!Match->WebConnection) return;
    const PlayerData &data = *Match->WebConnection->PlayerData;
    const int loaded = bool(data.UserEquippedItemData.EquippedCueStickModel) +
                       bool(data.OpponentEquippedItemData.EquippedCueStickModel);
    const bool isNew = loaded > std::exchange(mLoaded, loaded);
    const auto &own = Match->IsItMyTurn() ? PlayerCueStickModel : OpponentCueStickModel;
    if (isNew && ShouldRender && !own) UpdateCueStickModels();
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
    TakePicture(shown);
}
void CueStickModelManager::TakePicture(const Ref<CueStickModel> &shown) {
    if (!Picture || mPictured == shown) return;
    mPictured = shown;
    const PlayerData &data = *Match->WebConnection->PlayerData;
    Picture->Show(shown == PlayerCueStickModel ? data.UserEquippedItemData.EquippedCueStickModel
                  : shown == OpponentCueStickModel
                      ? data.OpponentEquippedItemData.EquippedCueStickModel
                      : [](SceneObject &parent) -> SceneObject & { return BuildCueModel(parent); });
}

} // namespace UI
} // namespace Ordova
