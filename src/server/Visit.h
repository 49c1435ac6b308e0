#pragma once
#include "backend/ResponseResult.h"
#include "server/Account.h"
#include "server/Store.h"
#include <functional>
#include <map>
#include <vector>

namespace OrdovaServer {
class World;

// What a handler throws to refuse: nothing that it changed stays, and the game gets this status.
struct Refused {
    OrdovaService::ResponseCode Status;
};

// What a handler throws when something has to come first, and lasts whatever becomes of the request. Nothing
// that the handler changed stays; this is done, and then it is called anew.
struct First {
    std::function<void()> Do;
};

// One request on its way through the server, as its handler sees it. Handlers change the records that they
// get from here, as plain values. Once they return, everything that changed is stored in one transaction,
// together with the answer, and what was pushed is sent. When they throw, nothing has happened.
class Visit {
public:
    Visit(World &world, Session session);
    World &TheWorld() const { return mWorld; }
    DateTime Now() const { return mNow; }

    const Session &From() const { return mSession; } // without a player before the login
    Account &Player();                               // who asks
    Account &PlayerById(const std::string &userId);  // refuses with UserNotFound
    bool Exists(const std::string &userId);
    std::string FindUserId(const std::string &shortId); // empty: nobody's
    std::vector<std::string> AllPlayers();              // their ids

    // A record of a player or of another owner; a new one when there is none.
    template <class T>
    T &Of(const std::string &owner) {
        auto &place = mRecords[{T::Kind, owner}];
        if (!place.Value) {
            auto stored = TheStore().Read<T>(owner);
            const auto value = std::make_shared<T>(stored ? std::move(*stored) : T());
            place = {value, Engine::WriteJson(*value), [value] { return Engine::WriteJson(*value); }};
        }
        return *static_cast<T *>(place.Value.get());
    }
    template <class T>
    T &Mine() { // of who asks
        return Of<T>(mSession.UserId);
    }

    template <class T>
    void Remove(const std::string &owner) {
        mRecords.erase({T::Kind, owner});
        TheStore().Remove(T::Kind, owner);
    }

    // Tells a player's games something, once this visit ended well: calls a method of the scene object
    // "WebConnection", or of another one, with a record.
    template <class T>
    void Push(const std::string &userId, const char *method, const T &argument,
              const char *object = "WebConnection") {
        mPushes.push_back({userId, {}, object, method, Engine::WriteJson(argument)});
    }
    // What he has reached. It waits for him if no game of his has a line, such as during his login.
    template <class T>
    void PushToStay(const std::string &userId, const char *method, const T &argument,
                    const char *object = "WebConnection") {
        Push(userId, method, argument, object);
        mPushes.back().Waits = true;
    }
    template <class T>
    void PushToOthersOf(const std::string &userId, const char *method, const T &argument) { // not to who asks
        mPushes.push_back({userId, mSession.Token, "WebConnection", method, Engine::WriteJson(argument)});
    }

    bool IsAnswerKept = false; // for who asks again, though no record has changed

    void Save(); // called by the world
    struct Pushed {
        std::string UserId, ExceptToken, Object, Method, Argument;
        bool Waits = false; // for his next line
    };
    const std::vector<Pushed> &Pushes() const { return mPushes; }

private:
    struct Kept {
        std::shared_ptr<void> Value;
        std::string Before;
        std::function<std::string()> Write;
    };
    Store &TheStore() const;

    World &mWorld;
    const Session mSession;
    const DateTime mNow;
    std::map<std::pair<std::string, std::string>, Kept> mRecords; // by kind and owner
    std::vector<Pushed> mPushes;
};

} // namespace OrdovaServer
