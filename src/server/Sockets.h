#pragma once
#include <boost/asio.hpp>
#include <boost/beast.hpp>
#include <utility> // Boost 1.74 forgets it

// Short names for what the server's sockets are made of. Only for source files that work with them: it is
// slow to compile.
namespace OrdovaServer {
namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using Tcp = asio::ip::tcp;
using ErrorCode = boost::system::error_code;
using WebSocket = websocket::stream<beast::tcp_stream>;
} // namespace OrdovaServer
