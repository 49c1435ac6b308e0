#pragma once
#include "season/PassItem.h"
#include "views/SeasonRank.h"
#include <vector>

namespace Ordova {
inline namespace UI {

// A rank's column on the season's tracks: its free reward, its place on the way, and what the pass adds.
class VantikPassRewardItem : public VantikBehaviour {
public:
    Views::SeasonRank View;

    static VantikPassRewardItem &Make(Engine::SceneObject &place,
                                      const std::function<void(PassItem &)> &chosen);
    // A reward of nullptr: the rank brings none. Of paid ones it shows as many as it has places.
    void InitData(int rank, const OrdovaService::SeasonRewardData *freeReward,
                  const std::vector<const OrdovaService::SeasonRewardData *> &paidRewards,
                  const WebApiConnection &connection, RemotePictures &pictures);

private:
    Engine::Ref<PassItem> mFreePassItem;
    std::vector<Engine::Ref<PassItem>> mVantikPassItems;
};

} // namespace UI
} // namespace Ordova
