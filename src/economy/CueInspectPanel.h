#pragma once
#include "foundation/ui/VantikPanel.h"
#include "protocol/ShopData.h"
#include "views/CueInspector.h"

namespace Ordova {
class CueInspector;
inline namespace UI {

// A cue from all sides, with what it can do and what it costs: to buy, to use or to recharge.
class CueInspectPanel : public VantikPanel {
public:
    Views::CueInspector View;

    void SetCueData(const OrdovaService::PurchasableItemData &cueData); // before it is opened

    void OnCreate() override;
    void ShowSample() override;

protected:
    void SetLocalizations() override;

private:
    const OrdovaService::UserItemData *GetUserCueData() const; // nullptr: it isn't the player's
    void SetButtonType();
    void SetCueCharge();
    void DownloadModel();
    void OnItemBoughtOrRecharge();
    void OnYellowButtonClicked(); // buys or equips

    Engine::Ref<Ordova::CueInspector> mInspector;
    OrdovaService::PurchasableItemData mCueData;
};

} // namespace UI
} // namespace Ordova
