#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

namespace Ordova {

// The languages of the game. The numbers are stored on the device and sent to the backend.
enum class LanguageSetting : uint8_t {
    English,
    Turkish,
    Portuguese,
    Spanish,
    Thai,
    Korean,
    German,
    French,
    Romanian,
    Indonesian,
    Dutch,
    Polish,
    Italian
};

struct Language {
    LanguageSetting Setting;
    const char *Name;                      // as Localization::CurrentLanguage names it
    const char *File;                      // content/texts/<File>.txt
    const char *CountryCode;               // language and country, for outside services
    const char *Culture;                   // ICU locale: decides casing, sorting and number texts
    const char *Country;                   // whose flag stands for it: HelperManager::GetFlagUrl
    std::vector<std::string_view> Locales; // the system's codes that mean it
};

const std::vector<Language> &Languages();            // in the order of LanguageSetting
const Language *FindLanguage(std::string_view name); // by Name, exact case; nullptr: none
// English when unknown. The backend's locales are those of the list; a system's has any region: "de_AT".
LanguageSetting LanguageOfLocale(std::string_view locale);
LanguageSetting LanguageOfSystem(std::string_view locale);

} // namespace Ordova
