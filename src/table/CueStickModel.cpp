#include "table/CueStickModel.h"

namespace Ordova {

void CueStickModel::Initialize(TableMatch &match) {
    gameObject().SetActive(false);
    for (auto &effect : CueStickEffects) effect->Initialize(match);
}

void CueStickModel::ChargeEffects() {
    for (auto &effect : CueStickEffects) effect->Charge();
}

} // namespace Ordova
