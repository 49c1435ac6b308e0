#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include "protocol/ChargeData.h"
#include <functional>

namespace Ordova {
inline namespace UI {
class RechargePopupPanel;

// Counts the charges that this device's player uses up in one match, and reports them. Only a match against a
// computer opponent that the backend chose costs any; there the client counts, one charge a shot from each
// charged item. What ran dry is reported at once, so that the backend fills it up again or the player is
// asked. Online the game server counts, and says what ran dry. A component of the game manager's object.
class IngameRechargeManager : public VantikBehaviour {
public:
    void OnCreate() override;
    void OnDestroy() override; // the match is over: reports the rest
    const std::map<OrdovaService::Guid, int> &SpentItemCharges() const { return mSpentItemCharges; }

    // Before a recharge is bought, so that the backend fills up what is really left. Says whether it knows;
    // at once if nothing is unreported.
    void ReportSpentCharges(std::function<void(bool)> reported);
    // Charges changed: the controls feel it. The other device has to know what was recharged for money.
    void UpdateEquipment(const std::vector<OrdovaService::Guid> &recharged = {});

private:
    void SpendItemCharges();
    void ShowSpentCharges(); // as the game server counts them; it tells once what ran dry
    void SendSetChargeAmountRequest(std::function<void(bool)> reported = {});
    void GetChargeAmountResponse(const OrdovaService::ChargeAmountResponse &answer);
    void GetRechargedItems(const std::vector<OrdovaService::RechargedItemInformation> &items);
    void GetOutOfChargeItems(std::vector<OrdovaService::Guid> items);

    Engine::Ref<V2VantikGameManager> mGameManager;
    Engine::Ref<RechargePopupPanel> mQuestion; // once something ran dry
    using Charges = std::map<OrdovaService::Guid, int>;
    Charges mSpentItemCharges; // since the last report
    // What is spent is stored at once, each report under the time of its first charge, until it was answered.
    // One that was sent may have been booked, and stays as it is.
    OrdovaService::DateTime mReportBegan;
    std::map<OrdovaService::DateTime, Charges> mUnanswered;
};

} // namespace UI
} // namespace Ordova
