#include "lobby/LobbyManager.h"
#include "backend/WebApiConnection.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/Interface.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/ui/GuiCollider.h"
#include "foundation/ui/VantikInputManager.h"
#include "lobby/TableBackdrop.h"
#include "foundation/IngameAudioManager.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {

// A screen whose own code throws is logged, and leaves the lobby as it should be.
static void Tell(VantikPanel &screen, const auto &hook) {
    screen.World().Guard("a screen", [&] { hook(screen); });
}

void LobbyManager::OnCreate() {
    auto layer = [this](const char *name) -> Engine::SceneObject & {
        Engine::SceneObject &object = gameObject().Child(name);
        object.Add<Engine::Widget>();
        return object;
    };
    mPanelsRoot = layer("PanelsRoot");
    mStackedPanelsRoot = layer("StackedPanelsRoot");
    mPopupPanelsRoot = layer("PopupPanelsRoot");
    mBlocker = gameObject().Child("Blocker", false);
    mBlocker->Add<GuiCollider>();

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

void LobbyManager::OnDestroy() { // with a screen on its way, which would open the gates again
    if (mIsAnimating) CrossPlatformInput::EnableInput();
}

void LobbyManager::RegisterPanel(PanelType panelType, VantikPanel &panel) {
    mPanelTypeToVantikPanel[panelType] = panel;
    panel.Initialize(*this, panelType);
    PanelAnimationManager &animation = panel.AnimationManager();
    const Engine::Ref<Engine::Component> self = this;
    animation.ShowAnimationStarted.Add(self, [this] { AnimationManager_Started(true); });
    animation.HideAnimationStarted.Add(self, [this] { AnimationManager_Started(false); });
    animation.ShowAnimationCompleted.Add(this, &LobbyManager::AnimationManager_ShowAnimationCompleted);
    animation.HideAnimationCompleted.Add(this, &LobbyManager::AnimationManager_HideAnimationCompleted);
}

void LobbyManager::Begin(PanelType home) {
    mCurrentPanel = FindPanel(home);
    mCurrentPanel->gameObject().SetParent(*mStackedPanelsRoot, Engine::SceneObject::Keep::LocalPlace);
    mCurrentPanel->gameObject().SetActive(true);
    UpdatePanelStack(false);
    Tell(*mCurrentPanel, [](VantikPanel &screen) { screen.OnShown(false); });
}

VantikPanel *LobbyManager::FindPanel(PanelType panelType) const {
    auto found = mPanelTypeToVantikPanel.find(panelType);
    return found == mPanelTypeToVantikPanel.end() ? nullptr : found->second.Get();
}
VantikPanel *LobbyManager::GetPreviousPanel() const {
    return mPageStack.size() < 2 ? nullptr : FindPanel(mPageStack[mPageStack.size() - 2]);
}

void LobbyManager::GoToPanel(PanelType panelType) {
    if (!FindPanel(panelType))
        throw std::invalid_argument("no such screen in the lobby: " + NameOf(panelType));
    Start(OpenPanelRoutine(panelType));
}

Engine::Routine LobbyManager::OpenPanelRoutine(PanelType panelType) {
    while (mIsAnimating) co_await Engine::NextFrame();
    if (mCurrentPanel && mCurrentPanel->PanelType == panelType) co_return;
    const Engine::Ref<VantikPanel> next = FindPanel(panelType);
    if (auto open = std::find(mPageStack.begin(), mPageStack.end(), panelType); open != mPageStack.end()) {
        next->gameObject().SetParent(*mPanelsRoot, Engine::SceneObject::Keep::LocalPlace);
        mPageStack.erase(open);
    }
    auto &interface = World().Get<Engine::Interface>();
    if (mCurrentPanel) {
        mCurrentPanel->LastHighlightedButton = interface.Selected();
        mCurrentPanel->canvasGroup()->Interactable = false;
    }
    interface.Select(nullptr);
    mCurrentPanel = next;
    next->gameObject().SetParent(IsPopup(next->ShowOption) ? *mPopupPanelsRoot : *mStackedPanelsRoot,
                                 Engine::SceneObject::Keep::LocalPlace);
    UpdatePanelStack(false);
    next->ShowPanel();
}

void LobbyManager::UpdatePanelStack(bool back) {
    if (!mPageStack.empty())
        Tell(*FindPanel(mPageStack.back()), [](VantikPanel &screen) { screen.OnVisibilityChanged(false); });
    if (back)
        mPageStack.pop_back();
    else
        mPageStack.push_back(mCurrentPanel->PanelType);
    Stop("visibility"); // after two changes in a row the screen on top hears of it once
    After(
        0, [this] { mCurrentPanel->OnVisibilityChanged(true); }, "visibility");
}

void LobbyManager::SetBlocker(bool on) {
    mIsAnimating = on;
    mBlocker->SetActive(on);           // touches
    canvasGroup()->Interactable = !on; // keys and pad
    on ? CrossPlatformInput::DisableInput() : CrossPlatformInput::EnableInput();
}

// The image that an open screen has for the table behind it.
static Engine::Image *BackdropOf(const VantikPanel &screen) {
    const Engine::SceneObject *image = screen.gameObject().FindObject("Backdrop");
    return image ? image->Find<Engine::Image>() : nullptr;
}
void LobbyManager::DrawTableWhereSeen() {
    if (!Backdrop) return;
    const bool covered = std::ranges::any_of(mPageStack, [this](PanelType type) {
        const VantikPanel *screen = FindPanel(type);
        const bool fades = mIsAnimating && screen == mCurrentPanel.Get();
        const Engine::Image *image = fades ? nullptr : BackdropOf(*screen);
        return image && image->Picture;
    });
    Backdrop->SetDrawn(!covered);
}

void LobbyManager::AnimationManager_Started(bool show) {
    VantikPanel *below = GetPreviousPanel();
    if (!show && below) below->gameObject().SetActive(true); // it is seen while the other one fades
    SetBlocker(true);
    if (Engine::Image *image = show && Backdrop ? BackdropOf(*mCurrentPanel) : nullptr) {
        Backdrop->SetDrawn(true);
        image->Picture = Backdrop->Blurred();
    }
    DrawTableWhereSeen();
}
void LobbyManager::AnimationManager_ShowAnimationCompleted() {
    const ShowPanelOption option = mCurrentPanel->ShowOption;
    VantikPanel *below = GetPreviousPanel();
    const bool covers = option == ShowPanelOption::HidePrevious ||
                        (option == ShowPanelOption::PopupHidePrevious && below && IsPopup(below->ShowOption));
    if (below && covers) below->gameObject().SetActive(false);
    SetBlocker(false);
    DrawTableWhereSeen();
    mCurrentPanel->OnShown(false);
}
void LobbyManager::AnimationManager_HideAnimationCompleted() {
    const Engine::Ref<VantikPanel> hidden = mCurrentPanel;
    Tell(*hidden, [](VantikPanel &screen) { screen.OnHide(); });
    hidden->gameObject().SetActive(false);
    SetBlocker(false);
    hidden->gameObject().SetParent(*mPanelsRoot, Engine::SceneObject::Keep::LocalPlace);
    World().Get<Engine::Interface>().Select(nullptr); // it was on the hidden one
    mCurrentPanel = GetPreviousPanel();
    mCurrentPanel->canvasGroup()->Interactable = true;
    mCurrentPanel->gameObject().SetActive(true);
    UpdatePanelStack(true);
    DrawTableWhereSeen();
    mCurrentPanel->OnShown(IsPopup(hidden->ShowOption));
}

void LobbyManager::Back() {
    if (!mCurrentPanel || mIsAnimating) return;
    if (mPageStack.size() < 2) {
        if (AskToQuit) AskToQuit();
        return;
    }
    VantikInputManager::ResetInputActions();
    mCurrentPanel->HidePanel();
}

void LobbyManager::PlaySound(SoundType sound, bool normalSoundVolume) {
    mSounds->PlaySound(sound, normalSoundVolume);
}

} // namespace UI
} // namespace Ordova
