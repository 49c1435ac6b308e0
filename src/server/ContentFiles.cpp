/*
 * Serves content files as HTTP replies and condenses the bundles and images into one number. A
 * refused path, a folder and an unreadable file all get the same 404. File contents aren't kept:
 * each call reads them from the disk again.
 */
#include "server/ContentFiles.h"
#include "engine/storage/Digest.h"
#include "engine/storage/Files.h"
#include <set>

namespace OrdovaServer {

static std::string TypeOf(const std::filesystem::path &file) {
    static const std::map<std::string, std::string> types = {{".png", "image/png"},
                                                             {".jpg", "image/jpeg"},
                                                             {".xml", "text/xml"},
                                                             {".txt", "text/plain; charset=UTF-8"}};
    // The extension is matched as it is spelled, so .PNG falls through to the general type.
    const auto found = types.find(file.extension().string());
    return found == types.end() ? "application/octet-stream" : found->second;
}

HttpReply ContentFile(const std::string &path) {
    const auto root = Engine::ContentFolder() / "server";
    // The computer's players are part of the game, also without a server.
    const auto file = path == "aiuser/AiLevels.xml" ? Engine::ContentFolder() / "ai" / "AiLevels.xml"
                                                    : (root / path).lexically_normal();
    // This tests the path as it was asked for, not the joined one. A leading slash would make root
    // / path drop root, and two dots are refused anywhere, even within a name such as a..b.png.
    const bool inside =
        path.find("..") == path.npos && path.find('\0') == path.npos && !path.starts_with('/');
    if (!inside || !std::filesystem::is_regular_file(file)) return {.Status = 404};
    auto bytes = Engine::ReadFile(file);
    if (!bytes) return {.Status = 404};
    return {.Body = std::move(*bytes), .Type = TypeOf(file)};
}

int BundleVersion() {
    // The set sorts its entries, because a directory iterator promises no order. Each entry joins
    // name and digest, so a renamed file changes the text as well.
    std::set<std::string> files;
    const auto root = Engine::ContentFolder() / "server";
    for (const char *folder : {"assetbundles", "images"})
        for (const auto &entry : std::filesystem::recursive_directory_iterator(root / folder))
            if (entry.is_regular_file())
                files.insert(entry.path().lexically_relative(root).string() +
                             Engine::Md5(Engine::ReadFile(entry).value_or("")));
    std::string all;
    for (const std::string &file : files) all += file;
    // Seven digits reach 0xFFFFFFF at most, which is 268435455; eight could exceed a 32-bit int,
    // and stoi would throw.
    constexpr int digits = 7; // hexadecimal ones, so that it's a positive int
    return std::stoi(Engine::Hex(Engine::Md5(all)).substr(0, digits), nullptr, 16);
}

} // namespace OrdovaServer
