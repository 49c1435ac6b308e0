#pragma once
#include "engine/ui/TextLayout.h"
#include "engine/ui/Widget.h"
#include <functional>
#include <memory>

namespace Engine {

// A label. One line unless Lines allows more; line breaks in the text always hold. What is too long shrinks,
// with all labels of its group (Placement::FitsTogether), to 60 percent at most, and ends in dots after that.
// Place.Cross says on which side its lines stand.
class Text : public Widget {
public:
    std::optional<Color> Tint; // in place of the look's ink

    const std::string &Shown() const { return mText; }
    void SetText(std::string text);
    void SetKey(std::string key); // shows its text in the player's language, also after that changes
    // Shows a number. When it showed another one before, it counts there.
    using Number = std::function<std::string(int64_t)>; // how one is written; none: plain digits
    void CountTo(int64_t number, double seconds = 0.8, Number write = {});
    void SetLines(int lines);
    void SetStruck(bool struck) { mStruck = struck; } // struck out: an old price
    // Reads <color=#RRGGBB>, <color='yellow'>, <b> and their ends. Off at first. Never show what another
    // player wrote in a rich text, unless it went through Escape.
    void SetRich(bool rich);
    static std::string Escape(std::string_view text); // shows as it stands, also in a rich text
    double WidthOf(const std::string &text) const;    // as wide as another text would be in its place
    double Fit() const;                               // how far its letters are drawn smaller: 1 not at all

    void SetProperty(const std::string &name, const std::string &value) override;
    Vector2 ContentSize(double room) override;
    void OnArranged() override;
    void OnDraw(Painter &painter) override;

private:
    friend class Interface;
    friend class LayoutPass;
    using LayoutPtr = std::shared_ptr<const TextLayout>;
    TextLayout Make(const std::string &text, double fit, double width) const;
    LayoutPtr Make(double fit, double width) const {
        return std::make_shared<const TextLayout>(Make(mText, fit, width));
    }
    double NeededFit() const { return mNeededFit; }
    void SetFit(double fit);
    void LookUp();
    void Say(std::string text);
    double Room() const; // for a line

    std::string mText, mKey;
    int mLines = 1;
    bool mRich = false, mStruck = false;
    std::optional<int64_t> mNumber; // that CountTo was given last
    uint64_t mCounting = 0;
    // As large as its look says, when it was last measured; and as it was last arranged, which is drawn.
    LayoutPtr mMeasured = std::make_shared<const TextLayout>(), mDrawn = mMeasured;
    double mMeasuredRoom = 0, mNeededFit = 1;
};

} // namespace Engine
