#pragma once
#include "foundation/ui/VantikScrollAdapter.h"
#include "social/FriendItemData.h"
#include "views/Friend.h"
#include <optional>

namespace Ordova {
inline namespace UI {

// The cards of the friend list. The first one adds friends instead.
class FriendlyGridAdaptor : public VantikScrollAdapterOf<Views::Friend> {
public:
    std::function<void()> AddAsked;
    std::function<void(const FriendItemData &)> Chosen, DeleteAsked;

    void UpdateData(std::vector<FriendItemData> friends);
    void DeleteSelected(); // the friend on whose card a pad stands

protected:
    void OnRowMade(const Views::Friend &row) override;
    void UpdateViewsHolder(const Views::Friend &row, int index) override;

private:
    std::vector<FriendItemData> mFriends;
    std::optional<Views::Friend> mSelected;
};

} // namespace UI
} // namespace Ordova
