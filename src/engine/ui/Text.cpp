#include "engine/ui/Text.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Painter.h"
#include "engine/ui/Tween.h"
#include <algorithm>
#include <cmath>

namespace Engine {
namespace {
constexpr double LeastFit = 0.6;
}

void Text::SetText(std::string text) {
    if (mCounting) Tween::Stop(World(), std::exchange(mCounting, 0));
    mNumber = {};
    Say(std::move(text));
}
void Text::Say(std::string text) {
    mKey.clear();
    if (text == mText) return;
    mText = std::move(text);
    Refresh();
}
void Text::SetKey(std::string key) {
    mKey = std::move(key);
    LookUp();
}
void Text::LookUp() {
    if (mKey.empty()) return Refresh(); // its capitals may follow another language now
    const Interface *interface = World().Try<Interface>();
    mText = interface && interface->Translate ? interface->Translate(mKey) : mKey;
    Refresh();
}
void Text::CountTo(int64_t number, double seconds, Number write) {
    if (mCounting) Tween::Stop(World(), mCounting);
    if (!write) write = [](int64_t n) { return std::to_string(n); };
    const int64_t from = std::exchange(mNumber, number).value_or(number);
    if (from == number) return Say(write(number));
    mCounting = Tween::Run(*this, seconds, [this, from, number, write](double t) {
        Say(write(t < 1 ? from + std::llround(double(number - from) * t) : number));
    });
}
void Text::SetLines(int lines) {
    mLines = lines;
    Refresh();
}
void Text::SetRich(bool rich) {
    mRich = rich;
    Refresh();
}
std::string Text::Escape(std::string_view text) {
    std::string escaped;
    for (char c : text) {
        if (c == '<' || c == '\\') escaped += '\\';
        escaped += c;
    }
    return escaped;
}

void Text::SetProperty(const std::string &name, const std::string &value) {
    if (name == "text") return value.starts_with("ID_") ? SetKey(value) : SetText(value);
    if (name == "lines") return SetLines(std::stoi(value));
    if (name == "rich") return SetRich(value != "0");
    if (name == "strike") return SetStruck(value != "0");
    Widget::SetProperty(name, value);
}

TextLayout Text::Make(const std::string &text, double fit, double width) const {
    const Look &style = Style();
    const Interface *interface = World().Try<Interface>();
    TextLayout::Request request;
    request.Size = style.Size.value_or(28) * fit;
    request.Weight = int(style.Weight.value_or(500));
    request.Track = style.Track.value_or(0);
    request.Capitals = style.Caps.value_or(0) > 0;
    request.Rich = mRich;
    request.Width = width;
    request.Lines = mLines;
    if (interface) request.Locale = interface->Locale.c_str();
    return TextLayout(text, request);
}
double Text::WidthOf(const std::string &text) const {
    return std::ceil(Make(text, 1, 0).Width);
}

double Text::Fit() const {
    return mDrawn->Size > 0 ? mDrawn->Size / mMeasured->Size : 1;
}

Vector2 Text::ContentSize(double room) {
    mMeasuredRoom = mLines > 1 ? room : 0;
    mMeasured = Make(1, mMeasuredRoom);
    return {std::ceil(mMeasured->Width),
            std::ceil(double(mMeasured->Lines.size()) * mMeasured->Size * TextLayout::LineHeight)};
}

double Text::Room() const {
    const Edges pad = Padding();
    return Bounds().Width - pad.Left - pad.Right;
}
void Text::OnArranged() {
    const double width = Room(), room = mLines > 1 ? width : 0;
    if (mMeasuredRoom != room) mMeasured = Make(1, mMeasuredRoom = room);
    mDrawn = mMeasured;
    mNeededFit = 1;
    if (mText.empty()) return;
    if (mLines == 1) {
        if (mDrawn->Width > width + 1) mNeededFit = std::max(LeastFit, width / mDrawn->Width);
        return SetFit(mNeededFit);
    }
    while (mDrawn->Cut && mNeededFit > LeastFit) {
        mNeededFit = std::max(LeastFit, mNeededFit - 0.05);
        SetFit(mNeededFit);
    }
}
void Text::SetFit(double fit) {
    if (mDrawn->Size != mMeasured->Size * fit) mDrawn = Make(fit, Room());
}

void Text::OnDraw(Painter &painter) {
    Widget::OnDraw(painter);
    const double line = mDrawn->Size * TextLayout::LineHeight, room = Room();
    const Edges pad = Padding();
    double y = pad.Top + (Bounds().Height - pad.Top - pad.Bottom - line * double(mDrawn->Lines.size())) / 2;
    const bool shrankInTheMiddle = // of a button, say, with its group
        mLines == 1 && Fit() < 1 && Parent() && Parent()->Place.Main == Align::Center;
    const bool centred =
        Place.Cross == Align::Center ||
        (Place.Cross == Align::Auto && (Style().Centre.value_or(0) > 0 || shrankInTheMiddle));
    for (const TextLayout::Line &letters : mDrawn->Lines) {
        const double left = centred                     ? (room - letters.Width) / 2
                            : Place.Cross == Align::End ? room - letters.Width
                                                        : 0;
        const Color ink = Tint.value_or(Colors().Ink);
        painter.Letters(letters, mDrawn->Size, {pad.Left + left, y + line / 2 + mDrawn->Size * 0.362}, ink);
        if (mStruck) {
            constexpr double beyond = 4, thickness = 0.08; // units; of the size
            painter.Box({pad.Left + left - beyond, y + line / 2, letters.Width + 2 * beyond,
                         std::max(2., mDrawn->Size * thickness)},
                        ink);
        }
        y += line;
    }
}

} // namespace Engine
