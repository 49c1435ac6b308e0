#include "social/ProfilePanel.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Phrases.h"
#include "foundation/ui/RemotePictures.h"
#include "foundation/ui/VantikTabManager.h"
#include "lobby/InfoTipBox.h"
#include "player_ui/ProfileTagPanel.h"
#include "player_ui/StatManager.h"
#include "player_ui/V2DivisionManager.h"
#include "protocol/GameData.h"
#include "protocol/ObjectiveType.h"
#include "protocol/UserData.h"
#include "social/ProfileStatsScrollView.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void ProfilePanel::OnCreate() {
    gameObject().Add<RemotePictures>();
    mTabs = View.Tabs->Object().Add<VantikTabManager>();
    mTabs->Initialize(*mOwner);
    mTabs->SetSelectedIndex(0);
    mTabs->OnButtonPressed.Add(this, &ProfilePanel::TabManager_OnButtonPressed);
    mStatistics = View.Figures->Object().Add<ProfileStatsScrollView>();
    mStatistics->Init();
    mEquipment = WornItems(View.Equipment->Object(), WornItems::Whose::Own);
    mTips = View.Tips->Object().Add<InfoTipBox>([this](InfoTipBox &box) {
        box.Bubble = View.Tip;
        box.Pointer = View.TipPointer;
        box.TitleText = View.TipTitle;
        box.Words = View.TipWords;
    });
}

void ProfilePanel::OnShown(bool visibleAtBackground) {
    VantikPanel::OnShown(ObjectiveType::VisitProfile, visibleAtBackground);
    ShowPlayer();
    UpdateTrophyData();
    if (visibleAtBackground) return;
    UpdateStatisticsData();
    mTabs->ButtonPressed(0, false);
    View.Own->SetOffset(0);
}
void ProfilePanel::OnVisibilityChanged(bool visibility) {
    VantikPanel::OnVisibilityChanged(visibility);
    mTips->CloseAll();
}
void ProfilePanel::SetLocalizations() {
    if (!IsActive) return;
    ShowPlayer();
    UpdateTrophy();
}

void ProfilePanel::TabManager_OnButtonPressed(int index) {
    mTips->CloseAll();
    View.Own->Object().SetActive(index == 0);
    View.Figures->Object().SetActive(index == 1);
}

// ---- Who he is ----

void ProfilePanel::ShowPlayer() {
    const UserData &user = *mWebConnection->PlayerData->UserData;
    ProfileTagPanel{View.Name, {}, {}, View.Flag}.InitData(user);
    ProfileTagPanel::ShowFace(*View.Face, ProfileTagPanel::DetailOf(user), ProfileTagPanel::Guest);
    UpdateLevelInfo(user);
    UpdateLeague(user.Elo);
    StatManager({View.TotalPower, View.TotalSpin, View.TotalHelper, View.TotalTime})
        .UpdateEquipmentStats(user.UserItems);
    mEquipment.Show(user.UserItems);
}

void ProfilePanel::UpdateLevelInfo(const UserData &user) {
    float progress = 0;
    int nextLevel = 0;
    const int level = UserData::GetLevel(progress, nextLevel, user.XP);
    View.LevelBar->Value = progress;
    View.Level->SetText(Localization::Localize("ID_Level") + " " + std::to_string(level));
    View.Xp->SetText(FormatText("XP: {0:n0}/{1:n0}", user.XP, nextLevel));
}

void ProfilePanel::UpdateLeague(double elo) {
    const auto &divisions = mWebConnection->PlayerData->GameData->Divisions;
    const DivisionData *division = V2DivisionManager::GetNearestDivision(divisions, elo);
    if (!division) return;
    const DivisionData *next = V2DivisionManager::GetDivision(divisions, division->DivisionId + 1);
    const std::string caption = Labelled(Say("ID_Elo"), FormatText("{0:n0}", int(elo)));
    View.League->SetText(FormatText(Say("ID_XLeague"), V2DivisionManager::NameOf(*division)));
    View.Division->Picture = V2DivisionManager::GetDivisionSprite(World(), division->DivisionId);
    View.Elo->SetText(next ? caption + FormatText("/{0:n0}", int(division->MaxElo)) : caption);
    View.LeagueBar->Value = V2DivisionManager::GetProgress(divisions, *division, int(elo));
}

void ProfilePanel::UpdateStatisticsData() {
    const std::string &own = mWebConnection->PlayerData->UserData->UserId;
    mWebConnection->Post(Calls::GetPlayerStatistics, {own, "", PlayerStatisticsRequest::EveryGameType}, this,
                         [this](const auto &answer) {
                             if (answer.Succeeded()) mStatistics->ShowItems(answer.Data.PlayerStatistics);
                         });
}

// ---- Trophies ----

void ProfilePanel::UpdateTrophyData() {
    mWebConnection->Post(Calls::GetTrophies, this, [this](const auto &answer) {
        if (!answer.Succeeded()) return;
        mTrophyItems = answer.Data;
        std::ranges::stable_sort(mTrophyItems, std::greater(), &Trophy::TrophyType);
        UpdateTrophy();
    });
}

void ProfilePanel::UpdateTrophy() {
    while (mTrophyCells.size() < mTrophyItems.size()) {
        const Views::Trophy &cell = mTrophyCells.emplace_back(View.Trophies->Object());
        cell.Root->Clicked.Add(Engine::Ref<Engine::Component>(this),
                               [this, i = mTrophyCells.size() - 1] { ShowTrophyInfo(i); });
    }
    for (size_t i = 0; i < mTrophyCells.size(); ++i) {
        const Views::Trophy &cell = mTrophyCells[i];
        cell.Root->Object().SetActive(i < mTrophyItems.size());
        if (i >= mTrophyItems.size()) continue;
        const Trophy &trophy = mTrophyItems[i];
        const bool isEarned = trophy.LastGivenDate && trophy.EarnedCount;
        cell.Picture->Grey = !isEarned;
        cell.Picture->Alpha = isEarned ? 1 : 0.5;
        cell.Name->Alpha = isEarned ? 1 : 0.62;
        cell.Unknown->Object().SetActive(!isEarned);
        cell.Name->SetText(
            FormatText("{0} x{1}", Localization::Localize(trophy.Description), trophy.EarnedCount));
        gameObject().Find<RemotePictures>()->Show(*cell.Picture, HelperManager::GetTrophyUrl(trophy.Name));
    }
}

void ProfilePanel::ShowTrophyInfo(size_t index) {
    const Trophy &trophy = mTrophyItems[index];
    mTips->ShowTitledTipBox(*mTrophyCells[index].Root, Localization::Localize(trophy.Description),
                            Localization::Localize(trophy.EarnDescription));
}

} // namespace UI
} // namespace Ordova
