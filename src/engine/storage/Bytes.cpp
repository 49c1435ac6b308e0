#include "engine/storage/Bytes.h"

namespace Engine {

void ByteWriter::WriteText(std::string_view text) {
    size_t length = text.size();
    for (; length > 127; length >>= 7) Write(uint8_t(length | 128));
    Write(uint8_t(length));
    WriteRaw(text);
}

std::string_view ByteReader::ReadRaw(size_t count) {
    if (count > mLeft.size()) {
        Fail();
        return {};
    }
    const std::string_view bytes = mLeft.substr(0, count);
    mLeft.remove_prefix(count);
    return bytes;
}

std::string_view ByteReader::ReadText() {
    size_t length = 0;
    for (int bit = 0; bit < 35; bit += 7) {
        const auto group = Read<uint8_t>();
        length |= size_t(group & 127) << bit;
        if (group < 128) return ReadRaw(length);
    }
    Fail();
    return {};
}

} // namespace Engine
