#pragma once
#include "protocol/ItemData.h"
#include "views/WornItem.h"

namespace Ordova {
inline namespace UI {

// What somebody wears, in five places: a card for each, in a row of a layout. Above it sits a RemotePictures.
class WornItems {
public:
    enum class Whose { Own, Others }; // names and charges are shown to the player himself
    WornItems() = default;
    WornItems(Engine::SceneObject &row, Whose whose);

    void Show(const std::vector<OrdovaService::UserItemData> &items);

private:
    void Fill(const Views::WornItem &card, const OrdovaService::UserItemData &item) const;

    std::vector<Views::WornItem> mCards;
    Whose mWhose = Whose::Own;
};

} // namespace UI
} // namespace Ordova
