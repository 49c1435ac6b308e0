#include "lobby/LoadingPanel.h"
#include "engine/core/World.h"

namespace Ordova {
inline namespace UI {

void LoadingPanel::Show(const std::string &title, const std::string &description) {
    View.Title->SetKey(title);
    View.Description->SetKey(description);
    mSince = World().RealTime();
    gameObject().SetActive(true);
}

void LoadingPanel::OnFrame() {
    View.Dots->SetText(std::string(size_t(World().RealTime() - mSince) % 3 + 1, '.'));
}

} // namespace UI
} // namespace Ordova
