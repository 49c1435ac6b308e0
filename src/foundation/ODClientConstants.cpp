/*
 * Reads the version text once, at the first call, and hands out that same trimmed string for the
 * rest of the run.
 */
#include "foundation/ODClientConstants.h"
#include "engine/storage/Files.h"
#include "foundation/Extensions.h"

namespace Ordova::ODClientConstants {

const std::string &Version() {
    static const std::string version(OtherExtensions::Trim(Engine::ReadContent("version.txt").value_or("")));
    return version;
}

std::filesystem::path SimulatedUserIdPath() {
    return Engine::UserFolder() / "_Data" / "SimulatedUserId.txt";
}

} // namespace Ordova::ODClientConstants
