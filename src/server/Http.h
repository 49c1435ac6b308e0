#pragma once
#include <map>
#include <string>
#include <string_view>

namespace OrdovaServer {

struct HttpQuery {
    std::string Method, Path;                  // without its first slash, decoded
    std::map<std::string, std::string> Fields; // behind the question mark, decoded
    std::string Token;                         // of "Authorization: Bearer ..."
    std::string Id;                            // of "X-Request-Id"
    std::string Body;

    std::string Field(const std::string &name) const {
        const auto found = Fields.find(name);
        return found == Fields.end() ? std::string() : found->second;
    }
};

struct HttpReply {
    int Status = 200;
    std::string Body{};
    std::string Type = "application/json; charset=UTF-8";
};

// Splits "/signalr/start?a=b" into the path and its fields.
void ReadTarget(std::string_view target, HttpQuery &query);

} // namespace OrdovaServer
