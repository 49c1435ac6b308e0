#pragma once
#include "backend/RootService.h"
#include "engine/core/Event.h"
#include "foundation/BackendTypes.h"

namespace Ordova {

// Tells the backend every 30 seconds that the player is there, and what he is doing.
class KeepAlive : public RootService<KeepAlive> {
public:
    Engine::Event<PlayerOnlineState> OnPing; // is being sent
    Engine::Event<> OnPingSuccess;

    void SetAlive();   // from now on, after each login
    void PingServer(); // now too; nothing while the player is offline by choice or not logged in

    void OnFrame() override;

private:
    double mNext = 0; // moment of real time in seconds; 0: not yet
};

} // namespace Ordova
