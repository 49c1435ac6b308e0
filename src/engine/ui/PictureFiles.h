#pragma once
#include "engine/ui/Picture.h"
#include <filesystem>
#include <future>
#include <map>

namespace Engine {

// The game's own pictures, by their names in content/pictures: "games/carom.jpg". One may lie over another of
// the same size: "arenas/castle.jpg+arenas/table-carom.png". They are read beside the game, and stay in
// memory as long as somebody holds them.
class PictureFiles {
public:
    explicit PictureFiles(std::filesystem::path folder) : mFolder(std::move(folder)) {}

    PicturePtr Find(const std::string &file); // nullptr: not there yet, so ask again; or it can't be read
    PicturePtr Read(const std::string &file); // waits for it: for small ones
    bool IsReading() const;

private:
    struct Known {
        std::weak_ptr<const Picture> Shown;
        std::future<PicturePtr> Reading;
        bool IsDamaged = false;
    };
    const std::filesystem::path mFolder;
    std::map<std::string, Known> mKnown;
};

} // namespace Engine
