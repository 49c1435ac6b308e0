/*
 * Lets a computer player chat during a match. Initialize loads the character's rules and
 * subscribes to turns, scores, passed turns and the person's messages. These events choose a rule
 * that is active at the present stage and turn, and a routine waits a while before it shows the
 * phrase. Answers to the person's messages take a way of their own, past the rules, their counts
 * and the queue.
 */
#include "ai/AgentCharacter.h"
#include "engine/core/World.h"
#include "engine/math/Random.h"
#include "engine/storage/Files.h"
#include "engine/storage/Record.h"
#include "foundation/Logger.h"
#include "foundation/PercentageRandomizator.h"
#include "match/V2VantikGameManager.h"
#include "match/rules/CommonRules.h"
#include "match_ui/IngameUIManager.h"
#include "match_ui/V2ChatController.h"
#include "protocol/UserData.h"
#include <algorithm>
#include <cstdlib>

namespace Ordova {
using Engine::Random;
using enum QuickChatMessage;

void ChatProbabilityElement::List(Engine::RecordFields &fields) {
    using R = ChatProbabilityElement;
    fields.Add<&R::MatchStage, &R::QuickChatMessage, &R::Probability, &R::ShowCount, &R::ShowRate,
               &R::ActivationTurn, &R::WaitTime, &R::GroupID>();
}

AgentCharacterType AgentCharacter::DrawType() {
    using enum AgentCharacterType;
    return PercentageRandomizator<AgentCharacterType>({{Positive, 40}, {Normal, 30}, {Negative, 30}})
        .GetRandomElement();
}

void AgentCharacter::Initialize(V2VantikGameManager &match, AgentCharacterType type) {
    mMatch = match;
    mCharacterType = type;
    mAutoChat.emplace(type);
    const std::string file = "ai/chat/" + std::string(NameOfMember(type)) + ".json";
    if (auto rules = Engine::ReadJson<std::vector<Rule>>(Engine::ReadContent(file).value_or("")))
        mRules = std::move(*rules);
    else
        Logger::LogError("No chat rules in " + file);

    match.OnCueTurnChanged.Add(this, &AgentCharacter::OnTurnStart);
    match.GameRules->OnTurnPassed.Add([this] { OnTurnPassed(); }); // the judge goes before the scene
    dynamic_cast<CommonRules &>(*match.GameRules).OnScoreGetted.Add([this] { OnScore(); });
    match.IngameUIManager->Chat->OnSendMessage.Add(this, &AgentCharacter::Hear);
}

// ---- When it speaks ----

void AgentCharacter::OnTurnStart(int turn) {
    constexpr int lastOfStart = 3;
    mTurn = turn;
    // Runs at each turn and not only when the stage changes, so a phrase may get another chance
    // until its ShowCount is spent. After the game's end it must not lead back from End.
    if (!Match().IsGameOver) ChangeMatchStage(turn > lastOfStart ? MatchStage::During : MatchStage::Start);
}
void AgentCharacter::OnFrame() {
    // The stage is End after the first call, so the farewell is tried just once.
    if (Match().IsGameOver && mMatchStage != MatchStage::End) ChangeMatchStage(MatchStage::End);
}

void AgentCharacter::ChangeMatchStage(MatchStage stage) {
    // What was queued in the former stage doesn't hold up the phrases of the new one.
    if (std::exchange(mMatchStage, stage) != stage) mChatQueue.clear();
    if (stage == MatchStage::End) {
        SayOneOf(Group({}));
    } else if (stage == MatchStage::Start) {
        const auto greeting = std::ranges::find(mRules, HelloWishGoodLuck, &Rule::QuickChatMessage);
        if (greeting != mRules.end() && PercentageRandomizator<int>::RollProbability(greeting->Probability))
            SayIfActive(HelloWishGoodLuck);
    } else if (mCharacterType != AgentCharacterType::Negative) {
        const auto *cue = Match().GamePlayerManager->ThisPlayer()->GetEquippedCueItem();
        if (cue && cue->ItemData.ItemRarity >= OrdovaService::ItemRarityType::Uncommon)
            SayIfActive(NiceCueStick);
        if (IsEpicGame()) SayIfActive(EpicGame);
    }
}

void AgentCharacter::OnScore() {
    const bool isPersons = Match().IsItMyTurn(), isNegative = mCharacterType == AgentCharacterType::Negative;
    // A negative character speaks only at its own scores, the others only at the person's.
    if (mMatchStage != MatchStage::During || isPersons == isNegative) return; // it praises, or it gloats
    if (SayOneOf(Group(Rule::OnScore)) && isPersons) mHasPraised = true;
}

void AgentCharacter::OnTurnPassed() {
    if (!Match().IsItMyTurn()) return;
    // Only a foul after praise gets this remark. The flag stays set if nothing could be said.
    if (mHasPraised && Match().GameRules->IsFaul() && SayOneOf(Group(Rule::OnScoreAndFoul)))
        mHasPraised = false;
    if (mCharacterType != AgentCharacterType::Negative && WasNiceTry()) SayIfActive(NiceTry);
    if (mCharacterType == AgentCharacterType::Negative && GloatsOnMiss()) SayIfActive(Hehe);
}

void AgentCharacter::Hear(QuickChatMessage message) {
    if (const auto answer = mAutoChat->Answer(message, World().RealTime()))
        After(Random::Range(AgentAutoChat::QuickestAnswer, AgentAutoChat::SlowestAnswer),
              [this, answer] { Say(*answer); });
}

bool AgentCharacter::IsClose() const {
    const V2PlayerManager &players = *Match().GamePlayerManager;
    if (!players.IsItMyTurn()) return false;
    const int gap = std::abs(players.ThisPlayer()->Points - players.OtherPlayer()->Points);
    // Points of 12 to 10 or 13 to 10 are close, 12 to 11 and 14 to 10 are not.
    return gap == 2 || gap == 3;
}

// ---- What it says ----

bool AgentCharacter::IsMessageActive(const Rule &rule) const {
    return rule.MatchStage == mMatchStage && rule.ShowCount > 0 && mTurn >= rule.ActivationTurn;
}

std::vector<ChatProbabilityElement *> AgentCharacter::Group(std::optional<int> group) {
    std::vector<Rule *> rules;
    for (Rule &rule : mRules)
        if (rule.GroupID && rule.GroupID == group.value_or(*rule.GroupID) && IsMessageActive(rule))
            rules.push_back(&rule);
    return rules;
}

void AgentCharacter::SayIfActive(QuickChatMessage message) {
    const auto rule = std::ranges::find_if(mRules, [&](const Rule &each) {
        return !each.GroupID && each.QuickChatMessage == message && IsMessageActive(each);
    });
    if (rule != mRules.end()) Start(WaitAndShowMessage(size_t(rule - mRules.begin())));
}

bool AgentCharacter::SayOneOf(const std::vector<Rule *> &rules) {
    // With a ShowRate of 2 and the last phrase at turn 5, turn 7 is still silent and turn 8 may
    // speak. Even a rate of 0 allows no second phrase in the same turn. Phrases without a group
    // also set mLastSpeakTurn, though they don't heed the rate.
    if (rules.empty() || mTurn - mLastSpeakTurn <= rules.front()->ShowRate) return false;
    std::vector<std::pair<const Rule *, int>> weights;
    for (const Rule *rule : rules) weights.push_back({rule, rule->Probability});
    const Rule *drawn = PercentageRandomizator(std::move(weights)).GetRandomElement();
    if (drawn) Start(WaitAndShowMessage(size_t(drawn - mRules.data())));
    return drawn;
}

Engine::Routine AgentCharacter::WaitAndShowMessage(size_t index) {
    // This reference lives across the waits, and the queue holds indices, so mRules must not grow,
    // shrink or be reordered while a routine runs.
    Rule &rule = mRules[index];
    if (!mChatQueue.empty()) co_await Engine::RealSeconds(mRules[mChatQueue.front()].WaitTime);
    // Queue, turn and counts are brought up to date before its own waiting time, so that events in
    // the meantime already reckon with this phrase.
    mChatQueue.push_back(index);
    mLastSpeakTurn = mTurn;
    --rule.ShowCount;
    for (Rule &other : mRules) // its group has spoken
        if (&other != &rule && rule.GroupID && other.GroupID == rule.GroupID && IsMessageActive(other))
            --other.ShowCount;
    co_await Engine::RealSeconds(rule.WaitTime);
    std::erase(mChatQueue, index);
    Say(rule.QuickChatMessage);
}

void AgentCharacter::Say(QuickChatMessage message) {
    Match().Screen->PostOpponentChatMessage(KeyOf(message), true);
}

} // namespace Ordova
