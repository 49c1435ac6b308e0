#include "lobby/LanguageList.h"
#include "foundation/Localization.h"

namespace Ordova::inline UI {

static constexpr const char *OwnNames[] = { // in the order of LanguageSetting
    "English",  "Türkçe", "Português",        "Español",    "ไทย",    "한국어",  "Deutsch",
    "Français", "Română", "Bahasa Indonesia", "Nederlands", "Polski", "Italiano"};

void LanguageList::Show(LanguageSetting current) {
    mCurrent = current;
    mHasTexts.clear();
    const Localization *texts = Localization::isActive() ? Localization::Instance() : nullptr;
    for (const Language &language : Languages())
        mHasTexts.push_back(texts && texts->HasLanguage(language.Name));
    if (List().Count() == 0)
        List().SetCount(int(Languages().size()));
    else
        UpdateAllVisibleItems();
}

Engine::Widget *LanguageList::CreateViewsHolder(Engine::SceneObject &parent) {
    const Views::LanguageRow view(parent);
    mRows[view.Root.Get()] = view;
    view.Root->Clicked.Add(Engine::Ref<Engine::Component>(this), [this, row = view.Root] {
        if (const int index = List().IndexOf(*row); index >= 0) Chosen(LanguageSetting(index));
    });
    return view.Root.Get();
}

void LanguageList::UpdateViewsHolder(Engine::Widget &row, int index) {
    const Views::LanguageRow &view = mRows.at(&row);
    view.Name->SetText(OwnNames[index]);
    row.Interactable = mHasTexts[index];
    row.On = index == int(mCurrent);
    view.Chosen->Object().SetActive(row.On);
}

} // namespace Ordova::inline UI
