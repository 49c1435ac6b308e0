#pragma once
#include "engine/math/Math.h"
#include <string>
#include <vector>

namespace Engine {
class World;

enum class TouchPhase { Began = 0, Moved = 1, Stationary = 2, Ended = 3, Cancelled = 4 };
struct Touch {
    int Finger;
    TouchPhase Phase;
    Vector2 Position; // pixels from the lower left corner of the screen
    Vector2 Delta{0}; // since the frame before
    Vector2 Start{0}; // where it began
    double Since = 0; // the world's real time then
};
enum class Key {
    Escape,
    Enter,
    Space,
    Tab,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    Shift,
    Control,
    LeftAlt,
    Comma,
    Backquote,
    Digit0,
    Digit1,
    Digit2,
    Digit9 = Digit0 + 9,
    A,
    Z = A + 25,
    SelectAll, // these four for a text alone
    Copy,
    Cut,
    Paste,
    Count
};
// Of a digit, a capital letter, a comma or a backquote.
constexpr Key KeyOf(char sign) {
    return sign >= '0' && sign <= '9'   ? Key(int(Key::Digit0) + sign - '0')
           : sign >= 'A' && sign <= 'Z' ? Key(int(Key::A) + sign - 'A')
           : sign == ','                ? Key::Comma
                                        : Key::Backquote;
}
enum class MouseButton { Left, Right, Middle, Count };
enum class PadButton { A, B, X, Y, L1, R1, L3, R3, Menu, View, Up, Down, Left, Right, Count };
enum class PadAxis { LeftX, LeftY, RightX, RightY, L2, R2, Count }; // sticks -1..1, right and up positive

// One act of writing: letters, in UTF-8, or a key without any.
struct Stroke {
    std::string Text;
    Key Code = Key::Count;
};

// The state of fingers, keys and pad, sampled once at the start of each frame, so that all who ask within a
// frame get the same answer. A touch is Began for one frame (a second one: see BeginAnew) and Ended or
// Cancelled for one; a finger that went down and up within a frame is Began in this and Ended in the next.
//
// The window, a touch file or a test report what happens; on a desktop the left mouse button is finger 0.
class Input {
public:
    explicit Input(World &world); // samples in the world's frames, and serves it
    ~Input();

    const std::vector<Touch> &Touches() const { return mTouches; }
    // The interface gives up a finger that it kept to itself: in this frame it is Began once more, where it
    // went down, and its way from there follows.
    void BeginAnew(int finger);
    bool Held(Key key) const { return mKeys[int(key)].Held; }
    bool Pressed(Key key) const { return mKeys[int(key)].Pressed; } // in this frame
    bool Released(Key key) const { return mKeys[int(key)].Released; }
    bool Held(PadButton button) const { return mButtons[int(button)].Held; }
    bool Pressed(PadButton button) const { return mButtons[int(button)].Pressed; }
    bool Released(PadButton button) const { return mButtons[int(button)].Released; }
    bool Held(MouseButton button) const { return mMouse[int(button)].Held; } // the left one is a finger too
    bool Pressed(MouseButton button) const { return mMouse[int(button)].Pressed; }
    bool Released(MouseButton button) const { return mMouse[int(button)].Released; }
    double Axis(PadAxis axis) const { return mAxes[int(axis)]; }
    bool PadConnected() const { return mPadConnected; }
    double Wheel() const { return mWheel; }      // notches in this frame, away from the user positive
    Vector2 Pointer() const { return mPointer; } // last known place of mouse or finger
    Vector2 PointerDelta() const { return mPointerDelta; } // pixels since the frame before
    // What is written in this frame, in its order. A key that is held comes again and again.
    const std::vector<Stroke> &Strokes() const { return mStrokes; }
    // Letters on their way, such as half a syllable of Korean: shown where they will be written.
    const std::string &Composing() const { return mComposing; }
    const std::string &DroppedFile() const {
        return mDropped;
    } // its path, in the frame in which the player let it go

    void ReportTouch(int finger, TouchPhase phase, Vector2 position);
    void ReportPointer(Vector2 position);
    void ReportMouse(MouseButton button, bool down);
    void ReportKey(Key key, bool down); // down again while held: a repeat
    void ReportButton(PadButton button, bool down);
    void ReportAxis(PadAxis axis, double value);
    void ReportPad(bool connected);
    void ReportWheel(double notches);
    void ReportText(const std::string &text);
    void ReportStroke(Key key); // for a text alone; ReportKey makes one, too
    void ReportComposing(const std::string &text);
    void ReportDrop(const std::string &file);

private:
    struct Switch {
        bool Held = false, Pressed = false, Released = false;
        std::vector<bool> Reports;
        void Sample();
    };
    struct TouchReport {
        int Finger;
        TouchPhase Phase;
        Vector2 Position;
    };
    void Sample();
    void SampleTouches();

    World &mWorld;
    std::vector<Touch> mTouches;
    std::vector<TouchReport> mTouchReports;
    Switch mKeys[int(Key::Count)], mButtons[int(PadButton::Count)], mMouse[int(MouseButton::Count)];
    double mAxes[int(PadAxis::Count)] = {};
    bool mPadConnected = false;
    double mWheel = 0, mWheelReport = 0;
    Vector2 mPointer{0}, mPointerBefore{0}, mPointerDelta{0};
    std::vector<Stroke> mStrokes, mStrokeReports;
    std::string mComposing, mComposingReport, mDropped, mDropReport;
};

} // namespace Engine
