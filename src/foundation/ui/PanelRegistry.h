#pragma once
#include "foundation/ui/VantikPanel.h"
#include <map>

namespace Ordova {
inline namespace UI {

// The screens of the lobby. Each room adds its own, once, when the game starts:
//
//     void AddEconomyPanels(PanelRegistry &panels) {
//         panels.Add<InventoryPanel>(PanelType::Inventory);
//     }
//
// The lobby makes a screen when it is first needed, and again after each match. So what must be heard of
// while a screen isn't open belongs to something that is always there.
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
    const std::map<PanelType, Entry> &All() const { return mEntries; }

private:
    std::map<PanelType, Entry> mEntries;
};

} // namespace UI
} // namespace Ordova
