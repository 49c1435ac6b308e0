#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/V2TurnTimer.h"

namespace Engine {
class AudioClip;
}

namespace Ordova {
class PlayedMatch;
class V2VantikPlayer;

// What stands behind a player's card: his turn clock, its alarm, and what happens when it runs out. The card
// itself is drawn elsewhere. There are two, on objects with an audio source.
class V2PlayerInfo : public VantikBehaviour {
public:
    enum class PlayerSideType { LeftPlayer = 0, RightPlayer = 1 };

    // Set by whoever builds the scene.
    PlayerSideType PlayerSide = PlayerSideType::LeftPlayer; // left: this device's player
    const Engine::AudioClip *RunoutTimeSfx = nullptr;
    const Engine::AudioClip *AboutToExpireSfx = nullptr; // repeated until the turn ends

    V2TurnTimer TurnTimer;

    void Initialize(PlayedMatch &match);
    void Init(); // once the players are known
    const V2VantikPlayer &Player() const;
    double MaxTime() const; // seconds of a turn

    void StartTimer(double extraTime = 0);
    void StopTimer();
    void PauseTimer() { TurnTimer.PauseTimer(); }
    void ResumeTimer() { TurnTimer.ResumeTimer(); }

    void OnFrame() override;

private:
    void TimerAboutToExpire();
    void TimerExpired();
    void SetPanic(bool panic);

    PlayedMatch *mMatch = nullptr; // the game manager outlives the cards' last frame
    double mStarted = 0;           // the world's real time when the clock did
};

} // namespace Ordova
