#include "engine/core/Log.h"
#include <cstdio>
#include <utility>

namespace Engine {
static LogSink sSink;

LogSink SetLogSink(LogSink sink) {
    return std::exchange(sSink, std::move(sink));
}
void Log(LogKind kind, std::string_view message) {
    if (sSink) return sSink(kind, message);
    std::fprintf(stderr, "%.*s\n", int(message.size()), message.data());
}
std::string Describe(std::exception_ptr error) {
    try {
        if (error) std::rethrow_exception(error);
        return "no error";
    } catch (const std::exception &e) {
        return e.what();
    } catch (...) {
        return "unknown exception";
    }
}
} // namespace Engine
