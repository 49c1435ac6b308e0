#include "foundation/ui/VantikScrollAdapter.h"
#include "engine/core/World.h"
#include "foundation/VantikAssetManager.h"
#include <algorithm>

namespace Ordova::inline UI {
using Engine::Ref;
using Engine::Widget;

void VantikScrollAdapter::Init() {
    Engine::ListView &list = List();
    list.MakeRow = [this](Engine::SceneObject &parent) { return CreateViewsHolder(parent); };
    list.FillRow = [this](Widget &row, int index) { UpdateViewsHolder(row, index); };
    list.FreeRow = [this](Widget &row, int) { ForgetPictures(row); };
    list.RowsChanged.Add(Ref<Engine::Component>(this), [this] {
        UnloadTextures();
        if (ExplicitNavigation) SetNavigations();
    });
}

void VantikScrollAdapter::UpdateAllVisibleItems() {
    const std::vector<Engine::ListView::Row> rows = List().Visible();
    for (const auto &row : rows)
        if (row.Item) UpdateViewsHolder(*row.Item, row.Index);
}

void VantikScrollAdapter::SetNavigations() {
    const auto &rows = List().Visible();
    const int count = int(rows.size()), columns = List().Columns;
    auto control = [&rows, count](int i, Ref<Engine::Selectable> outside) {
        if (i < 0 || i >= count || !rows[i].Item) return outside;
        auto *found = rows[i].Item->Object().FindBelow<Engine::Selectable>();
        return found ? Ref<Engine::Selectable>(found) : outside;
    };
    for (int i = 0; i < count; ++i) {
        const Ref<Engine::Selectable> self = control(i, nullptr);
        if (!self) continue;
        const int column = i % columns;
        const bool first = column == 0, last = column == columns - 1 || i == count - 1;
        Engine::Navigation links{Engine::NavigationMode::Explicit, control(i - columns, DefaultUpNavigation),
                                 control(i + columns, DefaultDownNavigation),
                                 first ? DefaultLeftNavigation : control(i - 1, DefaultLeftNavigation),
                                 last ? DefaultRightNavigation : control(i + 1, DefaultRightNavigation)};
        if (List().Across) // one row of cells that goes sideways
            links = {Engine::NavigationMode::Explicit, DefaultUpNavigation, DefaultDownNavigation,
                     control(i - 1, DefaultLeftNavigation), control(i + 1, DefaultRightNavigation)};
        self->Navigation = links;
    }
}

void VantikScrollAdapter::ShowPicture(Widget &row, Engine::Image &image, const std::string &url,
                                      Engine::PicturePtr defaultTexture) {
    image.Picture = nullptr;
    std::erase_if(mWanted, [&image](const Wanted &wanted) { return wanted.Target.Get() == &image; });
    auto *pictures = World().FindComponent<VantikAssetManager>();
    if (!pictures) return;
    const Wanted wanted{row, image, url};
    mWanted.push_back(wanted);
    pictures->DownloadTexture(url, *this, std::move(defaultTexture), [this, wanted](auto &picture) {
        mLoaded.insert(wanted.Url);
        if (std::ranges::count(mWanted, wanted) && wanted.Target)
            wanted.Target->Picture = picture;
        else
            UnloadTextures(); // the row has moved on
    });
}

void VantikScrollAdapter::ForgetPictures(Widget &row) {
    for (const Wanted &wanted : mWanted)
        if (wanted.Row.Get() == &row && wanted.Target) wanted.Target->Picture = nullptr;
    std::erase_if(mWanted, [&row](const Wanted &wanted) { return !wanted.Row || wanted.Row.Get() == &row; });
}
void VantikScrollAdapter::UnloadTextures() {
    auto *pictures = World().FindComponent<VantikAssetManager>();
    std::erase_if(mLoaded, [this, pictures](const std::string &url) {
        for (const Wanted &wanted : mWanted)
            if (wanted.Url == url) return false;
        if (pictures) pictures->UnloadTexture(url, *this);
        return true;
    });
}
void VantikScrollAdapter::OnDisable() {
    const std::vector<Wanted> wanted = mWanted;
    for (const Wanted &one : wanted)
        if (one.Row) ForgetPictures(*one.Row);
    UnloadTextures();
}

} // namespace Ordova::inline UI
