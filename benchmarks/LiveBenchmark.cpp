#include "Benchmark.h"
#include "realtime/LivePair.h"
#include "server/live/LiveDoor.h"
#include "support/WildPlayer.h"
#include <algorithm>
#include <boost/asio.hpp>
#include <chrono>
#include <pthread.h>
#include <thread>
using namespace OrdovaNetwork;

// Live matches between two people, over the game server.
namespace {

// ---- What a match sends ----

// A turn with ten seconds of aiming: both devices, both ways.
double BytesOfATurn(Ordova::GameType game) {
    LivePair pair(game);
    const auto mayShoot = [&](int device) {
        return pair.Match(device).IsItMyTurn() && pair.Match(device).Cue->IsCueEnabled();
    };
    pair.WaitFor([&] { return mayShoot(0) || mayShoot(1); });
    const int device = mayShoot(1);
    Ordova::V2VantikGameManager &match = pair.Match(device);
    const int turn = match.GameStateManager->TurnNumber;
    const size_t before = pair.Net.Bytes;
    for (int second = 0; second < 10; ++second) {
        pair.Use(device);
        match.SendCueSync({{double(second), 1, 0}, Engine::NoRotation, 0, {0, 0}});
        pair.Wait(1);
    }
    pair.Use(device);
    match.HitCueBall({{1, 0, 0.1}, {0, 0, 0}, 60});
    pair.WaitFor([&] { return match.GameStateManager->TurnNumber > turn && (mayShoot(0) || mayShoot(1)); });
    return double(pair.Net.Bytes - before);
}

// ---- What the server carries ----

struct ManyMatches : LiveHouseOfTwo { // "a7" plays "b7"
    std::string PlayerOf(const std::string &token) override { return token; }
    std::optional<OrdovaServer::LivePairing> FindPairing(const std::string &matchId) override {
        const std::string number = std::to_string(std::stoi(matchId.substr(24)));
        return OrdovaServer::LivePairing{"a" + number, "b" + number, Ordova::GameType::Carom};
    }
    OrdovaNetwork::SessionItemData ItemsOf(const std::string &) override { return {}; }
};

class Load { // devices that do nothing but talk, on a thread of their own
    struct Device {
        explicit Device(boost::asio::io_context &context) : Socket(context) {}
        boost::asio::ip::tcp::socket Socket;
        std::array<char, 4096> Buffer{};
        Engine::PeerFrameReader Reader{};
        int Heard[64] = {}; // messages, by their codes
        int First = 0;      // the seat that breaks
    };

public:
    explicit Load(int matches) {
        for (int i = 0; i < 2 * matches; ++i) {
            auto &device = mDevices.emplace_back(mContext);
            device.Socket.connect({boost::asio::ip::address_v4::loopback(), mDoor.Port()});
            const std::string own = (i % 2 ? "b" : "a") + std::to_string(i / 2);
            ClientData client;
            client.PlayerId = own;
            client.MatchId = std::to_string(i / 2);
            client.MatchId =
                "00000000-0000-0000-0000-" + std::string(12 - client.MatchId.size(), '0') + client.MatchId;
            Write(i, {Engine::PeerFrame::Kind::Hello, "OrdovaGameServer1"});
            Send(i, MakeMessage(V2ServerRpcCode::Auth, own));
            Send(i, MakeMessage(V2ServerRpcCode::JoinSession, client));
        }
        AwaitAll(V2ClientRpcCode::StartGameSession);
        CaromRuleData rules;
        for (int ball = 0; ball < 3; ++ball) rules.SyncTurnData.BallArray.push_back({ball});
        SendAll(MakeMessage(V2ServerRpcCode::GetCaromSyncTurn, rules));
        AwaitAll(V2ClientRpcCode::GetApproveSync);
        SendAll(MakeMessage(V2ServerRpcCode::ConfirmSyncApprove, 0));
        for (size_t i = 0; i < mDevices.size(); ++i)
            Send(int(i), MakeMessage(V2ServerRpcCode::GetTurnStart,
                                     TurnStartData{1, ClientType(1 + mDevices[i].First)}));
        Send(0, MakeMessage(V2ServerRpcCode::PingServer));
        Await(0, V2ClientRpcCode::PongClient);
    }
    ~Load() {
        mServer.stop();
        mThread.join();
    }

    // Seconds of the server's core for a second of all matches, with a pose each.
    double Work(double seconds) {
        const double before = CoreTime();
        const int matches = int(mDevices.size()) / 2;
        const auto start = std::chrono::steady_clock::now();
        for (int sent = 0; sent < matches * seconds; ++sent) {
            std::this_thread::sleep_until(start + std::chrono::duration<double>(double(sent) / matches));
            const int first = FirstOf(sent % matches);
            Send(first, MakeMessage(V2ServerRpcCode::GetCueSyncServer, CueSyncData{}));
            Read(mDevices[size_t(first ^ 1)]); // it sees the cue move
        }
        return (CoreTime() - before) / seconds;
    }
    double SecondsToTheOther() { // of a match's only shot
        const auto start = std::chrono::steady_clock::now();
        const int first = FirstOf(0);
        Send(first, MakeMessage(V2ServerRpcCode::GetHitBallServer, HitBallData{{1, 0, 0}, {0, 0, 0}, 60}));
        Await(first ^ 1, V2ClientRpcCode::GetHitBallClient);
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    }

private:
    int FirstOf(int match) const { return 2 * match + mDevices[size_t(2 * match)].First; } // device
    void Write(int device, const Engine::PeerFrame &frame) {
        boost::asio::write(mDevices[size_t(device)].Socket, boost::asio::buffer(frame.Write()));
    }
    void Send(int device, const Engine::PeerMessage &message) {
        Write(device, {Engine::PeerFrame::Kind::Message, message.Write()});
    }
    void SendAll(const Engine::PeerMessage &message) {
        for (size_t i = 0; i < mDevices.size(); ++i) Send(int(i), message);
    }
    void Read(Device &device) { // waits for something
        const size_t size = device.Socket.read_some(boost::asio::buffer(device.Buffer));
        device.Reader.Add({device.Buffer.data(), size});
        while (const auto frame = device.Reader.Next()) {
            if (frame->Is != Engine::PeerFrame::Kind::Message) continue;
            const auto message = *Engine::PeerMessage::Read(frame->Content);
            ++device.Heard[message.Code];
            StartSettingsData settings;
            if (message.Code != uint8_t(V2ClientRpcCode::StartGameSession)) continue;
            if (Detail::Take(message.Values.at(0), settings)) device.First = settings.TurnIndex;
        }
    }
    void Await(int device, V2ClientRpcCode code) {
        while (!mDevices[size_t(device)].Heard[int(code)]) Read(mDevices[size_t(device)]);
    }
    void AwaitAll(V2ClientRpcCode code) {
        for (size_t i = 0; i < mDevices.size(); ++i) Await(int(i), code);
    }
    double CoreTime() {
        clockid_t clock;
        timespec time{};
        pthread_getcpuclockid(mThread.native_handle(), &clock);
        clock_gettime(clock, &time);
        return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
    }

    ManyMatches mHouse;
    boost::asio::io_context mServer, mContext;
    OrdovaServer::LiveDoor mDoor{mServer, mHouse};
    std::thread mThread{[this] { mServer.run(); }};
    std::deque<Device> mDevices;
};

double MicrosecondsAMatch(int matches) {
    return Load(matches).Work(4) / matches * 1e6;
}

} // namespace

static const Benchmark
    sBytesOfPool("live: a turn of eight-ball, ten seconds of aiming, both players together", "bytes",
                 [] { return BytesOfATurn(Ordova::GameType::EightBall); });
static const Benchmark sBytesOfCarom("live: the same of carom", "bytes",
                                     [] { return BytesOfATurn(Ordova::GameType::Carom); });
static const Benchmark sShot("live: from a shot to its arrival at the other device, on one machine, median",
                             "ms", [] {
                                 std::vector<double> times;
                                 for (int i = 0; i < 21; ++i)
                                     times.push_back(1000 * Load(1).SecondsToTheOther());
                                 std::ranges::nth_element(times, times.begin() + 10);
                                 return times[10];
                             });
static const Benchmark sTen("live: a match's share of the server's core, 60 poses a minute, among 10", "us/s",
                            [] { return MicrosecondsAMatch(10); });
static const Benchmark sHundred("live: the same among 100", "us/s", [] { return MicrosecondsAMatch(100); });
static const Benchmark sThousand("live: the same among 1,000", "us/s",
                                 [] { return MicrosecondsAMatch(1000); });
static const Benchmark sMost("live: matches that one core carries so", "",
                             [] { return 1e6 / MicrosecondsAMatch(1000); });
