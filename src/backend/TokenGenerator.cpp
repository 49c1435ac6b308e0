#include "backend/TokenGenerator.h"
#include "engine/storage/Digest.h"
#include <strings.h>

namespace OrdovaService {

// As ASCII, which has a question mark for every other character.
std::string TokenGenerator::Salted(const std::string &accessToken) const {
    std::string text;
    for (const unsigned char byte : accessToken + mSecret) {
        const bool isRestOfCharacter = (byte & 0xC0) == 0x80;
        if (!isRestOfCharacter) text += byte < 0x80 ? char(byte) : '?';
    }
    return text;
}

static std::string InPairs(const std::string &digest) {
    std::string text;
    for (const char byte : digest) {
        if (!text.empty()) text += '-';
        for (const char digit : Engine::Hex({&byte, 1})) text += char(toupper(digit));
    }
    return text;
}

std::string TokenGenerator::GenerateSha1(const std::string &accessToken) const {
    return InPairs(Engine::Sha1(Salted(accessToken)));
}
std::string TokenGenerator::GenerateSha256(const std::string &accessToken) const {
    return InPairs(Engine::Sha256(Salted(accessToken)));
}
std::string TokenGenerator::GenerateSha512(const std::string &accessToken) const {
    return InPairs(Engine::Sha512(Salted(accessToken)));
}

std::string TokenGenerator::GetMd5Hash(const std::string &input) {
    return Engine::Hex(Engine::Md5(input));
}
bool TokenGenerator::VerifyMd5Hash(const std::string &input, const std::string &hash) {
    return strcasecmp(GetMd5Hash(input).c_str(), hash.c_str()) == 0;
}

} // namespace OrdovaService
