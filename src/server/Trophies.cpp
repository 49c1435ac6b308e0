/*
 * Gives players trophies for what they have reached, and tells their games. GiveWhatIsDue compares
 * the catalogue's trophies with the state of the account, as Reached measures it, and HasSince
 * keeps it from giving one again too early. Hooks for level-ups, division changes, match outcomes
 * and user data lead here. GiveTrophy then counts the trophy, sends a letter, and either pushes
 * the news at once or leaves it in Unseen until FillUser hands it over.
 */
#include "server/Trophies.h"
#include "protocol/UserData.h"
#include "server/Levels.h"
#include "server/Mail.h"
#include "server/Matches.h"
#include "server/Season.h"
#include "server/Subjects.h"
#include "server/World.h"
#include <algorithm>
#include <numeric>
#include <utility>

// What players have reached. Levels and matches count once, titles each time, all else once a season.
namespace OrdovaServer {
using namespace OrdovaService;

namespace {
struct Trophies {
    static constexpr const char *Kind = "Trophies"; // owner: the player

    // One entry for each type, however often it was earned: Count rises, and Last is the latest
    // time, which HasSince compares.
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

    // Works on a copy of the catalogue's item. A trophy that he never earned keeps the count and
    // date that stand there.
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
    // Inserting may move the vector, so the iterator is taken anew from insert. The count starts
    // at 0 because the next line raises it for old and new entries alike.
    if (earned == trophies.All.end()) earned = trophies.All.insert(earned, {type, 0, {}});
    ++earned->Count;
    earned->Last = visit.Now();

    // A push goes only to the player whose own request this is, and only if the answer isn't going
    // to carry the trophy anyway. The letter below is sent in both cases.
    if (isInRecord || visit.From().UserId != account.User.UserId)
        trophies.Unseen.push_back(type);
    else
        visit.PushToStay(account.User.UserId, "OnTrophyGained", trophies.Tell(trophy));
    UserMailBoxItemData letter;
    letter.NotificationMailBoxItemType = NotificationMailBoxItemType::TrophyGained;
    letter.DescriptionParameter = trophy.Item.Name;
    SendMail(visit, account.User.UserId, letter);
}

// A type that the catalogue doesn't have gives nothing.
void GiveTrophy(Visit &visit, Account &account, TrophyType type) {
    for (const Trophy &trophy : visit.TheWorld().Catalogue.Trophies)
        if (trophy.Item.TrophyType == type) GiveTrophy(visit, account, trophy);
}

// With a default DateTime as begin this asks whether he ever earned it; with a season's start,
// whether he did so in that season, its first moment included.
static bool HasSince(Visit &visit, const std::string &userId, TrophyType type, DateTime begin) {
    const auto &all = visit.Of<Trophies>(userId).All;
    const auto earned = std::ranges::find(all, type, &Trophies::Earned::Type);
    return earned != all.end() && earned->Last >= begin;
}

// ---- What is reached ----

static bool HasWonAllSteps(Visit &visit, const UserData &user, ChallengeItemType type) {
    const Challenge *challenge = visit.TheWorld().Catalogue.FindChallenge(type);
    return challenge && std::ranges::count(user.ChallengeProgress, type,
                                           &ChallengeProgress::ChallengeItemType) >= challenge->Steps;
}

// How far he has come, in what a trophy asks for. Champions are told apart by their matches.
static int Reached(Visit &visit, const UserData &user, const Trophy &trophy) {
    const auto &counts = visit.Of<MatchCounts>(user.UserId).Counts;
    switch (trophy.For) {
    case Trophy::Reason::Level: return user.GetLevel();
    case Trophy::Reason::Division: return user.DivisionData ? user.DivisionData->DivisionId : 0;
    case Trophy::Reason::SeasonRank: return user.UserSeasonProgressData.Rank();
    case Trophy::Reason::SeasonPass: return user.UserSeasonProgressData.IsVantikPassPlayer;
    case Trophy::Reason::Challenge:
        // Number names the challenge here and is also the threshold that GiveWhatIsDue compares
        // with. For Number 2, a win returns 2, which is enough, and anything less returns 0.
        return HasWonAllSteps(visit, user, ChallengeItemType(trophy.Number)) ? trophy.Number : 0;
    case Trophy::Reason::Matches:
        return std::accumulate(counts.begin(), counts.end(), 0,
                               [](int sum, const auto &count) { return sum + count.Played; });
    // Champion ends up here. Its Number must be above 0, or GiveWhatIsDue would take this 0 for
    // reached and give the trophy without a title.
    default: return 0;
    }
}

// Also what he had reached before there were trophies.
static void GiveWhatIsDue(Visit &visit, Account &account, bool isInRecord = false) {
    const DateTime season = SeasonOf(visit, account.User.UserId).StartDate;
    for (const Trophy &trophy : visit.TheWorld().Catalogue.Trophies) {
        const bool isOfSeason =
            trophy.For == Trophy::Reason::SeasonRank || trophy.For == Trophy::Reason::SeasonPass;
        // Rank and pass trophies are due again once the last one dates from before this season's
        // start. All others are compared with the default DateTime, so one from any time rules out
        // a second here: a level trophy comes once, a pass trophy once a season.
        if (Reached(visit, account.User, trophy) >= trophy.Number &&
            !HasSince(visit, account.User.UserId, trophy.Item.TrophyType, isOfSeason ? season : DateTime()))
            GiveTrophy(visit, account, trophy, isInRecord);
    }
}

static void GiveOfLevel(Visit &visit, Account &account, LevelUpData &) {
    // The level is read from the account, not from the LevelUpData, so the account must hold the
    // new level by now.
    GiveWhatIsDue(visit, account);
}

// Whoever rises again, in another season, has it once more.
static void GiveOfDivision(Visit &visit, Account &account, DivisionChange &change) {
    // Gives division trophies that he never had, which also sets their Last to now. The loop below
    // then finds them earned this season and doesn't give them twice.
    GiveWhatIsDue(visit, account);
    const DateTime season = SeasonOf(visit, account.User.UserId).StartDate;
    // Only the divisions passed in this rise count: from 2 to 4 brings the trophies of 3 and 4, if
    // he hasn't had them this season. A fall brings none, as no number is above From and at most
    // To.
    for (const Trophy &trophy : visit.TheWorld().Catalogue.Trophies)
        if (trophy.For == Trophy::Reason::Division && trophy.Number > change.From &&
            trophy.Number <= change.To &&
            !HasSince(visit, account.User.UserId, trophy.Item.TrophyType, season))
            GiveTrophy(visit, account, trophy);
}

static void GiveOfMatch(Visit &visit, Account &account, MatchOutcome &outcome) {
    if (outcome.ForNothing || !outcome.IsChampion) return;
    // There is no look at HasSince, so every title raises the count: a third one makes it 3.
    for (const Trophy &trophy : visit.TheWorld().Catalogue.Trophies)
        if (trophy.For == Trophy::Reason::Champion) GiveTrophy(visit, account, trophy);
}

// ---- What games hear ----

static std::vector<TrophyItemData> GetTrophies(Visit &visit, const Nothing &) {
    // Comes before the list is built, so the answer has the new trophies in it already. They are
    // not pushed, but wait in Unseen for his next user record.
    GiveWhatIsDue(visit, visit.Player(), true);
    std::vector<TrophyItemData> all;
    const Trophies &trophies = visit.Mine<Trophies>();
    for (const Trophy &trophy : visit.TheWorld().Catalogue.Trophies) all.push_back(trophies.Tell(trophy));
    return all;
}

static void FillUser(Visit &visit, Account &account, UserData &user) {
    // Must come before Unseen is read, so that what is given now goes out with this very record.
    GiveWhatIsDue(visit, account, true);
    auto &trophies = visit.Of<Trophies>(account.User.UserId);
    user.EarnedTrophies.clear();
    // The exchange empties the list, so each trophy is announced once. A type that was earned
    // twice meanwhile is listed twice, and one that has left the catalogue is dropped.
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
