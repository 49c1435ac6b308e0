#include "social/DetailedPlayerInfo.h"
#include "backend/WebApiConnection.h"
#include "foundation/EnumNames.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Logger.h"
#include "foundation/PersonName.h"
#include "foundation/Phrases.h"
#include "foundation/ui/RemotePictures.h"
#include "player_ui/ProfileTagPanel.h"
#include "player_ui/V2DivisionManager.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void DetailedPlayerInfo::OnCreate() {
    gameObject().Add<RemotePictures>();
    mEquipment = WornItems(View.Equipment->Object(), WornItems::Whose::Others);
}
void DetailedPlayerInfo::Forget() {
    ++mAsked;
}

void DetailedPlayerInfo::InitData(const std::string &userId, const std::string &shortId) {
    ResponseGetPlayerDetails({});
    ShowStatistics({});
    Owner->WebConnection->Post(Calls::GetPlayerDetails, {userId, shortId, true}, this,
                               [this, userId, shortId, asked = ++mAsked](const auto &answer) {
                                   if (asked != mAsked) return;
                                   if (!answer.Succeeded()) return SayWhyNot(answer.Status);
                                   ResponseGetPlayerDetails(answer.Data);
                                   GetStatistics(userId, shortId);
                                   OnPlayerDetailReceived();
                               });
}

void DetailedPlayerInfo::SayWhyNot(ResponseCode why) {
    const char *words = why == ResponseCode::UserNotFound ? "ID_PlayerIDNotFound" : "ID_ErrorOccurred";
    Owner->ShowMessageBox({.Title = Localization::Localize("ID_AddFriend"),
                           .Description = Localization::Localize(words),
                           .Buttons = {{Localization::Localize("ID_Ok"), {}, MessageBoxButtonData::Yellow}}});
}

void DetailedPlayerInfo::ResponseGetPlayerDetails(const PlayerDetailData &player) {
    const bool isKnown = !player.DisplayName.empty();
    mPlayerData = player;
    ProfileTagPanel{View.Name, {}, {}, View.Flag}.InitData(player);
    View.Flag->Object().SetActive(isKnown);
    if (isKnown)
        ProfileTagPanel::ShowFace(*View.Face, player, ProfileTagPanel::Guest);
    else
        gameObject().Find<RemotePictures>()->Clear(View.Face->Object());
    View.Level->SetText(isKnown ? Localization::Localize("ID_Level") + " " + std::to_string(player.Level)
                                : "");
    View.Elo->SetText(isKnown ? FormatText("{0} {1:n0}", Say("ID_Elo"), int(player.Elo)) : "");
    View.Division->Picture =
        isKnown ? V2DivisionManager::GetDivisionSprite(World(), player.DivisionName) : nullptr;
    mEquipment.Show(player.EquippedItems);
}

// ---- Statistics ----

void DetailedPlayerInfo::GetStatistics(const std::string &userId, const std::string &shortId) {
    Owner->WebConnection->Post(
        Calls::GetPlayerStatistics, {userId, shortId, PlayerStatisticsRequest::EveryGameType}, this,
        [this, asked = mAsked](const auto &answer) {
            if (asked != mAsked) return;
            if (!answer.Succeeded())
                return Logger::LogWarning("A player's statistics didn't come: " +
                                          std::string(NameOfMember(answer.Status)));
            if (!answer.Data.PlayerStatistics.empty())
                ShowStatistics(answer.Data.PlayerStatistics.front().StatsData); // of all disciplines
        });
}

void DetailedPlayerInfo::ShowStatistics(const Statistics &statistics) {
    while (mStatistics.size() < statistics.size()) mStatistics.emplace_back(View.Facts->Object());
    for (size_t i = 0; i < mStatistics.size(); ++i) {
        const bool isUsed = i < statistics.size();
        mStatistics[i].Root->Object().SetActive(isUsed);
        if (!isUsed) continue;
        mStatistics[i].Key->SetKey(statistics[i].first);
        mStatistics[i].Value->SetText(Figure(statistics[i].second));
    }
}

} // namespace UI
} // namespace Ordova
