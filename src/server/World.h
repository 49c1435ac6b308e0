#pragma once
#include "server/Answers.h"
#include "server/Catalogue.h"
#include "server/Place.h"
#include "server/Secrets.h"
#include "server/Store.h"
#include <any>

namespace OrdovaServer {
class GameServer;

struct ApiRequest {
    std::string Path; // below the API's address
    std::string Token;
    std::string Id; // the same when it is sent again; empty: it can't be
    std::string Body;
};
struct ApiAnswer {
    int Status = 200; // of HTTP
    std::string Body;
};

// The whole server but its sockets: one world, answering one request after the other.
class World {
public:
    explicit World(const std::string &file = ":memory:"); // throws Store::Unreadable

    std::function<DateTime()> Clock = [] { return std::chrono::system_clock::now(); };
    std::function<Place()> Where = &PlaceOfThisMachine; // whoever logs in is
    std::function<int(int below)> Draw = &RandomBelow;  // 0 .. below - 1: every chance that a player takes
    std::function<void(const Visit::Pushed &)> OnPush;  // the hub sends it
    // Whether a game of his can be reached right now: if not, nobody is sent to play him.
    std::function<bool(const std::string &userId)> HasLine = [](const std::string &) { return true; };
    OrdovaServer::Store Store;
    OrdovaServer::Catalogue Catalogue = OrdovaServer::Catalogue::ReadContent();
    OrdovaServer::Answers Answers;
    int LivePort = 0;           // where live matches are played; 0: nowhere, and nobody is paired
    GameServer *Live = nullptr; // who runs them there

    ApiAnswer Answer(const ApiRequest &request);
    std::optional<Session> FindSession(const std::string &token); // a player's; none for a wrong token

    // Does something of the server's own accord, such as booking a live match's result, as a request would.
    void Do(const std::function<void(Visit &)> &action);

    // What a subject remembers only while the server runs, such as who waits for an opponent.
    template <class T>
    T &Memory() {
        std::any &place = mMemory[typeid(T)];
        if (!place.has_value()) place = std::make_shared<T>();
        return *std::any_cast<std::shared_ptr<T>>(place);
    }

private:
    ApiAnswer AnswerOnce(const ApiRequest &request, const Session &session, const Answers::Handler &handler);
    std::map<std::type_index, std::any> mMemory;
};

} // namespace OrdovaServer
