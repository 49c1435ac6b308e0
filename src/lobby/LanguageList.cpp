#include "lobby/LanguageList.h"
#include "backend/PictureUrls.h"
#include "foundation/Localization.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {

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

void LanguageList::OnRowMade(const Views::LanguageRow &row) {
    row.Root->Clicked.Add(Engine::Ref<Engine::Component>(this), [this, row] {
        if (const int index = IndexOf(row); index >= 0) Chosen(mOrder[index]);
    });
}

void LanguageList::UpdateViewsHolder(const Views::LanguageRow &row, int index) {
    const size_t language = size_t(mOrder[index]);
    row.Name->SetText(Localization::Localize(std::string("ID_") + Languages()[language].Name));
    ShowPicture(*row.Flag, HelperManager::GetFlagUrl(Languages()[language].Country));
    row.Root->Interactable = index < mUsable;
    row.Root->On = mOrder[index] == mCurrent;
    row.Chosen->Object().SetActive(row.Root->On);
}

} // namespace UI
} // namespace Ordova
