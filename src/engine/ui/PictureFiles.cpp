#include "engine/ui/PictureFiles.h"
#include "engine/core/Log.h"
#include <algorithm>
#include <chrono>
#include <fstream>
#include <sstream>

namespace Engine {

static PicturePtr ReadFile(const std::filesystem::path &path) {
    std::ifstream file(path, std::ios::binary);
    std::ostringstream bytes;
    bytes << file.rdbuf();
    return file ? Picture::Decode(bytes.str()) : nullptr;
}

PicturePtr PictureFiles::Find(const std::string &file) {
    Known &known = mKnown[file];
    if (PicturePtr picture = known.Shown.lock()) return picture;
    if (known.IsDamaged) return nullptr;
    if (!known.Reading.valid()) known.Reading = std::async(std::launch::async, ReadFile, mFolder / file);
    if (known.Reading.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return nullptr;
    const PicturePtr picture = known.Reading.get();
    known.Shown = picture;
    known.IsDamaged = !picture;
    if (!picture) Log(LogKind::Warning, "no picture " + file);
    return picture;
}

PicturePtr PictureFiles::Read(const std::string &file) {
    PicturePtr picture = Find(file);
    if (const Known &known = mKnown[file]; !picture && known.Reading.valid()) {
        known.Reading.wait();
        picture = Find(file);
    }
    return picture;
}

bool PictureFiles::IsReading() const {
    return std::ranges::any_of(mKnown, [](const auto &known) { // what is read, nobody may want any more
        const auto &reading = known.second.Reading;
        return reading.valid() && reading.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
    });
}

} // namespace Engine
