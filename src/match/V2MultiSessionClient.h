#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/LocalLine.h"
#include "protocol/MatchData.h"

namespace Ordova {
class WebApiConnection;

// A match's connection to the world outside it: the record it plays by, the root object, the lobby, and the
// line to the opponent. There is one in a match scene, on the object "ClientConnection".
class V2MultiSessionClient : public VantikBehaviour {
public:
    Engine::Ref<V2VantikGameManager> GameManager; // set by whoever builds the scene

    // Makes the line of a match against somebody at another device. Called once, when such a match connects;
    // what it returns lives as long as the match's scene, best as a component of this object.
    static inline std::function<MatchLine *(V2MultiSessionClient &)> BuildLine;

    Engine::Ref<WebApiConnection> WebConnection() const;
    const OrdovaService::MatchData &MatchData() const; // of the match that is played
    MatchLine &Line() const { return *mLine; }

    void OpenLine(bool isOnline); // once it is known what kind of match it is; connects
    void UseLine(MatchLine &line) { mLine = &line; }
    void ReturnToLobby();
    void LoadLobbyScene(); // the line knows it already

private:
    LocalLine mLocalLine{*this};
    MatchLine *mLine = &mLocalLine;
};

} // namespace Ordova
