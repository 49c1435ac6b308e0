/*
 * Answers a game's calls about its player: login, user data, game data and his settings. Login
 * finds the account through a digest of the device id or makes a new one, then begins the day,
 * opens a session and returns login and user data together. News in the user data is also kept in
 * ToldNews, so that it can be told again until a later request shows that it arrived. OpenAccounts
 * ties each function to its call.
 */
#include "engine/storage/Digest.h"
#include "protocol/AccountData.h"
#include "protocol/GameData.h"
#include "protocol/LoginData.h"
#include "protocol/LoginRequest.h"
#include "server/ContentFiles.h"
#include "server/Matches.h"
#include "server/Missions.h"
#include "server/Subjects.h"
#include "server/World.h"
#include <algorithm>
#include <cstdlib>

// Who plays: logins, the player's record, and what he chose.
namespace OrdovaServer {
using namespace OrdovaService;

constexpr int MainVersion = 1, OldestSubVersion = 37; // of the protocol
constexpr size_t SessionsKept = 8;

// The main version must match exactly, while the sub version may be newer: 1.37 passes, 1.36 and
// 2.40 are refused.
void CheckVersion(int mainVersion, int subVersion) {
    if (mainVersion != MainVersion || subVersion < OldestSubVersion)
        throw Refused{ResponseCode::ClientOutDated};
}

// ---- What a record tells once ----

namespace {
struct ToldNews {                                   // that may not have arrived
    static constexpr const char *Kind = "ToldNews"; // owner: the player

    std::vector<TrophyItemData> Trophies;
    std::vector<ItemDetailData> Expired, Rewards;
    static void List(Engine::RecordFields &fields) {
        using R = ToldNews;
        fields.Add<&R::Trophies, &R::Expired, &R::Rewards>();
    }
};
} // namespace

// A game that asks for its next record has the last one. `again`: it may have got lost, and what it told
// comes once more, before what is new.
static void TellNews(Visit &visit, Account &account, UserData &user, bool again) {
    // The answer in `user` is a copy of its own and still has these rewards; emptying the account
    // keeps them from counting as new next time.
    account.User.RewardItems.clear();
    // Leaves the same list on both sides: if A was told and B is new, the answer carries A and B,
    // and so does the record for a possible repeat.
    const auto add = [](auto &told, auto &news) {
        told.insert(told.end(), news.begin(), news.end());
        news = told;
    };
    ToldNews &told = visit.Of<ToldNews>(user.UserId);
    // Not asking again means that the last answer arrived, so its news is dropped before the new
    // is added.
    if (!again) told = {};
    add(told.Trophies, user.EarnedTrophies);
    add(told.Expired, user.ExpiredItemList);
    add(told.Rewards, user.RewardItems);
}

// ---- Logging in ----

// The secret itself isn't kept: whoever reads the store can't log in with it.
static std::string OwnerOf(const LoginRequest &request) {
    if (request.LoginProvider != Ordova::LoginProvider::Guest &&
        request.LoginProvider != Ordova::LoginProvider::Simulated)
        throw Refused{ResponseCode::InvalidLoginProvider};
    // An empty device id is refused, because all games that send one would share a single account.
    if (!request.GuestLoginData || request.GuestLoginData->DeviceId.empty())
        throw Refused{ResponseCode::LoginIsNotApproved};
    // The provider's number in front keeps equal device ids of different providers apart.
    return std::to_string(int(request.LoginProvider)) + " " +
           Engine::Hex(Engine::HmacSha256("identity", request.GuestLoginData->DeviceId));
}

// The offset gives eight digits without a leading zero. It draws until it finds an id that nobody
// has.
static std::string FreeShortId(Visit &visit) {
    for (;;) {
        const std::string id = std::to_string(10000000 + visit.TheWorld().Draw(90000000));
        if (visit.FindUserId(id).empty()) return id;
    }
}

static Ordova::LanguageSetting LanguageOf(const LoginRequest &request) { // which may name one that is none
    const auto language = request.LastLanguageSetting;
    // As size_t a negative value becomes huge, so one comparison catches both ends of the range.
    return size_t(language) < Ordova::Languages().size() ? language : Ordova::LanguageSetting::English;
}

// Others get to see it, so it has an end: after 30 signs of UTF-8.
static std::string ShortName(const std::string &name) {
    // The limit in bytes fits 30 signs of four bytes each. It also ends malformed names made of
    // continuation bytes, which the count of signs would never stop.
    constexpr size_t MostSigns = 30, MostBytes = 4 * MostSigns;
    size_t end = 0;
    for (size_t signs = 0; end < std::min(name.size(), MostBytes); ++end)
        if ((name[end] & 0xC0) != 0x80 && ++signs > MostSigns) break;
    return name.substr(0, end);
}

// Where he is; or as this machine, on which the server runs too, is set up; or where his language is spoken.
static std::string CountryOf(const Catalogue &catalogue, const Place &place, const std::string &spoken) {
    // The underscore makes the region look like the end of a locale name, the form that the
    // variables below have too.
    if (const std::string here = catalogue.CountryOf("_" + place.Region); !here.empty()) return here;
    // The order is the one in which POSIX lets these variables override each other. A locale
    // without a known country, such as C, passes on to the next.
    for (const char *name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char *locale = std::getenv(name); locale && !catalogue.CountryOf(locale).empty())
            return catalogue.CountryOf(locale);
    return catalogue.CountryOf(spoken);
}

static std::string MakeAccount(Visit &visit, const LoginRequest &request) {
    const std::string userId = RandomGuid();
    Account &account = visit.Of<Account>(userId);
    UserData &user = account.User;
    user.UserId = userId;
    user.ShortId = FreeShortId(visit);
    // A simulated player brings his own name, shortened; without that data it is empty. Guests get
    // a number of their own, which need not be unique.
    user.Name = user.DisplayName =
        request.LoginProvider == Ordova::LoginProvider::Simulated
            ? ShortName(request.GoogleLoginData.value_or(GoogleLoginData()).GoogleId)
            : "Guest" + std::to_string(10000 + visit.TheWorld().Draw(90000));
    user.LanguageSetting = LanguageOf(request);
    // Energy counts from the sign-up, so no half hours from before it are credited.
    user.SignupDate = account.EnergyTime = visit.Now();
    user.EnergyCount = account.EnergyCapacity();
    user.RoomId = 5;
    user.TutorialState = TutorialState(AllTutorialModules);
    user.FlagShown = true;

    const Catalogue &catalogue = visit.TheWorld().Catalogue;
    const NewAccount &start = catalogue.NewAccount;
    user.Chips = start.Chips;
    user.Gold = start.Gold;
    user.Elo = user.MatchMakingElo = start.Elo;
    // If no division fits the starting Elo, the default one stays.
    if (const DivisionData *division = catalogue.DivisionOf(start.Elo)) user.DivisionData = *division;
    for (const ItemData &item : start.Items) {
        user.UserItems.push_back(Owned(item, visit.Now()));
        // What can be worn is put on at once, so a new player starts equipped.
        user.UserItems.back().Equipped = item.IsEquipable();
    }
    return userId;
}

static Session &BeginSession(Visit &visit, Account &account, const LoginRequest &request) {
    const std::string token = RandomText(64);
    Session &session = visit.Of<Session>(token);
    session = {account.User.UserId, token, RandomGuid(), request.Platform, visit.Now()};
    account.Sessions.push_back(token);
    // Tokens are in order of login, so the front is the oldest: the ninth login ends the first.
    // Record and token go together, or the old session would stay in the store with nothing
    // listing it.
    if (account.Sessions.size() > SessionsKept) {
        visit.Remove<Session>(account.Sessions.front());
        account.Sessions.erase(account.Sessions.begin());
    }
    return session;
}

static LoginResponse Login(Visit &visit, const LoginRequest &request) {
    // Comes first, so that an outdated game leaves no identity or account behind.
    CheckVersion(request.MainVersion, request.SubVersion);
    Identity &identity = visit.Of<Identity>(OwnerOf(request));
    // An empty user id means that this identity was never seen before. A known player is taken out
    // of a live match instead.
    const bool isNew = identity.UserId.empty();
    if (isNew)
        identity.UserId = MakeAccount(visit, request);
    else
        LeaveLiveMatch(visit, identity.UserId);

    Account &account = visit.PlayerById(identity.UserId);
    const Place place = visit.TheWorld().Where();
    // DayOf and EndOfDay count with this offset, so it has to be set before BeginDay.
    account.User.TimeZone = place.HoursFromUtc;
    const Ordova::Language &language = Ordova::Languages()[size_t(account.User.LanguageSetting)];
    account.User.Locale = language.Culture;
    // Turns a culture such as en-US into the form en_US.
    std::ranges::replace(account.User.Locale, '-', '_');
    // A country once found is kept, even if he later logs in from elsewhere.
    if (account.User.Location.empty())
        account.User.Location = CountryOf(visit.TheWorld().Catalogue, place, language.CountryCode);
    BeginDay(visit, account);
    const Session &session = BeginSession(visit, account, request);
    visit.PushToOthersOf(identity.UserId, "OnLoginFromAnotherDevice", request.Platform);

    LoginData login;
    login.IsNewUser = isNew;
    login.Token = session.Token;
    login.UserSessionId = session.Id;
    login.Platform = request.Platform;
    // Worked out at the first login and then the same for as long as the server runs.
    static const int bundleVersion = BundleVersion();
    login.IsGuest = login.KnowsRepeats = true;
    login.AssetBundleVersion = bundleVersion;
    login.PushNotifId = account.PushNotifId;
    const Answers &answers = visit.TheWorld().Answers;
    LoginResponse response;
    response.LoginData = std::make_shared<LoginData>(answers.Completed(visit, account, login));
    response.UserData = std::make_shared<UserData>(answers.Completed(visit, account, account.User));
    // A login can't tell whether the last answer arrived, so earlier news is repeated. This must
    // follow the copying of the user data above, since it empties the account's rewards.
    TellNews(visit, account, *response.UserData, true);
    return response;
}

static CheckRegisteredAccountResponse IsAccountRegistered(Visit &, const CheckRegisteredAccountRequest &) {
    return {}; // the other providers don't exist here
}

// ---- What a game asks for and tells ----

static UserData GetUserData(Visit &visit, const std::string &question) {
    Account &player = visit.Player();
    // The day begins before the copy is made, so the answer already has what the new day changed.
    BeginDay(visit, player);
    UserData user = visit.TheWorld().Answers.Completed(visit, player, player.User);
    TellNews(visit, player, user, question == UserDataAgain);
    return user;
}
static GameData GetGameData(Visit &visit, const std::string &) {
    Account &player = visit.Player();
    // Asking this shows that the login's answer came through, so its news needn't be repeated.
    visit.Mine<ToldNews>() = {}; // each login that arrives is followed by this question
    GameData data;
    data.BackEndTime = visit.Now();
    data.LastCameraSetting = player.LastCameraSetting;
    return visit.TheWorld().Answers.Completed(visit, player, data);
}
static Nothing UpdatePlayerState(Visit &visit, Ordova::PlayerState state) { // each login begins again at 0
    Ordova::PlayerState &highest = visit.Player().User.LastPlayerState;
    // Only moves upwards, so a game that reports from 0 again doesn't lose what was reached.
    highest = std::max(highest, state);
    return {};
}
static Nothing SetLanguage(Visit &visit, Ordova::LanguageSetting language) {
    // Unlike at login, where an unknown language becomes English, it is refused here and the old
    // choice stays.
    if (size_t(language) >= Ordova::Languages().size()) throw Refused{ResponseCode::NotAllowed};
    visit.Player().User.LanguageSetting = language;
    return {};
}
static Nothing UpdateFlagShown(Visit &visit, bool shown) {
    visit.Player().User.FlagShown = shown;
    return {};
}
static Nothing SetCamera(Visit &visit, int camera) {
    visit.Player().LastCameraSetting = camera;
    return {};
}
static Nothing UserIsRated(Visit &visit, const std::string &) {
    visit.Player().User.IsRateUsProposalActive = false;
    return {};
}
static std::string UpdatePushNotifId(Visit &visit, const PushNotifRequest &request) {
    constexpr size_t longest = 256; // bytes; services use far fewer
    // Refused rather than cut, since a shortened id would no longer name the same device.
    if (request.PushNotifId.size() > longest) throw Refused{ResponseCode::NotAllowed};
    visit.Player().PushNotifId = request.PushNotifId;
    return {};
}

void OpenAccounts(Answers &answers) {
    // Open to anybody, because a player has no session before this call is answered.
    answers.On(Calls::Login, &Login, Answers::From::Anybody);
    answers.On(Calls::IsAccountRegistered, &IsAccountRegistered);
    answers.On(Calls::GetUserData, &GetUserData);
    answers.On(Calls::GetGameData, &GetGameData);
    answers.On(Calls::UpdatePlayerState, &UpdatePlayerState);
    answers.On(Calls::SetLanguage, &SetLanguage);
    answers.On(Calls::UpdateFlagShown, &UpdateFlagShown);
    answers.On(Calls::SetCamera, &SetCamera);
    answers.On(Calls::UserIsRated, &UserIsRated);
    answers.On(Calls::UpdatePushNotifId, &UpdatePushNotifId);
}

} // namespace OrdovaServer
