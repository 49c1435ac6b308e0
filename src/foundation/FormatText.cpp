/*
 * Expands a pattern in one pass from left to right: each pair of braces goes to Fill, which picks
 * the value by its index and has it written as a number or as text. A place that can't be filled
 * comes back as an empty optional, and the pattern's own characters are copied instead. Text that
 * was put in is not scanned again, so braces inside a value stay literal.
 */
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include <cmath>
#include <optional>
#include <unicode/numberformatter.h>
#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace Ordova {

// How a number is written: "" as it is, "00" with at least two digits, "n0" in groups of thousands.
static std::optional<std::string> WriteNumber(double number, std::string_view how) {
    // Whole numbers below 1e15 need no ICU; a double holds them exactly, so the cast loses
    // nothing.
    if (how.empty() && number == std::trunc(number) && std::abs(number) < 1e15)
        return std::to_string(int64_t(number));
    using namespace icu::number;
    const auto plain = NumberFormatter::withLocale(Localization::CurrentCulture().c_str());
    auto format = plain.grouping(UNUM_GROUPING_OFF).precision(Precision::unlimited());
    if (how.starts_with('n') || how.starts_with('N')) {
        const auto digits = how.substr(1);
        if (digits.size() != 1 || !std::isdigit(digits[0])) return {};
        format = plain.precision(Precision::fixedFraction(digits[0] - '0'));
    } else if (!how.empty()) {
        // Anything but zeros is refused. With "00", 7.6 is first rounded to 8 and then padded to
        // "08".
        if (how.find_first_not_of('0') != how.npos) return {};
        format = plain.grouping(UNUM_GROUPING_OFF)
                     .precision(Precision::integer())
                     .integerWidth(IntegerWidth::zeroFillTo(int(how.size())));
    }
    UErrorCode error = U_ZERO_ERROR;
    std::string text;
    format.formatDouble(number, error).toString(error).toUTF8String(text);
    return text;
}

// Words from right to left would take digits and signs around them along, unless they are kept apart.
static std::string KeepApart(std::string_view text) {
    // The macro moves at past one code point; a broken sequence comes out as U+FFFD, which is not
    // right-to-left, and the search goes on.
    for (int32_t at = 0; at < int32_t(text.size());) {
        UChar32 letter;
        U8_NEXT_OR_FFFD(text.data(), at, int32_t(text.size()), letter);
        const UCharDirection direction = u_charDirection(letter);
        if (direction == U_RIGHT_TO_LEFT || direction == U_RIGHT_TO_LEFT_ARABIC)
            return "\u2068" + std::string(text) + "\u2069";
    }
    return std::string(text);
}

static std::optional<std::string> Fill(std::string_view place, std::initializer_list<TextValue> values) {
    const auto colon = std::min(place.find(':'), place.size());
    // Only an index of one character can match, so 0 to 9. Otherwise values.size() is taken, which
    // the next line refuses; a character below '0' wraps to a huge size_t and is refused too.
    const size_t index = colon == 1 ? place[0] - '0' : values.size();
    if (index >= values.size()) return {};
    const auto &value = values.begin()[index];
    // "0:n2" leaves "n2". For a bare "0", min holds the start at the end of place, where substr
    // gives ""; one further it would throw.
    if (value.IsNumber) return WriteNumber(value.Number, place.substr(std::min(colon + 1, place.size())));
    return KeepApart(value.Text);
}

std::string FormatText(std::string_view pattern, std::initializer_list<TextValue> values) {
    std::string text;
    for (size_t at = 0; at < pattern.size();) {
        const auto close = pattern.find('}', at);
        const auto filled = pattern[at] == '{' && close != pattern.npos
                                ? Fill(pattern.substr(at + 1, close - at - 1), values)
                                : std::nullopt;
        if (!filled) {
            // Only one character is copied, so a good place inside a refused one is still found:
            // "{x{0}" keeps "{x" and fills {0}.
            text += pattern[at++];
            continue;
        }
        text += *filled;
        at = close + 1;
    }
    return text;
}

} // namespace Ordova
