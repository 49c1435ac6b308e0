#include "backend/PictureUrls.h"
#include "engine/storage/Files.h"
#include "server/Catalogue.h"
#include "table/look/CueLook.h"
#include <iostream>

// Every cue has a file that describes its model: else whoever looks at it sees nothing.
static void CheckCues(const std::filesystem::path &folder, const OrdovaServer::Catalogue &catalogue) {
    for (const OrdovaServer::Ware &ware : catalogue.Wares) {
        if (ware.Item.ItemClass != OrdovaService::ItemClassType::CueStick) continue;
        const auto file = folder / Ordova::HelperManager::GetCueModelUrl(ware.Item.ImageName);
        const auto text = Engine::ReadFile(file);
        if (!text || !Ordova::ReadCueModel(*text))
            throw std::runtime_error(file.string() + " is missing, or describes no cue");
    }
}

// Reads what an operator tunes, so that a mistake in it ends the build: cataloguecheck content/server
int main(int count, char **arguments) {
    if (count != 2) return 2;
    try {
        CheckCues(arguments[1], OrdovaServer::Catalogue::Read(arguments[1]));
        return 0;
    } catch (const std::exception &fault) {
        std::cerr << fault.what() << "\n";
        return 1;
    }
}
