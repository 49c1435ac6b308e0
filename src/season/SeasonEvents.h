#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {
inline namespace UI {

// Shows what the season brings by itself: the server says in the lobby that a new one has begun, and ranks
// that earn nothing aren't celebrated. Sits on the lobby's object.
class SeasonEvents : public VantikBehaviour {
public:
    void OnCreate() override;

    void GoToVantikPassSeasonStartPanel(bool isNewUser);
    void GoToVantikPassPromisePanel(); // to who had the pass
};

} // namespace UI
} // namespace Ordova
