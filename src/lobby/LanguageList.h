#pragma once
#include "foundation/Languages.h"
#include "foundation/ui/VantikScrollAdapter.h"
#include "views/LanguageRow.h"
#include <map>

namespace Ordova::inline UI {

// The languages of the game, each by its own name; those without texts come last and can't be chosen. Raises
// Chosen when the player takes another one.
class LanguageList : public VantikScrollAdapter {
public:
    Engine::Event<LanguageSetting> Chosen;
    void Show(LanguageSetting current); // marks it, and brings it into sight at first

protected:
    Engine::Widget *CreateViewsHolder(Engine::SceneObject &parent) override;
    void UpdateViewsHolder(Engine::Widget &row, int index) override;

private:
    std::map<Engine::Widget *, Views::LanguageRow> mRows; // live as long as the list
    std::vector<LanguageSetting> mOrder;
    int mUsable = 0; // so many of them have texts
    LanguageSetting mCurrent = LanguageSetting::English;
};

} // namespace Ordova::inline UI
