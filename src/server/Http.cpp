#include "server/Http.h"
#include <charconv>

namespace OrdovaServer {

static std::string Decoded(std::string_view text, bool plusIsBlank) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        int code = 0;
        const char *digits = text.data() + i + 1;
        if (text[i] == '%' && text.size() - i > 2 &&
            std::from_chars(digits, digits + 2, code, 16).ptr == digits + 2) {
            plain += char(code);
            i += 2;
        } else
            plain += plusIsBlank && text[i] == '+' ? ' ' : text[i];
    }
    return plain;
}

void ReadTarget(std::string_view target, HttpQuery &query) {
    const size_t end = std::min(target.find('?'), target.size());
    std::string_view path = target.substr(0, end), rest = target.substr(end);
    if (path.starts_with('/')) path.remove_prefix(1);
    query.Path = Decoded(path, false);
    while (!rest.empty()) {
        rest.remove_prefix(1); // the question mark, or an ampersand
        const std::string_view pair = rest.substr(0, rest.find('&'));
        const size_t equals = std::min(pair.find('='), pair.size());
        query.Fields[Decoded(pair.substr(0, equals), true)] =
            Decoded(pair.substr(std::min(equals + 1, pair.size())), true);
        rest.remove_prefix(pair.size());
    }
}

} // namespace OrdovaServer
