#pragma once
#include "engine/ui/ListView.h"
#include "engine/ui/Selectable.h"
#include "foundation/ui/RemotePictures.h"

namespace Ordova {
class WebApiConnection;
}
namespace Ordova {
inline namespace UI {

// Base of what fills a long list or grid. Sits on the ListView's object. Gives the rows in sight links for
// keys and pads, and sees to it that a picture that arrives late never lands in a row that shows something
// else by then.
class VantikScrollAdapter : public VantikBehaviour {
public:
    bool ExplicitNavigation = false; // links the first control of each row; otherwise the nearest one counts
    Engine::Ref<Engine::Selectable> DefaultLeftNavigation, DefaultRightNavigation, DefaultUpNavigation,
        DefaultDownNavigation; // the neighbours outside the list

    void Init(); // once, before the first of the next three
    void ChangeItemCountTo(int count) { List().SetCount(count); }
    // Bring the point `pivot` (0 its start .. 1 its end) of an item to the point `offset` of the window.
    void ScrollTo(int index, double offset = 0, double pivot = 0) { List().ScrollTo(index, offset, pivot); }
    void SmoothScrollTo(int index, double seconds, double offset = 0, double pivot = 0,
                        std::function<void()> done = {}) { // a new one takes over from the one under way
        List().GlideToRow(index, seconds, offset, pivot, std::move(done));
    }
    Engine::ListView &List() const { return *rectTransform<Engine::ListView>(); }
    void OnEnable() override { UpdateAllVisibleItems(); }
    void UpdateAllVisibleItems(); // fills the rows in sight anew; keeps them where they are

    // For an image of a row that is being filled: see RemotePictures.
    void ShowPicture(Engine::Image &image, const std::string &url,
                     Engine::PicturePtr defaultTexture = nullptr) {
        mPictures->Show(image, url, std::move(defaultTexture));
    }
    void KeepPicture(const std::string &url) {
        mPictures->Keep(url);
    } // of a list that moves too quickly to wait

protected:
    virtual Engine::Widget *CreateViewsHolder(Engine::SceneObject &parent) = 0; // a new row
    virtual void UpdateViewsHolder(Engine::Widget &row, int index) = 0;         // a new or recycled one

    Engine::Ref<WebApiConnection> mWebConnection; // from Init on; none outside the lobby

private:
    void SetNavigations();
    Engine::Ref<RemotePictures> mPictures;
};

// The usual one: all rows are made from one layout, whose view class it gets back for each.
template <class View>
class VantikScrollAdapterOf : public VantikScrollAdapter {
protected:
    virtual void OnRowMade(const View &row) = 0;                             // once: listen to its controls
    virtual void UpdateViewsHolder(const View &row, int index) = 0;          // it shows this item from now on
    int IndexOf(const View &row) const { return List().IndexOf(*row.Root); } // at the moment; -1: none

private:
    Engine::Widget *CreateViewsHolder(Engine::SceneObject &parent) final {
        const View view(parent);
        mViews.emplace(view.Root.Get(), view); // rows live as long as their list
        OnRowMade(view);
        return view.Root.Get();
    }
    void UpdateViewsHolder(Engine::Widget &row, int index) final {
        UpdateViewsHolder(mViews.at(&row), index);
    }
    std::map<Engine::Widget *, View> mViews;
};

} // namespace UI
} // namespace Ordova
