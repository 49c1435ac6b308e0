/*
 * Plays the part of a video: ShowAd keeps the caller's callback and opens a card, a button or the
 * back key closes it, and the callback gets the result in a later frame. While mEnded is set a
 * showing is under way, so another request fails until that later frame.
 */
#include "outside_services/AdvertisementCard.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"
#include "foundation/ui/NavigationExtension.h"

namespace Ordova {
inline namespace UI {
constexpr int AboveAll = 1000; // canvases

void AdvertisementCard::OnCreate() {
    World().Provide<OrdovaVideoAds>(*this);
}
void AdvertisementCard::OnDestroy() {
    World().Withdraw<OrdovaVideoAds>(*this);
}

void AdvertisementCard::ShowAd(PlacementType placement, std::function<void(ShowResult)> ended) {
    if (!IsVideoAdReady(placement) || mEnded) {
        // Failure is told later as well, so the caller is never called back from inside ShowAd.
        After(0, [ended = std::move(ended)] { ended(ShowResult::Failed); });
        return;
    }
    ++Shown;
    mEnded = std::move(ended);
    Open();
}

void AdvertisementCard::Open() {
    auto &interface = World().Get<Engine::Interface>();
    mCard.emplace(interface.MakeCanvas("Advertisement", AboveAll).Object());
    const Engine::Ref<Engine::Component> self = this;
    mCard->Skip->Clicked.Add(self, [this] { Close(ShowResult::Skipped); });
    mCard->Finish->Clicked.Add(self, [this] { Close(ShowResult::Finished); });
    NavigationExtension::SetHorizontalNavigation({mCard->Skip.Get(), mCard->Finish.Get()}, true, {});
    interface.Select(mCard->Finish.Get());
    mCover.emplace();
}

void AdvertisementCard::OnFrame() {
    // Close reads mCard, so it needs an open one.
    if (mCard && CrossPlatformInput::CurrentInputMethod().GetBackButtonDown()) Close(ShowResult::Skipped);
}

void AdvertisementCard::Close(ShowResult result) {
    mCard->Root->Object().Parent()->Destroy(); // its canvas
    mCard.reset();
    After(0, [this, result] { // until then what is below doesn't hear of the key or the touch that closed it
        mCover.reset();
        // The exchange empties mEnded before the call, so the callback may itself start the next
        // ShowAd.
        std::exchange(mEnded, nullptr)(result);
    });
}

} // namespace UI
} // namespace Ordova
