#include "foundation/ui/ScrollBarFader.h"
#include "engine/core/World.h"
#include "engine/ui/ScrollView.h"
#include <utility>

namespace Ordova {
inline namespace UI {

void ScrollBarFader::OnCreate() {
    rectTransform<Engine::ScrollView>()->Scrolled.Add(Engine::Ref<Engine::Component>(this),
                                                      [this](double) { OnScrollValueChanged(); });
}

void ScrollBarFader::OnScrollValueChanged() {
    ++mMoves;
    mLastMove = World().RealTime();
    mRuns = true;
}

void ScrollBarFader::OnFrame() {
    auto &view = *rectTransform<Engine::ScrollView>();
    if (std::exchange(mLength, view.ContentLength()) != view.ContentLength()) OnScrollValueChanged();
    if (!mRuns) return;
    const double delay = mMoves > Nudges ? Delay : FirstDelay;
    const double faded = (World().RealTime() - mLastMove - delay) / TotalDuration;
    view.BarAlpha = 1 - Engine::Clamp01(faded);
    if (faded < 1) return;
    mRuns = false;
    mMoves = 0;
}

} // namespace UI
} // namespace Ordova
