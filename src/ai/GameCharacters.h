#pragma once
#include "ai/AgentCharacter.h"

// What counts as a good try and as a close game, in each discipline.
namespace Ordova {

class PoolAgentCharacter : public AgentCharacter {
protected:
    bool IsEpicGame() override; // only the last ball is left, for the second turn at least
    virtual int LastBall() const = 0;

private:
    bool mHasSeenLastBall = false;
};
class EightBallAgentCharacter : public PoolAgentCharacter {
    int LastBall() const override { return 8; }
    bool WasNiceTry() const override;
};
class NineBallAgentCharacter : public PoolAgentCharacter {
    int LastBall() const override { return 9; }
    bool WasNiceTry() const override;
};

class SnookerAgentCharacter : public AgentCharacter {
    bool IsEpicGame() override { return IsClose(); }
    bool WasNiceTry() const override;
};

class CaromAgentCharacter : public AgentCharacter { // three-cushion too
    bool IsEpicGame() override { return IsClose(); }
    bool WasNiceTry() const override; // one of the balls was hit; in three-cushion off two cushions
    bool GloatsOnMiss() const override { return true; }
};

} // namespace Ordova
