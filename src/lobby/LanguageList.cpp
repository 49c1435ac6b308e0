#include "lobby/LanguageList.h"
#include "foundation/Localization.h"
#include <algorithm>

namespace Ordova::inline UI {

static constexpr const char *OwnNames[] = { // in the order of LanguageSetting
    "English",  "Türkçe", "Português",        "Español",    "ไทย",    "한국어",  "Deutsch",
    "Français", "Română", "Bahasa Indonesia", "Nederlands", "Polski", "Italiano"};

void LanguageList::Show(LanguageSetting current) {
    mCurrent = current;
    if (!mOrder.empty()) return UpdateAllVisibleItems();
    for (const Language &language : Languages()) mOrder.push_back(language.Setting);
    const auto hasTexts = [](LanguageSetting language) {
        return Localization::isActive() &&
               Localization::Instance()->HasLanguage(Languages()[size_t(language)].Name);
    };
    mUsable = int(std::stable_partition(mOrder.begin(), mOrder.end(), hasTexts) - mOrder.begin());
    ChangeItemCountTo(int(mOrder.size()));
    ScrollTo(int(std::ranges::find(mOrder, current) - mOrder.begin()), 0.5, 0.5);
}

Engine::Widget *LanguageList::CreateViewsHolder(Engine::SceneObject &parent) {
    const Views::LanguageRow view(parent);
    mRows[view.Root.Get()] = view;
    view.Root->Clicked.Add(Engine::Ref<Engine::Component>(this), [this, row = view.Root] {
        if (const int index = List().IndexOf(*row); index >= 0) Chosen(mOrder[index]);
    });
    return view.Root.Get();
}

void LanguageList::UpdateViewsHolder(Engine::Widget &row, int index) {
    const Views::LanguageRow &view = mRows.at(&row);
    view.Name->SetText(OwnNames[size_t(mOrder[index])]);
    row.Interactable = index < mUsable;
    row.On = mOrder[index] == mCurrent;
    view.Chosen->Object().SetActive(row.On);
}

} // namespace Ordova::inline UI
