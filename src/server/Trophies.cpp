#include "backend/contracts/UserData.h"
#include "server/Levels.h"
#include "server/Mail.h"
#include "server/Matches.h"
#include "server/Subjects.h"
#include "server/World.h"
#include <algorithm>
#include <numeric>
#include <utility>

// What players have reached, for all to see. Levels and matches are reached once; the others can be earned
// again in each season.
namespace OrdovaServer {
using namespace OrdovaService;

namespace {
struct Trophies {
    static constexpr const char *Kind = "Trophies"; // owner: the player

    struct Earned {
        TrophyType Type = TrophyType::OneHundredMatchMedal;
        int Count = 0;
        DateTime Last;
        static void List(Engine::RecordFields &fields) {
            fields.Add<&Earned::Type, &Earned::Count, &Earned::Last>();
        }
    };
    std::vector<Earned> All;
    std::vector<TrophyType> Unseen; // his game shows them when it asks for his record

    static void List(Engine::RecordFields &fields) { fields.Add<&Trophies::All, &Trophies::Unseen>(); }

    TrophyItemData Tell(const Trophy &trophy) const {
        TrophyItemData told = trophy.Item;
        if (const auto earned = std::ranges::find(All, told.TrophyType, &Earned::Type); earned != All.end()) {
            told.EarnedCount = earned->Count;
            told.LastGivenDate = earned->Last;
        }
        return told;
    }
};
} // namespace

// Whoever asks for something hears of it at once. Others, and those whose record is on its way to them, find
// it in there.
static void GiveTrophy(Visit &visit, Account &account, const Trophy &trophy, bool isInRecord = false) {
    auto &trophies = visit.Of<Trophies>(account.User.UserId);
    const TrophyType type = trophy.Item.TrophyType;
    auto earned = std::ranges::find(trophies.All, type, &Trophies::Earned::Type);
    if (earned == trophies.All.end()) earned = trophies.All.insert(earned, {type, 0, {}});
    ++earned->Count;
    earned->Last = visit.Now();

    if (isInRecord || visit.From().UserId != account.User.UserId)
        trophies.Unseen.push_back(type);
    else
        visit.Push(account.User.UserId, "OnTrophyGained", trophies.Tell(trophy));
    UserMailBoxItemData letter;
    letter.NotificationMailBoxItemType = NotificationMailBoxItemType::TrophyGained;
    letter.DescriptionParameter = trophy.Item.Name;
    SendMail(visit, account.User.UserId, letter);
}

// All trophies of a kind that lie above `from` and up to `to`.
static void GiveReached(Visit &visit, Account &account, Trophy::Reason reason, int from, int to) {
    for (const Trophy &trophy : visit.TheWorld().Catalogue.Trophies)
        if (trophy.For == reason && trophy.Number > from && trophy.Number <= to)
            GiveTrophy(visit, account, trophy);
}

static bool HasOfThisSeason(Visit &visit, const std::string &userId, TrophyType type) {
    const auto &all = visit.Of<Trophies>(userId).All;
    const auto earned = std::ranges::find(all, type, &Trophies::Earned::Type);
    return earned != all.end() && earned->Last >= visit.TheWorld().Catalogue.SeasonAt(visit.Now()).StartDate;
}

// ---- What is reached ----

static void GiveOfLevel(Visit &visit, Account &account, LevelUpData &rise) {
    GiveReached(visit, account, Trophy::Reason::Level, rise.OldLevel, rise.NewLevel);
}

static void GiveOfDivision(Visit &visit, Account &account, DivisionChange &change) {
    for (const Trophy &trophy : visit.TheWorld().Catalogue.Trophies)
        if (trophy.For == Trophy::Reason::Division && trophy.Number == change.To && change.To > change.From &&
            !HasOfThisSeason(visit, account.User.UserId, trophy.Item.TrophyType))
            GiveTrophy(visit, account, trophy);
}

static void GiveOfMatch(Visit &visit, Account &account, MatchOutcome &outcome) {
    if (outcome.ForNothing) return;
    const auto &counts = visit.Of<MatchCounts>(account.User.UserId).Counts; // without this one
    const int played = std::accumulate(counts.begin(), counts.end(), 0,
                                       [](int sum, const auto &count) { return sum + count.Played; });
    GiveReached(visit, account, Trophy::Reason::Matches, played, played + 1);
    if (outcome.IsChampion) GiveReached(visit, account, Trophy::Reason::Champion, 0, 1);
}

// Stars come from many sides, and the pass from the shop: whenever a game asks for the player's record or
// trophies.
static void GiveOfSeason(Visit &visit, Account &account) {
    constexpr int starsOfRank = 10;
    const UserSeasonProgressData &season = account.User.UserSeasonProgressData;
    const int rank = season.TotalStarsGained / starsOfRank + 1;
    for (const Trophy &trophy : visit.TheWorld().Catalogue.Trophies) {
        const bool isReached = trophy.For == Trophy::Reason::SeasonRank
                                   ? rank >= trophy.Number
                                   : trophy.For == Trophy::Reason::SeasonPass && season.IsVantikPassPlayer;
        if (isReached && !HasOfThisSeason(visit, account.User.UserId, trophy.Item.TrophyType))
            GiveTrophy(visit, account, trophy, true);
    }
}

// ---- What games hear ----

static std::vector<TrophyItemData> GetTrophies(Visit &visit, const Nothing &) {
    GiveOfSeason(visit, visit.Player());
    std::vector<TrophyItemData> all;
    const Trophies &trophies = visit.Mine<Trophies>();
    for (const Trophy &trophy : visit.TheWorld().Catalogue.Trophies) all.push_back(trophies.Tell(trophy));
    return all;
}

static void FillUser(Visit &visit, Account &account, UserData &user) {
    GiveOfSeason(visit, account);
    auto &trophies = visit.Of<Trophies>(account.User.UserId);
    user.EarnedTrophies.clear();
    for (const TrophyType type : std::exchange(trophies.Unseen, {}))
        for (const Trophy &trophy : visit.TheWorld().Catalogue.Trophies)
            if (trophy.Item.TrophyType == type) user.EarnedTrophies.push_back(trophies.Tell(trophy));
}

void OpenTrophies(Answers &answers) {
    answers.On(Calls::GetTrophies, &GetTrophies);
    answers.Fill<LevelUpData>(&GiveOfLevel);
    answers.Fill<DivisionChange>(&GiveOfDivision);
    answers.Fill<MatchOutcome>(&GiveOfMatch);
    answers.Fill<UserData>(&FillUser);
}

} // namespace OrdovaServer
