/*
 * Runs the two minigames on the server: games send guesses and choices, and get back the results
 * and the new balances. A hi-lo game lives in the player's HighLowGame record from BeginHighLow
 * until a defeat, a jackpot or a cash-out, when Tell clears its Packet. Prizes therefore have to
 * be paid before Tell is called, both because it reads the balances and because PayPrize needs the
 * packet. A spin of the wheel is settled within a single call and keeps no state here.
 */
#include "protocol/LoginData.h"
#include "server/Goods.h"
#include "server/Missions.h"
#include "server/Subjects.h"
#include "server/Videos.h"
#include "server/World.h"
#include <algorithm>
#include <utility>

// Hi-lo and the lucky spin. Every ball and every prize is drawn here.
namespace OrdovaServer {
using namespace OrdovaService;
using Ordova::PriceType;
using Ordova::VideoAdType;
using State = HighLowGameState;
using Type = ObjectiveType;

// ---- Hi-lo ----

namespace {
struct HighLowGame {
    static constexpr const char *Kind = "HighLowGame"; // owner: the player

    std::optional<HighLowPacketData> Packet; // as it was when the game began; none: no game is on
    int CashOutInterval = 1;
    int BallId = 0;
    int RightGuesses = 0;
    static void List(Engine::RecordFields &fields) {
        using R = HighLowGame;
        fields.Add<&R::Packet, &R::CashOutInterval, &R::BallId, &R::RightGuesses>();
    }

    // Whole intervals only: with an interval of 3, 7 right guesses reach 2 prizes.
    int PrizesReached() const { return RightGuesses / CashOutInterval; }
    // Needs a game that is on, since it reads the packet.
    bool IsAtTheTop() const { return PrizesReached() == int(Packet->HighLowPacketSteps.size()); }
};
} // namespace

static int DrawBall(Visit &visit, int lastBall) { // 0: none
    constexpr int balls = 15;
    if (!lastBall) return 1 + visit.TheWorld().Draw(balls);
    // Draws from one ball fewer and skips the last one, so a ball never follows itself and each
    // guess is either right or wrong. After ball 5, a 4 stays 4, a 5 becomes 6 and a 14 becomes
    // 15.
    const int other = 1 + visit.TheWorld().Draw(balls - 1);
    return other < lastBall ? other : other + 1;
}

static HighLowGame &Running(Visit &visit) {
    auto &game = visit.Mine<HighLowGame>();
    if (!game.Packet) throw Refused{ResponseCode::NotAllowed};
    return game;
}

static void PayPrize(Visit &visit, const HighLowGame &game) {
    // Pays only the highest prize reached, not the sum of those below it. With none reached,
    // nothing is given.
    if (const int prizes = game.PrizesReached())
        Give(visit, visit.Player(), game.Packet->HighLowPacketSteps[size_t(prizes) - 1].ItemDetailData);
}

static HighLowGameResponse Tell(Visit &visit, HighLowGame &game, State state) {
    HighLowGameResponse answer;
    answer.BallId = game.BallId;
    // Counts single guesses from 0, not prizes, and stays unset before the first right guess.
    if (game.RightGuesses) answer.LastCompletedStepIndex = game.RightGuesses - 1;
    answer.FinalChips = visit.Player().User.Chips;
    answer.FinalGold = visit.Player().User.Gold;
    answer.GameState = state;
    if (state == State::Defeat || state == State::Jackpot || state == State::CashedOut) game.Packet.reset();
    return answer;
}

// What a game that was left behind had reached is paid first. One that wasn't played yet goes on: its player
// may never have heard that it began.
static HighLowGameResponse BeginHighLow(Visit &visit, const BeginHighLowGameRequest &request) {
    const HighLowData &rules = visit.TheWorld().Catalogue.MiniGames.HighLowData;
    const auto packet =
        std::ranges::find(rules.HighLowPackets, request.PacketIndex, &HighLowPacketData::Index);
    if (packet == rules.HighLowPackets.end()) throw Refused{ResponseCode::RecordNotFound};
    // A packet without an entry price can be played only for a video, and one with a price only by
    // paying.
    if (request.IsAdsRequest != !packet->EntryPrice) throw Refused{ResponseCode::NotAllowed};
    Account &player = visit.Player();
    auto &game = visit.Mine<HighLowGame>();
    // Returns before any payment, so asking again for the same packet costs nothing.
    if (game.Packet && game.Packet->Index == packet->Index && !game.RightGuesses)
        return Tell(visit, game, State::StartAgain);
    if (game.Packet) PayPrize(visit, game);
    if (request.IsAdsRequest)
        CountVideo(visit, VideoAdType::HighLowGame);
    else
        player.Pay(packet->EntryPriceType, packet->EntryPrice);
    // The packet is copied into the record, so the running game keeps its steps and prices
    // whatever the catalogue says later.
    game = {*packet, rules.CashOutInterval, DrawBall(visit, 0), 0};
    CountForMissions(visit, player, Type::PlayHighLowMiniGame, 1);
    return Tell(visit, game, State::Start);
}

// Before the first guess, the first ball can be changed for another one.
static HighLowGameResponse RenewHighLow(Visit &visit, const RenewHighLowGameRequest &request) {
    HighLowGame &game = Running(visit);
    if (game.RightGuesses || game.Packet->Index != request.PacketIndex)
        throw Refused{ResponseCode::NotAllowed};
    visit.Player().Pay(game.Packet->RenewPriceType, game.Packet->RenewPrice);
    game.BallId = DrawBall(visit, game.BallId);
    return Tell(visit, game, State::StartAgain);
}

static void CountPrize(Visit &visit, const HighLowGame &game) {
    constexpr CountedMission reached[] = {Type::ReachFirstMilestoneInHILOMiniGame,
                                          Type::ReachSecondMilestoneInHILOMiniGame,
                                          Type::ReachThirdMilestoneInHILOMiniGame};
    // The caller has just completed an interval, so at least one prize is reached and this can't
    // fall below 0. The top counts as the jackpot instead of a milestone, and prizes after the
    // third that aren't the top count for nothing.
    const size_t prize = size_t(game.PrizesReached()) - 1;
    if (game.IsAtTheTop())
        CountForMissions(visit, visit.Player(), Type::GetJackpotInHILOMiniGame, 1);
    else if (prize < std::size(reached))
        CountForMissions(visit, visit.Player(), reached[prize], 1);
}

static HighLowGameResponse PlayHighLow(Visit &visit, const PlayHighLowGameRequest &request) {
    HighLowGame &game = Running(visit);
    // The new ball is drawn against the old one before the exchange puts it in place.
    const int lastBall = std::exchange(game.BallId, DrawBall(visit, game.BallId));
    const bool isHigher = game.BallId > lastBall;
    // A wrong guess ends the game without paying, so prizes that were reached but not cashed out
    // are lost.
    if (isHigher != (request.Guess == HighLowGuessType::High)) return Tell(visit, game, State::Defeat);
    ++game.RightGuesses;
    if (game.RightGuesses % game.CashOutInterval == 0) CountPrize(visit, game);
    if (!game.IsAtTheTop()) return Tell(visit, game, State::Victory);
    // At the top there is nothing left to guess, so the prize is paid without a cash-out.
    PayPrize(visit, game);
    return Tell(visit, game, State::Jackpot);
}

static HighLowGameResponse CashOutHighLow(Visit &visit, const std::string &) {
    HighLowGame &game = Running(visit);
    if (!game.PrizesReached()) throw Refused{ResponseCode::NotAllowed};
    PayPrize(visit, game);
    CountForMissions(visit, visit.Player(), Type::CashoutHighLowMiniGame, 1);
    return Tell(visit, game, State::CashedOut);
}

// ---- The lucky spin ----

static LuckySpinResponse SpinWheel(Visit &visit, const LuckySpinRequest &request) {
    const auto &packs = visit.TheWorld().Catalogue.MiniGames.LuckySpinData.LuckySpinPacks;
    const auto pack = std::ranges::find(packs, request.LuckySpinPackId, &LuckySpinPackData::LuckySpinPackId);
    if (pack == packs.end()) throw Refused{ResponseCode::RecordNotFound};
    Account &player = visit.Player();
    if (request.isAdsRequest)
        CountVideo(visit, VideoAdType::LuckySpin);
    else
        player.Pay(pack->PriceType, pack->PriceAmount);
    // The weights keep the order of the items, so the index drawn from them is that of the prize.
    std::vector<int> weights;
    for (const LuckySpinItemData &prize : pack->Items) weights.push_back(prize.Weight);
    const LuckySpinItemData &prize = pack->Items[DrawOne(visit, weights)];
    Give(visit, player, prize.ItemDetailData);
    CountForMissions(visit, player, Type::PlayLuckySpinMiniGame, 1);
    // The balances are read after the gift, so they include both the price and the prize.
    return {player.User.Gold, player.User.Chips, prize.LuckSpinItemId};
}

static void FillMinigames(Visit &visit, Account &, LoginData &login) {
    login.MiniGamesData = visit.TheWorld().Catalogue.MiniGames;
}

void OpenMinigames(Answers &answers) {
    answers.On(Calls::BeginHighLow, &BeginHighLow);
    answers.On(Calls::PlayHighLow, &PlayHighLow);
    answers.On(Calls::CashOutHighLow, &CashOutHighLow);
    answers.On(Calls::RenewHighLow, &RenewHighLow);
    answers.On(Calls::SpinWheel, &SpinWheel);
    answers.Fill<LoginData>(&FillMinigames);
}

} // namespace OrdovaServer
