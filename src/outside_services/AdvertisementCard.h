#pragma once
#include "foundation/CrossPlatformInput.h"
#include "foundation/VantikBehaviour.h"
#include "outside_services/OrdovaVideoAds.h"
#include "views/VideoAd.h"

namespace Ordova {
inline namespace UI {

// Stands in for a service that plays advertisements, as there is none in this version: a card above
// everything else says so, and the player chooses how the video would have ended.
class AdvertisementCard : public VantikBehaviour, public OrdovaVideoAds {
public:
    bool Refuses = false;          // there is nothing to show
    bool HasInterstitials = false; // also videos that play on their own: nobody is to meet a card unasked
    int Shown = 0;                 // cards so far

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;
    bool IsVideoAdReady(PlacementType placement) const override {
        return !Refuses && (placement == PlacementType::Rewarded || HasInterstitials);
    }
    void ShowAd(PlacementType placement, std::function<void(ShowResult)> ended) override;
    const Views::VideoAd *Card() const { return mCard ? &*mCard : nullptr; } // nullptr: none is open

private:
    void Open();
    void Close(ShowResult result);

    std::optional<Views::VideoAd> mCard;
    std::function<void(ShowResult)> mEnded;
    std::optional<CrossPlatformInput::Cover> mCover; // what lies below takes neither keys nor touches
};

} // namespace UI
} // namespace Ordova
