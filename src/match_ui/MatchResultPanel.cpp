#include "match_ui/MatchResultPanel.h"
#include "backend/WebApiConnection.h"
#include "engine/ui/Tween.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Phrases.h"
#include "foundation/ui/Laurel.h"
#include "match/V2MultiSessionClient.h"
#include "match/V2VantikGameManager.h"
#include "match/rules/EightBallRules.h"
#include "match_ui/IngameUIManager.h"
#include "match_ui/MissionGains.h"
#include "match_ui/Scoreboard.h"
#include "match_ui/V2ChatController.h"
#include "outside_services/VideoAdManager.h"
#include "player_ui/V2DivisionManager.h"
#include "protocol/GameData.h"
#include "protocol/LoginData.h"
#include "protocol/MatchData.h"
#include "protocol/UserData.h"
#include "protocol/live/GameConstants.h"
#include "table/V2CameraUIManager.h"
#include "views/Looks.h"
#include "views/Reward.h"
#include <cmath>
#include <numeric>
#include <utility>

namespace Ordova {
inline namespace UI {
using OrdovaNetwork::PlayerGameResultType;

void MatchResultPanel::SetUp(IngameUIManager &interface) {
    Initialize(interface);
    mInterface = interface;
    mGameManager = interface.GameManager;
    View.Lobby->Clicked.Add(this, &MatchResultPanel::OnLobbyButtonClicked);
    View.Chat->Clicked.Add(Engine::Ref<Engine::Component>(this), [this] { mInterface->Chat->ShowPanel(); });
    View.Rematch->Clicked.Add(this, &MatchResultPanel::OnRematchButtonClicked);
}

void MatchResultPanel::OnLobbyButtonClicked() {
    mInterface->PlaySound(SoundType::ButtonClick, true);
    mGameManager->Line().SendQuitRequest();
    const bool posesAsPerson = mGameManager->IsVersusAI && mGameManager->IsAgainstPerson();
    const bool mayPlayVideo = mGameManager->TheMatchType == MatchType::Tournament || posesAsPerson ||
                              mGameManager->ClientConnection->MatchData().PlayingWithFriend;
    mayPlayVideo ? mInterface->ReturnToLobbyAfterVideo() : mInterface->DirectReturnToLobby();
}

void MatchResultPanel::OnRematchButtonClicked() {
    mInterface->PlaySound(SoundType::ButtonClick, true);
    HideRematchButton(); // it is pressed once
    mInterface->CameraUIMgr->SaveAimCameraPref();
    if (mGameManager->IsHotseat)
        mGameManager->RestartGameAsHotseat();
    else if (mGameManager->IsVersusAI)
        mGameManager->RestartGameAsVersusAI(false);
    else {
        ShowBesideRematch(Localization::Localize("ID_WaitingForOpponent"));
        mGameManager->Line().SendRematchRequest();
    }
}

void MatchResultPanel::HideRematchButton() {
    View.Rematch->Object().SetActive(false);
    View.Lobby->SetLook(Looks::Primary, true);
    View.Request->Object().SetActive(false);
}
void MatchResultPanel::ShowBesideRematch(const std::string &text) {
    View.Request->SetText(text);
    View.Request->Object().SetActive(true);
}
void MatchResultPanel::ShowOpponentRematchRequest() {
    if (View.Rematch->Object().ActiveSelf())
        ShowBesideRematch(Localization::Localize("ID_OpponentWantsRematch"));
}
void MatchResultPanel::EndRematches(const std::string &why) {
    if (std::exchange(mHasEndedRematches, true)) return; // the first reason is the true one
    HideRematchButton();
    if (IsVisible) ShowBesideRematch(why); // else the result says it
}

void MatchResultPanel::ShowPanel(const MatchResultPanelData &result) {
    mResult = result;
    ShowHeader();
    const bool isDuel = mGameManager->TheMatchType == MatchType::Friendly;
    const bool counts = mGameManager->IsAgainstPerson() && (!isDuel || mResult.HasGains());
    const bool isKnown = mGameManager->IsResultBooked; // what it brought
    View.Gains->Object().SetActive(counts && isKnown);
    View.Later->Object().SetActive(counts && !isKnown);
    View.TooShort->Object().SetActive(counts && isKnown && mResult.IsWon && !mResult.HasGains());
    View.NoRanked->Object().SetActive(!counts);
    View.Boost->Object().SetActive(mResult.ExperienceBoost > 0);
    View.Boost->SetText(Labelled(Localization::Localize("ID_Booster"),
                                 FormatText(Localization::Localize("ID_XMoreXP"), mResult.ExperienceBoost)));
    if (counts) {
        UpdateRewards();
        ShowGains(0);
        OfferVideo();
    }
    if (counts && isKnown) {
        auto &missions = View.Missions->Object().Add<MissionGains>();
        missions.Lines = View.MissionLines;
        missions.Show(*mGameManager->WebConnection);
    }
    // A ranked match is over, and so is one against an opponent who only seems to be there.
    const bool ranked = mGameManager->ClientConnection->MatchData().Bet == Bet::Ranked;
    View.OutOfArena->Object().SetActive(ranked && !mResult.IsWon);
    const bool canRematch = !mHasEndedRematches && !ranked && !(mGameManager->IsVersusAI && counts);
    View.Rematch->Object().SetActive(canRematch);
    View.Lobby->SetLook(Looks::Primary, !canRematch);
    View.Lobby->Object().FindBelow<Engine::Text>()->SetKey(ranked ? "ID_ContinueNoQuestionMark"
                                                                  : "ID_ReturnToLobby");
    View.Chat->Object().SetActive(mInterface->Chat->IsActive());
    DefaultHighlightedButton = canRematch ? View.Rematch : View.Lobby;
    GuiPanel::ShowPanel();
}

void MatchResultPanel::ShowHeader() {
    const V2PlayerManager &players = *mGameManager->GamePlayerManager;
    const std::string own = mInterface->NameOf(*players.ThisPlayer()),
                      other = mInterface->NameOf(*players.OtherPlayer());
    const bool hotseat = mGameManager->IsHotseat;
    View.Title->SetText(hotseat ? FormatText(Localization::Localize("ID_XWins"), mResult.IsWon ? own : other)
                                : Localization::Localize(mResult.IsWon ? "ID_YouWin" : "ID_YouLost"));
    const std::string lead = Lead();
    View.Lead->SetText(lead);
    View.Lead->Object().SetActive(!lead.empty());
    View.NameMe->SetText(own);
    View.NameRival->SetText(other);
    ShowPlayers();
    ShowLights();
    View.GamesMe->CountTo(mResult.ThisPlayerScore - mResult.IsWon); // this match is added in a moment
    View.GamesRival->CountTo(mResult.OtherPlayerScore - !mResult.IsWon);
}

void MatchResultPanel::ShowPlayers() {
    const V2PlayerManager &players = *mGameManager->GamePlayerManager;
    const V2VantikPlayer &own = *players.ThisPlayer(), &other = *players.OtherPlayer();
    mInterface->ShowFace(*View.FaceMe, own);
    mInterface->ShowFace(*View.FaceRival, other);
    mInterface->ShowOrigin(*View.FlagMe, *View.DivisionMe, own);
    mInterface->ShowOrigin(*View.FlagRival, *View.DivisionRival, other);
    const bool isHotseat = mGameManager->IsHotseat;
    View.LevelMe->SetText(std::to_string(own.VantikUserData->GetLevel()));
    View.LevelMe->Object().SetActive(!isHotseat);
    View.LevelRival->SetText(std::to_string(other.VantikUserData->GetLevel()));
    View.LevelRival->Object().SetActive(!isHotseat && other.Type != V2VantikPlayer::PlayerControllerType::AI);
}

void MatchResultPanel::ShowLights() {
    const auto light = [](Engine::Image &glow, bool won) {
        glow.SetFile(won ? "glow-green.png" : "glow-red.png");
    };
    light(*View.Light, mResult.IsWon || mGameManager->IsHotseat); // there somebody has won here
    light(*View.GlowMe, mResult.IsWon);
    light(*View.GlowRival, !mResult.IsWon);
    View.SparksMe->SetLook(Looks::Embers, !mResult.IsWon);
    View.SparksRival->SetLook(Looks::Embers, mResult.IsWon);
    for (const auto &leaf : {View.LeafLeft, View.LeafRight}) {
        const bool wilted = !mResult.IsWon && !mGameManager->IsHotseat;
        leaf->Grey = wilted;
        leaf->Tint = Engine::White.Faded(wilted ? 0.4 : 1);
    }
    Laurel{View.LeafLeft, View.LeafRight}.Open(0);
}

void MatchResultPanel::Celebrate() {
    constexpr double seconds = 0.5;
    View.SparksMe->Burst();
    View.SparksRival->Burst();
    Engine::Tween::Run(
        *this, seconds,
        [leaves = Laurel{View.LeafLeft, View.LeafRight}](double share) { leaves.Open(share); }, {},
        Engine::Ease::Back);
}

std::string MatchResultPanel::Lead() const {
    const V2PlayerManager &players = *mGameManager->GamePlayerManager;
    const V2VantikPlayer &own = *players.ThisPlayer(), &other = *players.OtherPlayer();
    if (mResult.IsConceded && mGameManager->IsHotseat)
        return FormatText(Localization::Localize("ID_XConceded"),
                          mInterface->NameOf(mResult.IsWon ? other : own));
    if (mResult.IsConceded)
        return Localization::Localize(mResult.IsWon ? "ID_OpponentConceded" : "ID_YouConceded");
    if (!mResult.IsPlayedToTheEnd && mResult.IsWon) return mInterface->WhyOpponentIsGone();
    constexpr int most = OrdovaNetwork::GameConstants::MaxTimeExpiredCount;
    if (!mResult.IsWon && mGameManager->TimeExpiredCount >= most)
        return FormatText(Localization::Localize("ID_InactiveRounds"), most);
    // His last one may have ended the match before this device's clock.
    if (mResult.IsWon && mGameManager->OthersTimeExpiredCount >= most - 1 &&
        !mGameManager->GameRules->IsGameOver())
        return FormatText(Localization::Localize("ID_OpponentInactive"), most);
    // In eight-ball the one at the table may have lost by his own shot, and should learn why.
    const auto *eightBall = dynamic_cast<const EightBallRules *>(mGameManager->GameRules.get());
    const bool isLostHere = players.CurrentPlayer()->PlayerGameResult == PlayerGameResultType::Lost;
    if (eightBall && isLostHere && eightBall->HasKnockedOff8)
        return Localization::Localize("ID_EightBallOffTable");
    if (eightBall && isLostHere)
        return eightBall->CanHitBall8 && eightBall->IsFaul()
                   ? FormatText(Localization::Localize("ID_EightBallWithFoul"),
                                eightBall->GetFoulText(players.IsItMyTurn() && !mGameManager->IsHotseat))
                   : Localization::Localize("ID_EightBallTooSoon");
    if (!mResult.IsPlayedToTheEnd || own.Points + other.Points == 0) return {}; // he may be ahead
    return Localization::Localize("ID_MatchResult") + "  " + std::to_string(own.Points) + " – " +
           std::to_string(other.Points);
}

void MatchResultPanel::UpdateRewards() {
    for (const auto &[key, amount] : mResult.Rewards) AddReward(key, amount);
}
void MatchResultPanel::AddReward(const std::string &key, int amount) {
    View.Earned->Object().SetActive(true);
    const Views::Reward line(View.Rewards->Object());
    line.Name->SetKey(key);
    line.Amount->SetText(FormatText("{0:n0}", amount));
}

void MatchResultPanel::ShowHideAnimation_ShowAnimationCompleted() {
    Celebrate();
    View.GamesMe->CountTo(mResult.ThisPlayerScore);
    View.GamesRival->CountTo(mResult.OtherPlayerScore);
    constexpr double seconds = 1.2;
    if (View.Gains->Object().ActiveSelf())
        Engine::Tween::Run(
            *this, seconds, [this](double share) { ShowGains(share); }, {}, Engine::Ease::InOut);
}

// The bars run from the old value to the new one, and begin anew where a level or division does.
void MatchResultPanel::ShowGains(double share) {
    const int xp = int(Engine::Lerp(mResult.PreviousExperience, mResult.CurrentExperience, share));
    float ofLevel = 0;
    int nextLevel = 0;
    const int level = OrdovaService::UserData::GetLevel(ofLevel, nextLevel, xp);
    View.Xp->Value = ofLevel;
    View.NowXp->SetText(std::to_string(level));
    View.LevelMe->SetText(std::to_string(level));
    View.GainXp->SetText("+" + std::to_string(xp - mResult.PreviousExperience) + " " +
                         Localization::Localize("ID_XP_Caps"));

    const double elo = Engine::Lerp(mResult.PreviousElo, mResult.CurrentElo, share);
    View.Elo->Value = 0;
    const auto &divisions = mGameManager->WebConnection->PlayerData->GameData->Divisions;
    if (const auto *division = V2DivisionManager::GetDivisionDataFromElo(divisions, elo)) {
        View.Elo->Value = V2DivisionManager::GetProgress(divisions, *division, elo);
        ShowDivision(division->DivisionId);
    }
    const int gained = int(std::floor(elo) - std::floor(mResult.PreviousElo));
    View.NowElo->SetText(FormatText("{0:n0}", std::floor(elo)));
    View.GainElo->SetText((gained < 0 ? "" : "+") + std::to_string(gained));
    View.GainElo->SetLook(Looks::Warn, gained < 0);

    View.Total->SetText(FormatText("{0:n0}", int(mResult.Total() * share) + mVideoChips));
}

// The badge of another division draws the eye to it.
void MatchResultPanel::ShowDivision(int id) {
    const int before = std::exchange(mDivision, id);
    if (before == id) return;
    View.DivisionMe->Picture = V2DivisionManager::GetDivisionSprite(World(), id);
    if (!before) return;
    Scoreboard::Point(*View.DivisionMe);
    if (id > before) mInterface->PlaySound(SoundType::LevelUp, true);
}

// ---- The video ----

void MatchResultPanel::OfferVideo() {
    const PlayerData &player = *mGameManager->WebConnection->PlayerData;
    const auto *videos = World().Try<VideoAdManager>();
    const auto type = mResult.IsWon ? VideoAdType::MultiplyMatchRewards : VideoAdType::RecoverTournamentEntry;
    if (!videos || mGameManager->TheMatchType == MatchType::Friendly || !videos->IsVideoAdReady(type)) return;
    const auto *rules = videos->Rules(type);
    if (!rules) return;
    const double value = rules->Value;
    double chips = 0;
    if (mResult.IsWon)
        chips = mResult.Total() * (value - 1);
    else if (player.MatchData->Bet == Bet::Ranked && player.LoginData) {
        const auto *progress = player.GetUserTournamentProgress(mGameManager->TheGameType);
        for (const auto &tier : player.LoginData->TournamentTierData)
            if (progress && progress->CurrentTierIndex == tier.TierIndex) chips = tier.EntryChipFee * value;
    }
    if (chips < 1) return;
    View.VideoText->SetKey(mResult.IsWon ? "ID_WatchToDouble" : "ID_WatchToRecover");
    View.FreeVideo->Object().SetActive(true);
    View.FreeVideo->Clicked.Add(Engine::Ref<Engine::Component>(this),
                                [this, type, chips] { OnFreeVideoClickedButton(type, int(chips)); });
}

void MatchResultPanel::OnFreeVideoClickedButton(VideoAdType type, int chips) {
    mInterface->PlaySound(SoundType::ButtonClick, true);
    View.FreeVideo->Interactable = false;
    World().Get<VideoAdManager>().ShowRewardedAd(type, this, [this, chips](VideoAdEnd end) {
        View.FreeVideo->Interactable = end == VideoAdEnd::Skipped; // he may think again
        if (end == VideoAdEnd::Refused) return mInterface->ShowErrorMessageBox();
        if (end == VideoAdEnd::Skipped) return;
        View.FreeVideo->Object().SetActive(false);
        mVideoChips = chips;
        AddReward("ID_VideoBonus", chips);
        ShowGains(1);
    });
}

} // namespace UI
} // namespace Ordova
