#include "challenges/ChallengeMatch.h"
#include "challenges/StepSolver.h"
#include "foundation/EnumNames.h"
using namespace Ordova;

// Every step that the game offers can be won, with three stars, by shots that every cue can make.
struct ChallengeSteps : testing::TestWithParam<std::pair<size_t, int>> {};

TEST_P(ChallengeSteps, CanBeWon) {
    const auto [index, step] = GetParam();
    ChallengeMatch challenge(ChallengeMatch::Content().ChallengeItems[index], step);
    challenge.Begin();
    while (!challenge.IsOver()) {
        const auto shot = StepSolver(*challenge.Match).NextShot();
        ASSERT_TRUE(shot) << "there is no way";
        challenge.Shoot(*shot);
    }
    const auto &progress = challenge.User().ChallengeProgress;
    ASSERT_EQ(progress.size(), 1u);
    EXPECT_EQ(progress[0].ChallengeStep, step);
    EXPECT_EQ(progress[0].StepScore, 3);
}

static std::vector<std::pair<size_t, int>> AllSteps() {
    std::vector<std::pair<size_t, int>> all;
    const auto &challenges = ChallengeMatch::Content().ChallengeItems;
    for (size_t i = 0; i < challenges.size(); ++i)
        for (const ChallengeStepData &step : challenges[i].Steps) all.emplace_back(i, step.StepIndex);
    return all;
}
INSTANTIATE_TEST_SUITE_P(Content, ChallengeSteps, testing::ValuesIn(AllSteps()), [](const auto &info) {
    const auto &challenge = ChallengeMatch::Content().ChallengeItems[info.param.first];
    return std::string(NameOfMember(OrdovaService::ChallengeItemType(challenge.ChallengeIndex))) +
           std::to_string(info.param.second + 1);
});

// Who knows nothing of spin yet shoots as the cue is handed to him: straight at the first ball.
struct FirstChallenge : testing::TestWithParam<double> {};
TEST_P(FirstChallenge, ForgivesAStraightShot) {
    ChallengeMatch challenge(ChallengeMatch::Content().ChallengeItems.front(), 0);
    challenge.Begin();
    const Engine::Vector3 before = challenge.PlaceOf(0);
    const int ball = 6;
    challenge.Shoot(challenge.PlaceOf(ball) - before, GetParam());
    EXPECT_GT(Engine::Length(challenge.PlaceOf(0) - before), 1) << "taken back: the cue ball fell too";
    for (const auto &object : challenge.Match->Balls)
        if (const auto &one = *object->Find<V2Ball>(); one.ID == ball)
            EXPECT_NE(one.State(), BallState::OnTable);
}
INSTANTIATE_TEST_SUITE_P(Pulls, FirstChallenge, testing::Values(0.35, 0.5, 0.65, 0.8, 1));
