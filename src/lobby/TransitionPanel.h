#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/EnterMatch.h"

namespace Ordova {
inline namespace UI {

// Covers the lobby while a match is entered. The match's scene takes its place.
class TransitionPanel : public PopupPanel<Views::EnterMatch> {
public:
    void SetArena(Engine::PicturePtr picture); // looks on from there; none: the card of the game
    void ShowPanel() override;
    void HidePanel() override {} // there is no way back
    void OnFrame() override;
};

} // namespace UI
} // namespace Ordova
