#pragma once
#include "protocol/ChallengeProgress.h"
#include "protocol/LeagueData.h"
#include "protocol/MiniGamesData.h"
#include "protocol/NewsData.h"
#include "protocol/OfferData.h"
#include "protocol/PlayerObjectiveData.h"
#include "protocol/SeasonData.h"
#include "protocol/TournamentData.h"
#include "protocol/VideoAdData.h"
#include <filesystem>

// What an operator tunes: content/server/*.txt, one file a subject.
namespace OrdovaServer {

struct MatchRules {
    int CasualPrize = 0;                                            // chips for a win without a fee
    int FirstWinOfDay = 0, ThirdWinOfDay = 0, SeventhWinOfWeek = 0; // chips on top
    double EloStake = 0;                // the most that a ranked match moves an Elo
    double ComputerEloRange = 0;        // the computer's counts as at most this far from the player's
    std::chrono::seconds ShortestWin{}; // what is over sooner brings nothing
    double OpponentRange = 0;           // between the Elos of two who meet at once
    double OpponentRangeGrowth = 0;     // for each second that one of them has waited
    std::vector<std::pair<int, int>>
        XPByLevel{}; // of a win and a defeat, from level 1; the last for all above

    int XP(int level, bool won) const;
    static void List(Engine::RecordFields &fields);
};

struct SeasonRules {
    int StarsPerLevel = 0; // for who rises a level

    static void List(Engine::RecordFields &fields);
};

struct ShopRules {
    int EnergyRefill = 0;                     // gold
    int RankPrice = 0;                        // gold for a rank of the season
    int VipXP = 0, VipGold = 0, VipChips = 0; // once a day

    static void List(Engine::RecordFields &fields);
};

struct Ware { // an item with its prices; 0: not for this currency
    OrdovaService::ItemData Item;
    int ChipPrice = 0, GoldPrice = 0;
    int ChipRecharge = 0, GoldRecharge = 0; // for all charges of one that the player has

    bool IsForSale() const { return ChipPrice || GoldPrice; }
};
// For good, or with charges: whoever has one would get nothing from another, or a few charges.
bool IsOwnedOnce(const OrdovaService::ItemData &item);
// An item as its new owner has it.
OrdovaService::UserItemData Owned(const OrdovaService::ItemData &item, OrdovaService::DateTime now);

struct Chance { // one of several rewards; likelier the greater its weight among them
    OrdovaService::ItemDetailData Reward;
    int Weight = 1;
};

struct Mission {
    OrdovaService::ObjectiveType Type = OrdovaService::ObjectiveType::None;
    int Goal = 0;
    OrdovaService::ObjectiveDifficulty Difficulty = OrdovaService::ObjectiveDifficulty::Easy;
    int Stars = 0;
    std::string Description; // text key
    std::string ImageName;
};

struct Trophy {
    enum class Reason { Matches, Level, Division, Champion, SeasonRank, SeasonPass, Challenge, Reward };

    OrdovaService::TrophyItemData Item; // as nobody has earned it yet
    Reason For = Reason::Matches;
    int Number = 1; // so many, or this one
};

struct MadeUpPlayer { // one of those for whom the computer plays
    int Id = 0;
    std::string Name;
    double Elo = 0;
    std::string Location; // country

    static void List(Engine::RecordFields &fields);
};

struct Challenge { // a row of tasks for one player
    OrdovaService::ChallengeItemType Type = OrdovaService::ChallengeItemType::Practice;
    int Steps = 0;
    std::vector<OrdovaService::ChallengeRewardData> Rewards{}; // by their stars
};

struct NewAccount {
    int64_t Chips = 0, Gold = 0;
    double Elo = 0;
    int ReferralChips = 0;                        // for whoever invited him
    int MostReferrals = 0;                        // that bring somebody chips
    std::vector<OrdovaService::ItemData> Items{}; // what can be equipped is

    static void List(Engine::RecordFields &fields);
};

// Ids are made from names: names of what players own or have reached may not change.
struct Catalogue {
    OrdovaServer::MatchRules MatchRules;
    OrdovaServer::SeasonRules SeasonRules;
    OrdovaServer::ShopRules ShopRules;
    OrdovaServer::NewAccount NewAccount;
    std::vector<OrdovaService::ItemData> RookiePack;    // the welcome gift
    std::vector<OrdovaService::DivisionData> Divisions; // by Elo, without a gap
    std::vector<OrdovaService::TournamentTierData> Tiers;
    OrdovaService::SeasonData FirstSeason;
    OrdovaService::SeasonRewards SeasonRewards;
    std::vector<Ware> Wares;
    std::map<OrdovaService::Guid, std::vector<Chance>> Chests; // what may be inside, by item
    std::vector<OrdovaService::PaymentItemData> PaymentItems;
    std::map<std::string, int> SubscriptionDays; // by the name of the payment item
    std::vector<OrdovaService::OfferData> Offers;
    std::vector<OrdovaService::VideoAdData> VideoAds;
    std::vector<Mission> Missions;
    std::vector<Trophy> Trophies;
    std::vector<OrdovaService::ItemDetailData> SeasonGifts; // the seasons take turns
    std::vector<OrdovaService::NewsItemData> News;          // the newest first
    std::vector<MadeUpPlayer> MadeUpPlayers;
    std::map<std::string, std::string> Countries; // their names, by the letters of a locale: "DE"
    OrdovaService::MiniGamesData MiniGames;
    std::vector<Challenge> Challenges;
    int XPPerChallengeStar = 0;

    static Catalogue Read(const std::filesystem::path &folder); // throws DataFile::Fault
    static Catalogue ReadContent();                             // the game's own

    const OrdovaService::DivisionData *DivisionOf(double elo) const;
    const OrdovaService::TournamentTierData *FindTier(int tierIndex) const; // of any discipline
    OrdovaService::SeasonData SeasonOf(int index) const;                    // one follows the other
    OrdovaService::SeasonData SeasonAt(OrdovaService::DateTime now) const;
    const Ware *FindWare(const OrdovaService::Guid &itemId) const;
    const Challenge *FindChallenge(OrdovaService::ChallengeItemType type) const;
    const OrdovaService::OfferData *FindOffer(const std::string &offerId) const;
    std::string CountryOf(const std::string &locale) const; // "de_DE.UTF-8"; empty: unknown
};

} // namespace OrdovaServer
