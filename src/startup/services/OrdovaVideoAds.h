#pragma once
#include <functional>

namespace Ordova {

// Who plays advertisements. Only VideoAdManager asks it.
class OrdovaVideoAds {
public:
    enum class ShowResult { Failed, Skipped, Finished };

    virtual ~OrdovaVideoAds() = default;
    virtual bool IsVideoAdReady() const = 0;
    virtual void ShowAd(std::function<void(ShowResult)> ended) = 0; // told once, in a later frame
};

} // namespace Ordova
