#pragma once
#include "engine/ui/Selectable.h"

namespace Engine {

// One line that the player writes. It has the keys from a tap or submit on it until enter, escape, a pad's B,
// or a touch elsewhere.
class TextField : public Selectable {
public:
    std::string Hint;       // shown while it is empty; may be a text key
    int MostCharacters = 0; // 0: any number

    Event<const std::string &> Changed; // whoever changed it
    Event<const std::string &> Ended;   // the player is done
    Event<const std::string &> Entered; // with the enter key; before that

    const std::string &Written() const { return mText; }
    void SetText(std::string text);
    bool HasFocus() const;
    void SetFocus(bool focus);

    void SetProperty(const std::string &name, const std::string &value) override;
    unsigned Forms() const override;
    void OnSubmit() override { SetFocus(true); }
    void OnPointerClick(const Pointer &pointer) override;
    void OnFrame() override;
    void OnDisable() override;
    void OnDraw(Painter &painter) override;

private:
    void Replace(size_t from, size_t to, std::string text);
    double WidthBefore(size_t byte) const;
    std::string mText;
    size_t mCaret = 0; // in bytes, always between characters
    double mBlink = 0;
    uint64_t mSince = 0; // the frame in which it got the keys
    bool mHadFocus = false;
};

} // namespace Engine
