#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Ordova {

// Marks around a text, as the player's language sets them.
std::string Asked(std::string_view text);                                  // "Leave the arena?"
std::string Exclaimed(std::string_view text);                              // "Warning!"
std::string Labelled(std::string_view label, std::string_view value = ""); // "Elo: 900"
// What the server counted, as numbers are written here: "123450", "1234 h" or "66.67 %".
std::string Figure(std::string_view plain);

// So many things, by a text that has a form for one and others for more: "1 star", "2 stars".
std::string Counted(std::string_view key, int64_t count);

// In a rich text: the word that counts.
std::string InBrass(std::string_view text);

} // namespace Ordova
