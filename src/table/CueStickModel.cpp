#include "table/CueStickModel.h"

namespace Ordova {

void CueStickModel::Initialize(V2VantikGameManager &gameManager) {
    gameObject().SetActive(false);
    for (auto &effect : CueStickEffects) effect->Initialize(gameManager);
}

void CueStickModel::ChargeEffects() {
    for (auto &effect : CueStickEffects) effect->Charge();
}

} // namespace Ordova
