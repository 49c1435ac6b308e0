#pragma once
#include "foundation/ui/VantikPanel.h"
#include "social/FriendItemData.h"
#include "views/Friends.h"
#include <map>

namespace Ordova {
inline namespace UI {
class FriendlyGridAdaptor;

// The player's friends: who is there comes first. Other screens ask it who is one.
class FriendListPanel : public VantikPanel {
public:
    Views::Friends View;
    Engine::Event<> FriendsUpdated; // also after a refresh that changed nothing

    void SendGetFriendItemsRequest(); // a failed one keeps the last list
    void Take(const std::vector<OrdovaService::VantikRelationData> &relations); // they came with an answer
    const FriendItemData *
    GetFriendItemData(const std::string &playerId) const; // nullptr: none, or not known yet
    int Count() const { return int(mFriends.size()); }
    bool HasFriendItemDataResponse() const { return mHasResponse; }

    void OnCreate() override;
    void OnShown(bool visibleAtBackground) override;
    Engine::Widget *FirstByKeys() const override { return View.Friends.Get(); }
    void OnHide() override;
    void ShowSample() override;

private:
    void UpdateFriendItems();
    void UpdateFriendState(const OrdovaService::FriendStateUpdateData &update);
    void AskToDelete(const FriendItemData &person);
    void Delete(const std::string &playerId);

    std::vector<FriendItemData> mFriends;       // as the backend sent them
    std::map<std::string, FriendType> mHeardOf; // by ID, since the list was asked for: newer than its answer
    Engine::Ref<FriendlyGridAdaptor> mGrid;
    bool mHasResponse = false, mIsSample = false;
};

} // namespace UI
} // namespace Ordova
