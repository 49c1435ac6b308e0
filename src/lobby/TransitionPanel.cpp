#include "lobby/TransitionPanel.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "lobby/Disciplines.h"
#include "lobby/MatchEntries.h"

namespace Ordova {
inline namespace UI {

void TransitionPanel::SetArena(Engine::PicturePtr picture) {
    View.Arena->Picture = std::move(picture);
}
void TransitionPanel::ShowPanel() {
    PopupPanel::ShowPanel();
    View.Game->Object().SetActive(!View.Arena->Picture);
    View.Game->Picture = World().Get<Engine::LayoutLibrary>().Pictures.Read(
        DisciplineOf(World().Get<MatchEntries>().SelectedGameType).Picture);
}
void TransitionPanel::OnFrame() {
    View.Dots->SetText(std::string(size_t(World().RealTime()) % 3 + 1, '.'));
}

} // namespace UI
} // namespace Ordova
