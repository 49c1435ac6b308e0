#pragma once
#include "foundation/VantikBehaviour.h"
#include "views/LoadingOverlay.h"

namespace Ordova {
inline namespace UI {

// Lies over the lobby while something must arrive before the player can go on. Takes all input.
class LoadingPanel : public VantikBehaviour {
public:
    Views::LoadingOverlay View;

    void Show(const std::string &title, const std::string &description); // keys of texts
    void Hide() { gameObject().SetActive(false); }
    void OnFrame() override;

private:
    double mSince = 0; // real time
};

} // namespace UI
} // namespace Ordova
