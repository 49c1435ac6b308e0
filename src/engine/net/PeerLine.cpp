/*
 * Exchanges frames with a server on the network's thread on behalf of a game that never touches
 * the socket. TcpPeerLine posts its calls to a Session, and Take collects the news that the
 * Session leaves in its Inbox. The Session connects, sends Hello and holds messages back until a
 * Welcome; then it writes its queue one frame at a time while it reads. Handlers under way own the
 * Session, so it can outlive the TcpPeerLine.
 */
#include "engine/net/PeerLine.h"
#include "engine/net/Line.h"
#include <deque>
#include <future>

namespace Engine {
namespace {

constexpr std::chrono::seconds LongestWelcome(10), Silence(2), LongestGoodbye(1);
constexpr std::chrono::milliseconds LongestWait(100);

// On the network's thread.
class Session : public std::enable_shared_from_this<Session> {
    template <class F>
    auto Next(F step) { // unless this one failed or it is over
        // Because the handler holds self, a step may capture the bare this. Errors after the end
        // are dropped: Leave closes the line, which makes the pending operations fail.
        return [self = shared_from_this(), step](ErrorCode error, const auto &...) {
            if (self->mEnded) return;
            if (!error) return step();
            self->End(self->mIsOpen ? PeerLine::End::Lost : PeerLine::End::Unreachable, error.message());
        };
    }

public:
    Inbox<PeerLine::News> News;
    std::promise<void> Gone;

    explicit Session(Network &network) : mLine(network), mTimer(network.Context) {}

    void Open(const WebAddress &address, const std::string &application) {
        // Counts for look-up, connection and welcome together. Begin ends it by way of ShowLife,
        // which sets the same timer anew.
        After(LongestWelcome, [this] { End(PeerLine::End::Unreachable, "no answer in time"); });
        mLine.Open(address, Next([this, application] {
                       // Messages may have been queued while the line was connecting, so Hello
                       // goes in front of them. Write's handler then stops after this one frame
                       // unless the Welcome is already here.
                       mFrames.push_front(PeerFrame{PeerFrame::Kind::Hello, application}.Write());
                       Write();
                       Read();
                   }));
    }
    void Send(std::string frame) {
        mFrames.push_back(std::move(frame));
        // Two writes must not overlap on one stream. A frame that isn't written here is picked up
        // by Write's handler or by Begin.
        if (mIsOpen && !mIsWriting) Write();
    }
    void Close() { // what was sent before still goes out
        // Before the welcome no goodbye is sent, and what is queued is dropped.
        if (mEnded || !mIsOpen) return Leave();
        mIsLeaving = true;
        After(LongestGoodbye, [this] { Leave(); });
        Send(PeerFrame{PeerFrame::Kind::Goodbye}.Write());
    }

    void Abandon() { End(PeerLine::End::Lost, "given up"); }

private:
    void Read() {
        mLine.async_read_some(asio::buffer(mBuffer),
                              [self = shared_from_this()](ErrorCode error, size_t size) {
                                  // Next's handler is called on the spot, so its step may refer to
                                  // the local size.
                                  self->Next([&] { self->Receive({self->mBuffer.data(), size}); })(error);
                              });
    }
    void Receive(std::string_view bytes) {
        mReader.Add(bytes);
        // One read may bring several frames or a part of one; the rest stays in mReader until more
        // bytes come.
        while (const auto frame = mReader.Next()) {
            if (frame->Is == PeerFrame::Kind::Goodbye)
                return End(PeerLine::End::ByServer, "the server hung up");
            if (frame->Is == PeerFrame::Kind::Welcome) Begin();
            if (frame->Is != PeerFrame::Kind::Message) continue;
            const auto message = PeerMessage::Read(frame->Content);
            if (!message) return End(PeerLine::End::Lost, "no message");
            News.Add({PeerLine::News::IsMessage, *message});
        }
        // The reader gives no frame both when bytes are lacking and when they make no sense, so
        // only this tells the two apart.
        if (mReader.IsBroken()) return End(PeerLine::End::Lost, "no frame");
        Read();
    }
    void Begin() {
        mIsOpen = true;
        News.Add({PeerLine::News::IsOpen});
        // If Hello is still being written, its handler goes on with the queue, since mIsOpen is
        // set by now.
        if (!mFrames.empty() && !mIsWriting) Write();
        ShowLife();
    }
    void ShowLife() {
        After(Silence, [this] {
            // A queue that isn't empty has a frame under way, which shows life as well.
            if (mFrames.empty()) Send(PeerFrame{}.Write());
            ShowLife();
        });
    }
    template <class F>
    void After(asio::steady_timer::duration time, F action) { // in place of what was to come
        // Setting the time cancels a pending wait, whose handler then gets an error and does
        // nothing. So one timer serves the welcome, the signs of life and the goodbye in turn.
        mTimer.expires_after(time);
        mTimer.async_wait([self = shared_from_this(), action](ErrorCode cancelled) {
            if (!cancelled && !self->mEnded) action();
        });
    }
    void Write() {
        mIsWriting = true;
        // The buffer only points at the text, so the frame stays in the queue until it is written.
        // Adding at the back of a deque leaves it in place.
        asio::async_write(mLine, asio::buffer(mFrames.front()), Next([this] {
                              mFrames.pop_front();
                              mIsWriting = false;
                              if (!mFrames.empty() && mIsOpen) return Write();
                              // Goodbye was queued last, so an empty queue means that it has gone
                              // out too.
                              if (mIsLeaving) Leave();
                          }));
    }
    void End(PeerLine::End why, std::string reason) {
        if (!mEnded) News.Add({PeerLine::News::IsEnd, {}, why, std::move(reason)});
        Leave();
    }
    void Leave() {
        // Runs once, however many ways lead here: a promise that is set a second time throws.
        if (std::exchange(mEnded, true)) return;
        mTimer.cancel();
        mLine.Close();
        Gone.set_value();
    }

    Line mLine;
    asio::steady_timer mTimer; // until the welcome, the next sign of life, the end
    std::array<char, 4096> mBuffer;
    PeerFrameReader mReader;
    std::deque<std::string> mFrames; // to be sent; the first may be on its way
    bool mIsOpen = false, mIsWriting = false, mIsLeaving = false, mEnded = false;
};

class TcpPeerLine : public PeerLine {
public:
    TcpPeerLine(const WebAddress &address, const std::string &application) {
        asio::post(mNetwork->Context, [=, session = mSession] { session->Open(address, application); });
    }
    ~TcpPeerLine() override {
        asio::post(mNetwork->Context, [session = mSession] { session->Close(); });
        // Returns as soon as the Session has left. Without the wait, releasing mNetwork next could
        // stop the thread before the goodbye is out.
        mSession->Gone.get_future().wait_for(LongestWait); // the game may end with this call
    }
    void Abandon() override {
        asio::post(mNetwork->Context, [session = mSession] { session->Abandon(); });
    }
    void Send(const PeerMessage &message) override {
        std::string frame = PeerFrame{PeerFrame::Kind::Message, message.Write()}.Write();
        asio::post(mNetwork->Context,
                   [session = mSession, frame = std::move(frame)] { session->Send(frame); });
    }
    std::vector<News> Take() override { return mSession->News.Take(); }

private:
    // Stands before mSession, whose constructor needs it.
    const std::shared_ptr<Network> mNetwork = Network::Shared();
    const std::shared_ptr<Session> mSession = std::make_shared<Session>(*mNetwork);
};

} // namespace

std::unique_ptr<PeerLine> PeerLine::Open(const std::string &host, int port, const std::string &application) {
    // Compared as text: another name for this machine counts as a remote server and gets
    // encryption.
    const bool isHere = host == "127.0.0.1" || host == "localhost" || host == "::1";
    return std::make_unique<TcpPeerLine>(WebAddress{!isHere, host, std::to_string(port), "/"}, application);
}

} // namespace Engine
