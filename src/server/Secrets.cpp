/*
 * Draws unpredictable values from OpenSSL's generator: hexadecimal text first, then numbers and
 * GUIDs made from that text.
 */
#include "server/Secrets.h"
#include "engine/storage/Digest.h"
#include <openssl/rand.h>
#include <stdexcept>

namespace OrdovaServer {

std::string RandomText(int digits) {
    // Each byte gives two digits, so an odd count is rounded up and cut afterwards: 5 digits take
    // 3 bytes.
    std::string bytes(size_t(digits + 1) / 2, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char *>(bytes.data()), int(bytes.size())) != 1)
        throw std::runtime_error("no random numbers");
    return Engine::Hex(bytes).substr(0, size_t(digits));
}

int RandomBelow(int limit) {
    // Twelve digits are 48 bits, which fit the 64 of stoull; limit must be above 0.
    return int(std::stoull(RandomText(12), nullptr, 16) % uint64_t(limit));
}

std::string RandomGuid() {
    std::string text = RandomText(32);
    text[12] = '4'; // the kind that is random
    text[16] = "89ab"[text[16] % 4];
    return text.substr(0, 8) + '-' + text.substr(8, 4) + '-' + text.substr(12, 4) + '-' + text.substr(16, 4) +
           '-' + text.substr(20);
}

} // namespace OrdovaServer
