#include "ai/AiLevelDownload.h"
#include "ai/VantikAgent.h"
#include "backend/ContentDownload.h"
#include <utility>

namespace Ordova {

void DownloadAILevels(WebApiConnection &connection) {
    DownloadAtLogin(connection, "aiuser/AiLevels.xml", [](const std::string &text) {
        if (auto table = AiPresiceLevelOverridable::Read(text))
            VantikAgent::OverridableAiLevels() = std::move(*table);
    });
}

} // namespace Ordova
