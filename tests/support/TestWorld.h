#pragma once
#include "engine/core/Log.h"
#include "engine/core/SceneManager.h"
#include <gtest/gtest.h>

// A world whose clock the test drives by hand. Exceptions from hooks and routines fail the test, unless it
// asks for them in Errors.
struct TestWorld : Engine::World {
    Engine::SceneManager Scenes{*this};
    bool ErrorsExpected = false;
    std::vector<std::string> Errors;

    TestWorld() {
        OnError = [this](const char *where, std::exception_ptr error) {
            Errors.push_back(Engine::Describe(error));
            if (!ErrorsExpected) ADD_FAILURE() << where << ": " << Errors.back();
        };
    }
    void Run(double seconds, double frame = 1 / 60.) {
        for (double t = 0; t < seconds - 1e-9; t += frame) Frame(frame);
    }
    void RunFrames(int n) {
        for (int i = 0; i < n; ++i) Frame(1 / 60.);
    }
};
