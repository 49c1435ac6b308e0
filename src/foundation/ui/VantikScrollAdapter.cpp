#include "foundation/ui/VantikScrollAdapter.h"
#include "foundation/ui/PanelOwner.h"

namespace Ordova {
inline namespace UI {
using Engine::Ref;
using Engine::Widget;

void VantikScrollAdapter::Init() {
    if (auto *owner = gameObject().FindAbove<PanelOwner>()) mWebConnection = owner->WebConnection;
    mPictures = gameObject().Add<RemotePictures>();
    Engine::ListView &list = List();
    list.MakeRow = [this](Engine::SceneObject &parent) { return CreateViewsHolder(parent); };
    list.FillRow = [this](Widget &row, int index) { UpdateViewsHolder(row, index); };
    list.FreeRow = [this](Widget &row, int) { mPictures->Clear(row.Object()); };
    list.RowsChanged.Add(Ref<Engine::Component>(this), [this] {
        mPictures->GiveBack();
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

} // namespace UI
} // namespace Ordova
