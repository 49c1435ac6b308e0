#pragma once
#include <filesystem>
#include <map>
#include <string>

namespace Ordova {

// Reads "key = value" lines. Empty lines and those that begin with // are skipped; a value may hold "=".
class QuickConfig {
public:
    QuickConfig() = default;
    // Reads a file as far as it can be read, and logs what is wrong with it.
    explicit QuickConfig(const std::filesystem::path &configFilePath);

    // Adds to what is there. Throws at a line without "=" and at a key that was there already; what came
    // before them stays. Errors name the source, such as the file.
    void ReadConfigFromText(const std::string &configText, std::string source = "The configuration");
    const std::string *GetConfig(const std::string &configKey) const; // nullptr: absent
    const std::string &Require(const std::string &configKey) const;   // throws when absent

private:
    std::map<std::string, std::string> mConfig;
    std::string mSource;
};

} // namespace Ordova
