/*
 * Reads the computer's levels from XML and finds the one for a person's Elo. Read checks the table
 * before handing it out, and LevelFor relies on that: it takes the first level of a list without
 * asking whether there is one.
 */
#include "ai/AiPresiceLevelOverridable.h"
#include "engine/storage/Files.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <pugixml.hpp>
#include <stdexcept>

namespace Ordova {
// LevelFor uses the GameType's value as an index, so this has to cover each of its values.
constexpr size_t Disciplines = 6;

// What is no number becomes one that can't be.
static double ReadNumber(const pugi::xml_node &node) {
    const std::string_view text = node.child_value();
    double number;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be a number: "1.5x" and " 1.5" become NAN too.
    return error == std::errc() && end == text.data() + text.size() ? number : NAN;
}
static bool CanBe(const AiPreciseLevel &level) {
    // Comparisons with NAN are false, so an angle that couldn't be read is turned down here.
    return level.MinimumElo <= level.MaximumElo && level.MissAngle >= 0 && level.MissAngle <= 180;
}

static GameLevel ReadLevels(const pugi::xml_node &node) {
    // A missing node gives an empty list here, no error; Read then rejects the table if a
    // discipline depends on it.
    GameLevel read;
    for (const pugi::xml_node &level : node.child("AiLevels").children("AiPreciseLevel"))
        read.AiLevels.push_back({level.child_value("LevelName"), level.child("MinimumElo").text().as_int(),
                                 level.child("MaximumElo").text().as_int(),
                                 ReadNumber(level.child("MissAngle"))});
    return read;
}

double AiPreciseLevel::MissAt(double distance) const {
    constexpr double lessAUnit = 0.02,
                     least = 0.08; // shares of the whole angle; least: where none would be left
    const double share = 1 - lessAUnit * distance;
    // For a MissAngle of 2 degrees, 25 units leave half, 1 degree. At 60 units the share would be
    // -0.2, so 0.08 of it counts, 0.16 degrees.
    return MissAngle * (share < 0 ? least : share);
}

std::optional<AiPresiceLevelOverridable> AiPresiceLevelOverridable::Read(const std::string &xml) {
    pugi::xml_document document;
    if (!document.load_string(xml.c_str())) return {};
    const pugi::xml_node root = document.child("AiPresiceLevelOverridable");
    AiPresiceLevelOverridable table;
    table.OverrideForGameTypes = root.child("OverrideForGameTypes").text().as_bool();
    for (const pugi::xml_node &game : root.child("GameTypedLevels").children("GameLevel"))
        table.GameTypedLevels.push_back(ReadLevels(game));
    table.GlobalGameLevel = ReadLevels(root.child("GlobalGameLevel"));

    // This comes before the loop, as LevelsOf would throw for a list that isn't there.
    if (table.OverrideForGameTypes && table.GameTypedLevels.size() < Disciplines) return {};
    for (size_t game = 0; game < Disciplines; ++game)
        if (table.LevelsOf(game).empty() || !std::ranges::all_of(table.LevelsOf(game), CanBe)) return {};
    return table;
}

AiPresiceLevelOverridable AiPresiceLevelOverridable::BuiltIn() {
    const std::string file = "ai/AiLevels.xml";
    if (const auto table = Read(Engine::ReadContent(file).value_or(""))) return *table;
    throw std::runtime_error("no levels in " + file);
}

const AiPreciseLevel &AiPresiceLevelOverridable::LevelFor(GameType game, double elo) const {
    const std::vector<AiPreciseLevel> &levels = LevelsOf(size_t(game));
    // Bands have whole limits, so 949.7 would fall between one that ends at 949 and one that
    // starts at 950. Cut to 949, it belongs to the lower one.
    const double whole = std::trunc(elo);
    const auto holds = [whole](const AiPreciseLevel &level) {
        return level.MinimumElo <= whole && whole <= level.MaximumElo;
    };
    const auto found = std::ranges::find_if(levels, holds);
    return found == levels.end() ? levels.front() : *found;
}

} // namespace Ordova
