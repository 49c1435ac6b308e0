/*
 * Replaces the agents' shared level table at login, but only once the text has been read as a
 * whole; a rejected one leaves the present table alone.
 */
#include "ai/AiLevelDownload.h"
#include "ai/VantikAgent.h"
#include "backend/ContentDownload.h"
#include <utility>

namespace Ordova {

void DownloadAILevels(WebApiConnection &connection) {
    DownloadAtLogin(connection, "aiuser/AiLevels.xml", [](const std::string &text) {
        auto table = AiPresiceLevelOverridable::Read(text);
        if (table) VantikAgent::OverridableAiLevels() = std::move(*table);
        return table.has_value();
    });
}

} // namespace Ordova
