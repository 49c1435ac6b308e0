#include "season/VantikPassRewardItem.h"
#include "backend/WebApiConnection.h"
#include "views/Looks.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

constexpr int PaidPlaces = 2;

VantikPassRewardItem &VantikPassRewardItem::Make(Engine::SceneObject &place,
                                                 const std::function<void(PassItem &)> &chosen) {
    const Views::SeasonRank view(place);
    return view.Root->Object().Add<VantikPassRewardItem>([&](VantikPassRewardItem &column) {
        column.View = view;
        column.mFreePassItem = PassItem::Make(view.Free->Object());
        column.mFreePassItem->Chosen = chosen;
        for (int i = 0; i < PaidPlaces; ++i)
            column.mVantikPassItems.emplace_back(PassItem::Make(view.Paid->Object()))->Chosen = chosen;
    });
}

void VantikPassRewardItem::InitData(int rank, const SeasonRewardData *freeReward,
                                    const std::vector<const SeasonRewardData *> &paidRewards,
                                    const WebApiConnection &connection, RemotePictures &pictures) {
    const PlayerData &player = *connection.PlayerData;
    View.Rank->SetText(std::to_string(rank));
    View.Rank->On = player.Rank() >= rank;
    View.Rank->SetLook(Looks::RankNext, player.Rank() + 1 == rank);
    View.Next->Object().SetActive(player.Rank() + 1 == rank);
    constexpr double half = 0.5; // the column begins half a rank before its own
    View.Way->Value = std::clamp(player.Rank() + player.Star() / 10. - (rank - half), 0., 1.);

    mFreePassItem->ResetUI();
    if (freeReward) mFreePassItem->UpdateItem(*freeReward, connection, pictures);
    for (size_t i = 0; i < mVantikPassItems.size(); ++i) {
        mVantikPassItems[i]->ResetUI();
        if (i < paidRewards.size()) mVantikPassItems[i]->UpdateItem(*paidRewards[i], connection, pictures);
    }
}

} // namespace UI
} // namespace Ordova
