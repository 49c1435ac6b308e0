#pragma once
#include "foundation/ui/VantikPanel.h"
#include "views/EnterMatch.h"

namespace Ordova {
inline namespace UI {

// Covers the lobby while a match is entered. The match's scene takes its place.
class TransitionPanel : public VantikPanel {
public:
    Views::EnterMatch View;

    void Initialize(PanelOwner &owner, Ordova::PanelType panelType) override;
    void SetArena(Engine::PicturePtr picture); // looks on from there; none: the table out of focus
    void HidePanel() override {} // there is no way back
    void OnFrame() override;
};

} // namespace UI
} // namespace Ordova
