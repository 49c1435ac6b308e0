#pragma once
#include "engine/core/Component.h"
#include <deque>
#include <map>

namespace Engine {
class Network;

struct HttpRequest {
    std::string Url; // http or https, sent exactly as written
    std::map<std::string, std::string> Headers{};
    std::string Body{};
    double TimeLimit = 30;               // seconds, from the call to the last byte
    size_t SizeLimit = 16 * 1024 * 1024; // bytes of the answer
    int MostMoves = 5;                   // of a Get: so often it follows a server that sends it elsewhere
};
struct HttpAnswer {
    int Status = 0; // 0: no whole answer came, and Error says why
    std::string Body, Error;
    bool WasSent = false; // else no server has heard anything of the request
    bool Succeeded() const { return (Status >= 200 && Status < 300) || Status == 304; }
};

// Asks servers. Any number of requests may be under way; their answers come on the game's thread in a later
// frame, in any order, each exactly once, and none after the component that asked is destroyed. Put one on an
// object that survives scene loads; others find it as World().Get<HttpClient>().
//
// Connections are used again for as long as the server keeps them open. A Post is never sent twice: when its
// connection breaks, it failed, and whoever sent it knows whether it may be repeated.
//
// A Get goes on at the address to which a server sends it, but never from an encrypted line to another. What
// its Headers say, such as a token, no other server hears.
class HttpClient : public Component {
public:
    using Handler = std::function<void(const HttpAnswer &)>;

    HttpClient();
    ~HttpClient() override;
    void Get(Ref<Component> owner, HttpRequest request, Handler handler);
    // `sent` comes first, once a server may hear of it.
    void Post(Ref<Component> owner, HttpRequest request, Handler handler, std::function<void()> sent = {});

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    class Exchange;
    struct Desk; // what exchanges on the network's thread share with one another and with this
    struct Pending {
        Ref<Component> Owner;
        Handler Call;
        uint64_t Frame;
        std::function<void()> Sent;
    };
    void Send(bool post, Ref<Component> owner, HttpRequest request, Handler handler,
              std::function<void()> sent = {});
    void TellWhatWasSent();

    const std::shared_ptr<Network> mNetwork;
    const std::shared_ptr<Desk> mDesk;
    std::map<uint64_t, Pending> mPending;
    std::deque<std::pair<uint64_t, HttpAnswer>> mAnswers;
    uint64_t mLast = 0;
};

} // namespace Engine
