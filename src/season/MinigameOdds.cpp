/*
 * Works out the chances that players are told of in the two small games and puts them into
 * localized text. For hi-lo the chance is computed from the rules of the game, a right guess at a
 * time; for the lucky spin it comes from the prize weights of the offered pack. All functions read
 * only their arguments and the language texts, so they keep no state between calls.
 */
#include "season/MinigameOdds.h"
#include "backend/HelperManager.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>

namespace Ordova::MinigameOdds {
using namespace OrdovaService;

// The next ball is any of the others, each as likely.
double OfRightGuesses(int count) {
    constexpr int balls = 15;
    // Works backwards: odds[ball] is the chance to get the remaining guesses right from that ball.
    // With none left it is 1, so a count of 0 gives 1.
    std::array<double, balls> odds; // from each ball on
    odds.fill(1);
    for (int guess = 0; guess < count; ++guess) {
        std::array<double, balls> before{};
        for (int ball = 0; ball < balls; ++ball) {
            const double lower = std::accumulate(odds.begin(), odds.begin() + ball, 0.);
            const double higher = std::accumulate(odds.begin() + ball + 1, odds.end(), 0.);
            // Takes the side with the greater sum, which weighs the later guesses too. For one
            // guess the lowest ball gives 14/14 and the middle one 7/14; the mean over all 15 is
            // about 0.77.
            before[size_t(ball)] = std::max(lower, higher) / (balls - 1);
        }
        odds = before;
    }
    return std::accumulate(odds.begin(), odds.end(), 0.) / balls;
}

std::string TellOfHiLo(const HighLowData &game) {
    const size_t prizes =
        game.HighLowPackets.empty() ? 0 : game.HighLowPackets.front().HighLowPacketSteps.size();
    // A prize comes after each CashOutInterval right guesses: at an interval of 2, the third one
    // takes 6.
    const auto ofHundred = [&](size_t prize) {
        return std::lround(100 * OfRightGuesses(int(prize) * game.CashOutInterval));
    };
    return FormatText(Localization::Localize("ID_HighLowDescription"), game.CashOutInterval, ofHundred(1),
                      ofHundred(prizes));
}

// Takes the first pack of type NewPack. The pointer leads into game's own list and is good only as
// long as that list is unchanged.
const LuckySpinPackData *SelectedSpinPack(const LuckySpinData &game) {
    const auto pack =
        std::ranges::find(game.LuckySpinPacks, LuckySpinPackType::NewPack, &LuckySpinPackData::PackType);
    return pack == game.LuckySpinPacks.end() ? nullptr : &*pack;
}

std::string TellOfLuckySpin(const LuckySpinData &game) {
    std::string text = Localization::Localize("ID_LuckySpinDescription");
    const LuckySpinPackData *pack = SelectedSpinPack(game);
    if (!pack) return text;
    double sum = 0;
    for (const LuckySpinItemData &prize : pack->Items) sum += prize.Weight;
    // Sorts a copy, likeliest first, as game is const; equal weights keep their order.
    auto prizes = pack->Items;
    std::ranges::stable_sort(prizes, std::greater(), &LuckySpinItemData::Weight);
    for (const LuckySpinItemData &prize : prizes) {
        const std::string name = HelperManager::GetItemDescription(prize.ItemDetailData);
        // Weights are relative: 1 and 3 give 25 and 75. Each is rounded alone, so the sum can miss
        // 100. A sum of 0 would divide by zero.
        text += "\n" + (sum > 0 ? FormatText(Localization::Localize("ID_LuckySpinOdds"), name,
                                             std::lround(100 * prize.Weight / sum))
                                : name); // not every backend tells the odds
    }
    return text;
}

} // namespace Ordova::MinigameOdds
