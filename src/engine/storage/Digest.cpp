#include "engine/storage/Digest.h"
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <stdexcept>

namespace Engine {
static const unsigned char *Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char *>(text.data());
}

static std::string Digest(std::string_view bytes, const EVP_MD *kind) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &length, kind, nullptr);
    return {digest, digest + length};
}
std::string Md5(std::string_view bytes) {
    return Digest(bytes, EVP_md5());
}
std::string Sha1(std::string_view bytes) {
    return Digest(bytes, EVP_sha1());
}
std::string Sha256(std::string_view bytes) {
    return Digest(bytes, EVP_sha256());
}
std::string Sha512(std::string_view bytes) {
    return Digest(bytes, EVP_sha512());
}
std::string HmacSha256(std::string_view key, std::string_view bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    HMAC(EVP_sha256(), key.data(), int(key.size()), Bytes(bytes), bytes.size(), digest, &length);
    return {digest, digest + length};
}
std::string Hex(std::string_view bytes) {
    std::string text;
    for (const unsigned char byte : bytes) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}
std::string RandomHex(int digits) {
    std::string bytes(size_t(digits + 1) / 2, 0);
    if (RAND_bytes(reinterpret_cast<unsigned char *>(bytes.data()), int(bytes.size())) != 1)
        throw std::runtime_error("no random numbers");
    return Hex(bytes).substr(0, size_t(digits));
}
std::string ToBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, 0);
    text.resize(size_t(
        EVP_EncodeBlock(reinterpret_cast<unsigned char *>(text.data()), Bytes(bytes), int(bytes.size()))));
    return text;
}
std::optional<std::string> FromBase64(std::string_view text) {
    const size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    if (text.size() % 4 || text.substr(0, text.size() - padding).find('=') != text.npos) return {};
    std::string bytes(text.size() / 4 * 3 + 1, 0);
    const int length =
        EVP_DecodeBlock(reinterpret_cast<unsigned char *>(bytes.data()), Bytes(text), int(text.size()));
    if (length < 0) return {};
    bytes.resize(size_t(length) - padding);
    return bytes;
}
} // namespace Engine
