#include "social/LeaderboardsPanel.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/ButtonTabManager.h"
#include "foundation/ui/RemotePictures.h"
#include "protocol/LoginData.h"
#include "protocol/ObjectiveType.h"
#include "protocol/RelationData.h"
#include "social/LeaderboardScrollItemAdapter.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;
using Clock = std::chrono::system_clock;

constexpr double SecondsAfterFailure = 30, SecondsIfLate = 60;

void LeaderboardsPanel::OnCreate() {
    gameObject().Add<RemotePictures>();
    mTabs = View.Tabs->Object().Add<ButtonTabManager>();
    mTabs->Initialize(*mOwner);
    mTabs->OnButtonPressed.Add(this, &LeaderboardsPanel::TabManager_OnButtonPressed);
    mPlayers = View.Players->Object().Add<LeaderboardScrollItemAdapter>();
    mPlayers->OwnRowPlace = View.OwnRow;
    mPlayers->Init();
    View.Info->Object().SetActive(mOwner->HasPanel(Ordova::PanelType::LeagueInformation));
    View.Info->Clicked.Add(Engine::Ref<Engine::Component>(this), [this] {
        mOwner->PlaySound(SoundType::MenuClick, true);
        mOwner->GoToPanel(Ordova::PanelType::LeagueInformation);
    });
}

void LeaderboardsPanel::OnShownForFirstTime() {
    mOwner->HandleObjectiveProgress(ObjectiveType::VisitLeaderboards);
}
void LeaderboardsPanel::OnShown(bool visibleAtBackground) {
    VantikPanel::OnShown(visibleAtBackground);
    if (visibleAtBackground) return;
    mRankings[Friends].MayHaveChanged = true;
    for (Ranking &ranking : mRankings) ranking.AskAgain = 0;
    mTabs->ButtonPressed(mShown, false);
}
void LeaderboardsPanel::SetLocalizations() {
    if (IsActive) ShowRanking();
}

void LeaderboardsPanel::TabManager_OnButtonPressed(int index) {
    mShown = Tab(index);
    if (IsOld(mShown)) SendPlayerRankingRequest(mShown);
    ShowRanking();
    mPlayers->ScrollTo(0);
}

// ---- What the backend knows ----

bool LeaderboardsPanel::IsOld(Tab tab) const {
    const Ranking &ranking = mRankings[tab];
    if (ranking.IsAsking || World().RealTime() < ranking.AskAgain) return false;
    return !ranking.Known || ranking.MayHaveChanged ||
           (tab != Friends && TimeLeft() <= Clock::duration::zero());
}

void LeaderboardsPanel::SendPlayerRankingRequest(Tab tab) {
    mRankings[tab].IsAsking = true;
    if (tab == Friends)
        return mWebConnection->Post(Calls::GetFriendsRanking, this, [this](const auto &answer) {
            PlayerRankingResponse(Friends, answer.Succeeded(), {answer.Data.RankingPlayers, {}, {}});
        });
    const LeaderboardType type = tab == Season    ? LeaderboardType::SeasonLeaderboard
                                 : tab == Country ? LeaderboardType::CountryLeaderboard
                                                  : LeaderboardType::GlobalLeaderboard;
    mWebConnection->Post(Calls::GetLeaderboard, type, this, [this, tab](const auto &answer) {
        PlayerRankingResponse(tab, answer.Succeeded(), answer.Data.LeaderboardData);
    });
}

void LeaderboardsPanel::PlayerRankingResponse(Tab tab, bool succeeded, Data data) {
    constexpr double glide = 1; // seconds
    Ranking &ranking = mRankings[tab];
    ranking.IsAsking = false;
    if (!succeeded) {
        ranking.AskAgain = World().RealTime() + SecondsAfterFailure;
        return;
    }
    const bool isLate = data.NextCalculationTime <= mWebConnection->PlayerData->Now();
    if (isLate) ranking.AskAgain = World().RealTime() + SecondsIfLate;
    ranking.MayHaveChanged = false;
    if (tab == Friends) {
        std::ranges::stable_sort(data.RankingPlayers, std::greater(), &LeagueUserData::Elo);
        for (int place = 0; LeagueUserData & player : data.RankingPlayers) player.Rank = ++place;
    } else
        std::ranges::stable_sort(data.RankingPlayers, {}, &LeagueUserData::Rank);
    const bool isNewer = ranking.Known && !Engine::SameRecords(*ranking.Known, data);
    ranking.Known = std::move(data);
    if (tab != mShown) return;
    ShowRanking();
    if (isNewer) mPlayers->SmoothScrollTo(0, glide);
}

// ---- What is shown ----

void LeaderboardsPanel::ShowRanking() {
    const auto &known = mRankings[mShown].Known;
    const bool isFriends = mShown == Friends, isSeason = mShown == Season;
    const auto players = known ? known->RankingPlayers : std::vector<LeagueUserData>();
    View.Nothing->Object().SetActive(isFriends && known && players.empty());
    View.Columns->Object().SetActive(!players.empty());
    View.TrendCaption->SetText(isFriends ? "" : Localization::Localize("ID_Trend"));
    View.ValueCaption->SetKey(isSeason ? "ID_VantikPassRank" : "ID_Elo");
    using Value = LeaderboardScrollItemAdapter::Value;
    mPlayers->ShowItems(players, known ? known->User : std::nullopt,
                        isSeason ? Value::SeasonRank : Value::Elo, !isFriends);
    View.Period->Object().SetActive(!isFriends && known);
    UpdateLeagueUI();
}

Clock::duration LeaderboardsPanel::TimeLeft() const {
    const auto &known = mRankings[mShown].Known;
    return known ? known->NextCalculationTime - mWebConnection->PlayerData->Now() : Clock::duration::zero();
}

// Its first week lasts until the first Sunday, all others begin on a Monday.
static int WeekOfYear(Clock::time_point now) {
    using namespace std::chrono;
    const auto today = floor<days>(now);
    const sys_days first = year_month_day(today).year() / January / 1;
    const auto daysBefore = weekday(first).iso_encoding() - 1; // of the first week, in the old year
    return int((today - first).count() + daysBefore) / 7 + 1;
}

void LeaderboardsPanel::UpdateLeagueUI() {
    using namespace std::chrono;
    const bool isSeason = mShown == Season;
    const int number = isSeason ? mWebConnection->PlayerData->Season() : WeekOfYear(Clock::now());
    View.Week->SetText(Localization::Localize(isSeason ? "ID_Season" : "ID_Week") + " " +
                       std::to_string(number));
    const auto left = std::max(ceil<minutes>(TimeLeft()), minutes(0));
    View.Countdown->SetText(FormatText(Localization::Localize("ID_NextUpdateXXX"), left / days(1),
                                       left % days(1) / hours(1), left % hours(1) / minutes(1)));
}

void LeaderboardsPanel::OnFrame() {
    if (!IsActive || mShown == Friends) return;
    if (IsOld(mShown)) SendPlayerRankingRequest(mShown);
    UpdateLeagueUI();
}

} // namespace UI
} // namespace Ordova
