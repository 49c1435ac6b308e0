#include "social/ChooseGameModePanel.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/GamePadAdapter.h"
#include "lobby/Disciplines.h"
#include "social/ChatFlowPanel.h"
#include "social/DuelController.h"
#include "social/DuelWarningPanel.h"
#include <algorithm>
#include <utility>

namespace Ordova {
inline namespace UI {

static constexpr std::pair<GameType, Engine::Ref<Engine::Toggle> Views::DuelGame::*> Games[] = {
    {GameType::EightBall, &Views::DuelGame::EightBall},
    {GameType::NineBall, &Views::DuelGame::NineBall},
    {GameType::Carom, &Views::DuelGame::Carom},
    {GameType::ThreeCushion, &Views::DuelGame::ThreeCushion},
    {GameType::Snooker, &Views::DuelGame::Snooker},
    {GameType::SixRedSnooker, &Views::DuelGame::SixRed}};

void ChooseGameModePanel::OnCreate() {
    constexpr float widthOfSix = 1720;
    const Engine::Ref<Engine::Component> self = this;
    const std::vector<GameType> offered = OfferedDisciplines(World());
    if (offered.size() > 2) View.Dialog->Place.Width = widthOfSix;
    for (const auto &[type, toggle] : Games) {
        Engine::Toggle &game = *(View.*toggle);
        game.Object().SetActive(std::ranges::count(offered, type) > 0);
        game.Group = View.Games;
        game.Changed.Add(self, [this, type = type](bool on) {
            if (on && std::exchange(mSelected, type) != type) mOwner->PlaySound(SoundType::MenuClick, true);
        });
        auto &pad = game.Object().Add<GamePadAdapter>(); // selecting it chooses it
        pad.Initialize(AdapterType::Selectable);
        pad.AddOnSelectAction([this, &game] {
            if (World().Get<Engine::Interface>().ShowsSelection()) game.SetOn(true);
        });
        pad.AddGamepadAction(GamePadActionType::Submit, [this] { View.Ok->OnSubmit(); });
    }
    DefaultHighlightedButton = View.Ok;
    View.Ok->Clicked.Add(this, &ChooseGameModePanel::OnOkButtonClicked);
    View.Close->Clicked.Add(this, &ChooseGameModePanel::OnCloseButtonClicked);
    View.Chat->Clicked.Add(self, [this] {
        mOwner->PlaySound(SoundType::MenuClick, true);
        mOwner->Open(&ChatFlowPanel::SetFriend, mOpponentPlayerId);
    });
}

void ChooseGameModePanel::SetLocalizations() {
    View.Expires->SetText(
        FormatText(Localization::Localize("ID_InviteExpiresInX"), int(DuelController::DUEL_TIMEOUT)));
}

void ChooseGameModePanel::InitData(const std::string &friendId, FriendType type) {
    mOpponentPlayerId = friendId;
    View.Chat->Interactable = type != FriendType::OfflineFriend;
    const std::vector<GameType> offered = OfferedDisciplines(World());
    const bool hasCarom = std::ranges::count(offered, GameType::Carom) > 0;
    mSelected = hasCarom || offered.empty() ? GameType::Carom : offered.front();
    for (const auto &[game, toggle] : Games)
        if (game == mSelected) (View.*toggle)->SetOn(true);
}

void ChooseGameModePanel::OnOkButtonClicked() {
    mOwner->PlaySound(SoundType::MenuClick, true);
    auto &duels = World().Get<DuelController>();
    const auto invite = [&duels, friendId = mOpponentPlayerId, game = mSelected] {
        duels.SendDuelRequest(friendId, game);
    };
    if (duels.LastDuelTargetId().empty()) return invite();
    mOwner->Open(&DuelWarningPanel::InitData, duels.LastDuelTargetId(), invite);
}

void ChooseGameModePanel::ShowSample() {
    InitData("", FriendType::OnlineFriend);
}

} // namespace UI
} // namespace Ordova
