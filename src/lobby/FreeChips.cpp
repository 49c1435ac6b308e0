#include "lobby/FreeChips.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "lobby/LobbyManager.h"
#include "outside_services/VideoAdManager.h"
#include "protocol/RewardData.h"

namespace Ordova {
inline namespace UI {

void FreeChips::OnCreate() {
    View.FreeChips->Clicked.Add(this, &FreeChips::OnVideoRewardButtonClicked);
}

void FreeChips::OnFrame() {
    using namespace std::chrono;
    const auto &videos = World().Get<VideoAdManager>();
    const bool isReady = videos.IsVideoAdReady(VideoAdType::Lobby);
    const auto next = videos.WatchableDateTime(VideoAdType::Lobby);
    const auto wait = next ? ceil<seconds>(*next - system_clock::now()) : seconds(0);
    View.FreeChips->Object().SetActive(isReady);
    View.FreeChips->Interactable = !mIsWatching;
    View.FreeChipsIn->Object().SetActive(!isReady && wait > seconds(0));
    if (wait > seconds(0))
        View.Countdown->SetText(FormatText(Localization::Localize("ID_FreeChipsIn"),
                                           FormatText("{0:00}:{1:00}", wait / 1min, wait % 1min / 1s)));
}

void FreeChips::OnVideoRewardButtonClicked() {
    Owner->PlaySound(SoundType::MenuClick, true);
    mIsWatching = true;
    auto &videos = World().Get<VideoAdManager>();
    const int chips = videos.GetVideoAdRewardAmount(VideoAdType::Lobby);
    videos.ShowRewardedAd(VideoAdType::Lobby, this, [this, chips](VideoAdEnd end) {
        mIsWatching = false;
        if (end == VideoAdEnd::Refused) Owner->ShowErrorMessageBox();
        if (end == VideoAdEnd::Watched) World().Get<LobbyManager>().ShowRewards({{.ChipAmount = chips}});
    });
}

} // namespace UI
} // namespace Ordova
