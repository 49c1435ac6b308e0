#pragma once
#include "engine/core/SceneObject.h"
#include "engine/ui/Look.h"
#include "engine/ui/Placement.h"
#include <memory>

namespace Engine {
class Painter;

// One finger, or the mouse, on a widget.
struct Pointer {
    int Finger = 0;
    Vector2 Position{0}, PressPosition{0}, Delta{0}; // pixels from the lower left corner of the screen
    bool Dragging = false;                           // it moved farther than Interface::DragThreshold
};

// What happens to a widget. Whoever listens to a pointer event makes the widget catch touches.
struct WidgetEvents {
    // Entered comes before Down, and Up before Clicked. Up always comes, also when the widget was hidden or
    // disabled meanwhile. A finger that is lifted also exits. Entered and Exited reach all widgets around.
    Event<const Pointer &> Entered, Exited, Down, Up, Clicked, DragBegan, Dragged, DragEnded;
    Event<> Selected, Deselected; // see Interface::Select
};

// A rectangle of the interface: one component on a scene object. The widgets on the object's children lie
// inside it, the last one on top. Plain ones are containers; Text, Image, Button and so on derive from it.
// They come from layout files (see LayoutLibrary); few are made by hand.
//
// The object's Transform comes on top of the layout and moves nobody else: LocalPosition in canvas units (y
// up), LocalRotation about the screen's normal, and LocalScale.x for both axes, about the widget's middle.
// A disabled widget shows nothing of its own and catches nothing; its children stay.
class Widget : public Component {
public:
    Placement Place;

    // These hold for the widget and all inside it.
    double Alpha = 1;                 // at 0 it still catches touches
    bool Interactable = true;         // false: no control inside can be used, yet touches don't fall through
    bool BlocksTouches = true;        // false: touches pass to what lies below
    bool IgnoresParentGroups = false; // what the widgets around it say of these three doesn't matter

    bool On = false;    // shows the ":on" form of its looks: a chosen tab, the player on turn
    bool Clips = false; // cuts off what its children draw outside it

    void SetLook(LookName look, bool on = true); // puts a look over those of the layout, or takes it off
    const Look &Style() const { return mStyle; } // all looks together, as of the last layout
    struct Paint {
        Color Fill, Fill2, Edge, Ink, Tint;
        bool operator==(const Paint &) const = default;
    };
    const Paint &Colors() const { return mPaint; } // on their way from one look to the next

    WidgetEvents &Events(); // made at first use

    Widget *Parent() const;                                                // none at a canvas
    const std::vector<Ref<Widget>> &Children() const { return mChildren; } // active, as of the last layout
    double AlphaInGroups() const;
    bool InteractableInGroups() const;

    // As of the last layout.
    Edges Padding() const;                         // between its edges and its content
    const Rect &Bounds() const { return mBounds; } // in its parent, before the object's Transform
    Rect ScreenRect() const;                       // pixels: X and Y are its lower left corner, y up
    Vector2 ToScreen(Vector2 inside) const;        // from units inside it (y down) to pixels of the screen
    Vector2 ToInside(Vector2 pixel) const;
    void RebuildLayout(); // lays out now what has changed, for those who read sizes in the same frame

    // ---- for kinds of widgets ----
    virtual void SetProperty(const std::string &name, const std::string &value); // of a layout file
    virtual Vector2 ContentSize(double room) { return (void)room, Vector2(0); }  // room: width to use
    virtual void OnArranged() {}           // it or something inside it changed its place or size
    virtual void OnDraw(Painter &painter); // below its children. The base draws fill, edge and shadow
    virtual void OnDrawAbove(Painter &) {}
    virtual unsigned Forms() const { return On ? 1u << LookForms::On : 0; }
    virtual Vector2 ChildShift() const { return Vector2(0); } // moves all children, without a new layout
    virtual bool PlacesChildren() const { return false; }     // by itself, in OnArranged
    virtual bool IsBoundless() const { return false; }        // its content may be longer than itself

    virtual bool TakesPointer() const { return false; }
    virtual bool TakesRow() const {
        return false;
    } // a touch anywhere in its parent is for it, if for nobody else
    virtual bool TakesDrag(Vector2 way) const { return (void)way, false; } // began inside it; way: y up
    virtual void OnPointerDown(const Pointer &) {}
    virtual void OnPointerUp(const Pointer &) {}
    virtual void OnPointerClick(const Pointer &) {}
    virtual void OnDragBegin(const Pointer &) {}
    virtual void OnDrag(const Pointer &) {}
    virtual void OnDragEnd(const Pointer &) {}
    virtual bool OnWheel(double notches) { return (void)notches, false; } // true: used up

protected:
    void Refresh() { mStale = true; }            // its content has another size now
    void Put(Widget &child, const Rect &bounds); // for OnArranged of those that place children by themselves
    void DrawChild(Painter &painter, Widget &child);
    virtual void DrawChildren(Painter &painter);

private:
    friend class Interface;
    friend class LayoutLibrary;
    friend class LayoutPass;
    struct Measured {
        double Room = -1;
        Vector2 Size{0};
    };
    void Draw(Painter &painter);
    void BlendColors(double seconds);

    std::vector<const LookForms *> mLooks;
    std::vector<Ref<Widget>> mChildren;
    std::unique_ptr<WidgetEvents> mEvents;
    Look mStyle;
    Paint mPaint, mOldPaint, mNewPaint;
    double mBlend = 1; // share of the way from the old colours to the new ones
    Rect mBounds;
    Placement mLastPlace;
    Measured mMeasured[2];
    unsigned mForms = ~0u;
    uint64_t mLastDrawn = 0; // frame
    bool mStale = true, mLooksChanged = true, mArranged = false;
};

} // namespace Engine
