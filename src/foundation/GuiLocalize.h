#pragma once
#include <string>
#include <string_view>

namespace Ordova {

// Letters by the rules of a language. A label that always shows the same text needs no code: it names its key
// in its layout, and its look asks for capitals.
class GuiLocalize {
public:
    enum class CaseType { None, AllLower, AllUpper, TitleCase };

    // By the current language: Turkish i becomes a dotted capital. TitleCase changes the first letter only.
    static std::string ProcessCaseType(std::string_view value, CaseType caseType);

    // The culture of a language's name, such as "tr-TR" for "Turkish". An unknown name is logged and gives
    // "", the culture of no country.
    static std::string GetCultureInfo(std::string_view language);
};

} // namespace Ordova
