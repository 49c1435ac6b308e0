#pragma once
#include "engine/net/Network.h"
#include "engine/net/WebAddress.h"
#include <boost/beast.hpp>

namespace Engine {
namespace beast = boost::beast;
namespace http = beast::http;

// A connection to a server, encrypted or not: a stream for the operations of the network library. Used on the
// network's thread.
class Line {
public:
    using executor_type = beast::tcp_stream::executor_type;

    explicit Line(Network &network) : mNetwork(network), mPlain(network.Context) {}
    // Finds the server, connects, and checks its certificate. The handler keeps the line alive.
    void Open(const WebAddress &address, std::function<void(ErrorCode)> done);
    void Close(); // whatever waits for the line fails
    bool Quiet(); // open, and the server says nothing unasked

    executor_type get_executor() { return mPlain.get_executor(); }
    template <class Buffers, class Handler>
    void async_read_some(const Buffers &buffers, Handler &&handler) {
        mSecret ? mSecret->async_read_some(buffers, std::forward<Handler>(handler))
                : mPlain.async_read_some(buffers, std::forward<Handler>(handler));
    }
    template <class Buffers, class Handler>
    void async_write_some(const Buffers &buffers, Handler &&handler) {
        mSecret ? mSecret->async_write_some(buffers, std::forward<Handler>(handler))
                : mPlain.async_write_some(buffers, std::forward<Handler>(handler));
    }
    friend void beast_close_socket(Line &line) { line.Close(); }
    template <class Handler>
    friend void async_teardown(beast::role_type, Line &line, Handler &&handler) {
        line.Close();
        asio::post(line.get_executor(),
                   beast::bind_front_handler(std::forward<Handler>(handler), ErrorCode()));
    }

private:
    void Greet(const std::string &host, const std::function<void(ErrorCode)> &done);

    Network &mNetwork;
    beast::tcp_stream mPlain;
    std::optional<beast::flat_stream<asio::ssl::stream<beast::tcp_stream &>>> mSecret; // around the plain one
    bool mClosed = false;
};

} // namespace Engine
