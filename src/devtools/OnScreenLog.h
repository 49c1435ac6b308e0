#pragma once
#include "engine/ui/Widget.h"
#include <functional>
#include <mutex>
#include <string>
#include <vector>

namespace Ordova {

// Coloured lines over the right part of the screen, the newest at the bottom, and in the corner the number of
// pictures so far. All instances share the lines; any thread may add some. Page up and page down scroll.
class OnScreenLog : public Engine::Widget {
public:
    static void Add(const std::string &text, Engine::Color color, bool keepLineBreaks, bool toConsole);
    static void AddWarning(const std::string &text); // to the standard error stream alone
    static void AddError(const std::string &text);   // likewise
    static void Clear();
    void ScrollUp(double scale);
    void ScrollDown(double scale); // back to older lines
    static void ScrollReset() { sScrollOffset = 0; }
    static int FrameCount() { return sFrameCount; }

    // From now on, and until the answer is called, the engine's log adds its lines.
    static std::function<void()> FollowLog();

    // Where the lines stand, from above, in units of the canvas.
    struct Lines {
        double Offset = 0; // how far it is scrolled; negative: back
        double First = 0;  // the first line's upper edge
    };
    static Lines Place(double height, double lineHeight, int count, int added, double offset);

    void OnFrame() override;
    void OnDraw(Engine::Painter &painter) override;

private:
    struct Message {
        std::string Text;
        Engine::Color Color;
    };
    static inline std::mutex sSyncObject; // for the next three
    static inline std::vector<Message> sLog;
    static inline int sNumLinesSinceLastFrame = 0;
    static inline double sScrollOffset = 0;
    static inline int sFrameCount = 0;
};

} // namespace Ordova
