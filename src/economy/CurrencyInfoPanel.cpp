#include "economy/CurrencyInfoPanel.h"
#include "backend/HelperManager.h"
#include "backend/PictureUrls.h"
#include "foundation/ui/RemotePictures.h"

namespace Ordova {
inline namespace UI {

void CurrencyInfoPanel::OnCreate() {
    View.Close->Clicked.Add(this, &CurrencyInfoPanel::OnCloseButtonClicked);
    DefaultHighlightedButton = View.Close;
    auto &pictures = gameObject().Add<RemotePictures>();
    for (const auto &[image, currency] :
         {std::pair(View.GoldPicture, PriceType::Gold), {View.ChipPicture, PriceType::Chip}})
        pictures.ShowAlways(*image, HelperManager::GetImageUrl(HelperManager::GetVirtualCurrencyImageName(
                                        VirtualCurrencySizeType::Medium, currency)));
}

} // namespace UI
} // namespace Ordova
