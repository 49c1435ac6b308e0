#include "server/Hub.h"
#include "server/Secrets.h"
#include <algorithm>
#include <charconv>
#include <iterator>
#include <nlohmann/json.hpp>

namespace OrdovaServer {
using Json = nlohmann::json;

constexpr int BeatSeconds = 10;
constexpr int BeatsUntilForgotten = 6;
constexpr size_t CallsKept = 1000;
constexpr size_t FullFrame = 256 * 1024; // bytes of calls; games refuse texts above 1 MB

Hub::Hub(asio::io_context &context) : mBeat(context, std::chrono::seconds(BeatSeconds), [this] { Beat(); }) {}

void Hub::Beat() {
    std::erase_if(mClients, [](const auto &entry) {
        Client &client = *entry.second;
        return !client.Line && ++client.BeatsWithoutLine > BeatsUntilForgotten;
    });
    for (auto &[id, client] : mClients) {
        client->IsThere &= bool(client->Line);
        if (client->Line && client->Greeted && !client->Writing) Write(client, "{}");
    }
    LookWhoIsThere();
}

void Hub::LookWhoIsThere() {
    std::set<std::string> there;
    for (const auto &[id, client] : mClients)
        if (client->IsThere) there.insert(client->UserId);
    const auto tell = [this](const std::string &userId, bool isThere) { // with the next beat, if that fails
        if (OnComeOrGo) OnComeOrGo(userId, isThere);
        if (isThere)
            mThere.insert(userId);
        else
            mThere.erase(userId);
    };
    for (const std::string &userId : std::set(mThere))
        if (!there.contains(userId)) tell(userId, false);
    for (const std::string &userId : there)
        if (!mThere.contains(userId)) tell(userId, true);
}

size_t Hub::Lines() const {
    return size_t(
        std::ranges::count_if(mClients, [](const auto &entry) { return bool(entry.second->Line); }));
}

bool Hub::HasLine(const std::string &userId) const {
    return std::ranges::any_of(mClients, [&userId](const auto &entry) {
        return entry.second->UserId == userId && entry.second->Line;
    });
}

HttpReply Hub::Negotiate(const Session &session) {
    const std::string id = RandomText(32);
    mClients[id] = std::make_shared<Client>();
    mClients[id]->UserId = session.UserId;
    mClients[id]->Token = session.Token;
    return {.Body = Json{{"Url", "/signalr"},
                         {"ConnectionToken", id},
                         {"ConnectionId", id},
                         {"KeepAliveTimeout", 2 * BeatSeconds},
                         {"DisconnectTimeout", 3 * BeatSeconds},
                         {"ConnectionTimeout", 110},
                         {"TransportConnectTimeout", 5},
                         {"LongPollDelay", 0},
                         {"TryWebSockets", true},
                         {"ProtocolVersion", "1.5"}}
                        .dump()};
}

HttpReply Hub::Answer(const HttpQuery &query, const Session &session) {
    const std::string what = query.Path.substr(query.Path.rfind('/') + 1);
    if (what == "negotiate") return Negotiate(session);
    if (what == "ping") return {.Body = R"({"Response":"pong"})"};
    if (const int status = Admits(query, session); status != 101) return {.Status = status};
    if (what == "start") return {.Body = R"({"Response":"started"})"};
    if (what != "abort") return {.Status = 404};
    const auto client = mClients.find(query.Field("connectionToken"));
    Cut(*client->second);
    mClients.erase(client);
    LookWhoIsThere();
    return {};
}

int Hub::Admits(const HttpQuery &query, const Session &session) const {
    const auto client = mClients.find(query.Field("connectionToken"));
    if (client == mClients.end()) return 400;
    return client->second->UserId == session.UserId ? 101 : 403;
}

void Hub::Open(std::shared_ptr<WebSocket> line, const HttpQuery &query) {
    const auto found = mClients.find(query.Field("connectionToken"));
    if (found == mClients.end()) return; // gone while the line was opened
    const ClientRef client = found->second;
    Cut(*client); // an older line of the same game
    client->Line = line;
    client->BeatsWithoutLine = 0;
    client->IsThere = true;
    client->Greeted = query.Path.ends_with("/reconnect");
    const std::string seen = query.Field("messageId");
    if (!seen.empty()) std::from_chars(seen.data(), seen.data() + seen.size(), client->Sent);
    if (auto waiting = mWaiting.extract(client->UserId))
        for (std::string &call : waiting.mapped()) Add(*client, std::move(call));
    Read(client, line);
    Tell(client);
    LookWhoIsThere();
}

void Hub::Read(ClientRef client,
               std::shared_ptr<WebSocket> line) { // nothing comes, but the end of the line does
    const auto buffer = std::make_shared<beast::flat_buffer>();
    line->async_read(*buffer, [this, client, line, buffer](ErrorCode gone, size_t) {
        if (!gone) return Read(client, line);
        if (client->Line != line) return;
        Cut(*client);
        client->IsThere = gone != websocket::error::closed;
        LookWhoIsThere();
    });
}

void Hub::Push(const Visit::Pushed &push) {
    const Json argument = push.Argument == "null" ? Json() : Json(push.Argument);
    const std::string call =
        Json{{"H", "OrdovaHub"}, {"M", "MessageUnity"}, {"A", {push.Object, push.Method, argument}}}.dump();
    if (push.Waits && !HasLine(push.UserId)) return mWaiting[push.UserId].push_back(call);
    for (auto &[id, client] : mClients) {
        if (client->UserId != push.UserId || client->Token == push.ExceptToken) continue;
        Add(*client, call);
        Tell(client);
    }
}
void Hub::Add(Client &client, std::string call) {
    client.Calls[++client.Last] = std::move(call);
    if (client.Calls.size() > CallsKept) client.Calls.erase(client.Calls.begin());
}

void Hub::Tell(ClientRef client) {
    if (!client->Line || client->Writing || (client->Greeted && client->Sent >= client->Last)) return;
    std::string calls;
    auto call = client->Calls.upper_bound(client->Sent);
    for (; call != client->Calls.end() && calls.size() < FullFrame; ++call)
        calls += (calls.empty() ? "" : ",") + call->second;
    const std::string greeting = client->Greeted ? "" : R"("S":1,)";
    client->Greeted = true;
    client->Sent = call == client->Calls.end() ? client->Last : std::prev(call)->first; // the rest comes next
    Write(client, R"({"C":")" + std::to_string(client->Sent) + "\"," + greeting + "\"M\":[" + calls + "]}");
}

void Hub::Write(ClientRef client, std::string frame) {
    client->Writing = true;
    const auto text = std::make_shared<std::string>(std::move(frame));
    const auto line = client->Line;
    line->async_write(asio::buffer(*text), [this, client, line, text](ErrorCode failed, size_t) {
        if (client->Line != line) return; // another one took its place
        client->Writing = false;
        failed ? Cut(*client) : Tell(client);
    });
}

void Hub::Cut(Client &client) {
    if (!client.Line) return;
    ErrorCode ignored;
    auto &socket = beast::get_lowest_layer(*client.Line).socket();
    socket.set_option(asio::socket_base::linger(true, 0), ignored); // no goodbye, as when a line breaks
    socket.close(ignored);
    client.Line.reset();
    client.Writing = false;
}
void Hub::CutLines() {
    for (auto &[id, client] : mClients) Cut(*client);
}

} // namespace OrdovaServer
