#pragma once
#include "foundation/ui/VantikScrollAdapter.h"
#include "protocol/NewsData.h"
#include "views/Article.h"

namespace Ordova {
inline namespace UI {

// What the makers of the game tell everybody. Some of it has a page in the web, or is about a screen of the
// game.
class NewsScrollView : public VantikScrollAdapterOf<Views::Article> {
public:
    using News = OrdovaService::NewsItemData;

    std::function<bool(const News &)> IsUnread;
    std::function<void(const News &)> Read; // its page was opened, or the pointer has left it

    void ShowItems(std::vector<News> news);

protected:
    void OnRowMade(const Views::Article &row) override;
    void UpdateViewsHolder(const Views::Article &row, int index) override;

private:
    void LeaveRow(const Views::Article &row);
    std::vector<News> mNews;
};

} // namespace UI
} // namespace Ordova
