#pragma once
#include "foundation/ui/VantikScrollAdapter.h"
#include "social/FriendItemData.h"
#include "views/Friend.h"

namespace Ordova {
inline namespace UI {

// The cards of the friend list. The first one adds friends instead.
class FriendlyGridAdaptor : public VantikScrollAdapterOf<Views::Friend> {
public:
    std::function<void()> AddAsked;
    std::function<void(const FriendItemData &)> Chosen, DeleteAsked;

    void UpdateData(std::vector<FriendItemData> friends);

protected:
    void OnRowMade(const Views::Friend &row) override;
    void UpdateViewsHolder(const Views::Friend &row, int index) override;

private:
    std::vector<FriendItemData> mFriends;
};

} // namespace UI
} // namespace Ordova
