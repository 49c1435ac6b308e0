#include "lobby/LobbyManager.h"
#include "backend/WebApiConnection.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/World.h"
#include "foundation/IngameAudioManager.h"
#include "foundation/Localization.h"
#include "foundation/ui/VantikInputManager.h"
#include "lobby/MessageBoxPanel.h"
#include "lobby/TableBackdrop.h"

namespace Ordova {
inline namespace UI {

void LobbyManager::OnCreate() {
    PanelStack::OnCreate();
    WebConnection = World().FindComponent<WebApiConnection>();
    mSounds = gameObject().Add<IngameAudioManager>();
    auto &sound = gameObject().Add<Engine::AudioSource>();
    mSounds->RegisterAudioSource(AudioSourceType::UI, sound);
    if (WebConnection) {
        SettingsManager &settings = *WebConnection->SettingsManager;
        sound.Mute = !settings.IsSfxActive();
        settings.SoundChanged.Add(this, [&sound](bool active) { sound.Mute = !active; });
    }
    auto &keys = gameObject().Add<VantikInputManager>();
    keys.PlayMouseOver = [this] { PlaySound(SoundType::MouseOver, false); };
    keys.OnBack = [this] {
        Back();
        return true;
    };
}

void LobbyManager::ShowMessageBox(const MessageBoxData &data) {
    Open(&MessageBoxPanel::Fill, data);
}

void LobbyManager::BackAtHome() {
    auto say = [](const char *key) { return Localization::Localize(key); };
    ShowMessageBox({.Title = say("ID_Exit"),
                    .Description = say("ID_ConfirmQuitOrdova"),
                    .Buttons = {{say("ID_Exit"), Quit, MessageBoxButtonData::Yellow}, {say("ID_Cancel")}}});
}

Engine::PicturePtr LobbyManager::MakeBackdrop() {
    return Backdrop ? Backdrop->Blurred() : nullptr;
}
void LobbyManager::SetTableDrawn(bool drawn) {
    if (Backdrop) Backdrop->SetDrawn(drawn);
}

void LobbyManager::PlaySound(SoundType sound, bool normalSoundVolume) {
    mSounds->PlaySound(sound, normalSoundVolume);
}

} // namespace UI
} // namespace Ordova
