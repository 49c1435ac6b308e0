#include "engine/input/Input.h"
#include "engine/core/World.h"
#include <algorithm>

namespace Engine {
static bool IsOver(const Touch &touch) {
    return touch.Phase == TouchPhase::Ended || touch.Phase == TouchPhase::Cancelled;
}

Input::Input(World &world) : mWorld(world) {
    world.Provide(*this);
    world.SampleInput = [this] { Sample(); };
}
Input::~Input() {
    mWorld.Withdraw(*this);
    mWorld.SampleInput = nullptr;
}

void Input::ReportTouch(int finger, TouchPhase phase, Vector2 position) {
    mTouchReports.push_back({finger, phase, position});
}
void Input::ReportPointer(Vector2 position) {
    mPointer = position;
}
void Input::ReportMouse(MouseButton button, bool down) {
    mMouse[int(button)].Reports.push_back(down);
}
void Input::ReportKey(Key key, bool down) {
    mKeys[int(key)].Reports.push_back(down);
    if (down) ReportStroke(key);
}
void Input::ReportButton(PadButton button, bool down) {
    mButtons[int(button)].Reports.push_back(down);
}
void Input::ReportAxis(PadAxis axis, double value) {
    mAxes[int(axis)] = value;
}
void Input::ReportPad(bool connected) {
    mPadConnected = connected;
    if (connected) return;
    for (double &axis : mAxes) axis = 0;
    for (Switch &button : mButtons) button.Reports.push_back(false);
}
void Input::ReportWheel(double notches) {
    mWheelReport += notches;
}
void Input::ReportText(const std::string &text) {
    if (!text.empty()) mStrokeReports.push_back({text});
}
void Input::ReportStroke(Key key) {
    mStrokeReports.push_back({"", key});
}
void Input::ReportComposing(const std::string &text) {
    mComposingReport = text;
}
void Input::ReportDrop(const std::string &file) {
    mDropReport = file;
}

void Input::Sample() {
    SampleTouches();
    for (Switch &key : mKeys) key.Sample();
    for (Switch &button : mButtons) button.Sample();
    for (Switch &button : mMouse) button.Sample();
    mPointerDelta = mPointer - std::exchange(mPointerBefore, mPointer);
    mWheel = std::exchange(mWheelReport, 0);
    mStrokes = std::exchange(mStrokeReports, {});
    mComposing = mComposingReport;
    mDropped = std::exchange(mDropReport, {});
}

// Takes reports up to the next change of state, so that no press is shorter than a frame.
void Input::Switch::Sample() {
    Pressed = Released = false;
    auto report = Reports.begin();
    for (; report != Reports.end() && !Pressed && !Released; ++report) {
        Pressed = *report && !Held;
        Released = !*report && Held;
        Held = *report;
    }
    Reports.erase(Reports.begin(), report);
}

void Input::BeginAnew(int finger) {
    for (Touch &touch : mTouches)
        if (touch.Finger == finger)
            touch = {finger, TouchPhase::Began, touch.Start, Vector2(0), touch.Start, touch.Since};
}

void Input::SampleTouches() {
    std::erase_if(mTouches, IsOver);
    for (Touch &touch : mTouches) touch.Phase = TouchPhase::Stationary, touch.Delta = Vector2(0);

    // A finger that began, or whose report must wait, leaves its later reports to the next frames.
    std::vector<int> full;
    std::vector<TouchReport> later;
    for (const TouchReport &report : std::exchange(mTouchReports, {})) {
        if (std::count(full.begin(), full.end(), report.Finger)) {
            later.push_back(report);
            continue;
        }
        auto touch = std::find_if(mTouches.begin(), mTouches.end(),
                                  [&](const Touch &t) { return t.Finger == report.Finger; });
        const bool down = touch != mTouches.end();
        const bool begins = report.Phase == TouchPhase::Began;
        if (!down && !begins) continue; // nobody saw it begin
        if (down && begins) {           // its end was lost
            if (!IsOver(*touch)) touch->Phase = TouchPhase::Cancelled;
            later.push_back(report);
        } else if (begins) {
            mTouches.push_back({report.Finger, TouchPhase::Began, report.Position, Vector2(0),
                                report.Position, mWorld.RealTime()});
        } else {
            touch->Delta += report.Position - touch->Position;
            touch->Position = report.Position;
            touch->Phase = report.Phase;
        }
        if (begins || IsOver(*touch)) full.push_back(report.Finger);
        mPointer = report.Position;
    }
    mTouchReports = std::move(later);
}
} // namespace Engine
