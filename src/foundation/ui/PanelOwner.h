#pragma once
#include "foundation/VantikBehaviour.h"
#include "foundation/ui/MessageBoxData.h"
#include "foundation/ui/PanelType.h"
#include "foundation/ui/SoundType.h"
#include <cstdint>
#include <functional>
#include <string>
#include <typeinfo>

namespace OrdovaService {
enum class ObjectiveType : uint8_t;
}

namespace Ordova {
class WebApiConnection;
}

namespace Ordova {
inline namespace UI {
class InputBlocker;
class VantikPanel;

// Who shows screens: the lobby, the loading scene, or a match. A screen asks it for all that lies outside
// itself. LobbyManager is the one of the lobby.
class PanelOwner : public VantikBehaviour {
public:
    Engine::Ref<WebApiConnection> WebConnection; // what is known of the player, and his settings

    enum class Place { Lobby, Loading, Match };
    virtual Place PanelPlace() const { return Place::Lobby; }

    // --- Other screens ---
    // Opens a screen by its class, once nothing moves any more. To hand it what it is to show, name the
    // method that takes it:
    //
    //     mOwner->Open<InventoryPanel>();
    //     mOwner->Open(&FriendDetailPanel::InitData, friendId, name, GameType::Carom);
    //
    // False: there is no such screen here. What opens one isn't offered then.
    template <class Panel>
    bool Open() {
        Panel *panel = Find<Panel>();
        if (panel) Show(*panel);
        return panel;
    }
    template <class Panel, class Answer, class... A, class... Data>
    bool Open(Answer (Panel::*take)(A...), Data &&...data) {
        return Open<Panel>(std::mem_fn(take), std::forward<Data>(data)...);
    }
    // The same where the method is a base's, or several are called: anything that takes the screen first.
    template <class Panel, class Take, class... Data>
        requires std::is_invocable_v<Take, Panel &, Data...>
    bool Open(Take take, Data &&...data) {
        Panel *panel = Find<Panel>();
        if (!panel) return false;
        std::invoke(take, *panel, std::forward<Data>(data)...);
        Show(*panel);
        return true;
    }
    template <class Panel>
    Panel *Find() { // made when it is first asked for. nullptr: not here
        return dynamic_cast<Panel *>(FindByClass(typeid(Panel)));
    }
    // By the name that is stored with popups, or that two screens of one class differ in.
    virtual bool HasPanel(PanelType) const { return false; }
    virtual VantikPanel *FindPanel(PanelType) { return nullptr; }
    virtual void GoToPanel(PanelType) {}
    virtual void Close(VantikPanel &) {} // wherever it lies. VantikPanel::Close is what screens call
    virtual void Back() {} // closes the screen on top: for the back key, and buttons that mean it

    // --- The message box: opens it, or fills it anew when it is open ---
    virtual void ShowMessageBox(const MessageBoxData &) {}
    void ShowErrorMessageBox(); // something went wrong

    // --- The input, while an answer is on its way ---
    // Closed for the screen that the owner belongs to, or else the one on top. It opens again when the same
    // owner says so, when he or the screen goes away, and after half a minute at the latest. A screen that
    // comes on top meanwhile can be used.
    void EnableBlocker(Engine::Component &owner);
    void DisableBlocker(Engine::Component &owner);

    virtual void PlaySound(SoundType, bool /*normalSoundVolume*/) {}
    virtual void HandleObjectiveProgress(OrdovaService::ObjectiveType) {}
    virtual void SendEvent(const std::string & /*category*/, const std::string & /*action*/,
                           const std::string & /*label*/, int64_t /*value*/) {} // to the statistics

protected:
    virtual Engine::Component *FindByClass(const std::type_info &) { return nullptr; }
    virtual Engine::SceneObject *ScreenOnTop() const { return nullptr; }
    InputBlocker &Blocker();                              // over all screens of this place
    void ScreenIsGone(const Engine::SceneObject &screen); // whatever it held closed opens

private:
    template <class Panel>
    void Show(Panel &panel) {
        if constexpr (requires { panel.PanelType; })
            GoToPanel(panel.PanelType);
        else
            panel.ShowPanel(); // an overlay of a match
    }
    Engine::Ref<InputBlocker> mBlocker;
};

} // namespace UI
} // namespace Ordova
