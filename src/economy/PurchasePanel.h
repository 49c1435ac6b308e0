#pragma once
#include "foundation/ui/PopupPanel.h"
#include "protocol/ItemData.h"
#include "views/Purchase.h"

namespace Ordova {
inline namespace UI {

// A message box about a thing, which it shows: buy it, recharge it, for chips or for gold?
class PurchasePanel : public PopupPanel<Views::Purchase> {
public:
    // Up to two buttons. CloseAction is called whenever it goes without one of them.
    void Ask(const OrdovaService::ItemData &item, MessageBoxData question);

    void OnCreate() override;
    void ShowPanel() override;
    void HidePanel() override;
    void OnHide() override;
    void ShowSample() override;

private:
    void Fill();
    void Press(size_t button);

    OrdovaService::ItemData mItem;
    MessageBoxData mQuestion;
    std::function<void()> mUnanswered; // CloseAction of the question that shows
    bool mIsGoing = false;
};

} // namespace UI
} // namespace Ordova
