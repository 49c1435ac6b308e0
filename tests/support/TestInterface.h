/*
 * Gives tests a user interface without a window, fed with made-up touches and keys. TestLayouts
 * writes a small set of layout files to a folder whose path can be handed to TestInterface. Input
 * is reported first and a frame is run after it, so each helper returns once the interface has had
 * a frame to react.
 */
#pragma once
#include "engine/input/Input.h"
#include "engine/platform/Screen.h"
#include "engine/ui/Interface.h"
#include "engine/ui/LayoutLibrary.h"
#include "support/TestWorld.h"
#include <filesystem>
#include <fstream>
#include <unistd.h>

// Layout files that a test writes, gone with it.
struct TestLayouts {
    std::filesystem::path Folder;

    explicit TestLayouts(const std::string &style = "") {
        static int count = 0;
        // Process id and counter together keep folders apart, both between test programs and
        // within one.
        Folder = std::filesystem::temp_directory_path() /
                 ("layouts-" + std::to_string(getpid()) + "-" + std::to_string(++count));
        std::filesystem::create_directories(Folder);
        // The given style follows the basic one, so a test adds to it and need not repeat it.
        Write("style", "body size=20 weight=500 ink=#FFFFFF\nscreen body\nsolid solid=1\n" + style);
        Write("icons", "star F4CE\n");
        Write("kinds", "");
        Write("parts", "");
    }
    ~TestLayouts() { std::filesystem::remove_all(Folder); }
    // A copy's destructor would delete the folder under the original.
    TestLayouts(const TestLayouts &) = delete;

    void Write(const std::string &name, const std::string &text) {
        std::ofstream(Folder / (name + ".ui")) << text;
    }
};

// An interface without a window, 1920 x 1080 pixels, so that a pixel is a unit. Points are given in units
// from the upper left corner, as layouts count.
struct TestInterface : TestWorld {
    // The order of these members matters: Interface takes Input and Screen, and Canvas comes from
    // Interface.
    Engine::Screen Screen{*this, 1920, 1080};
    Engine::Input Input{*this};
    Engine::LayoutLibrary Library;
    Engine::Interface Interface{*this, Input, Screen};
    Engine::Canvas &Canvas = Interface.MakeCanvas("Canvas");

    explicit TestInterface(const std::filesystem::path &layouts) : Library(layouts) { Provide(Library); }
    // Clears the world while the members its objects may use are still alive; the base class would
    // do so too late.
    ~TestInterface() { Clear(); }

    // Layouts count y downwards, the screen upwards: (100, 80) becomes (100, 1000).
    Engine::Vector2 Pixel(double x, double y) const { return {x, 1080 - y}; }
    Engine::Vector2 Middle(const Engine::Widget &widget) const {
        return widget.ToScreen({widget.Bounds().Width / 2, widget.Bounds().Height / 2});
    }
    void Touch(Engine::TouchPhase phase, Engine::Vector2 pixel, int finger = 0) {
        Input.ReportTouch(finger, phase, pixel);
        RunFrames(1);
    }
    void Tap(Engine::Vector2 pixel) {
        Touch(Engine::TouchPhase::Began, pixel);
        Touch(Engine::TouchPhase::Ended, pixel);
    }
    void Tap(const Engine::Widget &widget) {
        // Brings the widget's bounds up to date before its middle is taken.
        Interface.Layout();
        Tap(Middle(widget));
    }
    // With 10 frames, each move covers a tenth of the way. Without release the finger stays down
    // for the test to go on with.
    void Drag(Engine::Vector2 from, Engine::Vector2 way, int frames = 10, bool release = true) {
        Touch(Engine::TouchPhase::Began, from);
        for (int i = 1; i <= frames; ++i) Touch(Engine::TouchPhase::Moved, from + way * (double(i) / frames));
        if (release) Touch(Engine::TouchPhase::Ended, from + way);
    }
    void Press(Engine::Key key) {
        Input.ReportKey(key, true);
        RunFrames(1);
        Input.ReportKey(key, false);
        RunFrames(1);
    }
};
