#pragma once
#include "backend/TokenGenerator.h"
#include "protocol/LoginData.h"
#include "realtime/GameServerLine.h"
#include "server/live/GameServer.h"
#include "support/MatchWorld.h"
#include <algorithm>
#include <array>
#include <set>

// A game server and the lines to it, in one process. A message takes one frame. Lines can be lost: nothing
// gets through any more, and nobody is told.
class LiveNet {
    // Shared by the device's end and the net. The server only gets a reference, so the net has to
    // keep the wire for as long as the server may use it.
    struct Wire : OrdovaServer::LiveLine {
        std::deque<std::string> ToServer;
        std::vector<Engine::PeerLine::News> ToDevice;
        bool IsLost = false, IsGone = false;      // gone: the device has ended it
        bool IsMute = false, IsAbandoned = false; // nothing comes to the device; it ended without goodbye
        bool IsHungUp = false, IsClosed = false;  // by the server; for it

        LiveNet &Net;
        explicit Wire(LiveNet &net) : Net(net) {}

        // A lost or muted line drops the message before it is seen or counted. Otherwise OnTold
        // gets it whole, and the device gets what is left after trimming, writing and reading
        // back.
        void Send(const Engine::PeerMessage &message) override {
            if (IsLost || IsMute) return;
            if (Net.OnTold) Net.OnTold(message);
            const std::string bytes = Net.AsSaid(message, Net.NotToDevice).Write();
            Net.Bytes += Engine::PeerFrame{Engine::PeerFrame::Kind::Message, bytes}.Write().size();
            ToDevice.push_back({Engine::PeerLine::News::IsMessage, *Engine::PeerMessage::Read(bytes)});
        }
        // Only notes the wish. Deliver later tells the device and calls the server's Close, so the
        // server isn't called back from within its own call.
        void HangUp(const std::string &why) override {
            IsHungUp = true;
            Reason = why;
        }
        std::string Reason;
    };
    struct DeviceEnd : Engine::PeerLine {
        std::shared_ptr<Wire> Line;
        // The server learns of this in the next Deliver, after the messages still queued on the
        // wire.
        ~DeviceEnd() override { Line->IsGone = true; }
        // Closes nothing yet; once the end is destroyed too, Deliver closes the line without
        // goodbye.
        void Abandon() override { Line->IsAbandoned = true; }
        void Send(const Engine::PeerMessage &message) override {
            if (Line->IsLost) return;
            Line->ToServer.push_back(message.Write());
            Line->Net.Bytes +=
                Engine::PeerFrame{Engine::PeerFrame::Kind::Message, Line->ToServer.back()}.Write().size();
        }
        std::vector<News> Take() override { return std::exchange(Line->ToDevice, {}); }
    };

public:
    std::optional<OrdovaServer::GameServer> Server;
    bool IsDown = false;                                            // lines can't be opened
    size_t Bytes = 0;                                               // that went over all lines
    std::function<void(int device, Engine::PeerMessage &)> Falsify; // what a device says
    std::function<void(const Engine::PeerMessage &)> OnTold;        // what the server says to anybody
    bool CountsMessages = true;                                     // else nobody says anything about that

    explicit LiveNet(OrdovaServer::LiveHouse &house) : mHouse(house) { Server.emplace(house); }
    // Cutting first lets the old server close its lines and the devices see the end. The new
    // server then shares only the house with the old one.
    void Restart() {
        for (int device : {0, 1}) Cut(device);
        Server.emplace(mHouse);
    }

    std::unique_ptr<Engine::PeerLine> Open(int device) {
        auto end = std::make_unique<DeviceEnd>();
        end->Line = std::make_shared<Wire>(*this);
        // Such a wire is never shown to the server nor kept in mWires; the device just finds one
        // piece of news, that the server is unreachable.
        if (IsDown) {
            end->Line->ToDevice.push_back(
                {Engine::PeerLine::News::IsEnd, {}, Engine::PeerLine::End::Unreachable});
            return end;
        }
        Server->Open(*end->Line);
        end->Line->ToDevice.push_back({Engine::PeerLine::News::IsOpen});
        // Appended last, so Tell and Say reach the device's newest line.
        mWires[size_t(device)].push_back(end->Line);
        return end;
    }
    // Hits the lines opened so far; a later one works. What was already queued in either direction
    // still arrives.
    void Lose(int device) { // silently
        for (auto &wire : mWires[size_t(device)]) wire->IsLost = true;
    }
    void Mute(int device) { // the server hears it, but not the other way
        for (auto &wire : mWires[size_t(device)]) wire->IsMute = true;
    }
    void Cut(int device) { // both ends notice
        for (auto &wire : mWires[size_t(device)]) {
            wire->ToDevice.push_back({Engine::PeerLine::News::IsEnd});
            Close(*wire, false);
        }
    }
    // Passes through the wire's Send, so trimming, loss and byte count apply. The device must have
    // opened a line before, as for Say.
    void Tell(int device, const Engine::PeerMessage &message) { // as if the server did
        mWires[size_t(device)].back()->Send(message);
    }
    // Skips the device end's Send, so it isn't counted in Bytes and gets through even on a lost
    // line.
    void Say(int device, const Engine::PeerMessage &message) { // as if the device did
        mWires[size_t(device)].back()->ToServer.push_back(message.Write());
    }

    void Deliver(double now) {
        // Goes over a copy of the list, so a line opened meanwhile can't upset the loop; it gets
        // its turn next time.
        for (auto &wires : mWires)
            for (const auto &wire : std::vector(wires)) {
                for (const std::string &bytes : std::exchange(wire->ToServer, {})) {
                    auto message = *Engine::PeerMessage::Read(bytes);
                    // Without message counting, the device itself must have left out the values
                    // concerned; with it, this holds trivially.
                    EXPECT_EQ(AsSaid(message, NotToServer).Values.size(), message.Values.size());
                    // The offset in mWires is the device's number, 0 or 1.
                    if (Falsify) Falsify(int(&wires - &mWires[0]), message);
                    if (!wire->IsClosed) Server->Receive(*wire, message);
                }
                // Comes after the messages, so last words arrive before the goodbye. On a lost
                // line the server isn't told that the device has gone.
                if (wire->IsGone && !wire->IsLost) Close(*wire, !wire->IsAbandoned);
                if (!wire->IsHungUp || wire->IsClosed) continue;
                // On a lost line the device doesn't hear of the hang-up, but the server's side is
                // closed all the same.
                if (!wire->IsLost) {
                    auto &end = wire->ToDevice.emplace_back();
                    end.Kind = Engine::PeerLine::News::IsEnd;
                    end.Why = Engine::PeerLine::End::ByServer;
                    end.Reason = wire->Reason;
                }
                Close(*wire, false);
            }
        Server->Tick(now);
    }

private:
    // What may be left out, from the first key on, by the message's code.
    const std::map<int, uint8_t> NotToServer{{9, 2}, {38, 0}}, NotToDevice{{3, 2}, {4, 0}, {6, 1}};
    // The number in the table is the first key to go: without counting, message 3 keeps keys 0 and
    // 1 and loses those from 2 on, and message 4 loses all its values.
    Engine::PeerMessage AsSaid(Engine::PeerMessage message, const std::map<int, uint8_t> &leftOut) const {
        const auto found = leftOut.find(message.Code);
        if (!CountsMessages && found != leftOut.end())
            message.Values.erase(message.Values.lower_bound(found->second), message.Values.end());
        return message;
    }
    OrdovaServer::LiveHouse &mHouse;
    void Close(Wire &wire, bool goodbye) {
        // The server hears of an end once, whoever causes it. After a Restart, a device dropping
        // its old line would otherwise close a line the new server never opened.
        if (!std::exchange(wire.IsClosed, true)) Server->Close(wire, goodbye);
    }
    // By device, oldest first. Closed wires stay in the list.
    std::array<std::vector<std::shared_ptr<Wire>>, 2> mWires;
};

// Ann and Bob, whom the matchmaking brought together.
struct LiveHouseOfTwo : OrdovaServer::LiveHouse {
    static constexpr const char *Names[] = {"Ann", "Bob"};
    static constexpr int Experience = 1000;
    static inline const std::string MatchId = "0d7e3a52-0000-4000-8000-000000000001";
    OrdovaServer::LivePairing Pairing{Names[0], Names[1]};
    std::vector<OrdovaServer::LiveVerdict> Booked;
    std::set<std::string> Open{MatchId}; // agreed on, and not booked yet
    bool IsDiskFull = false;

    // Compares with the hash of each name, since Enter gives the device the bare name as its
    // token. An unknown token yields an empty name.
    std::string PlayerOf(const std::string &token) override {
        for (const char *name : Names)
            if (token == OrdovaService::TokenGenerator("").GenerateSha1(name)) return name;
        return "";
    }
    bool HasLine(const std::string &) override { return true; }
    std::optional<OrdovaServer::LivePairing> FindPairing(const std::string &id) override {
        return Open.count(id) ? std::optional(Pairing) : std::nullopt;
    }
    OrdovaNetwork::V2GameOverData Book(const std::string &id,
                                       const OrdovaServer::LiveVerdict &verdict) override {
        // Thrown before anything changes, so the same match can still be booked later.
        if (IsDiskFull) throw std::runtime_error("the disk is full");
        // Booking a match twice, or one never agreed on, fails the test.
        EXPECT_EQ(Open.erase(id), 1u) << id;
        Booked.push_back(verdict);
        OrdovaNetwork::V2GameOverData data;
        data.Result = verdict.Result;
        data.NormalFinished = verdict.PlayedToTheEnd;
        data.Conceded = verdict.Conceded;
        return data;
    }
    void CallOff(const std::string &, const std::string &) override {}
    std::string AgreeOnRematch(const std::string &id) override {
        // Keeps 35 of the 36 characters and raises the last: an id ending in 1 gives one ending in
        // 2. Asking again while that one is open returns the same id.
        return *Open.insert(id.substr(0, 35) + char(id.back() + 1)).first;
    }
    std::optional<std::pair<int, int>> TakeEnergy(const std::string &, const std::string &,
                                                  int energy) override {
        // Asking for more than is left takes nothing. With 5 left, taking 2 returns 3 for both
        // players.
        if (energy > Energy) return {};
        Energy -= energy;
        return std::pair(Energy, Energy);
    }
    int Energy = 5; // of each
    int TargetOf(const OrdovaServer::LivePairing &match) override {
        return Target ? *Target : LiveHouse::TargetOf(match);
    }
    std::optional<int> Target;
    // Uses the same experience that Enter gives the devices' users, so both sides reckon from the
    // same value.
    double TurnTimeOf(const std::string &, Ordova::GameType game) override {
        OrdovaService::UserData user;
        user.XP = Experience;
        return Ordova::MatchReferee::TurnTimeOf(user, game);
    }
    OrdovaNetwork::SessionItemData ItemsOf(const std::string &player) override {
        OrdovaNetwork::SessionItemData items;
        if (IsDiskFull) throw std::runtime_error("the disk is full");
        if (player != Names[0]) return items;
        auto &cue = items.PlayerItems.emplace_back();
        cue.ItemId = CueId;
        cue.ShopItemType = OrdovaService::ShopItemType::Charged;
        cue.Equipped = true;
        cue.Amount = Charges;
        return items;
    }
    OrdovaServer::LiveRecharge SpendCharges(const std::string &,
                                            const std::map<std::string, int> &spent) override {
        if (IsDiskFull) throw std::runtime_error("the disk is full");
        // Stops at zero: 2 charges less 3 spent leaves 0. The cue's id is returned only when no
        // charge is left. The spent map must contain the cue, or at() throws.
        Charges = std::max(Charges - spent.at(CueId), 0);
        return {{Charges ? std::vector<std::string>() : std::vector{CueId}}, {}};
    }
    static inline const std::string CueId = "0d7e3a52-0000-4000-8000-00000000000c";
    int Charges = 2; // of Ann's cue
};

// Two devices that play one match over the server.
class LivePair {
public:
    // Order matters: the net's server refers to the house, and the worlds are destroyed before
    // both.
    LiveHouseOfTwo House;
    LiveNet Net{House};
    std::array<MatchWorld, 2> Worlds;
    int Port = 1; // of the server, as they were told

    // The settings come before Enter, which copies the game type into the match data. With one
    // device, Bob stays out until the test calls Enter for him.
    explicit LivePair(Ordova::GameType game, int devices = 2, std::optional<int> target = {},
                      bool countsMessages = true) {
        Net.CountsMessages = countsMessages;
        House.Pairing.GameType = game;
        House.Target = target;
        Ordova::GameServerLine::Install();
        for (int device = 0; device < devices; ++device) Enter(device);
        Frame();
    }
    // Clears the worlds while the net still exists, then restores the global hook, which would
    // otherwise point into a destroyed pair.
    ~LivePair() {
        for (MatchWorld &world : Worlds) world.Clear();
        Ordova::GameServerLine::OpenLine = &Engine::PeerLine::Open;
    }

    Ordova::V2VantikGameManager &Match(int device) {
        return *Worlds[size_t(device)].FindComponent<Ordova::V2VantikGameManager>();
    }
    void Frame() {
        for (int device : {0, 1}) FrameOf(device);
        Deliver();
    }
    // Moves the server's clock on by a frame; called alone, it lets time pass for the server while
    // the devices stand still.
    void Deliver() { Net.Deliver(mNow += 1 / 60.); }
    void Use(int device) { // before it does anything
        // Ignores the address and port it is given. If it still pointed at the other device, the
        // new line would be filed under the wrong one.
        Ordova::GameServerLine::OpenLine = [this, device](auto &&...) { return Net.Open(device); };
    }
    void FrameOf(int device) {
        Use(device);
        Worlds[size_t(device)].Frame(1 / 60.);
    }
    void Wait(double seconds) {
        for (double t = 0; t < seconds; t += 1 / 60.) Frame();
    }
    // Counts simulated seconds. Checks before each frame, so nothing runs if it already holds, and
    // once more after the last.
    template <class Condition>
    bool WaitFor(Condition done, double seconds = 60) {
        for (double t = 0; t < seconds; t += 1 / 60.) {
            if (done()) return true;
            Frame();
        }
        return done();
    }

    void EnterLobby(int device) { // as far as the server can tell
        Use(device);
        // Leaves the line before unloading the scene, while the match can still be found.
        Match(device).Line().Leave();
        Worlds[size_t(device)].Scenes.Unload(Ordova::MatchSceneName);
    }
    void Enter(int device) {
        MatchWorld &world = Worlds[size_t(device)];
        const auto user = [](int number) {
            auto data = std::make_shared<OrdovaService::UserData>();
            data->UserId = data->Name = LiveHouseOfTwo::Names[number];
            data->XP = LiveHouseOfTwo::Experience;
            return data;
        };
        auto record = std::make_shared<OrdovaService::MatchData>();
        Ordova::PlayerData &player = *world.Connection->PlayerData;
        // The player and the record share one user object; the opponent is a separate one, number
        // 1 for device 0 and the reverse.
        record->User = player.UserData = user(device);
        record->Opponent = user(1 - device);
        record->GameType = House.Pairing.GameType;
        record->MatchId = LiveHouseOfTwo::MatchId;
        record->ServerAddress = "127.0.0.1";
        record->TcpPort = Port;
        player.MatchData = record;
        player.LoginData = std::make_shared<OrdovaService::LoginData>();
        player.LoginData->Token = LiveHouseOfTwo::Names[device];
        // Loaded last, so that the scene finds all the data above in place.
        world.Scenes.Load(Ordova::MatchSceneName);
    }

private:
    double mNow = 1000;
};
