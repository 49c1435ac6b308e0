#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"

namespace Ordova {
enum class ClientFunnel;

// Follows each match for the FunnelManager. How far a new player gets with the first ranked match, the
// backend learns, too. Sits on the object "WebConnection".
class MatchFunnel : public VantikBehaviour {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    void Send(ClientFunnel step) const;
    bool IsLed() const;
    bool IsFirstRanked() const; // he was led there, or skipped what would have led him
    void LoadMatch();           // its scene is there, its room not yet
    void BeginMatch();
    void EndMatch();

    Engine::Ref<V2VantikGameManager> mMatch; // until its end
    bool mHasBegun = false;                  // with its players at the table
};

} // namespace Ordova
