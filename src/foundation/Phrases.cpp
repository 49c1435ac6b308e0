/*
 * Puts texts together in the player's language: Say fetches a pattern by its key and FormatText
 * fills in the values. Counted first picks one of several forms in a single text by the language's
 * plural rules.
 */
#include "foundation/Phrases.h"
#include "foundation/Extensions.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include <charconv>
#include <unicode/plurrule.h>

namespace Ordova {

std::string Asked(std::string_view text) {
    return FormatText(Say("ID_XAsked"), text);
}
std::string Exclaimed(std::string_view text) {
    return FormatText(Say("ID_XExclaimed"), text);
}
std::string Labelled(std::string_view label, std::string_view value) {
    return std::string(OtherExtensions::Trim(FormatText(Say("ID_XLabelled"), label, value)));
}
std::string Figure(std::string_view plain) {
    double number = 0;
    const auto [end, fault] = std::from_chars(plain.data(), plain.data() + plain.size(), number);
    // Text that doesn't begin with a number comes back unchanged.
    if (fault != std::errc()) return std::string(plain);
    const std::string_view digits(plain.data(), size_t(end - plain.data()));
    const std::string_view unit = plain.substr(digits.size());
    // "49:00:05" reads as 49 with the rest ":00:05", so it comes back as it was, while "66.67 %"
    // goes on.
    if (!unit.empty() && !unit.starts_with(' ') && !unit.starts_with('%'))
        return std::string(plain); // a time
    const bool isWhole = digits.find('.') == digits.npos;
    return FormatText(isWhole ? "{0:n0}{1}" : "{0:n2}{1}", number, unit);
}

// From the singular on; the last form serves all that have none of their own.
static int FormOf(int64_t count) {
    UErrorCode error = U_ZERO_ERROR;
    const std::unique_ptr<icu::PluralRules> rules(
        icu::PluralRules::forLocale(Localization::CurrentCulture().c_str(), error));
    const icu::UnicodeString name = rules ? rules->select(double(count)) : icu::UnicodeString();
    // Without rules the name is empty and gives 2, the last form.
    return name == u"one" ? 0 : name == u"few" ? 1 : 2;
}
std::string Counted(std::string_view key, int64_t count) {
    const std::string forms = Say(key);
    std::string_view form = forms;
    // With "star|stars" and a count of 5, English gives 2: one form is skipped, then no "|" is
    // left and "stars" stays.
    for (int skipped = FormOf(count); skipped > 0 && form.find('|') != form.npos; --skipped)
        form.remove_prefix(form.find('|') + 1);
    return FormatText(form.substr(0, form.find('|')), count);
}

std::string InBrass(std::string_view text) {
    return "<color=#E9BE6A>" + std::string(text) + "</color>";
}

} // namespace Ordova
