#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {
inline namespace UI {

// Fetches the player's record anew, after each match and whenever something may have changed it. Screens find
// it as World().Get<UserDataRefresh>().
class UserDataRefresh : public VantikBehaviour {
public:
    Engine::Event<> OnUserDataUpdated; // a newer record has come

    void OnCreate() override;
    void OnDestroy() override;
    void SendGetUserDataRequest(); // again and again until it succeeds, unless the player is offline

private:
    void AskForRecord();

    bool mIsAsking = false, mIsRecordOld = false;
};

} // namespace UI
} // namespace Ordova
