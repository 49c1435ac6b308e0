#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// What two peers say to each other over a PeerLine.
namespace Engine {

struct PeerRecord { // the program's own data: the number of its type, and its bytes
    uint8_t Type = 0;
    std::string Bytes;

    bool operator==(const PeerRecord &) const = default;
};
// The place in this list says on the line which one follows.
using PeerValue = std::variant<bool, uint8_t, int, std::string, PeerRecord, std::vector<PeerRecord>>;

struct PeerMessage {
    uint8_t Code = 0;
    std::map<uint8_t, PeerValue> Values; // by key

    std::string Write() const;
    static std::optional<PeerMessage> Read(std::string_view bytes); // none: that is no message
};

// One frame on the line: how long it is in four bytes, its kind in one, then the rest.
struct PeerFrame {
    enum class Kind : uint8_t {
        Hello,   // the first of a client's, with the name of the application that it wants
        Welcome, // the server's answer; it hangs up on another application's client
        Message,
        SignOfLife, // when there is nothing else to say
        Goodbye     // the line ends because this side wants it
    };
    Kind Is = Kind::SignOfLife;
    std::string Content{};

    std::string Write() const;
};

// Cuts what arrives into frames.
class PeerFrameReader {
public:
    static constexpr size_t LongestFrame = 1 << 16;

    void Add(std::string_view bytes) { mBytes += bytes; }
    std::optional<PeerFrame> Next();            // none: more bytes are needed
    bool IsBroken() const { return mIsBroken; } // these are no frames

private:
    std::string mBytes;
    bool mIsBroken = false;
};

} // namespace Engine
