#pragma once
#include "engine/core/Event.h"
#include "engine/input/Input.h"
#include <functional>
#include <optional>
#include <string>
#include <vector>

union SDL_Event;
struct SDL_Keysym;

namespace Engine {

// The window's keys, and what is written with them: reports both to Input, in the order that the player
// means.
//
// An input method, such as the one for Korean, composes syllables of some keys and leaves the others to us.
// SDL tells first of all keys since the last frame, and only then what became of the syllables. And Debian
// 12's usual one keeps the others too, to hand them back in a way that SDL doesn't know.
class Keyboard {
public:
    struct Press { // of a key
        std::optional<Key> Code = {};
        std::string Text = {};  // that it writes
        bool IsWriting = false; // matters to a text alone, and isn't held
        bool IsKept = false;    // by the input method, so far as we know
    };
    // Finds the press in an SDL_SYSWMEVENT, which comes before the input method sees it. Tests hand in their
    // own: X11's needs a display.
    using Reader = std::function<std::optional<Press>(const SDL_Event &)>;

    Event<> FullScreenWanted; // or no longer: F11, or alt and enter

    explicit Keyboard(Input &input, Reader readSystem = {});
    ~Keyboard();
    Keyboard(const Keyboard &) = delete;

    void SetTyping(bool typing); // a text field waits for letters
    void Handle(const SDL_Event &event);
    void EndFrame(); // behind its last event

private:
    struct Answer { // of the input method
        std::string Text;
        bool IsWritten; // false: it is being composed
    };
    void HandlePress(const SDL_Keysym &typed, bool isRepeat);
    void HandleText(const std::string &text);
    void Begin(Press press);
    void Settle();
    std::string Take(const Answer &answer);
    void Report(const Press &press);
    void LetGo();
    static int CorrectModifiers(void *keyboard, SDL_Event *event);

    Input &mInput;
    const Reader mReadSystem;
    bool mIsTyping = false;
    bool mSeesPresses = false;    // the system tells of them: X11 does
    std::vector<Press> mPresses;  // those that wait for answers
    std::vector<Answer> mAnswers; // to them, in the same order
    std::vector<Key> mReleases;
    std::string mComposing;    // as of the last answer
    std::string mLeft;         // was being composed when the keys went elsewhere
    bool mIsKorean = true;     // the input method: until it composes something else
    bool mWritesNext = false;  // the last press: what it writes by itself comes next
    bool mWithControl = false; // the last press
    int mAddedModifiers = 0;
};

} // namespace Engine
