#pragma once
#include "engine/storage/Record.h"
#include "foundation/ui/PopupPanel.h"
#include "views/RateUs.h"

namespace Engine {
class PreferenceStore;
}
namespace Ordova {
inline namespace UI {

// Asks the player to rate the game in its store. Whether he is asked at all is up to the backend.
class RateUsPanel : public PopupPanel<Views::RateUs> {
public:
    // Not for some days after he said "later".
    static bool IsTime(const Engine::PreferenceStore &store, Engine::DateTime now);

    void OnCreate() override;

private:
    void OnRateButtonClicked();
    void OnBackButtonClicked(); // later
};

} // namespace UI
} // namespace Ordova
