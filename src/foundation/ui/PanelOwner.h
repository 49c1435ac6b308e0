#pragma once
#include "foundation/VantikBehaviour.h"
#include "foundation/ui/PanelType.h"
#include "foundation/ui/SoundType.h"
#include <cstdint>
#include <string>

namespace OrdovaService {
enum class ObjectiveType : uint8_t;
}

namespace Ordova {
class WebApiConnection;
}

namespace Ordova {
inline namespace UI {
class VantikPanel;

// Who shows screens: the lobby, the loading scene, or a match. A screen asks it for all that lies outside
// itself. LobbyManager is the one of the lobby.
class PanelOwner : public VantikBehaviour {
public:
    Engine::Ref<WebApiConnection> WebConnection; // what is known of the player, and his settings

    enum class Place { Lobby, Loading, Match };
    virtual Place PanelPlace() const { return Place::Lobby; }

    virtual VantikPanel *FindPanel(PanelType) const { return nullptr; } // nullptr: not registered
    virtual void GoToPanel(PanelType) {} // opens it, once nothing moves any more
    virtual void Back() {}               // closes the screen on top
    virtual void PlaySound(SoundType, bool /*normalSoundVolume*/) {}
    virtual void HandleObjectiveProgress(OrdovaService::ObjectiveType) {}
    virtual void SendEvent(const std::string & /*category*/, const std::string & /*action*/,
                           const std::string & /*label*/, int64_t /*value*/) {} // to the statistics
};

} // namespace UI
} // namespace Ordova
