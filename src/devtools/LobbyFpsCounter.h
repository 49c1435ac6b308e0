#pragma once
#include "foundation/VantikBehaviour.h"

namespace Engine {
class Text;
}
namespace Ordova {

// Shows how many pictures a second there are, once the console or the options ask for it.
class LobbyFpsCounter : public VantikBehaviour {
public:
    Engine::Ref<Engine::Text> FpsCounter;

    void ShowFps(int shown); // 1: yes

    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;
};

} // namespace Ordova
