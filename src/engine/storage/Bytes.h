#pragma once
#include <bit>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>

// Numbers and texts as bytes, one behind the other. Numbers are little-endian.
namespace Engine {
static_assert(std::endian::native == std::endian::little);

class ByteWriter {
public:
    template <class Number>
        requires std::is_arithmetic_v<Number>
    void Write(Number number) {
        const size_t end = mBytes.size();
        mBytes.resize(end + sizeof number);
        std::memcpy(mBytes.data() + end, &number, sizeof number);
    }
    void WriteRaw(std::string_view bytes) { mBytes += bytes; }
    void WriteText(std::string_view text); // its length first, in groups of 7 bits

    const std::string &Bytes() const { return mBytes; }

private:
    std::string mBytes;
};

// What goes beyond the end reads as zeros; Failed() says so, once for all that was read.
class ByteReader {
public:
    explicit ByteReader(std::string_view bytes) : mLeft(bytes) {} // which must outlive it

    template <class Number>
        requires std::is_arithmetic_v<Number>
    Number Read() {
        std::remove_cv_t<Number> number{};
        const std::string_view bytes = ReadRaw(sizeof number);
        bytes.copy(reinterpret_cast<char *>(&number), bytes.size());
        return number;
    }
    std::string_view ReadRaw(size_t count); // empty if there aren't as many
    std::string_view ReadText();

    size_t Left() const { return mLeft.size(); }
    void Fail() { mFailed = true, mLeft = {}; } // for what makes no sense to the caller
    bool Failed() const { return mFailed; }

private:
    std::string_view mLeft;
    bool mFailed = false;
};

} // namespace Engine
