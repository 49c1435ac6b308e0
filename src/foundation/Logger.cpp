/*
 * Filters messages by level, puts a prefix before them and hands them to the engine's log. Whether
 * Thread() holds an object decides the way: with one, messages wait in its queue and are written
 * in batches; without one, the caller writes them itself.
 */
#include "foundation/Logger.h"
#include "foundation/FileLogger.h"
#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

namespace Ordova {
using Engine::LogKind;

namespace {
struct Message {
    LogKind Kind;
    std::string Text;
};
void WriteLog(const Message &message) {
    Engine::Log(message.Kind, message.Text);
    if (message.Kind <= LogKind::Warning) FileLogger::WriteLine(message.Text);
}

class LoggerThread {
public:
    void Add(Message message) {
        const std::lock_guard lock(mLock);
        mWaiting.push_back(std::move(message));
    }

private:
    static constexpr std::chrono::milliseconds Delay{500};

    void Run(std::stop_token end) {
        for (bool last = false; !last;) {
            std::unique_lock lock(mLock);
            // The condition is constantly false, so a stray wake-up doesn't end the wait: it lasts
            // for Delay or until a stop is requested.
            mEnd.wait_for(lock, end, Delay, [] { return false; });
            // Asked before the queue is taken, so that messages already waiting at a stop still go
            // out in this last round.
            last = end.stop_requested();
            // The queue is emptied under the lock but written after unlocking, so Add doesn't wait
            // for the log.
            const auto messages = std::exchange(mWaiting, {});
            lock.unlock();
            for (const Message &message : messages) WriteLog(message);
        }
    }
    std::mutex mLock;
    std::condition_variable_any mEnd;
    std::vector<Message> mWaiting;
    std::jthread mThread{[this](std::stop_token end) { Run(end); }}; // last: it uses the others
};
std::unique_ptr<LoggerThread> &Thread() { // made after the engine's log, so that it ends before that
    static std::unique_ptr<LoggerThread> thread;
    return thread;
}

void CommonLog(LogKind kind, const char *prefix, std::string_view text, LogLevel level) {
    // With MaxLogLevel at Debug_1, Always and Debug_1 pass and Debug_2 is dropped, before any text
    // is put together.
    if (!Logger::Enabled || level > Logger::MaxLogLevel) return;
    Message message{kind, prefix + std::string(text)};
    Thread() ? Thread()->Add(std::move(message)) : WriteLog(message);
}
} // namespace

void Logger::InitLoggingSystem(bool threaded) {
    FileLogger::Enabled = true;
    // Replacing an earlier object stops and joins its thread, which first writes what is waiting.
    // The pointer is not guarded by a lock, so this has to happen before other threads log.
    Thread() = threaded ? std::make_unique<LoggerThread>() : nullptr;
}

void Logger::Log(std::string_view message, LogLevel level) {
    CommonLog(LogKind::Normal, "", message, level);
}
void Logger::LogWarning(std::string_view message, LogLevel level) {
    CommonLog(LogKind::Warning, "WARNING: ", message, level);
}
void Logger::LogError(std::string_view message, LogLevel level) {
    CommonLog(LogKind::Error, "ERROR: ", message, level);
}
void Logger::LogException(std::exception_ptr error, LogLevel level) {
    CommonLog(LogKind::Exception, "EXCEPTION: ", Engine::Describe(error), level);
}

} // namespace Ordova
