#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {
class SettingsManager;

// The music of the lobby, as loud as the player set it. Screens with sounds of their own silence it while
// they are open.
class LobbyBackgroundMusic : public VantikBehaviour {
public:
    void Initialize(SettingsManager &settingsManager); // fades it in
    void SetSilence(bool silence);
    bool IsBackgroundMusicOnSilence() const; // switched off in the settings

private:
    void FadeTo(double volume, double seconds);

    SettingsManager *mSettingManager = nullptr;
    uint64_t mFade = 0;
};

} // namespace Ordova
