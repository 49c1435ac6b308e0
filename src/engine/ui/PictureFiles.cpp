/*
 * Reads pictures on threads of their own and remembers them by name without keeping them alive.
 * Find starts a reading, answers nullptr while it runs and takes the result at a later call; Read
 * waits for it instead. A name that failed stays marked, so it is neither read nor logged again.
 */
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

static PicturePtr Over(const PicturePtr &below, const PicturePtr &above) {
    if (!below || !above || below->Pixels.size() != above->Pixels.size()) return nullptr;
    auto both = std::make_shared<Picture>(*below);
    for (size_t i = 0; i < both->Pixels.size(); i += 4) {
        const int share = above->Pixels[i + 3];
        // Adding 127 rounds to the nearest: 200 with a share of 128 over 100 gives (25600 + 12700
        // + 127) / 255 = 150.
        for (size_t channel = i; channel < i + 3; ++channel)
            both->Pixels[channel] = uint8_t(
                (above->Pixels[channel] * share + below->Pixels[channel] * (255 - share) + 127) / 255);
        both->Pixels[i + 3] = uint8_t(share + below->Pixels[i + 3] * (255 - share) / 255);
    }
    return both;
}

static PicturePtr ReadFiles(const std::filesystem::path &folder, const std::string &names) {
    const size_t last = names.rfind('+');
    if (last == std::string::npos) return ReadFile(folder / names);
    // Taken apart from the right: "a+b+c" lays b over a, then c over both.
    return Over(ReadFiles(folder, names.substr(0, last)), ReadFile(folder / names.substr(last + 1)));
}

PicturePtr PictureFiles::Find(const std::string &file) {
    Known &known = mKnown[file];
    if (PicturePtr picture = known.Shown.lock()) return picture;
    if (known.IsDamaged) return nullptr;
    if (!known.Reading.valid()) known.Reading = std::async(std::launch::async, ReadFiles, mFolder, file);
    if (known.Reading.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return nullptr;
    // get() empties the future, so once nobody holds the picture any more, the next call begins a
    // new reading.
    const PicturePtr picture = known.Reading.get();
    known.Shown = picture;
    known.IsDamaged = !picture;
    if (!picture) Log(LogKind::Warning, "no picture " + file);
    return picture;
}

PicturePtr PictureFiles::Read(const std::string &file) {
    PicturePtr picture = Find(file);
    // The future is still valid here just when Find left it running; a picture found damaged has
    // none to wait for.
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
