#pragma once
#include "engine/core/Component.h"
#include "foundation/GuiLocalize.h"
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Ordova {

// Holds the texts of the current language. One for the whole run, on an object that survives scene loads,
// made after the Interface, whose labels it translates. A second one destroys its own object.
//
//     label.SetText(Say("ID_YourTurn"));
//     label.SetText(FormatText(Say("ID_SecondsLeft"), 10));
//
// Screens set their texts in one place, and do so again at each OnLocalizeChanged. Labels whose layout names
// a key have already changed by then.
class Localization : public Engine::Component {
public:
    struct TextAsset {
        std::string Name; // of the language, such as "Turkish"
        std::string Text; // empty: absent
    };
    using Dictionary = std::unordered_map<std::string, std::string>;

    static inline Engine::Event<> OnLocalizeChanged; // after every Load

    // Texts that came from the content host. While there are none, those in content/texts serve.
    std::vector<TextAsset> languages;
    Dictionary CurrentDictionary;

    static bool isActive() { return bool(sInstance); }
    static Localization *Instance(); // logs an error when there is none

    // The text of a key: the English one while the language lacks it, and the key itself when there is none.
    // Blanks around the key don't matter.
    static std::string Localize(std::string_view key);
    static std::string Localize(std::string_view key, GuiLocalize::CaseType caseType); // blanks matter
    std::string Get(std::string_view key) const;

    const std::string &CurrentLanguage() const { return mLanguage; }
    void SetCurrentLanguage(const std::string &name);                                    // such as "Turkish"
    bool HasLanguage(const std::string &name) const { return !Find(name).Text.empty(); } // reads the file
    // forceChange puts the texts in place also when their language is the current one. A language without a
    // readable text is logged and changes nothing.
    void Load(const TextAsset &asset, bool forceChange);

    static std::string CurrentCulture(); // of the current language; "" without one
    static std::string GetCountryCodeFromLanguage(std::string_view language); // "pt-PT" for "Portuguese"

    // "key = value" lines; // begins a comment, \n is a line break, the last value of a key wins. Lines that
    // can't be read are skipped, and logged once for the whole text.
    static Dictionary Read(const TextAsset &asset);

    void OnCreate() override; // loads the first of languages, or English

private:
    TextAsset Find(const std::string &name) const;
    static inline Engine::Ref<Localization> sInstance;
    std::string mLanguage;
    Dictionary mEnglish; // for what another language lacks
};

// The text of a key, in the player's language.
inline std::string Say(std::string_view key) {
    return Localization::Localize(key);
}

} // namespace Ordova
