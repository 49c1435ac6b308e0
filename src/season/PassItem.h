#pragma once
#include "foundation/VantikBehaviour.h"
#include "protocol/SeasonData.h"
#include "views/PassItem.h"
#include <functional>

namespace Ordova {
class WebApiConnection;
inline namespace UI {
class RemotePictures;

// One reward on the season's tracks: what it is, how much of it, and whether the player has it.
class PassItem : public VantikBehaviour {
public:
    Views::PassItem View;
    std::function<void(PassItem &)> Chosen;

    static PassItem &Make(Engine::SceneObject &place);
    void UpdateItem(const OrdovaService::SeasonRewardData &reward, const WebApiConnection &connection,
                    RemotePictures &pictures);
    void ResetUI(); // there is none
    const OrdovaService::ItemDetailData &Reward() const { return mReward; }

private:
    OrdovaService::ItemDetailData mReward;
};

} // namespace UI
} // namespace Ordova
