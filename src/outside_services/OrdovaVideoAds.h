#pragma once
#include <functional>

namespace Ordova {

// Who plays advertisements. Only VideoAdManager asks it.
class OrdovaVideoAds {
public:
    enum class ShowResult { Failed, Skipped, Finished };
    enum class PlacementType {
        Rewarded,   // the player chose to watch it
        Interstital // it plays on its own, between two screens
    };

    virtual ~OrdovaVideoAds() = default;
    virtual bool IsVideoAdReady(PlacementType placement) const = 0;
    virtual void ShowAd(PlacementType placement, // told once, in a later frame
                        std::function<void(ShowResult)> ended) = 0;
};

} // namespace Ordova
