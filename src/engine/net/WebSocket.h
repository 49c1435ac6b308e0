#pragma once
#include "engine/core/Component.h"
#include <deque>
#include <map>

namespace Engine {
class Network;

struct WebSocketRequest {
    std::string Url; // ws or wss, sent exactly as written
    std::map<std::string, std::string> Headers{};
    double TimeLimit = 10;      // seconds until it is open
    double SilenceLimit = 60;   // seconds; the server is asked for a sign of life at half of them
    size_t SizeLimit = 1 << 20; // bytes of one text
};
struct WebSocketEnd {
    int Refusal = 0;    // the HTTP status with which the server refused to open one, such as 401
    int Code = 0;       // with which the server closed it, such as 1000; 0: it did not say goodbye
    std::string Reason; // never empty
};

// A line to a server over which both sides send texts at any time. One line at a time; open it again as often
// as you like. Events are raised on the game's thread in a later frame than the call that led to them, and
// none after this component is destroyed. Their handlers may do anything with it.
class WebSocket : public Component {
public:
    Event<> Opened;
    Event<const std::string &> Received;
    Event<const WebSocketEnd &> Closed; // once for each Open, unless Close or another Open came before

    WebSocket();
    ~WebSocket() override;
    void Open(WebSocketRequest request);
    void Send(std::string text); // while it opens: as soon as it is open. Without a line it is lost
    void Close();                // raises nothing more

    void OnFrame() override;
    void OnDestroy() override;

private:
    class Session; // one line, on the network's thread
    struct News {
        enum { IsOpen, IsText, IsEnd } Kind;
        std::string Text{};
        WebSocketEnd End{};
    };
    const std::shared_ptr<Network> mNetwork;
    std::shared_ptr<Session> mSession;
    std::deque<News> mNews;
    uint64_t mOpenedFrame = 0;
};

} // namespace Engine
