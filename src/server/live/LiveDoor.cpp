#include "server/live/LiveDoor.h"
#include "server/Ticker.h"
#include <set>

namespace OrdovaServer {
namespace asio = boost::asio;
using Tcp = asio::ip::tcp;
using ErrorCode = boost::system::error_code;
using Clock = std::chrono::steady_clock;
using Engine::PeerFrame;

namespace {
constexpr const char *Application = "OrdovaGameServer1";
constexpr std::chrono::milliseconds TickLength(250);
constexpr std::chrono::seconds LongestHello(5);
constexpr size_t MostUnsent = 1 << 18; // bytes, to a device that doesn't read
} // namespace

struct LiveDoor::Network {
    GameServer Server;
    Tcp::acceptor Door;
    asio::steady_timer Pause;
    std::set<std::shared_ptr<Line>> Lines;
    OrdovaServer::Ticker Ticker;

    Network(asio::io_context &context, LiveHouse &house, uint16_t port)
        : Server(house), Door(context, {asio::ip::address_v4::loopback(), port}), Pause(context),
          Ticker(context, TickLength, [this] { Tick(); }) {
        Accept();
        Tick();
    }
    void Accept();
    void Tick();
};

class LiveDoor::Line : public LiveLine, public std::enable_shared_from_this<Line> {
public:
    const Clock::time_point Came = Clock::now();
    bool IsOpen = false; // it has said what it wants

    Line(Network &network, Tcp::socket socket) : mNetwork(&network), mSocket(std::move(socket)) {
        ErrorCode ignored;
        mSocket.set_option(Tcp::no_delay(true), ignored);
    }

    void Read() {
        mSocket.async_read_some(asio::buffer(mBuffer),
                                [self = shared_from_this()](ErrorCode error, size_t size) {
                                    if (self->mIsEnding) return;
                                    error ? self->End(false) : self->Receive({self->mBuffer.data(), size});
                                });
    }
    void Send(const Engine::PeerMessage &message) override {
        if (!mIsEnding) Write({PeerFrame::Kind::Message, message.Write()});
    }
    void HangUp(const std::string &) override { // the server may be in the middle of something
        if (std::exchange(mIsEnding, true)) return;
        Write({PeerFrame::Kind::Goodbye});
        asio::post(mSocket.get_executor(), [self = shared_from_this()] { self->End(false); });
    }
    void End(bool goodbye) {
        mIsEnding = true;
        if (!mNetwork || !mNetwork->Lines.erase(shared_from_this())) return;
        if (IsOpen) mNetwork->Server.Close(*this, goodbye);
        if (mFrames.empty()) Close();
    }
    void Forget() { // the network ends
        mIsEnding = true;
        mNetwork = nullptr;
        Close();
    }
    void Close() {
        ErrorCode ignored;
        mSocket.close(ignored);
    }

private:
    void Receive(std::string_view bytes) {
        mReader.Add(bytes);
        while (const auto frame = mReader.Next()) {
            if (mIsEnding) return;
            if (!Take(*frame)) return End(frame->Is == PeerFrame::Kind::Goodbye);
        }
        if (mReader.IsBroken()) return End(false);
        if (!mIsEnding) Read();
    }
    bool Take(const PeerFrame &frame) { // false: the line ends
        if (!IsOpen) {
            if (frame.Is != PeerFrame::Kind::Hello || frame.Content != Application) return false;
            IsOpen = true;
            mNetwork->Server.Open(*this);
            Write({PeerFrame::Kind::Welcome});
            return true;
        }
        mNetwork->Server.Hear(*this);
        if (frame.Is != PeerFrame::Kind::Message) return frame.Is == PeerFrame::Kind::SignOfLife;
        const auto message = Engine::PeerMessage::Read(frame.Content);
        if (message) mNetwork->Server.Receive(*this, *message);
        return message.has_value();
    }

    void Write(const PeerFrame &frame) {
        mFrames.push_back(frame.Write());
        mUnsent += mFrames.back().size();
        if (mFrames.size() == 1) WriteNext();
        if (mUnsent > MostUnsent && !std::exchange(mIsEnding, true))
            asio::post(mSocket.get_executor(),
                       [self = shared_from_this()] { self->End(false), self->Close(); });
    }
    void WriteNext() {
        asio::async_write(mSocket, asio::buffer(mFrames.front()),
                          [self = shared_from_this()](ErrorCode error, size_t) {
                              self->mUnsent -= self->mFrames.front().size();
                              self->mFrames.pop_front();
                              if (!error && !self->mFrames.empty()) return self->WriteNext();
                              if (error) self->mFrames.clear();
                              if (self->mIsEnding) self->Close();
                          });
    }

    Network *mNetwork; // none: the door is closed
    Tcp::socket mSocket;
    std::array<char, 4096> mBuffer;
    Engine::PeerFrameReader mReader;
    std::deque<std::string> mFrames; // to be sent; the first is on its way
    size_t mUnsent = 0;
    bool mIsEnding = false;
};

void LiveDoor::Network::Accept() {
    Door.async_accept([this](ErrorCode error, Tcp::socket socket) {
        if (error == asio::error::operation_aborted) return;
        if (!error) (*Lines.insert(std::make_shared<Line>(*this, std::move(socket))).first)->Read();
        Pause.expires_after(std::chrono::milliseconds(error ? 100 : 0)); // too many are open
        Pause.async_wait([this](ErrorCode) { Accept(); });
    });
}

void LiveDoor::Network::Tick() {
    const auto now = Clock::now();
    Server.Tick(std::chrono::duration<double>(now.time_since_epoch()).count());
    for (const auto &line : std::vector(Lines.begin(), Lines.end()))
        if (!line->IsOpen && now - line->Came > LongestHello) line->End(false);
}

LiveDoor::LiveDoor(asio::io_context &context, LiveHouse &house, uint16_t port)
    : mNetwork(std::make_unique<Network>(context, house, port)) {}
LiveDoor::~LiveDoor() {
    for (const auto &line : mNetwork->Lines) line->Forget();
}
uint16_t LiveDoor::Port() const {
    return mNetwork->Door.local_endpoint().port();
}
GameServer &LiveDoor::Matches() {
    return mNetwork->Server;
}
bool LiveDoor::IsBusy() const {
    return !mNetwork->Lines.empty();
}

} // namespace OrdovaServer
