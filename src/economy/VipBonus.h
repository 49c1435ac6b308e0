#pragma once
#include "foundation/VantikBehaviour.h"
#include "protocol/ClaimedRewardData.h"
#include <chrono>
#include <functional>

namespace Ordova {
class WebApiConnection;

// What a VIP may claim once a day. Sits in the lobby, which tells when it is ready.
class VipBonus : public VantikBehaviour {
public:
    using Gift = OrdovaService::PlayerVipBonusInquiryResponseModel;

    Engine::Ref<WebApiConnection> Connection;
    Gift Next;                        // others may look at what a VIP would get
    Engine::Event<> Updated;          // Next
    Engine::Event<bool> ReadyChanged; // can it be claimed now?

    void SendGetDailyBonusRewardRequest();
    void Claim(std::function<void(bool succeeded)> answered);
    std::chrono::seconds TimeLeft() const;
    std::optional<std::chrono::minutes> VipTimeLeft() const; // none: he is no VIP, or for good
    bool IsReady() const;

    void OnStart() override;
    void OnFrame() override;

private:
    bool mWasReady = false;
};

} // namespace Ordova
