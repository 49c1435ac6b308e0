#pragma once
#include "foundation/ui/VantikScrollAdapter.h"
#include "protocol/ChestData.h"
#include "views/ChestContent.h"

namespace Ordova {
inline namespace UI {

// What may be in a chest, side by side, the first of it in the middle.
class ChestItemScrollAdapter : public VantikScrollAdapterOf<Views::ChestContent> {
public:
    std::function<void(const OrdovaService::ItemDetailData &)> Chosen;

    void UpdateItems(std::vector<OrdovaService::ChestItemData> items);

protected:
    void OnRowMade(const Views::ChestContent &row) override;
    void UpdateViewsHolder(const Views::ChestContent &row, int index) override;

private:
    std::vector<OrdovaService::ItemDetailData> mContents;
};

} // namespace UI
} // namespace Ordova
