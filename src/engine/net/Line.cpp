/*
 * Brings up one TCP connection, encrypted on demand. Open runs look-up, connect and, for a secure
 * address, Greet's handshake, each started from the handler of the one before, and the first
 * failure goes to done. mClosed is checked between them, because Close can't break off a look-up.
 */
#include "engine/net/Line.h"
#include <poll.h>

namespace Engine {

void Line::Open(const WebAddress &address, std::function<void(ErrorCode)> done) {
    const auto connected = [=, this](ErrorCode error, const auto &...) {
        if (error || mClosed) return done(error ? error : asio::error::operation_aborted);
        mPlain.socket().set_option(Tcp::no_delay(true), error);
        address.Secure ? Greet(address.Host, done) : done({});
    };
    mNetwork.LookUp(address.Host, address.Port, [=, this](ErrorCode error, const auto &addresses) {
        if (error || mClosed) return done(error ? error : asio::error::operation_aborted);
        mPlain.async_connect(addresses, connected);
    });
}
void Line::Greet(const std::string &host, const std::function<void(ErrorCode)> &done) {
    auto &secret = mSecret.emplace(mPlain, mNetwork.Secrets()).next_layer();
    SSL_set_tlsext_host_name(secret.native_handle(), host.c_str());
    secret.set_verify_callback(asio::ssl::host_name_verification(host));
    secret.async_handshake(asio::ssl::stream_base::client, done);
}

void Line::Close() {
    mClosed = true;
    mPlain.close();
}
bool Line::Quiet() {
    // With a time limit of 0, poll returns at once; waiting data, a hang-up or an error all give
    // something other than 0.
    pollfd line{mPlain.socket().native_handle(), POLLIN, 0};
    return !mClosed && poll(&line, 1, 0) == 0;
}

} // namespace Engine
