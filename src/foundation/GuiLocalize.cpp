/*
 * Changes the case of UTF-8 text through ICU, by the culture that belongs to the current
 * language's name. Without a current language the culture is "", and ICU's rules for no particular
 * language apply.
 */
#include "foundation/GuiLocalize.h"
#include "foundation/Languages.h"
#include "foundation/Localization.h"
#include "foundation/Logger.h"
#include <unicode/locid.h>
#include <unicode/unistr.h>

namespace Ordova {

std::string GuiLocalize::ProcessCaseType(std::string_view value, CaseType caseType) {
    if (caseType == CaseType::None || value.empty()) return std::string(value);
    const icu::Locale culture(Localization::CurrentCulture().c_str());
    auto text = icu::UnicodeString::fromUTF8(value);
    if (caseType == CaseType::AllLower) text.toLower(culture);
    if (caseType == CaseType::AllUpper) text.toUpper(culture);
    if (caseType == CaseType::TitleCase) {
        // The end of the first code point, which can take two UTF-16 units; a fixed 1 could cut
        // such a pair in half.
        const int first = text.moveIndex32(0, 1);
        // The capital may be longer than the letter: "ß" becomes "SS".
        text.replace(0, first, icu::UnicodeString(text, 0, first).toUpper(culture));
    }
    std::string result;
    return text.toUTF8String(result);
}

std::string GuiLocalize::GetCultureInfo(std::string_view language) {
    if (auto *known = FindLanguage(language)) return known->Culture;
    Logger::LogError("No culture is known for the language " + std::string(language));
    return "";
}

} // namespace Ordova
