#pragma once
#include "foundation/VantikBehaviour.h"
#include "protocol/RewardData.h"
#include "views/RewardDetail.h"

namespace Ordova {
class CueInspector;
inline namespace UI {
class PanelOwner;

// The box that says what a reward of the season is and does. A cue can be turned in it; a chest's contents
// can be looked at.
class VantikPassItemDetail : public VantikBehaviour {
public:
    Views::RewardDetail View;

    enum class Form { Upright, LyingDown };
    static VantikPassItemDetail &Make(Engine::SceneObject &place, PanelOwner &owner, Form form);
    void FillInfo(const OrdovaService::ItemDetailData &reward); // and shows itself
    void ResetUI();                                             // nothing is chosen

    static std::string FillRarityText(const OrdovaService::ItemDetailData &reward); // "Epic | Cue"

private:
    void ShowItem(const OrdovaService::ItemData &item);
    void ShowCue(const std::string &name);
    void ViewChest();

    Engine::Ref<PanelOwner> mOwner;
    Engine::Ref<CueInspector> mInspector;
    Engine::Ref<Engine::SceneObject> mPlace;
    OrdovaService::ItemDetailData mReward;
    std::string mCueDownloadName; // empty: no cue is shown
};

} // namespace UI
} // namespace Ordova
