#include "social/NewsScrollView.h"
#include "backend/VantikUrlManager.h"
#include "engine/core/World.h"
#include "foundation/EnumNames.h"
#include "foundation/Localization.h"
#include "foundation/ui/PanelOwner.h"
#include <algorithm>
#include <optional>
#include <string_view>

namespace Ordova {
inline namespace UI {

void NewsScrollView::ShowItems(std::vector<News> news) {
    mNews = std::move(news);
    ChangeItemCountTo(int(mNews.size()));
}

// The screen that "game:Profile" names. nullopt: none.
static std::optional<PanelType> ScreenOf(const std::string &url) {
    constexpr std::string_view scheme = "game:";
    if (!url.starts_with(scheme)) return {};
    const auto &names = EnumNames<PanelType>;
    const auto name = std::ranges::find(names, std::string_view(url).substr(scheme.size()));
    return name == names.end() ? std::nullopt : std::optional(PanelType(name - names.begin()));
}

void NewsScrollView::OnRowMade(const Views::Article &row) {
    const Engine::Ref<Engine::Component> self = this;
    row.View->Clicked.Add(self, [this, row] {
        const int i = IndexOf(row);
        if (i < 0) return;
        const News news = mNews[size_t(i)];
        LeaveRow(row);
        auto &owner = *gameObject().FindAbove<PanelOwner>();
        owner.PlaySound(SoundType::MenuClick, true);
        if (const auto screen = ScreenOf(news.Url)) return owner.GoToPanel(*screen);
        World().Get<VantikUrlManager>().OpenUrl(news.Url, news.AndroidUrl);
    });
    row.Root->Events().Exited.Add(self, [this, row](const Engine::Pointer &) { LeaveRow(row); });
    row.View->Events().Deselected.Add(self, [this, row] { LeaveRow(row); });
}

void NewsScrollView::LeaveRow(const Views::Article &row) {
    const int i = IndexOf(row);
    if (i < 0 || !row.New->Object().ActiveSelf()) return;
    row.New->Object().SetActive(false);
    Read(mNews[size_t(i)]);
}

void NewsScrollView::UpdateViewsHolder(const Views::Article &row, int index) {
    const News &news = mNews[size_t(index)];
    const auto say = [](const std::string &key) { return key.empty() ? key : Localization::Localize(key); };
    row.New->Object().SetActive(IsUnread(news));
    row.Title->SetText(say(news.Title));
    row.Words->SetText(say(news.Description));
    row.View->Object().SetActive(!news.Url.empty());
}

} // namespace UI
} // namespace Ordova
