#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include "protocol/Basics.h"
#include "views/RechargeQuestion.h"
#include <set>

namespace Ordova {
inline namespace UI {

// Asks in a line below the board whether to recharge what ran dry. The match goes on meanwhile. Each thing is
// asked about once a match.
class RechargePopupPanel : public VantikBehaviour {
public:
    Views::RechargeQuestion View;

    void Initialize(V2VantikGameManager &gameManager);
    void ShowPanel(const std::vector<OrdovaService::Guid> &outOfChargeItems); // about the first one

private:
    void OnYesButtonClicked();

    Engine::Ref<V2VantikGameManager> mGameManager;
    std::set<OrdovaService::Guid> mShownItems;
    OrdovaService::Guid mSelectedItem;
};

} // namespace UI
} // namespace Ordova
