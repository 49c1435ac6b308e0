/*
 * Cuts UTF-8 text into runs of one script and one direction level. Levels are found first for the
 * whole text, because direction depends on surroundings; then one pass over the letters extends
 * the current run or starts another. Runs follow each other without gaps, and an empty text has
 * none.
 */
#include "engine/ui/TextRuns.h"
#include <string>
#include <unicode/ubidi.h>
#include <unicode/uscript.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

namespace Engine {
namespace {
// What takes the script of the letters around it, and scripts that are written together.
int ScriptOf(UChar32 letter) {
    UErrorCode error = U_ZERO_ERROR;
    const UScriptCode script = uscript_getScript(letter, &error);
    switch (script) {
    case USCRIPT_INHERITED: return USCRIPT_COMMON;
    // Japanese mixes these with Han letters within a word, which would otherwise fall into many
    // short runs.
    case USCRIPT_HIRAGANA:
    case USCRIPT_KATAKANA:
    case USCRIPT_BOPOMOFO: return USCRIPT_HAN;
    default: return script;
    }
}

bool TurnsAround(UChar32 letter) {
    // No right-to-left letters lie below the Hebrew block, so common text skips the lookup.
    if (letter < 0x590) return false;
    const UCharDirection direction = u_charDirection(letter);
    return direction == U_RIGHT_TO_LEFT || direction == U_RIGHT_TO_LEFT_ARABIC ||
           direction == U_RIGHT_TO_LEFT_OVERRIDE;
}

// By byte of the text. Empty when all of it runs from left to right.
std::vector<uint8_t> FindLevels(std::string_view text) {
    std::u16string units;
    // For each UTF-16 unit, the byte where its letter starts; both halves of a surrogate pair have
    // the same one.
    std::vector<int32_t> bytes;
    bool turns = false;
    for (int32_t at = 0; at < int32_t(text.size());) {
        const int32_t from = at;
        UChar32 letter;
        U8_NEXT_OR_FFFD(text.data(), at, int32_t(text.size()), letter);
        turns |= TurnsAround(letter);
        if (letter > 0xffff) {
            units += char16_t(U16_LEAD(letter));
            bytes.push_back(from);
        }
        units += char16_t(letter > 0xffff ? U16_TRAIL(letter) : letter);
        bytes.push_back(from);
    }
    std::vector<uint8_t> levels;
    if (!turns) return levels;
    UErrorCode error = U_ZERO_ERROR;
    UBiDi *directions = ubidi_open();
    ubidi_setPara(directions, units.data(), int32_t(units.size()), 0, nullptr, &error);
    if (const UBiDiLevel *found = ubidi_getLevels(directions, &error); U_SUCCESS(error)) {
        levels.resize(text.size());
        // Sets a level at the first byte of a letter, which is where FindRuns looks it up.
        for (size_t i = 0; i < units.size(); ++i) levels[size_t(bytes[i])] = found[i];
    }
    ubidi_close(directions);
    return levels;
}
} // namespace

std::vector<TextRun> FindRuns(std::string_view text) {
    const std::vector<uint8_t> levels = FindLevels(text);
    std::vector<TextRun> runs;
    for (int32_t at = 0; at < int32_t(text.size());) {
        const auto from = uint32_t(at);
        UChar32 letter;
        U8_NEXT_OR_FFFD(text.data(), at, int32_t(text.size()), letter);
        const int script = ScriptOf(letter);
        const uint8_t level = levels.empty() ? 0 : levels[from];
        // Common characters join the run before them, so "a1 b" is one run. At the start they have
        // a run of their own: "1a" makes two.
        const bool stays = !runs.empty() && runs.back().Level == level &&
                           (script == USCRIPT_COMMON || script == runs.back().Script);
        if (!stays) runs.push_back({from, from, script, level});
        runs.back().To = uint32_t(at);
    }
    return runs;
}

} // namespace Engine
