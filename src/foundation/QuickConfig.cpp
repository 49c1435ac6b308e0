/*
 * Turns text into a map of keys and values, from which callers then read. ReadConfigFromText
 * throws at the first bad line; the constructor catches that and logs it, so an object made from a
 * faulty file exists with the entries read up to there. A caller that can't do without a key
 * learns of its absence through Require.
 */
#include "foundation/QuickConfig.h"
#include "engine/storage/Files.h"
#include "foundation/Extensions.h"
#include "foundation/Logger.h"
#include <sstream>
#include <stdexcept>

namespace Ordova {
using OtherExtensions::Trim;

QuickConfig::QuickConfig(const std::filesystem::path &configFilePath) {
    try {
        const auto text = Engine::ReadFile(configFilePath);
        if (!text) throw std::runtime_error("can't read " + configFilePath.string());
        ReadConfigFromText(*text, configFilePath.string());
    } catch (const std::exception &error) {
        Logger::LogError(error.what());
    }
}

void QuickConfig::ReadConfigFromText(const std::string &configText, std::string source) {
    mSource = std::move(source);
    std::istringstream text(configText);
    for (std::string whole; std::getline(text, whole);) {
        const auto line = Trim(whole);
        if (line.empty() || line.starts_with("//")) continue;
        // Only the first "=" splits: "a = b = c" gives the key "a" and the value "b = c".
        const auto equals = line.find('=');
        if (equals == line.npos) throw std::runtime_error(mSource + " has a line without \"=\": " + whole);
        const std::string key(Trim(line.substr(0, equals)));
        // emplace leaves the earlier value in place when it fails.
        if (!mConfig.emplace(key, Trim(line.substr(equals + 1))).second)
            throw std::runtime_error(mSource + " names " + key + " twice");
    }
}

const std::string *QuickConfig::GetConfig(const std::string &configKey) const {
    const auto found = mConfig.find(configKey);
    return found == mConfig.end() ? nullptr : &found->second;
}

const std::string &QuickConfig::Require(const std::string &configKey) const {
    if (auto *value = GetConfig(configKey)) return *value;
    throw std::runtime_error(mSource + " doesn't name " + configKey);
}

} // namespace Ordova
