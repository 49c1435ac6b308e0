#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

// Where the game keeps what it writes: a folder of its own in the user's data folder, or the one that this
// variable of the environment names. Made when first asked for.
inline constexpr const char *UserFolderVariable = "BILLIARDS_DATA";
std::filesystem::path UserFolder();
void SetUserFolder(std::filesystem::path folder); // for tests and pictures

// What the game reads: texts, layouts, sounds, shaders, tables of numbers.
std::filesystem::path ContentFolder();
// A text file there, such as "shaders/ball.glsl". All are read as the game starts, with the first: later they
// may be those of another version.
std::optional<std::string> ReadContent(const std::string &name);

std::optional<std::string> ReadFile(const std::filesystem::path &file);
// All or nothing: a kill at any moment leaves the old file or the new one. Answers whether it worked.
bool WriteFile(const std::filesystem::path &file, std::string_view bytes);
// What was begun there as a program was killed. For who has the folder to himself.
void RemoveUnfinishedFiles(const std::filesystem::path &folder);
// Makes a file that no other user can read. False also when it is there already: of several programs that
// make it at once, one succeeds.
bool MakeSecretFile(const std::filesystem::path &file, std::string_view bytes);

} // namespace Engine
