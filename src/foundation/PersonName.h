#pragma once
#include <string>
#include <string_view>

namespace Ordova {

// What somebody typed as a name, fit to stand in one line: without control characters, line breaks, piles
// of accents, and no longer than anybody reads. Everything that shows a name of another person shows it
// through this, and so does what shows his words, which may have more letters.
std::string PersonName(std::string_view typed, int mostLetters = 200);

} // namespace Ordova
