#pragma once
#include "engine/ui/Widget.h"
#include <functional>

namespace Engine {

// A window onto content that needs more room than it has. Dragged, flung and turned by the wheel; springs
// back at its ends and fades out where there is more to see.
class ScrollView : public Widget {
public:
    bool Across = false; // scrolls sideways
    bool Elastic = true; // can be pulled past its ends
    bool Movable = true; // by the player
    bool ShowsBar = true;
    double BarAlpha = 1;

    Event<double> Scrolled; // Share, after every move

    double Offset() const { return mOffset; } // units from the beginning of the content
    void SetOffset(double offset);            // ends any movement
    double Share() const;                     // 0 at the beginning .. 1 at the end
    double WindowLength() const { return Across ? Bounds().Width : Bounds().Height; }
    double ContentLength() const { return mLength; }

    double Speed() const { return mSpeed; } // units a second, towards the end
    void Fling(double speed);
    void StopMovement();
    // A new one takes over from the one under way, whose done is then never called.
    void GlideTo(double offset, double seconds, std::function<void()> done = {});
    void Reveal(const Widget &inside, double seconds = 0.2); // brings a widget into sight, if it isn't

    ScrollView();
    void SetProperty(const std::string &name, const std::string &value) override;
    bool IsBoundless() const override { return true; }
    Vector2 ChildShift() const override;
    bool TakesDrag(Vector2 way) const override { return Movable && (Across ? way.x : way.y) != 0; }
    void OnDragBegin(const Pointer &pointer) override;
    void OnDrag(const Pointer &pointer) override;
    void OnDragEnd(const Pointer &pointer) override;
    bool OnWheel(double notches) override;
    void OnFrame() override;
    void OnArranged() override;
    void OnDrawAbove(Painter &painter) override;

protected:
    void DrawChildren(Painter &painter) override;
    virtual void OnMoved() {}
    virtual double MostOffset() const;
    virtual bool IsEndless() const { return false; }
    void MoveTo(double offset);

    double mLength = 0;

private:
    double mOffset = 0, mSpeed = 0, mDragged = 0, mLastOffset = 0;
    uint64_t mGlide = 0;
    double mGlideEnd = 0;
    bool mHeld = false;
};

} // namespace Engine
