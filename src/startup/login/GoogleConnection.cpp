/*
 * Signs the player in with his platform account and reports his progress back to that account. A
 * sign-in runs from Begin through a repeating routine, Look, to OnAuthenticate, which ends in a
 * login request, in an id for whoever asked, or in another try; GiveUp ends it when the looks are
 * used up. mIdWanted decides which of the two purposes a sign-in has. Independently of that,
 * changes of currency, new trophies and arriving game data send achievements, a score and counts
 * of money.
 */
#include "startup/login/GoogleConnection.h"
#include "backend/AccountEvents.h"
#include "backend/LoginCoordinator.h"
#include "engine/storage/PreferenceStore.h"
#include "foundation/PlayerPrefConstants.h"
#include "outside_services/PlatformAccount.h"
#include "protocol/ChallengeProgress.h"
#include "protocol/RewardData.h"
#include "protocol/UserData.h"
#include <algorithm>

namespace Ordova {
using namespace OrdovaService;

static constexpr const char *Looking = "platform sign-in"; // the routine

GoogleConnection::GoogleConnection(WebApiConnection &webConnection)
    : LoginConnection(webConnection, LoginProvider::Google) {
    // Progress is sent whenever the currency changes, not only at login, so the thresholds are
    // checked again each time.
    WebConnection.UserCurrencyUpdated.Add(&WebConnection, [this] { SendAchievements(); });
    WebConnection.World().Get<AccountEvents>().TrophyGained.Add(
        &WebConnection, [this](const TrophyItemData &trophy) { SendTrophy(trophy.Name); });
}

PlatformAccount &GoogleConnection::Account() const {
    return WebConnection.World().Get<PlatformAccount>();
}

// ---- Signing in ----

bool GoogleConnection::IsAvailable() const {
    return Account().Exists();
}
void GoogleConnection::SignIn() {
    // Drops a waiting request for the id; otherwise OnAuthenticate would answer that one instead
    // of logging in.
    mIdWanted = {};
    mWasAsked = false;
    Begin();
}
// Leaves mWasAsked alone: if he was asked in an earlier sign-in, the first look only looks, and
// the second may ask.
void GoogleConnection::GetUserId(UserIdHandler told) {
    mIdWanted = std::move(told);
    Begin();
}
void GoogleConnection::Begin() {
    // The first time nobody is signed out, so a session that the platform already has can be used.
    if (std::exchange(mHasBegun, true)) SignOut(); // each sign-in has a code of its own, good for one login
    mLooks = mLooksSinceAsked = 0;
    mAccessToken.clear();
    if (Account().Exists()) return RetryConnection();
    WebConnection.After(0, [this] { GiveUp(); });
}
// Only restarts the routine. The counts of looks go on, as Begin alone resets them, and so
// repeated failures come to an end.
void GoogleConnection::RetryConnection() {
    WebConnection.Stop(Looking);
    WebConnection.Every(FirstLook, NextLook, [this] { Look(); }, Looking);
}

void GoogleConnection::Look() {
    const bool isKnown =
        WebConnection.World().Get<Engine::PreferenceStore>().Has(PlayerPrefConstants::VersionedLoginKey());
    // For a SignIn on a device without a stored login key, with each try failing: look 1 asks,
    // look 2 waits, look 3 asks again and look 4 gives up. With the key, look 1 asks, look 2 waits
    // and look 3 gives up.
    const int most = isKnown ? 2 : 3;
    ++mLooks;
    ++mLooksSinceAsked;
    const bool isIn = Account().IsAuthenticated();
    if (!isIn && mLooks <= most && mLooksSinceAsked <= int(mWasAsked)) return;
    // The routine rests while the platform asks him; a failure starts it again through
    // RetryConnection.
    WebConnection.Stop(Looking);
    if (isIn) return OnAuthenticate(true);
    if (mLooks > most) return GiveUp();
    mLooksSinceAsked = 0;
    mWasAsked = true;
    Account().Authenticate([this](bool success) { OnAuthenticate(success); });
}

void GoogleConnection::OnAuthenticate(bool success) {
    auto &login = WebConnection.World().Get<LoginCoordinator>();
    // An id may be wanted while another connection is the active one, as when accounts are linked,
    // so this check is for logins only.
    if (!mIdWanted && login.ActiveConnection != this) return; // too late: he plays as somebody else
    WebConnection.Stop(Looking);                              // a later try may look already
    if (!success) return RetryConnection();
    // The member is emptied before the handler runs, so the handler may ask for an id again
    // without losing its new request.
    if (mIdWanted) return std::exchange(mIdWanted, {})(Account().UserId());
    // Must be set before the request goes out, as GetLoginRequest and ReadyForConnection read it.
    mAccessToken = Account().ServerAuthCode();
    login.SendLoginRequest(LoginProvider::Google, IsLinkAccount);
}

void GoogleConnection::GiveUp() {
    // An empty id tells the asker that there is none; the login coordinator hears nothing of it.
    if (mIdWanted) return std::exchange(mIdWanted, {})("");
    WebConnection.World().Get<LoginCoordinator>().OnLoginFailed(
        ResponseCode::Fail, LoginProviderError::GoogleAuthenticationFailed);
}

void GoogleConnection::SignOut() {
    WebConnection.Stop(Looking);
    mAccessToken.clear();
    if (Account().IsAuthenticated()) Account().SignOut();
}

// ---- What the backend hears ----

bool GoogleConnection::ReadyForConnection() const {
    // Signed in alone isn't enough: after GetUserId the code is empty, and only a login fills it.
    return Account().IsAuthenticated() && !Account().UserId().empty() && !mAccessToken.empty();
}
LoginRequest GoogleConnection::GetLoginRequest() const {
    LoginRequest request = LoginConnection::GetLoginRequest();
    request.GoogleLoginData = GoogleLoginData{mAccessToken, "", Account().UserId()};
    request.Source = "Google";
    return request;
}

// ---- What the platform hears ----

void GoogleConnection::OnGameDataReceived() {
    // Without an earlier state, the call below only notes the present one and sends no movement.
    mMoney.reset(); // what moved since he last played here, another device has counted
    SendAchievements();
}

void GoogleConnection::SendAchievements() {
    // Returns before mMoney changes, so what moves while he is signed out is counted at the next
    // call that finds him signed in.
    if (!Account().IsAuthenticated()) return;
    const UserData &user = *WebConnection.PlayerData->UserData;
    // Unlocks each step reached, not just the highest: level 12 gives Level2, Level5 and Level10,
    // and gives them again at later calls.
    const auto unlock = [this](const std::string &name, int64_t reached, std::initializer_list<int> steps) {
        for (const int step : steps)
            if (reached >= step) Account().Unlock(name + std::to_string(step));
    };
    unlock("Level", user.GetLevel(), {2, 5, 10, 20, 30, 40, 50, 60, 70, 80, 90, 99});
    unlock("MatchesWon", user.MatchesWon, {5, 10, 25, 50, 100, 250, 500, 750, 1000});
    unlock("Chips", user.Chips, {5000, 10000, 50000, 100000, 500000});
    if (!user.ChallengeProgress.empty()) Account().Unlock("FirstChallenge");
    constexpr std::string_view divisions[] = {"Bronze",  "Silver", "Gold",   "Emerald",
                                              "Diamond", "Vantik", "Master", "Legend"};
    if (user.DivisionData && std::ranges::count(divisions, user.DivisionData->DivisionName))
        Account().Unlock("Division" + user.DivisionData->DivisionName);
    Account().ReportScore("Elo", int64_t(user.Elo));
    // Keeps the new state and compares it with the last one. From 1000 chips to 700 the movement
    // is -300, sent as 300 of "ChipsSpent". Gains and losses between two calls cancel out.
    const auto before = std::exchange(mMoney, Money{user.Chips, user.Gold});
    if (!before) return;
    SendMovement("Chips", user.Chips - before->Chips);
    SendMovement("Gold", user.Gold - before->Gold);
}

void GoogleConnection::SendTrophy(const std::string &name) {
    constexpr std::string_view trophies[] = {"TundrelCategory0", "TundrelCategory1", "TundrelCategory2",
                                             "TundrelCategory",  "VantikCategory0",  "VantikCategory1",
                                             "VantikCategory2",  "VantikComplete"};
    // Only the trophies listed here have a counterpart; others are passed over.
    if (std::ranges::count(trophies, name)) Account().Unlock("Trophy" + name);
}

void GoogleConnection::SendMovement(const std::string &currency, int64_t amount) {
    if (amount != 0) Account().Count(currency + (amount > 0 ? "Earned" : "Spent"), std::abs(amount));
}

} // namespace Ordova
