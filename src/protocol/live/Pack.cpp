#include "protocol/live/Pack.h"
#include "engine/storage/Digest.h"
#include <algorithm>
#include <charconv>

namespace OrdovaNetwork {

void WriteInt(Engine::ByteWriter &out, int value) {
    const bool small = value >= 0 && value < 255;
    out.Write(uint8_t(small ? value : 255));
    if (!small) out.Write(value);
}
int ReadInt(Engine::ByteReader &in) {
    const auto first = in.Read<uint8_t>();
    return first < 255 ? first : in.Read<int>();
}

bool IsId(std::string_view text) {
    const auto fits = [&text](const char &c) {
        const size_t i = size_t(&c - text.data());
        const bool dash = i == 8 || i == 13 || i == 18 || i == 23;
        return dash ? c == '-' : (c >= '0' && c <= '9') || (c >= 'a' && c <= 'f');
    };
    return text.size() == 36 && std::ranges::all_of(text, fits);
}

// The first three groups of an id are numbers, with their last byte first.
constexpr int IdBytes[] = {3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15};

void WriteId(Engine::ByteWriter &out, std::string_view id) {
    std::string digits(id);
    std::erase(digits, '-');
    digits.resize(32, '0');
    WriteInt(out, 16);
    for (const int place : IdBytes) {
        uint8_t byte = 0;
        std::from_chars(&digits[2 * place], &digits[2 * place] + 2, byte, 16);
        out.Write(byte);
    }
}
std::string ReadId(Engine::ByteReader &in) {
    if (ReadInt(in) != 16) in.Fail();
    const std::string_view bytes = in.ReadRaw(16);
    if (bytes.empty()) return {};
    std::string ordered(16, 0);
    for (int i = 0; i < 16; ++i) ordered[size_t(IdBytes[i])] = bytes[size_t(i)];
    std::string id = Engine::Hex(ordered);
    for (const size_t dash : {8, 13, 18, 23}) id.insert(dash, 1, '-');
    return id;
}

} // namespace OrdovaNetwork
