/*
 * Holds the one table of languages and the searches over it, which walk it from the front and take
 * the first match. A search by name can end with nothing, while the two by locale fall back to
 * English. They differ in what they compare: one wants a whole code from Locales, the other only
 * the language part of it.
 */
#include "foundation/Languages.h"
#include <algorithm>

namespace Ordova {

const std::vector<Language> &Languages() {
    using enum LanguageSetting;
    // Built at the first call and not changed afterwards, so pointers from FindLanguage stay valid
    // while the program runs.
    static const std::vector<Language> all = {
        {English, "English", "en", "en-US", "en-US", "United States", {"en", "en_US", "en_GB"}},
        {Turkish, "Turkish", "tr", "tr-TR", "tr-TR", "Turkey", {"tr", "tr_TR"}},
        {Portuguese, "Portuguese", "pt", "pt-PT", "pt-BR", "Portugal", {"pt_PT", "pt_BR"}},
        {Spanish, "Spanish", "es", "es-ES", "es-ES", "Spain", {"es", "es_ES", "es_419", "es_LA"}},
        {Thai, "Thai", "th", "th-TH", "th-TH", "Thailand", {"th_TH"}},
        {Korean, "Korean", "ko", "ko-KR", "ko-KR", "South Korea", {"ko", "ko_KR"}},
        {German, "German", "de", "de-DE", "de-DE", "Germany", {"de", "de_DE"}},
        {French, "French", "fr", "fr-FR", "fr-FR", "France", {"fr", "fr_FR", "fr_CA"}},
        {Romanian, "Romanian", "ro", "ro-RO", "ro-RO", "Romania", {"ro", "ro_RO"}},
        {Indonesian, "Indonesian", "id", "id-ID", "id-ID", "Indonesia", {"id", "id_ID"}},
        {Dutch, "Dutch", "nl", "nl-NL", "nl-NL", "Netherlands", {"nl", "nl_NL"}},
        {Polish, "Polish", "pl", "pl-PL", "pl-PL", "Poland", {"pl", "pl_PL"}},
        {Italian, "Italian", "it", "it-IT", "it-IT", "Italy", {"it", "it_IT"}},
    };
    return all;
}

const Language *FindLanguage(std::string_view name) {
    for (auto &language : Languages())
        if (language.Name == name) return &language;
    return nullptr;
}

LanguageSetting LanguageOfLocale(std::string_view locale) {
    // The whole code has to match, case included: "fr_CA" gives French, "fr_BE" is in no list and
    // gives English.
    for (auto &language : Languages())
        if (std::ranges::count(language.Locales, locale)) return language.Setting;
    return LanguageSetting::English;
}
LanguageSetting LanguageOfSystem(std::string_view locale) {
    // The code is cut at the first of the three signs: "de_AT.UTF-8" becomes "de", the File of
    // German. Without any of them the whole code is compared.
    const auto known =
        std::ranges::find(Languages(), locale.substr(0, locale.find_first_of("_.@")), &Language::File);
    return known == Languages().end() ? LanguageSetting::English : known->Setting;
}

} // namespace Ordova
