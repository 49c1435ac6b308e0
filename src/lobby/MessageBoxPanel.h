#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/MessageBox.h"

namespace Ordova {
inline namespace UI {

// The one dialog of the lobby and of the loading scene: a question or a notice with up to three buttons. Open
// it with PanelOwner::ShowMessageBox.
class MessageBoxPanel : public PopupPanel<Views::MessageBox> {
public:
    bool IsMessageBoxClosed = true; // false from the request to show it until it has gone

    void Fill(const MessageBoxData &data); // replaces what it said before
    bool IsAbout(const std::string &title) const { return !IsMessageBoxClosed && mData.Title == title; }

    void OnCreate() override;
    void ShowSample() override;
    void ShowPanel() override;
    void HidePanel() override;
    void OnHide() override;
    void OnCloseButtonClicked() override;

private:
    void ShowData();
    void SetButtons();

    MessageBoxData mData;
    float mWidth = 0; // of its layout, with up to two buttons
    bool mIsGoing = false;
};

} // namespace UI
} // namespace Ordova
