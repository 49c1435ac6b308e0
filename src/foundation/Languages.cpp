#include "foundation/Languages.h"
#include <algorithm>

namespace Ordova {

const std::vector<Language> &Languages() {
    using enum LanguageSetting;
    static const std::vector<Language> all = {
        {English, "English", "en", "en-US", "en-US", {"en", "en_US", "en_GB"}},
        {Turkish, "Turkish", "tr", "tr-TR", "tr-TR", {"tr", "tr_TR"}},
        {Portuguese, "Portuguese", "pt", "pt-PT", "pt-BR", {"pt_PT", "pt_BR"}},
        {Spanish, "Spanish", "es", "es-ES", "es-ES", {"es", "es_ES", "es_419", "es_LA"}},
        {Thai, "Thai", "th", "th-TH", "th-TH", {"th_TH"}},
        {Korean, "Korean", "ko", "ko-KR", "ko-KR", {"ko", "ko_KR"}},
        {German, "German", "de", "de-DE", "de-DE", {"de", "de_DE"}},
        {French, "French", "fr", "fr-FR", "fr-FR", {"fr", "fr_FR", "fr_CA"}},
        {Romanian, "Romanian", "ro", "ro-RO", "ro-RO", {"ro", "ro_RO"}},
        {Indonesian, "Indonesian", "id", "id-ID", "id-ID", {"id", "id_ID"}},
        {Dutch, "Dutch", "nl", "nl-NL", "nl-NL", {"nl", "nl_NL"}},
        {Polish, "Polish", "pl", "pl-PL", "pl-PL", {"pl", "pl_PL"}},
        {Italian, "Italian", "it", "it-IT", "it-IT", {"it", "it_IT"}},
    };
    return all;
}

const Language *FindLanguage(std::string_view name) {
    for (auto &language : Languages())
        if (language.Name == name) return &language;
    return nullptr;
}

LanguageSetting LanguageOfLocale(std::string_view locale) {
    for (auto &language : Languages())
        if (std::ranges::count(language.Locales, locale)) return language.Setting;
    return LanguageSetting::English;
}

} // namespace Ordova
