/*
 * Registers its measurements while static objects are initialised: ten for each discipline, and
 * one more for three-cushion. Each function silences the log, seeds chance with fixed numbers and
 * plays or plans from there, so that runs can be compared. Some give shares in percent over many
 * layouts or matches, others the processor time that thinking takes. The registered lambdas hold
 * copies of their game and level and do no work until they are called.
 */
#include "../Benchmark.h"
#include "ai/PlanCheck.h"
#include "engine/core/Log.h"
#include <algorithm>
#include <cstdio>
#include <ctime>

// How well and how fast the computer thinks.
namespace {
using namespace Ordova;

struct Discipline {
    const char *Name;
    GameType Game;
};
constexpr Discipline Disciplines[] = {
    {"eight-ball", GameType::EightBall}, {"nine-ball", GameType::NineBall},
    {"snooker", GameType::Snooker},      {"six-red", GameType::SixRedSnooker},
    {"carom", GameType::Carom},          {"three-cushion", GameType::ThreeCushion}};

// A match says in the log what it does.
void KeepLogQuiet() {
    Engine::SetLogSink([](Engine::LogKind kind, std::string_view message) {
        // The view needn't end in a zero, which %s needs, hence the copy into a string.
        if (kind != Engine::LogKind::Normal) std::fprintf(stderr, "%s\n", std::string(message).c_str());
    });
}

double PlansTrue(GameType game) {
    KeepLogQuiet();
    constexpr int layouts = 60;
    int isTrue = 0;
    // The layout's number is its seed, so a change in the result comes from the planning and not
    // from other layouts. 57 true plans of 60 give 95.
    for (int seed = 0; seed < layouts; ++seed) isTrue += PlanCheck(game, seed).IsTrue();
    return 100. * isTrue / layouts;
}

double CushionsFirst() {
    KeepLogQuiet();
    constexpr int layouts = 200;
    int scored = 0, cushionFirst = 0;
    for (int seed = 0; seed < layouts; ++seed) {
        const PlanCheck plan(GameType::ThreeCushion, seed);
        scored += plan.Scored;
        // Counted only among plans that scored, as the result is a share of the scores and not of
        // the 200 layouts.
        cushionFirst += plan.Scored && plan.PlansCushionFirst;
    }
    return 100. * cushionFirst / scored;
}

double CpuTime() { // milliseconds of this thread
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return 1e3 * double(time.tv_sec) + 1e-6 * double(time.tv_nsec);
}

// Each frame counts as the fastest of some runs that do the same: the machine's own hiccups don't.
double LongestFrame(GameType game) {
    KeepLogQuiet();
    constexpr int runs = 3, frames = 6000;
    std::vector<double> fastest(frames, 1e9);
    for (int run = 0; run < runs; ++run) {
        // The same seed in each run makes frame number i do the same work each time, which is what
        // allows the minimum per frame.
        Engine::Random::Seed(1);
        ComputerMatch match(game, 1250, 1250);
        for (double &time : fastest) {
            const double start = CpuTime();
            match.Play();
            // A frame with rolling balls becomes 0 and stays 0 in later runs, so only frames
            // between shots can be the longest.
            time = match.Match->AreBallsResting ? std::min(time, CpuTime() - start) : 0;
        }
    }
    return *std::ranges::max_element(fastest);
}

double TimesRealTime(GameType game) {
    KeepLogQuiet();
    Engine::Random::Seed(1);
    ComputerMatch match(game, 1250, 1250);
    const double start = CpuTime(), before = match.Time();
    match.PlayToEnd();
    // The match's seconds become milliseconds to fit CpuTime: 120 s played in 400 ms give 300.
    return 1e3 * (match.Time() - before) / (CpuTime() - start);
}

struct Level {
    const char *Name;
    double Elo; // of a person whom it plays
};
constexpr Level Levels[] = {{"rookie", 650},   {"bronze", 950},  {"silver", 1250},
                            {"diamond", 1550}, {"master", 1850}, {"legend", 2150}};

// A level against itself. A shot scores if its player goes on, or wins.
double ShotsScored(GameType game, double elo) {
    KeepLogQuiet();
    constexpr int enough = 100;
    int shots = 0, scored = 0;
    for (int seed = 0; shots < enough; ++seed) {
        Engine::Random::Seed(seed);
        ComputerMatch match(game, elo, elo);
        auto &rules = dynamic_cast<CommonRules &>(*match.Match->GameRules);
        // Each hit counts as scored at first, and a passed turn takes that back: 110 hits with 44
        // passed turns give 60 %. The last match is played to its end, so there may be more than
        // 100 shots.
        match.Match->Cue->CueBallHit.Add([&] { ++shots, ++scored; });
        rules.OnTurnPassed.Add([&] { --scored; });
        match.PlayToEnd();
    }
    return 100. * scored / shots;
}

// Each level against the next one.
double BetterWins(GameType game) {
    KeepLogQuiet();
    constexpr int pairs = std::size(Levels) - 1, matches = 4; // of each pair
    int won = 0;
    for (int pair = 0; pair < pairs; ++pair)
        for (int i = 0; i < matches; ++i) {
            Engine::Random::Seed(i);
            // The better level goes second in even matches and first in odd ones, so going first
            // favours neither. For pair 0 and i = 1, bronze is first and rookie second.
            const bool betterIsFirst = i % 2;
            ComputerMatch match(game, Levels[pair + betterIsFirst].Elo, Levels[pair + !betterIsFirst].Elo);
            match.PlayToEnd();
            won += match.FirstHasWon() == betterIsFirst;
        }
    return 100. * won / (pairs * matches);
}

const bool Registered = [] {
    for (const auto &[name, game] : Disciplines) {
        const std::string of = name;
        Benchmark("plans-true-" + of, "% of random layouts, without a miss",
                  [game] { return PlansTrue(game); });
        Benchmark("computer-frame-" + of, "ms, the longest between shots",
                  [game] { return LongestFrame(game); });
        Benchmark("computer-wins-" + of, "% of the matches against the next weaker level",
                  [game] { return BetterWins(game); });
        for (const auto &[level, elo] : Levels)
            Benchmark("computer-scores-" + of + "-" + level, "% of its shots, against itself",
                      [game, elo] { return ShotsScored(game, elo); });
        Benchmark("computer-speed-" + of, "x real time, against itself",
                  [game] { return TimesRealTime(game); });
    }
    Benchmark("cushion-first-three-cushion", "% of its scores, without a miss", CushionsFirst);
    return true;
}();
} // namespace
