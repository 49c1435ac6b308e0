#include "outside_services/TextDownload.h"
#include "backend/ContentDownload.h"
#include "engine/storage/Files.h"
#include "engine/storage/Record.h"
#include "foundation/Languages.h"
#include "foundation/Localization.h"
#include <map>
#include <string>
#include <vector>

namespace Ordova {

// The game's own texts stay where the host has none: in a text the last line of a key counts.
static void TakeOver(const std::map<std::string, std::string> &changed) {
    Localization *texts = Localization::Instance();
    if (!texts || changed.empty()) return;
    std::vector<Localization::TextAsset> all;
    for (const Language &language : Languages()) {
        const auto own = Engine::ReadContent("texts/" + std::string(language.File) + ".txt");
        const auto news = changed.find(language.Name);
        all.push_back({language.Name, own.value_or("") + (news == changed.end() ? "" : "\n" + news->second)});
    }
    texts->languages = std::move(all);
    for (const auto &asset : texts->languages)
        if (asset.Name == texts->CurrentLanguage()) return texts->Load(Localization::TextAsset(asset), true);
}

void DownloadTexts(WebApiConnection &connection) {
    DownloadAtLogin(connection, "localization/Android/localization", [](const std::string &text) {
        const auto changed = Engine::ReadJson<std::map<std::string, std::string>>(text);
        if (changed) TakeOver(*changed);
        return changed.has_value();
    });
}

} // namespace Ordova
