/*
 * Walks through UTF-8 text one code point at a time and copies only what fits a single line,
 * counting letters until the limit is reached. Spaces and accents don't count.
 */
#include "foundation/PersonName.h"
#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace Ordova {
namespace {
constexpr int MostMarks = 4; // above and below one letter

// Needed inside words and emoji, though they can't be seen.
bool JoinsLetters(UChar32 letter) {
    return letter == 0x200c || letter == 0x200d;
}
} // namespace

std::string PersonName(std::string_view typed, int mostLetters) {
    std::string name;
    int marks = 0, letters = 0;
    for (int32_t at = 0, size = int32_t(typed.size()); at < size && letters < mostLetters;) {
        const int32_t from = at;
        UChar32 letter;
        U8_NEXT(typed.data(), at, size, letter);
        if (letter < 0) continue; // damaged
        if (u_isUWhiteSpace(letter)) {
            // Leading blanks vanish, and a run of them, line breaks included, becomes one space.
            if (!name.empty() && name.back() != ' ') name += ' ';
            continue;
        }
        const auto kind = U_GET_GC_MASK(letter);
        if (kind & U_GC_C_MASK && !JoinsLetters(letter)) continue;
        // A letter sets the count back to 0; a fifth mark in a row is dropped.
        marks = kind & (U_GC_MN_MASK | U_GC_ME_MASK) ? marks + 1 : 0;
        if (marks > MostMarks) continue;
        name += typed.substr(size_t(from), size_t(at - from));
        letters += marks == 0;
    }
    if (name.ends_with(' ')) name.pop_back();
    return name;
}

} // namespace Ordova
