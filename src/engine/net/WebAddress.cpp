/*
 * Takes addresses apart, puts them together and works out where redirects lead. Follow builds a
 * full address from the form of the Location and hands it to Read, so a redirect has to pass the
 * same checks as an address given directly.
 */
#include "engine/net/WebAddress.h"
#include <algorithm>
#include <filesystem>

namespace Engine {

std::optional<WebAddress> WebAddress::Read(const std::string &url, const std::string &scheme) {
    const auto unsafe = [](unsigned char c) { return c <= ' ' || c == 127; };
    if (std::any_of(url.begin(), url.end(), unsafe)) return {};
    WebAddress address;
    address.Secure = url.starts_with(scheme + "s://");
    if (!address.Secure && !url.starts_with(scheme + "://")) return {};
    const size_t start = url.find("://") + 3, end = std::min(url.find_first_of("/?#", start), url.size());
    const std::string host = url.substr(start, end - start);
    const size_t colon = host.rfind(':');
    // A bracket after the last colon means that the colon belongs to an IPv6 address: "[::1]" has
    // no port, "[::1]:8080" has one.
    const bool hasPort = colon != host.npos && host.find(']', colon) == host.npos;
    address.Port = hasPort ? host.substr(colon + 1) : address.Secure ? "443" : "80";
    address.Host = host.substr(0, hasPort ? colon : host.npos);
    if (address.Host.starts_with('[') && address.Host.ends_with(']'))
        address.Host = address.Host.substr(1, address.Host.size() - 2);
    // The fragment isn't sent to servers, so it is cut off. Without one, the count is huge and
    // substr stops at the end.
    address.Target = url.substr(end, url.find('#') - end);
    if (!address.Target.starts_with('/')) address.Target.insert(0, 1, '/');
    if (address.Host.empty() || address.Port.empty()) return {};
    return address;
}

std::string WebAddress::Escape(std::string_view text) {
    std::string escaped;
    for (const unsigned char c : text) {
        // Works on bytes, so "é" in UTF-8 becomes %C3%A9. The test for 128 keeps the locale from
        // counting such bytes as letters.
        const bool isPlain = c < 128 && (std::isalnum(c) || c == '-' || c == '_' || c == '.' || c == '~');
        escaped += isPlain ? std::string(1, char(c))
                           : std::string{'%', "0123456789ABCDEF"[c >> 4], "0123456789ABCDEF"[c & 15]};
    }
    return escaped;
}

std::string WebAddress::Server() const {
    return (Secure ? "https://" : "http://") + HostField();
}
std::optional<WebAddress> WebAddress::Follow(const std::string &location) const {
    const std::string path = Target.substr(0, Target.find('?'));
    const std::string folder = path.substr(0, path.rfind('/') + 1);
    // The default, for a relative name: from "/a/b?x", the location "c" leads to "/a/c". The tests
    // below overrule one another in order, so "//" has to come after "/", which it matches too.
    std::string url = Server() + folder + location;
    if (location.starts_with('.')) { // "../there": not every server finds its way by dots
        const size_t end = std::min(location.find_first_of("?#"), location.size());
        // Only the path is normalized; dots in a query stay as they are.
        const std::filesystem::path there = folder + location.substr(0, end);
        url = Server() + there.lexically_normal().generic_string() + location.substr(end);
    }
    if (location.starts_with('?')) url = Server() + path + location;
    if (location.starts_with('/')) url = Server() + location;
    if (location.starts_with("//")) url = (Secure ? "https:" : "http:") + location;
    if (location.find("://") < location.find_first_of("/?#")) url = location;
    const auto next = Read(url, "http");
    return next && (next->Secure || !Secure) ? next : std::nullopt;
}

std::string WebAddress::HostField() const {
    std::string field = Host;
    if (Host.find(':') != Host.npos) field = '[' + Host + ']';
    // The usual port is left out, and Read puts it back.
    if (Port != (Secure ? "443" : "80")) field += ':' + Port;
    return field;
}

} // namespace Engine
