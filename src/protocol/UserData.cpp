#include "protocol/UserData.h"
#include "engine/storage/Record.h"
#include "protocol/ChallengeProgress.h"
#include "protocol/NewsData.h"
#include "protocol/OfferData.h"
#include "protocol/PlayerObjectiveData.h"
#include "protocol/TournamentData.h"
#include <algorithm>
#include <iterator>

namespace OrdovaService {
namespace {

// Experience at which each level begins.
constexpr int LevelLimits[UserData::MaxLevel] = {
    0,        55,       110,      410,      910,      1710,     2710,     4010,     5810,     8210,
    11110,    14610,    18610,    23910,    30410,    38410,    47910,    58910,    70010,    81310,
    92810,    104610,   116610,   128810,   141310,   154010,   167010,   180210,   193710,   207510,
    221510,   235810,   250410,   265310,   280510,   296010,   311810,   327910,   344410,   361210,
    378310,   395810,   413610,   431810,   450310,   469210,   488510,   508210,   528310,   548810,
    569710,   591010,   612710,   634910,   657510,   680510,   704010,   728010,   752510,   777410,
    802810,   828810,   855310,   882310,   909810,   937910,   966610,   995810,   1025610,  1056010,
    1087010,  1118610,  1150910,  1183810,  1217410,  1251610,  1286510,  1322110,  1358410,  1395510,
    1433310,  1471910,  1511210,  1551310,  1592210,  1633910,  1676510,  1719910,  1764210,  1809410,
    1855510,  1902510,  1950510,  1999410,  2049310,  2100210,  2152110,  2205010,  2259010,  2314110,
    2370310,  2427610,  2486110,  2545710,  2606510,  2668510,  2731810,  2796310,  2862110,  2929210,
    2997710,  3067610,  3138910,  3211610,  3285710,  3361310,  3438410,  3517110,  3597310,  3679110,
    3762610,  3847810,  3934710,  4023310,  4113710,  4205910,  4299910,  4395810,  4493610,  4593410,
    4695210,  4799010,  4904910,  5012910,  5123110,  5235510,  5350110,  5467010,  5586210,  5707810,
    5831910,  5958410,  6087510,  6219110,  6353410,  6490410,  6630110,  6772610,  6917910,  7066210,
    7217410,  7371610,  7528910,  7689410,  7853110,  8020110,  8190410,  8364110,  8541310,  8722010,
    8906310,  9094310,  9286110,  9481710,  9681210,  9884710,  10092310, 10304010, 10520010, 10740310,
    10965010, 11194210, 11428010, 11666510, 11909710, 12157810, 12410910, 12669010, 12932310, 13200810,
    13474710, 13754110, 14039110, 14329810, 14626310, 14928710, 15237210, 15551810, 15872710, 16200110,
    16534010, 16874610, 17222010, 17576310, 17937710, 18306410, 18682410, 19065910, 19457110, 19856110,
    20263110, 20678310, 21101810, 21533710, 21974310, 22423710, 22882110, 23349610, 23826510, 24312910,
    24809110, 25315210, 25831410, 26357910, 26895010, 27442810, 28001610, 28571510, 29152810, 29745810,
    30350610, 30967510, 31596710, 32238510, 32893210, 33561010, 34242110, 34936810, 35645410, 36368210,
    37105510, 37857510, 38624510, 39406910, 40204910, 41018910, 41849210, 42696110, 43559910, 44441010,
    45339710, 46256410, 47191410, 48145110, 49117910,
};

template <class Items>
auto *FindTicket(Items &items) {
    auto found = std::ranges::find(items, ItemClassType::Ticket,
                                   [](const UserItemData &item) { return item.ItemData.ItemClass; });
    return found == items.end() ? nullptr : &*found;
}

} // namespace

UserData::UserData() = default;
UserData::UserData(const UserData &) = default;
UserData::UserData(UserData &&) = default;
UserData &UserData::operator=(const UserData &) = default;
UserData &UserData::operator=(UserData &&) = default;
UserData::~UserData() = default;

int UserData::GetLevel(int xp) {
    return std::max<int>(1,
                         std::upper_bound(std::begin(LevelLimits), std::end(LevelLimits), xp) - LevelLimits);
}

int UserData::GetLevel(float &percentage, int &nextLevelXP, int xp) {
    const int level = GetLevel(xp);
    if (level == MaxLevel) {
        percentage = 1;
        nextLevelXP = LevelLimits[MaxLevel - 1];
        return level;
    }
    const int begin = LevelLimits[level - 1];
    nextLevelXP = LevelLimits[level];
    percentage = float(xp - begin) / float(nextLevelXP - begin);
    return level;
}

const UserItemData *UserData::GetXpBooster() const {
    const UserItemData *best = nullptr;
    for (const UserItemData &item : UserItems)
        if (item.ItemData.ItemClass == ItemClassType::Booster &&
            item.ItemData.XPBoost > (best ? best->ItemData.XPBoost : 0))
            best = &item;
    return best;
}

bool UserData::AddChallengeProgress(const OrdovaService::ChallengeProgress &step) {
    const auto known = std::ranges::find_if(ChallengeProgress, [&](const auto &other) {
        return other.ChallengeItemType == step.ChallengeItemType && other.ChallengeStep == step.ChallengeStep;
    });
    if (known == ChallengeProgress.end())
        ChallengeProgress.push_back(step);
    else if (known->StepScore < step.StepScore)
        known->StepScore = step.StepScore;
    else
        return false;
    return true;
}

int UserData::GetUserTicketCount() const {
    const UserItemData *ticket = FindTicket(UserItems);
    return ticket ? ticket->Amount : 0;
}

void UserData::SetUserTicketCount(int count) {
    if (UserItemData *ticket = FindTicket(UserItems)) ticket->Amount = count;
}

void UserData::List(Engine::RecordFields &fields) {
    using R = UserData;
    fields.Add<&R::FacebookId, &R::GoogleId, &R::AppleId, &R::UserId, &R::ShortId, &R::Name, &R::Surname,
               &R::DisplayName, &R::Locale, &R::Location, &R::FlagShown, &R::ImageUrl, &R::LanguageSetting,
               &R::TimeZone, &R::Currency, &R::SignupRef, &R::SignupDate, &R::XP, &R::Chips, &R::Gold,
               &R::Elo, &R::MatchMakingElo, &R::DivisionData, &R::EnergyCount, &R::IsVipPlayer, &R::UserItems,
               &R::MatchesWon, &R::RoomId, &R::EarnedTrophies, &R::RewardItems, &R::ExpiredItemList,
               &R::RankedPacketWinCount, &R::QuestProgress, &R::ChallengeProgress,
               &R::UserTournamentProgressList, &R::UserObjectiveList, &R::UserSeasonProgressData,
               &R::MapRegionData, &R::MapRegionType, &R::LastPlayerState, &R::TutorialState,
               &R::IsTutorialSkipped, &R::GameType, &R::LastPlayedPlayer, &R::BotMatchForceChance,
               &R::WaitingOpponent, &R::Silent, &R::NewsData, &R::LastNewsSeenDate,
               &R::UnreadMailBoxItemCount, &R::LobbyOffers, &R::ShouldNewUserOfferAdded,
               &R::ScreenHasNewItemStatusDictionary, &R::IsRateUsProposalActive, &R::PaymentTestUser>();
}

} // namespace OrdovaService
