#pragma once
#include "foundation/VantikBehaviour.h"
#include "protocol/MiniGamesData.h"
#include "views/HiLoPacket.h"
#include <functional>

namespace Ordova {
inline namespace UI {

// A hi-lo game on offer: what it costs, and its highest prize. A touch chooses it, which shows all its
// prizes.
class HiLoBetButtons : public VantikBehaviour {
public:
    Views::HiLoPacket View;
    OrdovaService::HighLowPacketData Packet;
    std::function<void(int packetIndex)> Chosen, Played;

    static HiLoBetButtons &Make(Engine::SceneObject &place, const OrdovaService::HighLowPacketData &packet);
    static std::string NameOf(const OrdovaService::HighLowPacketData &packet); // text key
    void SetChosen(bool isChosen);
};

} // namespace UI
} // namespace Ordova
