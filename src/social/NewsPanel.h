#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/NewsPopup.h"

namespace Ordova {
inline namespace UI {

// What this version of the game brings, on one picture. Seen once.
class NewsPanel : public PopupPanel<Views::NewsPopup> {
public:
    static bool HasUnseenNews(const Engine::World &world);

    void OnCreate() override;
    void ShowPanel() override;
    bool CanShow(const PopupQueueItem &) const override { return HasUnseenNews(World()); }
};

} // namespace UI
} // namespace Ordova
