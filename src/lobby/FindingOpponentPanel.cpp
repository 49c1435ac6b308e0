#include "lobby/FindingOpponentPanel.h"
#include "backend/OwnedItems.h"
#include "backend/WebApiConnection.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/PersonName.h"
#include "foundation/Phrases.h"
#include "foundation/ui/RemotePictures.h"
#include "lobby/LobbyManager.h"
#include "lobby/MatchEntries.h"
#include "lobby/Matchmaking.h"
#include "lobby/MessageBoxPanel.h"
#include "lobby/TransitionPanel.h"
#include "player_ui/ProfileTagPanel.h"
#include "player_ui/V2DivisionManager.h"
#include "protocol/GameData.h"
#include "protocol/UserData.h"
#include <cmath>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

static void Show(std::initializer_list<Engine::Widget *> parts, bool shown) {
    for (Engine::Widget *part : parts) part->Object().SetActive(shown);
}

void FindingOpponentPanel::OnCreate() {
    gameObject().Add<RemotePictures>();
    mStatManager = StatManager({View.Power, &*View.Spin, &*View.Helper, &*View.Time});
    DefaultHighlightedButton = View.Cancel;
    View.Cancel->Clicked.Add(Engine::Ref<Engine::Component>(this), [this] {
        mOwner->PlaySound(SoundType::ButtonClick, true);
        QuitGameRequest();
    });
    auto &search = World().Get<Matchmaking>();
    search.OnMatchFound.Add(this, [this](const MatchResponse &response) {
        ShowOpponent(*response.Opponent);
        CountDown([this, response] { World().Get<MatchEntries>().MatchAction(response); });
    });
    search.OnNobodyCame.Add(this, [this](const MatchResponse &response) { CountDownAI(response); });
    search.OnMatchfindingQueueLeft.Add(this, &FindingOpponentPanel::Leave);
    search.OnRefused.Add(this, &FindingOpponentPanel::Leave);
}

void FindingOpponentPanel::SetArena(Engine::PicturePtr picture) {
    View.Arena->Picture = std::move(picture);
}

void FindingOpponentPanel::ShowPanel() {
    if (!mIsSearching) ShowSearch();
    PopupPanel::ShowPanel();
}
void FindingOpponentPanel::OnShown(bool visibleAtBackground) {
    VantikPanel::OnShown(visibleAtBackground);
    if (std::exchange(mIsSearching, true)) return; // something that lay over it has gone
    mWebConnection->SendPlayerState(PlayerState::FindingMatch);
    auto &entries = World().Get<MatchEntries>();
    World().Get<OwnedItems>().SendGetUserItemsRequest(
        this, [this] { mStatManager.UpdateEquipmentStats(mWebConnection->PlayerData->UserData->UserItems); });
    World().Get<Matchmaking>().EnterMatchfindingQueue(entries.SelectedGameType, Bet::Ranked);
    World().Get<LobbyManager>().LobbyBackgroundMusicSetSilence(true);
}
void FindingOpponentPanel::ShowSample() { // who is in no arena can't look for anybody
    ShowSearch();
    mIsSearching = true;
}

void FindingOpponentPanel::ShowSearch() {
    mMayClose = mIsFound = false;
    mSince = World().RealTime();
    View.Header->SetKey("ID_FindingOpponent");
    Show({&*View.Clock, &*View.Loading, &*View.Searching, &*View.Cancel}, true);
    Show({&*View.GameStarts, &*View.Warning, &*View.Rival}, false);
    LoadUserData();
}

void FindingOpponentPanel::HidePanel() {
    mMayClose ? VantikPanel::HidePanel() : QuitGameRequest();
}
void FindingOpponentPanel::OnHide() {
    VantikPanel::OnHide();
    mIsSearching = false;
    World().Get<LobbyManager>().LobbyBackgroundMusicSetSilence(false);
}

void FindingOpponentPanel::LoadUserData() {
    const PlayerData &player = *mWebConnection->PlayerData;
    const UserData &user = *player.UserData;
    ProfileTagPanel{View.Name, View.Level, View.Face, {}}.InitData(user);
    View.Elo->SetText(Labelled(Say("ID_Elo"), FormatText("{0:n0}", int(user.Elo))));
    const auto *nearest = V2DivisionManager::GetNearestDivision(player.GameData->Divisions, user.Elo);
    if (const auto *division = user.DivisionData ? &*user.DivisionData : nearest)
        View.Division->Picture = V2DivisionManager::GetDivisionSprite(World(), division->DivisionId);
    mStatManager.UpdateEquipmentStats(user.UserItems);
}

void FindingOpponentPanel::OnFrame() {
    const double waited = World().RealTime() - mSince;
    if (View.Clock->Object().Active())
        View.Clock->SetText(FormatText("{0}:{1:00}", int(waited) / 60, int(waited) % 60));
    View.Dots->SetText(std::string(size_t(waited) % 3 + 1, '.'));
    constexpr double turnSeconds = 6, radius = 92; // of the balls on their orbit
    int i = 0;
    for (Engine::Widget *ball :
         {static_cast<Engine::Widget *>(View.Ball1.Get()), static_cast<Engine::Widget *>(View.Ball2.Get()),
          static_cast<Engine::Widget *>(View.Ball3.Get())}) {
        const double angle = 2 * Engine::Pi * (waited / turnSeconds + i++ / 3.);
        ball->Place.X = float(radius * std::sin(angle));
        ball->Place.Y = float(-radius * std::cos(angle));
    }
}

void FindingOpponentPanel::ShowOpponent(const UserData &opponent) {
    mIsFound = true;
    mOwner->Find<MessageBoxPanel>()->Close(); // whatever it asked, a match begins
    View.Header->SetKey("ID_OpponentFound");
    View.Rival->Object().SetActive(true);
    ProfileTagPanel{View.RivalName, View.RivalLevel, View.RivalFace, {}}.InitData(opponent);
    View.RivalElo->SetText(Labelled(Say("ID_Elo"), FormatText("{0:n0}", int(opponent.Elo))));
    const auto &divisions = mWebConnection->PlayerData->GameData->Divisions;
    if (const auto *division = V2DivisionManager::GetNearestDivision(divisions, opponent.Elo))
        View.RivalDivision->Picture = V2DivisionManager::GetDivisionSprite(World(), division->DivisionId);
    Show({&*View.Clock, &*View.Loading, &*View.Searching, &*View.Cancel}, false);
}

void FindingOpponentPanel::CountDownAI(MatchResponse response) {
    constexpr double looks = 3; // seconds, as if he had just come
    response.Opponent = mWebConnection->GetRandomAIOpponent(false);
    mIsFound = true;
    View.Cancel->Object().SetActive(false);
    World().Get<Matchmaking>().After(looks, [this, response] {
        ShowOpponent(*response.Opponent);
        CountDown([this, response] { World().Get<MatchEntries>().EnterVersusAI(response); });
    });
}

void FindingOpponentPanel::CountDown(std::function<void()> done) {
    mOwner->PlaySound(SoundType::GetReady, true);
    View.GameStarts->Object().SetActive(true);
    View.Warning->Object().SetActive(true);
    // Not on this screen: another one may cover it, and the match begins all the same.
    World().Get<Matchmaking>().Start([this, done = std::move(done)]() -> Engine::Routine {
        for (int count = CountDownStartValue; count > 0; --count) {
            View.GameStarts->SetText(FormatText(Localization::Localize("ID_GameStartsIn"), count));
            co_await Engine::RealSeconds(1);
        }
        if (auto *transition = mOwner->Find<TransitionPanel>()) transition->SetArena(View.Arena->Picture);
        done();
    });
}

void FindingOpponentPanel::QuitGameRequest() {
    World().Get<Matchmaking>().ExitMatchfindingQueue();
}
double FindingOpponentPanel::SearchedInVain() const {
    return mIsFound ? 0 : World().RealTime() - mSince;
}
void FindingOpponentPanel::Leave() {
    if (!mIsSearching) return;
    mMayClose = true;
    Close();
}

} // namespace UI
} // namespace Ordova
