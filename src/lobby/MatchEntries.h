#pragma once
#include "foundation/VantikBehaviour.h"
#include "protocol/MatchRequest.h"

namespace OrdovaService {
struct MatchData;
}
namespace Ordova {
inline namespace UI {
class LobbyManager;
struct ChallengeGameData;

// The ways from the lobby into a match. Each shows the transition, sees to it that the player's equipment is
// up to date, leaves what the match starts from in PlayerData::MatchData, and loads the match's scene.
// Screens find it as World().Get<MatchEntries>().
class MatchEntries : public VantikBehaviour {
public:
    GameType SelectedGameType = GameType::EightBall; // of the next match

    void OnCreate() override;
    void OnDestroy() override;

    void EnterPractice();
    void EnterLesson(); // a new player's first shot
    void EnterHotseat();
    void EnterVersusAI(); // a computer that says so
    // One that poses as a person, because nobody came. The answer of the search names the match.
    void EnterVersusAI(const OrdovaService::MatchResponse &response);
    // A step that was never finished takes a ticket.
    void EnterChallenge(std::shared_ptr<ChallengeGameData> challenge, bool isFree);
    void MatchAction(const OrdovaService::MatchResponse &response); // against a person

private:
    using Match = std::shared_ptr<OrdovaService::MatchData>;
    Match NewMatch(MatchType type, Bet bet) const;
    void Enter(double seconds, std::function<Match()> make); // after the transition has been seen so long
    void RefreshItems(std::function<void()> done);           // goes on with the old ones when that fails
    void Load(Match match);
};

} // namespace UI
} // namespace Ordova
