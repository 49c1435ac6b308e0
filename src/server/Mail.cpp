/*
 * Keeps a mailbox for each player, in which letters move between a current and an expired list as
 * the clock demands. Every access goes through MailboxOf, which sorts the two lists out before it
 * hands over the mailbox. SendMail is the one way in, for other subjects as well as for the
 * letters about levels, divisions and seasons that are written here. The players' calls list,
 * delete and collect; a friend request that is deleted or pushed out is also struck from the
 * receiver's Relations.
 */
#include "server/Mail.h"
#include "protocol/UserData.h"
#include "server/Friends.h"
#include "server/Goods.h"
#include "server/Levels.h"
#include "server/Subjects.h"
#include "server/World.h"
#include <algorithm>
#include <utility>

namespace OrdovaServer {
using namespace OrdovaService;
using Letter = UserMailBoxItemData;

constexpr size_t LettersKept = 100; // rewards aside

namespace {
struct Mailbox {
    static constexpr const char *Kind = "Mailbox"; // owner: the player

    std::vector<Letter> Letters;  // the oldest first
    int GiftOfSeason = 0;         // the last season that brought one
    std::vector<int> GiftsBefore; // other seasons that did
    std::vector<Letter> Expired;  // rewards that come back if only a clock was ahead
    static void List(Engine::RecordFields &fields) {
        fields.Add<&Mailbox::Letters, &Mailbox::GiftOfSeason, &Mailbox::GiftsBefore, &Mailbox::Expired>();
    }
};
} // namespace

static bool IsReward(const Letter &letter) {
    return letter.ItemType == MailBoxItemType::Reward;
}
static bool IsNotice(const Letter &letter) {
    return letter.ItemType == MailBoxItemType::Notification;
}
static bool IsRequestOf(const Letter &letter, const std::string &userId) {
    return letter.ItemType == MailBoxItemType::FriendRequest && letter.RequesterUserId == userId;
}

// Moves letters by the clock on each call, so iterators and references into Letters from before a
// call may no longer hold. Callers fetch the mailbox again instead of keeping them.
static Mailbox &MailboxOf(Visit &visit, const std::string &userId) {
    Mailbox &mailbox = visit.Of<Mailbox>(userId);
    const auto lasts = [now = visit.Now()](const Letter &letter) {
        return !letter.ExpireDate || *letter.ExpireDate > now;
    };
    // The partition keeps the order of both groups and returns the second one, the letters that
    // match which. They are appended to the other list and then cut off here.
    const auto move = [](std::vector<Letter> &from, std::vector<Letter> &to, const auto &which) {
        const auto moved = std::ranges::stable_partition(from, std::not_fn(which));
        to.insert(to.end(), moved.begin(), moved.end());
        from.erase(moved.begin(), moved.end());
        return !moved.empty();
    };
    // Expired letters go out first. Those that have just gone fail the test of the second move, so
    // they don't come straight back.
    move(mailbox.Letters, mailbox.Expired, std::not_fn(lasts));
    // Letters that come back land at the end, so the list is sorted by date again: the limit in
    // SendMail and the order in GetMail count on the oldest being first.
    if (move(mailbox.Expired, mailbox.Letters, lasts))
        std::ranges::stable_sort(mailbox.Letters, {}, &Letter::CreatedDate);
    return mailbox;
}

// A friend request that is thrown away was refused: he may ask again.
static void RefuseIfRequest(Visit &visit, const std::string &userId, const Letter &letter) {
    if (letter.ItemType == MailBoxItemType::FriendRequest)
        std::erase(visit.Of<Relations>(userId).Requests, letter.RequesterUserId);
}

// The letter is taken by value, so its id and date can be set here, and it can still be pushed to
// the player after the list has changed.
void SendMail(Visit &visit, const std::string &userId, Letter letter) {
    letter.Id = RandomGuid();
    letter.CreatedDate = visit.Now();
    if (letter.ItemType == MailBoxItemType::FriendRequest)
        TakeBackRequest(visit, userId, letter.RequesterUserId);
    auto &letters = MailboxOf(visit, userId).Letters;
    letters.push_back(letter);
    // The 101st letter that isn't a reward pushes one out. Rewards are neither counted nor removed
    // here.
    if (std::ranges::count_if(letters, std::not_fn(IsReward)) > int(LettersKept)) {
        // The search for a notice stops before the letter that has just arrived, so that a new
        // notice doesn't remove itself. Without an older notice, the oldest letter that isn't a
        // reward goes, even a friend request.
        const auto newest = letters.end() - 1;
        auto oldest = std::find_if(letters.begin(), newest, IsNotice); // nobody waits for its answer
        if (oldest == newest) oldest = std::ranges::find_if_not(letters, IsReward);
        RefuseIfRequest(visit, userId, *oldest);
        letters.erase(oldest);
    }
    visit.Push(userId, "OnMailItemReceived", letter);
}

void TakeBackRequest(Visit &visit, const std::string &userId, const std::string &requesterUserId) {
    std::erase_if(MailboxOf(visit, userId).Letters,
                  [&](const Letter &letter) { return IsRequestOf(letter, requesterUserId); });
}

// ---- Calls ----

static GetUserMailBoxItemsResponse GetMail(Visit &visit, const std::string &) {
    auto &letters = MailboxOf(visit, visit.From().UserId).Letters;
    // The answer is copied before the letters are marked as read, so it still shows which ones
    // were new to the player.
    GetUserMailBoxItemsResponse answer{{letters.rbegin(), letters.rend()}}; // the newest first
    for (Letter &letter : letters) letter.ItemRead = true;
    return answer;
}

static bool DeleteMail(Visit &visit, const DeleteMailBoxItemRequest &request) {
    std::erase_if(MailboxOf(visit, visit.From().UserId).Letters, [&](const Letter &letter) {
        // Ids that aren't in the mailbox are passed over, and the call answers true all the same.
        if (!std::ranges::count(request.MailBoxItemIdList, letter.Id)) return false;
        RefuseIfRequest(visit, visit.From().UserId, letter);
        return true;
    });
    return true;
}

static CollectMailBoxRewardResponse CollectReward(Visit &visit, const CollectMailBoxRewardRequest &request) {
    auto &letters = MailboxOf(visit, visit.From().UserId).Letters;
    const auto letter = std::ranges::find(letters, request.MailBoxItemId, &Letter::Id);
    // A reward past its date has already been moved out by MailboxOf, so it isn't found and is
    // refused like an unknown id.
    if (letter == letters.end() || !letter->RewardData) throw Refused{ResponseCode::RewardIsExpired};
    // Copied, because erasing destroys the letter that holds it.
    const ItemDetailData reward = *letter->RewardData;
    letters.erase(letter); // giving may bring new ones
    Give(visit, visit.Player(), reward);
    return {visit.Player().Balances()};
}

// ---- What the server writes itself ----

static void WriteOfLevel(Visit &visit, Account &account, LevelUpData &rise) {
    Letter letter;
    letter.NotificationMailBoxItemType = NotificationMailBoxItemType::LevelUp;
    letter.DescriptionParameter = std::to_string(rise.NewLevel);
    SendMail(visit, account.User.UserId, letter);
}

static void WriteOfDivision(Visit &visit, Account &account, DivisionChange &change) {
    Letter letter;
    letter.NotificationMailBoxItemType = change.To > change.From ? NotificationMailBoxItemType::DivisionUp
                                                                 : NotificationMailBoxItemType::DivisionDown;
    letter.DescriptionParameter = std::to_string(change.To);
    SendMail(visit, account.User.UserId, letter);
}

// One at the player's first login in each season. It can be claimed until the season ends.
static void GiveOfSeason(Visit &visit, const std::string &userId) {
    const Catalogue &catalogue = visit.TheWorld().Catalogue;
    const SeasonData season = catalogue.SeasonAt(visit.Now());
    Mailbox &mailbox = MailboxOf(visit, userId);
    const bool hasOne = mailbox.GiftOfSeason == season.SeasonIndex ||
                        std::ranges::count(mailbox.GiftsBefore, season.SeasonIndex) > 0;
    // Without any gifts in the catalogue the season isn't marked, so its gift can still come once
    // there are some.
    if (catalogue.SeasonGifts.empty() || hasOne) return;
    // The former season moves to the list as the new one takes its place. After 6 and then 7,
    // GiftOfSeason is 7 and 6 is in GiftsBefore, so a clock set back to season 6 brings no second
    // gift.
    mailbox.GiftsBefore.push_back(std::exchange(mailbox.GiftOfSeason, season.SeasonIndex));
    Letter letter;
    letter.ItemType = MailBoxItemType::Reward;
    // The gifts take turns: of three, season 7 brings the one at index 1.
    letter.RewardData = catalogue.SeasonGifts[size_t(season.SeasonIndex) % catalogue.SeasonGifts.size()];
    letter.ExpireDate = season.StartDate + std::chrono::days(season.SeasonLengthAsDays);
    if (const auto &item = letter.RewardData->ItemData) {
        letter.ItemImageUrl = item->ImageName;
        letter.DescriptionParameter = item->Description;
    }
    SendMail(visit, userId, letter);
}

static void FillUser(Visit &visit, Account &account, UserData &user) {
    // The gift comes before the count, so that a letter written just now is already in the mailbox
    // when unread ones are counted.
    GiveOfSeason(visit, account.User.UserId);
    user.UnreadMailBoxItemCount =
        int(std::ranges::count(MailboxOf(visit, account.User.UserId).Letters, false, &Letter::ItemRead));
}

void OpenMail(Answers &answers) {
    answers.On(Calls::GetMail, &GetMail);
    answers.On(Calls::DeleteMail, &DeleteMail);
    answers.On(Calls::CollectMailReward, &CollectReward);
    answers.Fill<LevelUpData>(&WriteOfLevel);
    answers.Fill<DivisionChange>(&WriteOfDivision);
    answers.Fill<UserData>(&FillUser);
}

} // namespace OrdovaServer
