#pragma once
#include "server/Faults.h"
#include "server/Hub.h"
#include "server/Sockets.h"

namespace OrdovaServer {

// One connection of a game: request after request, until it is closed or becomes a web socket of the hub.
class HttpSession : public std::enable_shared_from_this<HttpSession> {
public:
    // What the connection needs of the server.
    struct House {
        std::function<HttpReply(const HttpQuery &)> Answer;
        std::function<std::optional<Session>(const std::string &token)> FindSession;
        OrdovaServer::Hub &Hub;
        OrdovaServer::Faults &Faults;
    };
    HttpSession(Tcp::socket socket, House &house) : mStream(std::move(socket)), mHouse(house) {}
    void Read();

private:
    void Serve();
    void Upgrade(const HttpQuery &query);
    void Send(HttpReply reply, size_t withheld = 0); // leaves out that many bytes, and closes
    void Close();

    beast::tcp_stream mStream;
    House &mHouse;
    beast::flat_buffer mBuffer;
    std::optional<http::request_parser<http::string_body>> mParser;
};

} // namespace OrdovaServer
