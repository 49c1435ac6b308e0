#include "engine/ui/TextField.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Painter.h"
#include <algorithm>
#include <cmath>

namespace Engine {
namespace {
constexpr double CaretTime = 0.55; // seconds that the caret is shown, and then hidden

bool Begins(char c) { // a character of UTF-8
    return (c & 0xc0) != 0x80;
}
size_t PreviousCharacter(const std::string &text, size_t at) {
    while (at > 0 && !Begins(text[--at])) {
    }
    return at;
}
size_t NextCharacter(const std::string &text, size_t at) {
    if (at < text.size()) ++at;
    while (at < text.size() && !Begins(text[at])) ++at;
    return at;
}
} // namespace

bool TextField::HasFocus() const {
    const Interface *interface = World().Try<Interface>();
    return interface && interface->Typing() == this;
}
void TextField::SetFocus(bool focus) {
    if (focus == HasFocus()) return;
    mSince = World().FrameNumber();
    World().Get<Interface>().SetTyping(focus ? this : nullptr);
    mCaret = mText.size();
    mBlink = 0;
    mHadFocus = mHadFocus || focus;
}

void TextField::SetText(std::string text) {
    if (MostCharacters > 0) {
        size_t end = 0;
        for (int i = 0; i < MostCharacters; ++i) end = NextCharacter(text, end);
        text.resize(end);
    }
    if (text == mText) return;
    mText = std::move(text);
    mCaret = std::min(mCaret, mText.size());
    while (mCaret > 0 && mCaret < mText.size() && !Begins(mText[mCaret])) --mCaret;
    Changed(mText);
}
void TextField::SetProperty(const std::string &name, const std::string &value) {
    if (name == "text")
        Hint = value;
    else if (name == "most")
        MostCharacters = std::stoi(value);
    else
        Selectable::SetProperty(name, value);
}
unsigned TextField::Forms() const {
    return Selectable::Forms() | (HasFocus() ? 1u << LookForms::Selected : 0);
}

void TextField::Replace(size_t from, size_t to, std::string text) {
    std::string changed = mText;
    changed.erase(from, to - from);
    if (MostCharacters > 0) { // as much of it as there is room for
        size_t end = 0;
        for (auto i = std::count_if(changed.begin(), changed.end(), Begins); i < MostCharacters; ++i)
            end = NextCharacter(text, end);
        text.resize(end);
    }
    changed.insert(from, text);
    mCaret = from + text.size();
    mBlink = 0;
    SetText(std::move(changed));
}

void TextField::OnFrame() {
    if (!HasFocus()) {
        if (std::exchange(mHadFocus, false)) Ended(mText);
        return;
    }
    const Input &input = World().Get<Input>();
    if (!input.TypedText().empty()) Replace(mCaret, mCaret, input.TypedText());
    if (input.Typed(Key::Backspace)) Replace(PreviousCharacter(mText, mCaret), mCaret, "");
    if (input.Typed(Key::Delete)) Replace(mCaret, NextCharacter(mText, mCaret), "");
    if (input.Typed(Key::Left)) mCaret = PreviousCharacter(mText, mCaret);
    if (input.Typed(Key::Right)) mCaret = NextCharacter(mText, mCaret);
    if (input.Pressed(Key::Home)) mCaret = 0;
    if (input.Pressed(Key::End)) mCaret = mText.size();
    const bool hasJustBegun = mSince == World().FrameNumber(); // by the same key
    if (hasJustBegun) return;
    if (input.Pressed(Key::Enter) || input.Pressed(Key::Escape) || input.Pressed(PadButton::B))
        SetFocus(false);
    if (input.Pressed(Key::Enter)) Entered(mText);
}
void TextField::OnDisable() {
    if (HasFocus()) SetFocus(false);
    if (std::exchange(mHadFocus, false)) Ended(mText);
}

double TextField::WidthBefore(size_t byte) const {
    TextLayout::Request request;
    request.Size = Style().Size.value_or(28);
    request.Weight = int(Style().Weight.value_or(500));
    return TextLayout(mText.substr(0, byte), request).Width;
}
void TextField::OnPointerClick(const Pointer &pointer) {
    SetFocus(true);
    const double x = ToInside(pointer.Position).x - Padding().Left;
    mCaret = 0;
    while (mCaret < mText.size() && (WidthBefore(mCaret) + WidthBefore(NextCharacter(mText, mCaret))) / 2 < x)
        mCaret = NextCharacter(mText, mCaret);
}

void TextField::OnDraw(Painter &painter) {
    Selectable::OnDraw(painter);
    const double pad = Padding().Left, size = Style().Size.value_or(28);
    const Rect window{pad, 0, Bounds().Width - pad - Padding().Right, Bounds().Height};
    const double caret = WidthBefore(mCaret), shift = std::max(0., caret - window.Width + 4);
    TextLayout::Request request;
    request.Size = size;
    request.Weight = int(Style().Weight.value_or(500));
    const Color ink = Colors().Ink;
    const Interface &interface = World().Get<Interface>();
    const bool isKey = interface.Translate && Hint.starts_with("ID_");
    const TextLayout letters(!mText.empty() ? mText : isKey ? interface.Translate(Hint) : Hint, request);
    const Painter::Clipped clipped(painter, window);
    painter.Letters(letters.Lines[0], size, {pad - shift, Bounds().Height / 2 + size * 0.362},
                    mText.empty() ? ink.Faded(0.5) : ink);
    if (!HasFocus()) return;
    mBlink += painter.Seconds;
    if (std::fmod(mBlink, 2 * CaretTime) < CaretTime)
        painter.Box({pad + caret - shift, (Bounds().Height - size * 1.25) / 2, 3, size * 1.25}, Colors().Tint,
                    1.5);
}

} // namespace Engine
