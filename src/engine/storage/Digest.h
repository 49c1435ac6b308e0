#pragma once
#include <optional>
#include <string>
#include <string_view>

// Fingerprints and encodings of bytes. Digests answer with raw bytes; Hex makes them readable.
namespace Engine {
std::string Md5(std::string_view bytes);
std::string Sha1(std::string_view bytes);
std::string Sha256(std::string_view bytes);
std::string Sha512(std::string_view bytes);
std::string HmacSha256(std::string_view key, std::string_view bytes);
std::string Hex(std::string_view bytes); // lower case
std::string RandomHex(int digits);       // that nobody can guess
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text); // none when it is no Base64
} // namespace Engine
