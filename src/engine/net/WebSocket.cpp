/*
 * Links a component on the game's thread to a web socket on the network's thread. Open, Send and
 * Close post to a Session, which connects its Line, upgrades it with a handshake and then reads
 * and writes until it ends. Its news waits in Messages until OnFrame collects it and raises the
 * events. Each Open makes a new Session, and news of the one before is no longer collected.
 */
#include "engine/net/WebSocket.h"
#include "engine/core/World.h"
#include "engine/net/Line.h"

namespace Engine {
namespace websocket = beast::websocket;

constexpr std::chrono::seconds LongestGoodbye(5);

static std::chrono::microseconds Duration(double seconds) {
    return std::chrono::microseconds(int64_t(seconds * 1e6));
}

class WebSocket::Session : public std::enable_shared_from_this<Session> {
public:
    Inbox<News> Messages;

    explicit Session(Network &network) : mTimeLimit(network.Context), mStream(network) {}

    void Open(const WebSocketRequest &request) {
        const auto address = WebAddress::Read(request.Url, "ws");
        if (!address) return End({0, 0, "no web socket's address: " + request.Url});
        // A line break would end the header early and let the rest pass for another one. Joining
        // name and value checks both at once.
        for (const auto &[name, value] : request.Headers)
            if ((name + value).find_first_of("\r\n") != name.npos)
                return End({0, 0, "line break in header " + name});
        // Covers look-up, connection and handshake together; Begin cancels it.
        mTimeLimit.expires_after(Duration(request.TimeLimit));
        mTimeLimit.async_wait([self = shared_from_this()](ErrorCode error) {
            if (!error) self->End({0, 0, "no answer in time"});
        });
        mStream.read_message_max(request.SizeLimit);
        mStream.set_option(
            websocket::stream_base::timeout{LongestGoodbye, Duration(request.SilenceLimit), true});
        // Called during the handshake, after Open has returned, hence the copy of the request.
        mStream.set_option(websocket::stream_base::decorator([request](websocket::request_type &message) {
            for (const auto &[name, value] : request.Headers) message.set(name, value);
        }));
        Connect(*address);
    }
    void Send(std::string text) {
        mTexts.push_back(std::move(text));
        // More than one text means that a write is under way, whose handler sends this one in its
        // turn.
        if (mIsOpen && mTexts.size() == 1) Write();
    }
    void Close() {
        // An open line gets a closing handshake, and the handler holds the Session until that is
        // done. Otherwise the line is just closed, which also breaks off a connection in progress.
        if (mIsOpen && !mEnded)
            mStream.async_close(websocket::close_code::normal, [self = shared_from_this()](ErrorCode) {});
        else
            mStream.next_layer().Close();
        // From here on, the handlers made by Next return without a word, so a closed line adds no
        // more news.
        mEnded = true;
        mTimeLimit.cancel();
    }

private:
    // The following step, unless this one failed or it is over.
    template <class F>
    auto Next(F step) {
        return [self = shared_from_this(), step](ErrorCode error, const auto &...) {
            if (self->mEnded) return;
            if (!error) return step();
            // Three kinds of end: a refused upgrade gives the HTTP status, such as 401; a close by
            // the server gives its code, such as 1000; anything else gives neither. Where the
            // server names no reason, the error's own text stands in.
            const bool refused = error == websocket::error::upgrade_declined;
            const auto &why = self->mStream.reason();
            const bool said = error == websocket::error::closed;
            self->End({refused ? int(self->mAnswer.result_int()) : 0, said ? int(why.code) : 0,
                       said && !why.reason.empty() ? why.reason.c_str() : error.message()});
        };
    }
    void Connect(const WebAddress &address) {
        const auto upgrade = [this, address] {
            mStream.async_handshake(mAnswer, address.HostField(), address.Target, Next([this] { Begin(); }));
        };
        mStream.next_layer().Open(address, Next(upgrade));
    }
    void Begin() {
        mTimeLimit.cancel();
        mIsOpen = true;
        Messages.Add({News::IsOpen});
        Read();
        // These were sent while the line was opening. None is being written yet, as Send doesn't
        // write before mIsOpen.
        if (!mTexts.empty()) Write();
    }
    void Read() {
        mStream.async_read(mBuffer, Next([this] {
                               Messages.Add({News::IsText, beast::buffers_to_string(mBuffer.data())});
                               // A read appends to the buffer, so without this the next text would
                               // begin with the last one.
                               mBuffer.clear();
                               Read();
                           }));
    }
    void Write() {
        mStream.async_write(asio::buffer(mTexts.front()), Next([this] {
                                // Removed only now, because the write used the text in place.
                                mTexts.pop_front();
                                if (!mTexts.empty()) Write();
                            }));
    }
    void End(WebSocketEnd end) {
        // Only the first end is told; later failures come from closing the line.
        if (std::exchange(mEnded, true)) return;
        Messages.Add({News::IsEnd, {}, std::move(end)});
        mTimeLimit.cancel();
        mStream.next_layer().Close();
    }

    asio::steady_timer mTimeLimit; // until it is open
    websocket::stream<Line> mStream;
    websocket::response_type mAnswer;
    beast::flat_buffer mBuffer;
    std::deque<std::string> mTexts; // to be sent; the first is on its way
    bool mIsOpen = false, mEnded = false;
};

WebSocket::WebSocket() : mNetwork(Network::Shared()) {}
WebSocket::~WebSocket() = default;
void WebSocket::OnDestroy() {
    Close();
}

void WebSocket::Open(WebSocketRequest request) {
    Close();
    mSession = std::make_shared<Session>(*mNetwork);
    // OnFrame does nothing in the frame noted here, so even a failure at once is raised in a later
    // one.
    mOpenedFrame = World().FrameNumber();
    asio::post(mNetwork->Context,
               [session = mSession, request = std::move(request)] { session->Open(request); });
}
void WebSocket::Send(std::string text) {
    if (mSession)
        asio::post(mNetwork->Context,
                   [session = mSession, text = std::move(text)] { session->Send(std::move(text)); });
}
void WebSocket::Close() {
    // Drops what was collected but not yet raised.
    mNews.clear();
    if (mSession) asio::post(mNetwork->Context, [session = std::move(mSession)] { session->Close(); });
    mSession.reset();
}

void WebSocket::OnFrame() {
    if (!mSession || mOpenedFrame == World().FrameNumber()) return;
    for (auto &news : mSession->Messages.Take()) mNews.push_back(std::move(news));
    // Close empties mNews and Open sets mOpenedFrame to this frame, so either one, called by a
    // handler, ends the loop.
    while (!mNews.empty() && mOpenedFrame != World().FrameNumber()) { // a handler may close, open, or throw
        // Taken out before the event is raised: Close in a handler can't destroy the text it was
        // given, and if a handler throws, the same news isn't raised again.
        const News news = std::move(mNews.front());
        mNews.pop_front();
        switch (news.Kind) {
        case News::IsOpen: Opened(); break;
        case News::IsText: Received(news.Text); break;
        case News::IsEnd:
            // Comes before the event, so that a line opened by its handler is kept.
            mSession.reset();
            Closed(news.End);
            break;
        }
    }
}
} // namespace Engine
