#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include <functional>
#include <string>

namespace Ordova {
class TestClientIngame;
class V2DebugGui;

// All that only developers see, on a canvas of its own above the others. `./play --dev` makes it; without it
// nothing of this room exists. The rooms that it looks into don't know it: it waits for their scenes.
class DebugObjects : public VantikBehaviour {
public:
    std::function<void()> SwitchFullScreen;

    static void Make(Engine::World &world, std::function<void()> switchFullScreen); // before the first scene

    void OnCreate() override;
    void OnDestroy() override;

private:
    void AddTools();
    void OnSceneLoaded(const std::string &scene);
    void OfferEditedChallenges();
    Engine::Routine RunMatchTools(); // those that are on, once the match has begun

    // In the running match, if there is one.
    void LabelBalls(bool on);
    void MeasureCollisions(bool on);
    void RememberPlaces(bool on);
    void Fly(bool on);
    void RegulateFrameRate(bool on);

    Engine::Ref<V2DebugGui> mGui;
    Engine::Ref<TestClientIngame> mTestClient;
    std::function<void()> mLeaveLog;
};

} // namespace Ordova
