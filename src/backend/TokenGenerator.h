#pragma once
#include <string>

namespace OrdovaService {

// Fingerprints of a login's token, which prove a player to a game server without showing it the token. Both
// sides add the same secret before: WebConfig::TokenSalt.
class TokenGenerator {
public:
    explicit TokenGenerator(std::string secret) : mSecret(std::move(secret)) {}

    std::string GenerateSha1(const std::string &accessToken) const; // "0F-A2-..."
    std::string GenerateSha256(const std::string &accessToken) const;
    std::string GenerateSha512(const std::string &accessToken) const;

    static std::string GetMd5Hash(const std::string &input); // "0fa2...", without the secret
    static bool VerifyMd5Hash(const std::string &input, const std::string &hash);

private:
    std::string Salted(const std::string &accessToken) const;
    const std::string mSecret;
};

} // namespace OrdovaService
