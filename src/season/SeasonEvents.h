#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {
inline namespace UI {
class VantikPanel;

// Shows what the season brings by itself: the server says in the lobby that a new one has begun. Who was
// there all the time, or in a match, hears that the old one is over: the next one begins with his next login.
// Sits on the lobby's object.
class SeasonEvents : public VantikBehaviour {
public:
    void OnCreate() override;
    void OnFrame() override;

    void GoToVantikPassSeasonStartPanel(bool isNewUser);
    void GoToVantikPassPromisePanel(); // to who had the pass

private:
    Engine::Ref<VantikPanel> mToldOn; // he may close it, and hears it again when he comes back there
};

} // namespace UI
} // namespace Ordova
