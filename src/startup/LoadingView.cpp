#include "startup/LoadingView.h"
#include "engine/core/World.h"
#include "engine/math/Random.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/Localization.h"
#include "foundation/ODClientConstants.h"
#include "foundation/Phrases.h"

namespace Ordova {
inline namespace UI {

void LoadingView::OnCreate() {
    constexpr int tips = 21;
    auto &pictures = World().Get<Engine::LayoutLibrary>().Pictures;
    View.Logo->Picture = pictures.Read("logo.png");
    View.Publisher->Picture = pictures.Read("publisher.png");
    View.Tip->SetKey("ID_LoadingTipText_" + std::to_string(Engine::Random::Range(1, tips + 1)));
    View.Version->SetText(Labelled(Say("ID_Version"), ODClientConstants::Version()));
    View.Progress->Object().SetActive(false);
    SetStatus("ID_Initializing");
}

void LoadingView::SetStatus(const char *key) {
    mIsWaiting = *key && key != std::string_view("ID_LoginFailed");
    mSince = World().RealTime();
    if (*key) View.Status->SetKey(key);
    View.Status->Object().SetActive(*key);
}
void LoadingView::SetProgress(double share) {
    View.Progress->Object().SetActive(true);
    View.Progress->Value = share;
}

void LoadingView::ShowLogins(bool shown) {
    View.Loading->Object().SetActive(!shown);
    View.Login->Object().SetActive(shown);
}

void LoadingView::OnFrame() {
    constexpr double dotSeconds = 0.5;
    const auto dots = size_t((World().RealTime() - mSince) / dotSeconds) % 3 + 1;
    View.Dots->SetText(mIsWaiting ? std::string(dots, '.') : "");
}

} // namespace UI
} // namespace Ordova
