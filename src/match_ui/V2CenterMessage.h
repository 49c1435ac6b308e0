#pragma once
#include "foundation/VantikBehaviour.h"
#include "views/Strip.h"
#include <deque>
#include <optional>

namespace Ordova {
inline namespace UI {

// The one place for words in a match: the strip below the board. Messages wait for each other, and each stays
// until it can have been read; one that others wait for makes room for them sooner. That is why the seconds
// which a caller names are only a wish: a fixed share of them cut long sentences off, above all in languages
// that need more letters.
class V2CenterMessage : public VantikBehaviour {
public:
    static constexpr double LeastSeconds = 2;     // that every message stays
    static constexpr double ShareIfAwaited = 0.4; // of its time, if others wait
    static constexpr double LettersASecond = 17;  // that people read
    static constexpr double InSeconds = 0.15, OutSeconds = 0.25;

    struct MessageData {
        std::string Header, Message; // a message of "..." shows moving dots
        double Delay = 0;            // seconds that it stays; 0 or less: until the next one
        bool IsWarning = false;      // a foul, or a turn that was lost
        bool IsPassing = false;      // what it interrupted follows it
    };

    Views::Strip View;

    void ShowMessage(MessageData message);       // once those before it have been read
    void ShowMessageNext(MessageData message);   // once the one that shows has been read
    void ShowMessageNoWait(MessageData message); // at once, in place of all others; an empty one only clears
    void ShowPassing(MessageData message);       // at once; what it interrupts is shown again after it
    void HideMessage();                          // unless it is a warning; those that wait follow
    void DropWaiting() { mMessageQueue.clear(); }
    double SecondsToNext() const;                 // until the first that waits is shown; 0: none does
    void SetSaidBeside(const std::string &words); // can be read beside the strip: it leaves them out

    void OnFrame() override;

private:
    void Begin(MessageData message);
    double Stay() const; // seconds of the message that shows
    void Display(const MessageData &message);

    std::deque<MessageData> mMessageQueue;
    std::optional<MessageData> mShown;
    std::string mSaidBeside;
    double mTimePassed = 0;
};

} // namespace UI
} // namespace Ordova
