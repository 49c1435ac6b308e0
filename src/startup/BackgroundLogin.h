#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {
class WebApiConnection;

// Logs the player in as a guest while he is already at the start screen or in a match, neither of which waits
// for it. Tries again as long as the backend can't be reached. Sits on the object "WebConnection".
class BackgroundLogin : public VantikBehaviour {
public:
    void OnCreate() override;

private:
    void Begin();
    void Finish();
    void Refresh(); // what matches have changed
    WebApiConnection &Connection() const;
};

} // namespace Ordova
