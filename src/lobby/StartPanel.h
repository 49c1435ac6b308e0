#pragma once
#include "foundation/ui/VantikPanel.h"
#include "lobby/MatchChoice.h"
#include "views/Start.h"

namespace Ordova {
class TableBackdrop;
}
namespace Ordova {
inline namespace UI {

// The first screen: what to play, against whom, and how good that one is.
class StartPanel : public VantikPanel {
public:
    Views::Start View;
    Engine::Ref<TableBackdrop> Backdrop; // shows the table that is chosen

    Engine::Event<const MatchChoice &> Chosen; // play was pressed

    void OnCreate() override;
    void Refresh();

protected:
    void SetLocalizations() override { Refresh(); }

private:
    struct Discipline;
    static const std::vector<Discipline> &Disciplines();

    static inline MatchChoice sChoice; // is still there after a match
};

} // namespace UI
} // namespace Ordova
