#include "devtools/OnScreenLog.h"
#include "devtools/Hotkeys.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/ui/Painter.h"
#include <algorithm>
#include <cstdio>
#include <functional>
#include <iostream>
#include <sstream>
#include <utility>

namespace Ordova {
using Engine::Color;

constexpr double FontSize = 18, ScrollSpeed = 1000; // canvas units; a second

void OnScreenLog::Add(const std::string &text, Color color, bool keepLineBreaks, bool toConsole) {
    const std::lock_guard lock(sSyncObject);
    const auto add = [&](std::string line) {
        if (toConsole) std::cout << line << '\n';
        sLog.push_back({std::move(line), color});
        ++sNumLinesSinceLastFrame;
    };
    const auto isBreak = [](char c) { return c == '\r' || c == '\n'; };
    if (!keepLineBreaks) {
        std::string line = text;
        std::replace_if(line.begin(), line.end(), isBreak, ' ');
        return add(std::move(line));
    }
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        if (line.ends_with('\r')) line.pop_back();
        if (!line.empty()) add(std::move(line));
    }
}
void OnScreenLog::AddWarning(const std::string &text) {
    std::cerr << text << '\n';
}
void OnScreenLog::AddError(const std::string &text) {
    std::cerr << text << '\n';
}
void OnScreenLog::Clear() {
    const std::lock_guard lock(sSyncObject);
    sLog.clear();
    sScrollOffset = 0;
}

std::function<void()> OnScreenLog::FollowLog() {
    static Engine::LogSink before;
    before = Engine::SetLogSink([](Engine::LogKind kind, std::string_view message) {
        static const Color colors[] = {Engine::White, Color::Rgb(0xE9BE6A), Color::Rgb(0xFF9A90),
                                       Color::Rgb(0xFF9A90)};
        Add(std::string(message), colors[int(kind)], true, false);
        if (before) return before(kind, message);
        std::fprintf(stderr, "%.*s\n", int(message.size()), message.data());
    });
    return [] { Engine::SetLogSink(std::exchange(before, {})); };
}

// ---- On the screen ----

void OnScreenLog::ScrollUp(double scale) {
    sScrollOffset += scale * ScrollSpeed * World().FrameTime();
}
void OnScreenLog::ScrollDown(double scale) {
    sScrollOffset -= scale * ScrollSpeed * World().FrameTime();
}

void OnScreenLog::OnFrame() {
    ++sFrameCount;
    const Hotkeys keys(World());
    if (keys.Held(Engine::Key::PageUp)) ScrollDown(1);
    if (keys.Held(Engine::Key::PageDown)) ScrollUp(1);
}

OnScreenLog::Lines OnScreenLog::Place(double height, double lineHeight, int count, int added, double offset) {
    const double room = height * 0.95 - (lineHeight + 4), total = lineHeight * count;
    if (total <= room) return {};
    if (offset < 0) offset -= lineHeight * added; // the view stays on the same lines
    offset = std::min(offset, 0.);
    const double first = room - total - offset;
    return first > 0 ? Lines{room - total, 0} : Lines{offset, first};
}

void OnScreenLog::OnDraw(Engine::Painter &painter) {
    const std::lock_guard lock(sSyncObject);
    const double width = Bounds().Width, height = Bounds().Height;
    const double lineHeight = FontSize * Engine::TextLayout::LineHeight;
    const auto write = [&](const std::string &text, double x, double y, Color color) {
        const Engine::TextLayout line(text, {.Size = FontSize, .Width = width - x});
        if (!line.Lines.empty()) painter.Letters(line.Lines[0], line.Size, {x, y + FontSize}, color);
    };
    const Lines lines = Place(height, lineHeight, int(sLog.size()), sNumLinesSinceLastFrame, sScrollOffset);
    sScrollOffset = lines.Offset;
    sNumLinesSinceLastFrame = 0;
    double y = lines.First;
    for (const Message &message : sLog) {
        if (y >= 0 && y < height * 0.95 - lineHeight - 4) write(message.Text, width * 0.26, y, message.Color);
        y += lineHeight;
    }
    write(std::to_string(sFrameCount), width - 100, height - 100, Engine::White);
}

} // namespace Ordova
