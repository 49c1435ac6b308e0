#pragma once
#include "foundation/ui/VantikPanel.h"
#include <map>

namespace Ordova {
inline namespace UI {

// The screens of the lobby, and what serves them. Each room adds its own, once, when the game starts:
//
//     void AddEconomyPanels(PanelRegistry &panels) {
//         panels.Add<InventoryPanel>(PanelType::Inventory);
//         panels.AddService<LobbyPurchases>();
//     }
//
// The lobby makes a screen when it is first needed, and again after each match. So what must be heard of
// while a screen isn't open belongs to a service: a component of the lobby's object, there before the first
// screen and as long as the lobby. It finds the services of lower rooms in its OnCreate.
class PanelRegistry {
public:
    struct Entry {
        const std::type_info *Class;
        std::function<VantikPanel &(Engine::SceneObject &parent)> Make;
    };
    template <class Panel>
    void Add(PanelType type) {
        mEntries[type] = {&typeid(Panel), [](Engine::SceneObject &parent) -> VantikPanel & {
                              return MakePanel<Panel>(parent);
                          }};
    }
    template <class Service>
    void AddService() {
        mServices.push_back([](Engine::SceneObject &lobby) { lobby.Add<Service>(); });
    }
    const std::map<PanelType, Entry> &All() const { return mEntries; }
    void MakeServices(Engine::SceneObject &lobby) const {
        for (const auto &make : mServices) make(lobby);
    }

private:
    std::map<PanelType, Entry> mEntries;
    std::vector<std::function<void(Engine::SceneObject &lobby)>> mServices;
};

} // namespace UI
} // namespace Ordova
