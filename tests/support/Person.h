#pragma once
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "startup/GameApplication.h"
#include <chrono>
#include <gtest/gtest.h>
#include <thread>

// Somebody at the game's screen: looks where things stand, and touches them there. Pixels count from the
// lower left corner. Each touch takes a frame.
class Person {
public:
    explicit Person(Ordova::GameApplication &game) : Game(game) {}

    // --- Eyes ---
    template <class Panel>
    Panel &The() { // of its kind: the first in the scene
        return *Game.World().FindComponent<Panel>();
    }
    std::string Scene() const { return Game.World().Get<Engine::SceneManager>().ActiveScene(); }
    void Wait(double seconds) { Game.Advance(seconds); }
    template <class Condition>
    bool WaitFor(Condition done, double seconds = 10) { // false: it didn't come
        const double last = Game.World().RealTime() + seconds;
        while (!done() && Game.World().RealTime() < last) {
            Wait(1 / 60.);
            std::this_thread::sleep_for(std::chrono::microseconds(300)); // a server's thread keeps up
        }
        return done();
    }
    bool CanPress(const Engine::Widget &widget) const; // it is there, works, and nothing lies over it
    bool IsFree(Engine::Vector2 pixel) const;          // no button there

    // --- Fingers ---
    void Touch(Engine::TouchPhase phase, Engine::Vector2 pixel, int finger = 0);
    void Tap(Engine::Vector2 pixel);
    void Tap(const Engine::Widget &widget); // fails the test if it can't be pressed
    void Drag(Engine::Vector2 from, Engine::Vector2 to, int frames = 10);
    // A button of a screen, as soon as it can be pressed: Press(&Views::Play::Carom) of the PlayPanel.
    template <class Panel, class View, class Button>
    void Press(Engine::Ref<Button> View::*button) {
        const auto isThere = [&] {
            const auto *panel = Game.World().FindComponent<Panel>();
            return panel && CanPress(*(panel->View.*button));
        };
        ASSERT_TRUE(WaitFor(isThere)) << typeid(Panel).name();
        Tap(*(The<Panel>().View.*button));
    }

    Ordova::GameApplication &Game;

protected:
    void WaitUntilStill(const Engine::Widget &widget);
    static Engine::Vector2 Middle(const Engine::Widget &widget);
};
