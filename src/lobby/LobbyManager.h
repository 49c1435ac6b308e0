#pragma once
#include "lobby/PanelStack.h"

namespace Ordova {
class TableBackdrop;
}
namespace Ordova {
inline namespace UI {
class IngameAudioManager;

// The lobby: its screens, its sounds, and the table behind it. Sits on the object "Lobby_Canvas".
class LobbyManager : public PanelStack {
public:
    void OnCreate() override;

    void ShowMessageBox(const MessageBoxData &data) override;
    void PlaySound(SoundType sound, bool normalSoundVolume) override;

    std::function<void()> Quit;          // ends the game
    Engine::Ref<TableBackdrop> Backdrop; // shown out of focus by screens whose layout has a `backdrop`

protected:
    void BackAtHome() override; // asks whether to quit
    Engine::PicturePtr MakeBackdrop() override;
    void SetTableDrawn(bool drawn) override;

private:
    Engine::Ref<IngameAudioManager> mSounds;
};

} // namespace UI
} // namespace Ordova
