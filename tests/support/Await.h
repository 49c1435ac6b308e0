#pragma once
#include <chrono>
#include <stdexcept>
#include <thread>

// Waits for what comes from another thread, or from a server; step() lets the game go on meanwhile. What
// hasn't come after a minute never will, on the slowest machine: it throws, and the test fails.
template <class Condition, class Step>
void Await(Condition done, Step step) {
    using Clock = std::chrono::steady_clock;
    const auto last = Clock::now() + std::chrono::minutes(1);
    while (!done()) {
        if (Clock::now() > last) throw std::runtime_error("what the test waits for never comes");
        step();
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
}
