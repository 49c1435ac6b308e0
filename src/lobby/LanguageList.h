#pragma once
#include "foundation/Languages.h"
#include "foundation/ui/VantikScrollAdapter.h"
#include "views/LanguageRow.h"

namespace Ordova {
inline namespace UI {

// The languages of the game, each by its own name; those without texts come last and can't be chosen. Raises
// Chosen when the player takes another one.
class LanguageList : public VantikScrollAdapterOf<Views::LanguageRow> {
public:
    Engine::Event<LanguageSetting> Chosen;
    void Show(LanguageSetting current); // marks it, and brings it into sight at first

protected:
    void OnRowMade(const Views::LanguageRow &row) override;
    void UpdateViewsHolder(const Views::LanguageRow &row, int index) override;

private:
    std::vector<LanguageSetting> mOrder;
    int mUsable = 0; // so many of them have texts
    LanguageSetting mCurrent = LanguageSetting::English;
};

} // namespace UI
} // namespace Ordova
