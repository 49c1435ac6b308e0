#pragma once
#include "engine/ui/Selectable.h"
#include "engine/ui/TextLayout.h"

namespace Engine {
enum class Key;
struct Stroke;

// One line that the player writes. It has the keys from a tap or submit on it until enter, escape, a pad's B,
// or a touch elsewhere. Control with A, C or X takes the whole line.
class TextField : public Selectable {
public:
    std::string Hint;       // shown while it is empty; may be a text key
    int MostCharacters = 0; // 0: any number

    Event<const std::string &> Changed; // what it shows, whoever changed it
    Event<const std::string &> Entered; // with the enter key; the keys stay if a handler calls SetFocus(true)

    const std::string &Written() const { return mText; }
    std::string Shown() const; // with letters that an input method is still composing
    void SetText(std::string text);
    bool HasFocus() const;
    void SetFocus(bool focus);

    void SetProperty(const std::string &name, const std::string &value) override;
    unsigned Forms() const override;
    void OnSubmit() override { SetFocus(true); }
    void OnPointerDown(const Pointer &pointer) override;
    void OnPointerClick(const Pointer &pointer) override;
    void OnFrame() override;
    void OnDisable() override;
    void OnDraw(Painter &painter) override;

private:
    void Compose(std::string text);
    void Write(std::string text);
    void Press(Key key);
    void Enter();
    void Copy() const;
    void Paste();
    void Replace(size_t from, size_t to, std::string text);
    TextLayout LayOut(const std::string &text) const;
    double WidthOf(const std::string &text) const; // with its last blanks

    std::string mText;
    std::string mComposing; // at the caret, by an input method: not written yet
    size_t mCaret = 0;      // in bytes, always between characters
    double mLeft = 0;       // where its first letter stands, as last drawn: a long text moves
    double mBlink = 0;
    uint64_t mSince = 0; // the frame in which it got the keys
    bool mHadFocus = false;
    bool mIsMarked = false; // the whole line: whatever is written takes its place
    bool mIsLeaving = false;
};

} // namespace Engine
