#pragma once
#include "engine/ui/Picture.h"
#include "foundation/ui/PanelType.h"
#include "protocol/RewardData.h"

namespace Ordova {
inline namespace UI {

// A popup that waits for its turn, with what it is to show. Name the fields that it needs:
// {.PanelType = PanelType::LevelUpPanel, .LevelUpData = data}
struct PopupQueueItem {
    Ordova::PanelType PanelType = Ordova::PanelType::Main;
    std::optional<OrdovaService::ItemDetailData> ItemDetailData{};
    std::optional<std::string> Title{};
    Engine::PicturePtr Sprite{}; // not stored
    std::optional<OrdovaService::LevelUpData> LevelUpData{};
    std::optional<OrdovaService::RankUpData> RankUpData{};
    int DivisionId = 0; // the new one
    std::optional<OrdovaService::WonRoundData> WonRound{};
    std::string Player{}; // whom it is for, by user id; the queue fills it in

    std::string ToString() const; // for the log
    static void List(Engine::RecordFields &fields);
};

std::string WritePopups(const std::vector<PopupQueueItem> &items); // as JSON
// Entries that can't be read are left out; none at all when the text is no list.
std::optional<std::vector<PopupQueueItem>> ReadPopups(const std::string &json);

} // namespace UI
} // namespace Ordova
