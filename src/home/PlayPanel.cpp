#include "home/PlayPanel.h"
#include "backend/WebApiConnection.h"
#include "challenges/Tournaments.h"
#include "engine/storage/PreferenceStore.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Phrases.h"
#include "lobby/Disciplines.h"
#include "lobby/GameModeRulesInfoPanel.h"
#include "lobby/LobbyManager.h"
#include "lobby/MatchEntries.h"
#include "outside_services/FunnelManager.h"
#include "protocol/UserData.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {

static constexpr const char *LastRankedKey = "LastRankedGame"; // of the store

const std::vector<PlayPanel::Card> &PlayPanel::Cards() {
    using V = Views::Play;
    static const std::vector<Card> all = {
        {GameType::EightBall, &V::EightBall, &V::ArtEightBall, &V::InfoEightBall, &V::ResumeEightBall,
         &V::ResumeInfoEightBall, &V::RoundInfoEightBall},
        {GameType::NineBall, &V::NineBall, &V::ArtNineBall, &V::InfoNineBall, &V::ResumeNineBall,
         &V::ResumeInfoNineBall, &V::RoundInfoNineBall},
        {GameType::Snooker, &V::Snooker, &V::ArtSnooker, &V::InfoSnooker, &V::ResumeSnooker,
         &V::ResumeInfoSnooker, &V::RoundInfoSnooker},
        {GameType::SixRedSnooker, &V::SixRed, &V::ArtSixRed, &V::InfoSixRed, &V::ResumeSixRed,
         &V::ResumeInfoSixRed, &V::RoundInfoSixRed},
        {GameType::Carom, &V::Carom, &V::ArtCarom, &V::InfoCarom, &V::ResumeCarom, &V::ResumeInfoCarom,
         &V::RoundInfoCarom},
        {GameType::ThreeCushion, &V::ThreeCushion, &V::ArtThreeCushion, &V::InfoThreeCushion,
         &V::ResumeThreeCushion, &V::ResumeInfoThreeCushion, &V::RoundInfoThreeCushion},
    };
    return all;
}

void PlayPanel::OnCreate() {
    auto &pictures = World().Get<Engine::LayoutLibrary>().Pictures;
    const std::vector<GameType> offered = OfferedDisciplines(World());
    const Engine::Ref<Engine::Component> self = this;
    for (const Card &card : Cards()) {
        Engine::Button &button = *(View.*card.Button);
        button.Object().SetActive(std::ranges::count(offered, card.Type) > 0);
        if (!DefaultHighlightedButton && button.Object().ActiveSelf()) DefaultHighlightedButton = button;
        (View.*card.Art)->Picture = pictures.Read(DisciplineOf(card.Type).Picture);
        button.Clicked.Add(self, [this, &card] {
            mOwner->PlaySound(SoundType::MenuClick, true);
            if (!IsRanked() || !TakeGame || !TakeGame(card.Type)) ProcessGameTypeSelection(card.Type);
        });
        (View.*card.Info)->Clicked.Add(self, [this, &card] {
            mOwner->PlaySound(SoundType::MenuClick, true);
            mOwner->Open(&GameModeRulesInfoPanel::SetShowOption, card.Type);
        });
    }
}

void PlayPanel::SetShowOption(PlayPanelType type) {
    mPlayPanelType = type;
    SetLocalizations();
}

void PlayPanel::SetLocalizations() {
    static constexpr const char *headers[] = {"ID_SelectGameType", "ID_Practice", "ID_Challenge100_Title",
                                              "ID_Hotseat"};
    View.Header->SetKey(headers[int(mPlayPanelType)]);
    SetResumeInfos();
}

void PlayPanel::ShowPanel() {
    CountClick();
    VantikPanel::ShowPanel();
}
void PlayPanel::CountClick() const {
    mOwner->SendEvent("LobbyClick", "PlayOnlineClicked", "PlayPanel", 1);
}

void PlayPanel::OnShown(bool visibleAtBackground) {
    SetResumeInfos();
    VantikPanel::OnShown(visibleAtBackground);
    if (visibleAtBackground) return;
    if (auto *funnels = World().Try<FunnelManager>(); funnels && mPlayPanelType == PlayPanelType::VersusBot)
        funnels->SendClientEngineFunnel(ClientFunnel::InVersusAIGameTypeSelect);
}

void PlayPanel::SetResumeInfos() {
    for (const Card &card : Cards()) {
        const std::string place = WhereHeStands(card.Type);
        const bool resumes = mPlayPanelType == PlayPanelType::Ranked && !place.empty();
        (View.*card.Resume)->Object().SetActive(resumes);
        (View.*card.ResumeInfo)->SetText(Labelled(Say("ID_Resume")));
        (View.*card.RoundInfo)->SetText(place);
    }
}

std::string PlayPanel::WhereHeStands(GameType gameType) const {
    const PlayerData &player = *mWebConnection->PlayerData;
    const auto *progress = player.GetUserTournamentProgress(gameType);
    const Tournaments::Tier *tier = progress && progress->CurrentTierIndex && player.LoginData
                                        ? Tournaments::TierOf(*player.LoginData, *progress->CurrentTierIndex)
                                        : nullptr;
    if (!tier) return "";
    return Tournaments::ArenaName(*tier) + "\n" +
           FormatText(Localization::Localize("ID_Round_X"), progress->CurrentRoundIndex.value_or(0) + 1);
}

std::optional<GameType> PlayPanel::GameToGoOnWith() const {
    if (WebApiConnection::IsOfflineModeEnabled) return {};
    std::vector<GameType> games = OfferedDisciplines(World());
    const auto last = GameType(World().Get<Engine::PreferenceStore>().Int(LastRankedKey, -1));
    std::ranges::stable_partition(games, [last](GameType game) { return game == last; });
    const auto goesOn =
        std::ranges::find_if(games, [this](GameType game) { return IsPlayerInTournament(game); });
    return goesOn == games.end() ? std::nullopt : std::optional(*goesOn);
}

bool PlayPanel::IsPlayerInTournament(GameType gameType) const {
    const auto *progress = mWebConnection->PlayerData->GetUserTournamentProgress(gameType);
    return progress && progress->CurrentRoundIndex;
}

void PlayPanel::ProcessGameTypeSelection(GameType gameType) {
    auto &entries = World().Get<MatchEntries>();
    entries.SelectedGameType = gameType;
    World().Get<LobbyManager>().ShowTable(gameType);
    switch (mPlayPanelType) {
    case PlayPanelType::Ranked:
        World().Get<Engine::PreferenceStore>().SetInt(LastRankedKey, int(gameType));
        return mOwner->GoToPanel(IsPlayerInTournament(gameType) ? Ordova::PanelType::RoundEntry
                                                                : Ordova::PanelType::TournamentEntry);
    case PlayPanelType::Practice:
        mWebConnection->HandlePracticeObjectiveProgress(gameType);
        return entries.EnterPractice();
    case PlayPanelType::VersusBot:
        mWebConnection->HandlePracticeObjectiveProgress(gameType);
        return entries.EnterVersusAI();
    case PlayPanelType::HotSeat: return entries.EnterHotseat();
    }
}

} // namespace UI
} // namespace Ordova
