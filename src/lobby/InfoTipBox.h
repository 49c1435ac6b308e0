#pragma once
#include "lobby/TipsManager.h"

namespace Ordova {
inline namespace UI {

// The same bubble with a title. Sits on the `Tips` of a layout's `titledTip`:
//
//     View.Tips->Object().Add<InfoTipBox>([this](InfoTipBox &box) {
//         box.Bubble = View.Tip;
//         box.Pointer = View.TipPointer;
//         box.TitleText = View.TipTitle;
//         box.Words = View.TipWords;
//     });
class InfoTipBox : public TipsManager {
public:
    Engine::Ref<Engine::Text> TitleText;

    InfoTipBox() { SideEdge = 96; } // within the page

    void ShowTitledTipBox(const Engine::Widget &about, const std::string &title, const std::string &info) {
        TitleText->SetText(title);
        ShowTip(about, info);
    }
};

} // namespace UI
} // namespace Ordova
