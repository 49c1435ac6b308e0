#pragma once
#include "backend/RootService.h"
#include <functional>

namespace Ordova {

// The player's link for friends who don't play yet. Who begins through it becomes his friend, and he is
// rewarded.
class OrdovaDynamicLink : public RootService<OrdovaDynamicLink> {
public:
    bool IsAvailable() const; // else don't offer it
    void GenerateDynamicLink(Engine::Ref<Engine::Component> owner,
                             std::function<void(const std::string &link)> done); // not called when it fails

    void OnCreate() override;

private:
    void ThankInviter();
    std::string mInviter; // user id, until he was rewarded
};

} // namespace Ordova
