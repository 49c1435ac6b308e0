#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Selectable.h"
#include "foundation/VantikBehaviour.h"
#include <set>

namespace Ordova::inline UI {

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
    void OnDisable() override;    // gives all pictures back
    void UpdateAllVisibleItems(); // fills the rows in sight anew; keeps them where they are

    // Fetches a picture for a row that is being filled, and gives it back when no row needs it any more. The
    // image shows nothing until it is there.
    void ShowPicture(Engine::Widget &row, Engine::Image &image, const std::string &url,
                     Engine::PicturePtr defaultTexture = nullptr);

protected:
    virtual Engine::Widget *CreateViewsHolder(Engine::SceneObject &parent) = 0; // a new row
    virtual void UpdateViewsHolder(Engine::Widget &row, int index) = 0;         // a new or recycled one

private:
    struct Wanted { // a picture that an image shows, or waits for
        Engine::Ref<Engine::Widget> Row;
        Engine::Ref<Engine::Image> Target;
        std::string Url;
        bool operator==(const Wanted &) const = default;
    };
    void SetNavigations();
    void ForgetPictures(Engine::Widget &row);
    void UnloadTextures(); // what no row needs
    std::vector<Wanted> mWanted;
    std::set<std::string> mLoaded; // addresses of pictures that are there
};

} // namespace Ordova::inline UI
