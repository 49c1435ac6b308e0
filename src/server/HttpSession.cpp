#include "server/HttpSession.h"

namespace OrdovaServer {

constexpr std::chrono::seconds LongestSilence(60);
constexpr size_t LongestBody = 1 << 20;

static HttpQuery Read(const http::request<http::string_body> &request) {
    HttpQuery query;
    ReadTarget({request.target().data(), request.target().size()}, query);
    query.Method = std::string(request.method_string());
    query.Id = std::string(request["X-Request-Id"]);
    query.Body = request.body();
    const std::string authorization(request[http::field::authorization]);
    if (authorization.starts_with("Bearer ")) query.Token = authorization.substr(7);
    return query;
}

// Pages in a browser on this machine reach this port too. What they send names them as its origin, or this
// machine by a name of theirs.
static bool IsFromWebPage(const http::request<http::string_body> &request) {
    const beast::string_view host = request[http::field::host];
    const beast::string_view name = host.substr(0, host.rfind(':'));
    const bool isHere = host.empty() || name == "127.0.0.1" || name == "localhost" || name == "[::1]";
    return !isHere || request.count(http::field::origin) > 0;
}

void HttpSession::Read() {
    mParser.emplace();
    mParser->body_limit(LongestBody);
    mStream.expires_after(LongestSilence);
    http::async_read(mStream, mBuffer, *mParser, [self = shared_from_this()](ErrorCode error, size_t) {
        error ? self->Close() : self->Serve();
    });
}

void HttpSession::Serve() {
    if (IsFromWebPage(mParser->get())) return Send({.Status = 403});
    const HttpQuery query = OrdovaServer::Read(mParser->get());
    if (websocket::is_upgrade(mParser->get())) return Upgrade(query);
    const auto fault = mHouse.Faults.Next(query.Path);
    if (!fault) return Send(mHouse.Answer(query));
    if (fault->Is == Fault::Kind::Status) return Send({fault->Status, fault->Body});
    HttpReply reply = mHouse.Answer(query);
    switch (fault->Is) {
    case Fault::Kind::NoAnswer: return Close();
    case Fault::Kind::HalfAnswer: return Send(reply, reply.Body.size() / 2 + 1);
    default: mHouse.Faults.Hold([self = shared_from_this(), reply] { self->Send(reply); });
    }
}

void HttpSession::Upgrade(const HttpQuery &query) {
    const auto session = mHouse.FindSession(query.Token);
    const int status = session ? mHouse.Hub.Admits(query, *session) : 401;
    if (status != 101) return Send({.Status = status});
    mStream.expires_never();
    const auto line = std::make_shared<WebSocket>(std::move(mStream));
    line->set_option(websocket::stream_base::timeout::suggested(beast::role_type::server));
    line->async_accept(mParser->get(), [self = shared_from_this(), line, query](ErrorCode error) {
        if (!error) self->mHouse.Hub.Open(line, query);
    });
}

void HttpSession::Send(HttpReply reply, size_t withheld) {
    const auto response = std::make_shared<http::response<http::string_body>>();
    response->result(unsigned(reply.Status));
    response->version(11);
    response->set(http::field::content_type, reply.Type);
    response->keep_alive(mParser->get().keep_alive() && !withheld);
    response->body() = std::move(reply.Body);
    response->prepare_payload();
    if (withheld)
        response->body().resize(response->body().size() - std::min(withheld, response->body().size()));
    mStream.expires_after(LongestSilence);
    http::async_write(mStream, *response, [self = shared_from_this(), response](ErrorCode error, size_t) {
        error || !response->keep_alive() ? self->Close() : self->Read();
    });
}

void HttpSession::Close() {
    ErrorCode ignored;
    mStream.socket().shutdown(Tcp::socket::shutdown_both, ignored);
    mStream.close();
}

} // namespace OrdovaServer
