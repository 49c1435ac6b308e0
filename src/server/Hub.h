#pragma once
#include "server/Http.h"
#include "server/Sockets.h"
#include "server/Ticker.h"
#include "server/Visit.h"
#include <set>

namespace OrdovaServer {

// Calls methods in the games that are connected. Each game holds one web socket open; what it misses while
// its line is cut follows when it reconnects within a minute.
class Hub {
public:
    explicit Hub(asio::io_context &context);

    // A player's first game has a line, or the last one has had none for some seconds or said goodbye.
    std::function<void(const std::string &userId, bool isThere)> OnComeOrGo;

    void Push(const Visit::Pushed &push); // to all games of that player; what waits, to his next one
    void CutLines();                      // as when the network fails
    size_t Lines() const;                 // open ones
    bool HasLine(const std::string &userId) const;

    // The requests around the web socket: negotiate, start, ping and abort.
    HttpReply Answer(const HttpQuery &query, const Session &session);
    // Whether a web socket may be opened: 101, or the status that refuses it.
    int Admits(const HttpQuery &query, const Session &session) const;
    void Open(std::shared_ptr<WebSocket> line, const HttpQuery &query); // once it is accepted

private:
    struct Client {
        std::string UserId, Token;
        std::map<uint64_t, std::string> Calls; // the newest, by message id
        uint64_t Last = 0;                     // message id
        uint64_t Sent = 0;
        bool Greeted = false, Writing = false;
        bool IsThere = false;            // also while a line that broke may come back
        std::shared_ptr<WebSocket> Line; // none while it is cut
        int BeatsWithoutLine = 0;
    };
    using ClientRef = std::shared_ptr<Client>;

    HttpReply Negotiate(const Session &session);
    void LookWhoIsThere(); // and tells of changes
    void Beat();           // a sign of life for each game, and an end to those that are gone
    void Read(ClientRef client, std::shared_ptr<WebSocket> line);
    static void Add(Client &client, std::string call);
    void Tell(ClientRef client); // what is new, if anything
    void Write(ClientRef client, std::string frame);
    static void Cut(Client &client);

    std::map<std::string, ClientRef> mClients;                // by connection token
    std::set<std::string> mThere;                             // user ids
    std::map<std::string, std::vector<std::string>> mWaiting; // calls, by user id
    Ticker mBeat;
};

} // namespace OrdovaServer
