#pragma once
#include "ai/AgentAutoChat.h"
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"

namespace Engine {
class RecordFields;
}
namespace Ordova {

enum class MatchStage { Start = 0, During = 1, End = 2 }; // Start: the first three turns

// One thing that a character may say. Those of a group stand for each other: one of them is drawn.
struct ChatProbabilityElement {
    static constexpr int OnScore = 1, OnScoreAndFoul = 2; // groups with a meaning

    Ordova::MatchStage MatchStage = Ordova::MatchStage::Start;
    Ordova::QuickChatMessage QuickChatMessage = Ordova::QuickChatMessage::HelloWishGoodLuck;
    int Probability = 0;    // of the greeting in percent; in a group its weight
    int ShowCount = 0;      // how often it may still be said
    int ShowRate = 0;       // of a group: so many turns must have passed since it spoke last
    int ActivationTurn = 0; // the first turn for it
    double WaitTime = 0;    // seconds that it thinks about it
    std::optional<int> GroupID;
    static void List(Engine::RecordFields &fields);
};

// What a computer's player who poses as a person says: it greets, remarks on shots and says goodbye, as its
// character is, by the rules in content/ai/chat. It also answers what the person says. A component beside the
// game manager, made for one match.
class AgentCharacter : public VantikBehaviour {
public:
    // Of that match's discipline, with a character that chance chooses.
    static AgentCharacter &Build(V2VantikGameManager &match);
    static AgentCharacterType DrawType();

    void Initialize(V2VantikGameManager &match, AgentCharacterType type);
    void OnFrame() override;

protected:
    V2VantikGameManager &Match() const { return *mMatch; }
    virtual bool IsEpicGame() = 0;       // asked at each turn's start
    virtual bool WasNiceTry() const = 0; // the person's shot, which lost him the turn
    virtual bool GloatsOnMiss() const { return false; }
    bool IsClose() const; // by points, at the person's turn

private:
    using Rule = ChatProbabilityElement;
    void OnTurnStart(int turn);
    void OnScore();
    void OnTurnPassed();
    void Hear(QuickChatMessage message);
    void ChangeMatchStage(MatchStage stage);

    bool IsMessageActive(const Rule &rule) const;
    std::vector<Rule *> Group(std::optional<int> group); // what may be said of it now; none: of any
    void SayIfActive(QuickChatMessage message);
    bool SayOneOf(const std::vector<Rule *> &rules);
    Engine::Routine WaitAndShowMessage(size_t rule);
    void Say(QuickChatMessage message);

    Engine::Ref<V2VantikGameManager> mMatch;
    AgentCharacterType mCharacterType = AgentCharacterType::Normal;
    std::vector<Rule> mRules;
    std::optional<AgentAutoChat> mAutoChat;
    std::vector<size_t> mChatQueue; // rules that it thinks about
    MatchStage mMatchStage = MatchStage::Start;
    int mTurn = 0, mLastSpeakTurn = 0;
    bool mHasPraised = false; // a shot of the person, and no foul since
};

} // namespace Ordova
