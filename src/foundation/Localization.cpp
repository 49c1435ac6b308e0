/*
 * Parses texts into tables and answers lookups from the one instance. A change of language finds
 * the raw text, reads it into a table, swaps the tables, refreshes the interface and then tells
 * the listeners. sInstance has to be set before the first load, since the static functions used on
 * the way go through it.
 */
#include "foundation/Localization.h"
#include "engine/core/World.h"
#include "engine/storage/Files.h"
#include "engine/ui/Interface.h"
#include "foundation/Extensions.h"
#include "foundation/Languages.h"
#include "foundation/Logger.h"
#include <algorithm>
#include <unicode/ustring.h>

namespace Ordova {
using OtherExtensions::Trim;

Localization *Localization::Instance() {
    if (!sInstance) Logger::LogError("Localization instance couldn't found!");
    return sInstance.Get();
}

std::string Localization::Localize(std::string_view key) {
    return sInstance ? sInstance->Get(Trim(key)) : std::string(key);
}
std::string Localization::Localize(std::string_view key, GuiLocalize::CaseType caseType) {
    return sInstance ? GuiLocalize::ProcessCaseType(sInstance->Get(key), caseType) : std::string(Trim(key));
}

// For "ID_Play" this tries "ID_Play Mobile" and "ID_Play" in the current language, then both in
// English. A plain text in the player's language thus comes before a mobile one in English.
std::string Localization::Get(std::string_view key) const {
    const std::string name(key);
    for (const Dictionary *texts : {&CurrentDictionary, &mEnglish})
        for (const std::string &wording : {name + " Mobile", name}) // the first is for small screens
            if (const auto found = texts->find(wording); found != texts->end()) return found->second;
    return name;
}

Localization::TextAsset Localization::Find(const std::string &name) const {
    for (auto &asset : languages)
        if (asset.Name == name) return asset;
    // Once languages has an entry, a name it lacks gets an empty text even if a file exists. This
    // holds for English as well, which then can't fill gaps.
    auto *known = languages.empty() ? FindLanguage(name) : nullptr;
    if (!known) return {name, ""};
    return {name, Engine::ReadContent("texts/" + std::string(known->File) + ".txt").value_or("")};
}

void Localization::OnCreate() {
    if (sInstance) return Object().Destroy();
    sInstance = this;
    SetCurrentLanguage(languages.empty() ? "English" : languages.front().Name);
}

void Localization::SetCurrentLanguage(const std::string &name) {
    if (name == mLanguage) return;
    Load(Find(name), false);
    // mLanguage is still empty only if no load has succeeded yet. The test of the name ends the
    // recursion when English fails too.
    if (mLanguage.empty() && name != "English") SetCurrentLanguage("English");
}

void Localization::Load(const TextAsset &asset, bool forceChange) {
    auto table = Read(asset);
    // Leaves before OnLocalizeChanged, so listeners hear nothing of a failed load.
    if (table.empty()) return Logger::LogWarning("Language not found: " + asset.Name);
    if (forceChange || asset.Name != mLanguage) {
        CurrentDictionary = std::move(table);
        mEnglish = asset.Name == "English" ? Dictionary() : Read(Find("English"));
        mLanguage = asset.Name;
        // mLanguage must be set by now, because CurrentCulture reads it. RefreshTexts comes last,
        // so that labels are redone with the new Translate and Locale.
        if (auto *ui = World().Try<Engine::Interface>()) {
            ui->Translate = [](const std::string &key) { return Localize(key); };
            ui->Locale = CurrentCulture();
            ui->RefreshTexts();
        }
    }
    // Also reached when the language is already current and forceChange is false: the table just
    // read is dropped, but listeners are still called.
    OnLocalizeChanged();
}

std::string Localization::CurrentCulture() {
    return sInstance && !sInstance->mLanguage.empty() ? GuiLocalize::GetCultureInfo(sInstance->mLanguage)
                                                      : "";
}
std::string Localization::GetCountryCodeFromLanguage(std::string_view language) {
    auto *known = FindLanguage(language);
    return known ? known->CountryCode : "en-US";
}

static bool IsUtf8(std::string_view text) {
    UErrorCode error = U_ZERO_ERROR;
    // Only measures, with no target to write to. Good text then reports a buffer overflow, so only
    // U_INVALID_CHAR_FOUND counts as broken.
    u_strFromUTF8(nullptr, 0, nullptr, text.data(), int(text.size()), &error);
    return error != U_INVALID_CHAR_FOUND;
}

Localization::Dictionary Localization::Read(const TextAsset &asset) {
    Dictionary table;
    std::string unreadable;
    std::string_view rest = asset.Text;
    if (rest.starts_with("\xEF\xBB\xBF")) rest.remove_prefix(3); // some editors begin a file with this
    for (;;) {
        // Skips line ends, empty lines and leading tabs. Taking the character as uint8_t keeps
        // UTF-8 bytes from 0x80 up from looking negative, and so from being skipped.
        rest.remove_prefix(std::ranges::find_if(rest, [](uint8_t c) { return c >= 0x20; }) - rest.begin());
        if (rest.empty()) break;
        const auto line = rest.substr(0, rest.find_first_of("\r\n"));
        rest.remove_prefix(line.size());
        if (line.starts_with("//") || Trim(line).empty()) continue;
        // The first equals sign divides the line, so a value may hold more of them: "a = b=c"
        // gives "b=c".
        const auto equals = line.find('=');
        if (equals == line.npos || !IsUtf8(line)) {
            if (unreadable.empty()) unreadable = line;
            continue;
        }
        std::string value(Trim(line.substr(equals + 1)));
        for (size_t at = 0; (at = value.find("\\n", at)) != std::string::npos; ++at)
            value.replace(at, 2, "\n");
        table[std::string(Trim(line.substr(0, equals)))] = std::move(value);
    }
    if (!unreadable.empty())
        Logger::LogWarning("The texts in " + asset.Name +
                           " have lines that can't be read, such as: " + unreadable);
    return table;
}

} // namespace Ordova
