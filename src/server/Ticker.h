#pragma once
#include <boost/asio.hpp>
#include <chrono>
#include <functional>
#include <utility> // which the next one forgets

namespace OrdovaServer {

// Does something again and again, for as long as the context runs. What it throws once, whoever runs the
// context gets to hear, and it goes on all the same.
class Ticker {
public:
    Ticker(boost::asio::io_context &context, std::chrono::milliseconds pause, std::function<void()> action)
        : mTimer(context), mPause(pause), mAction(std::move(action)) {
        Wait();
    }

private:
    void Wait() {
        mTimer.expires_after(mPause);
        mTimer.async_wait([this](boost::system::error_code cancelled) {
            if (cancelled) return;
            Wait(); // before anything can go wrong
            mAction();
        });
    }
    boost::asio::steady_timer mTimer;
    const std::chrono::milliseconds mPause;
    const std::function<void()> mAction;
};

} // namespace OrdovaServer
