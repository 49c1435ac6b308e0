#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

// The parts of an address such as https://host:8080/path?query.
struct WebAddress {
    bool Secure = false;
    std::string Host, Port, Target;

    // None for another scheme than this one and its secure form, for what is no address, and for blanks and
    // control characters, which could forge another request.
    static std::optional<WebAddress> Read(const std::string &url, const std::string &scheme);
    std::string HostField() const; // as requests name the server
    std::string Server() const;    // with the scheme: https://host:8080
    // Where this address leads to by a Location in its answer, which may leave out what stays the same. Never
    // from an encrypted line to another.
    std::optional<WebAddress> Follow(const std::string &location) const;

    // For names and values that go into an address: whatever they hold, they stay one part of it.
    static std::string Escape(std::string_view text);
};

} // namespace Engine
