#include "Benchmark.h"
#include "engine/storage/Files.h"
#include "engine/ui/DrawList.h"
#include "support/TestInterface.h"
#include "views/Controls.h"
#include "views/Kinds.h"
#include "views/Snooker.h"

using namespace Engine;

// A whole frame of a match's interface: what changed is laid out, all of it recorded for drawing. The clock
// moves and a score changes every time.
static const Benchmark sHud("interface: a frame of the snooker board and controls", "ms", [] {
    TestInterface ui(ContentFolder() / "layouts");
    Views::AddKinds(ui.Library);
    Views::Snooker board(ui.Canvas.Object());
    Views::Controls controls(ui.Canvas.Object());
    DrawList list;
    int score = 0;
    return 1000 * SecondsPerCall([&] {
               board.PointsMe->SetText(std::to_string(++score % 147));
               board.ClockMe->Value = score % 100 / 100.;
               ui.Interface.Draw(list);
           });
});

static const Benchmark sBuild("interface: making the home screen from its layout", "ms", [] {
    TestInterface ui(ContentFolder() / "layouts");
    Views::AddKinds(ui.Library);
    DrawList list;
    return 1000 * SecondsPerCall([&] {
               Widget &screen = ui.Library.Build("home", ui.Canvas.Object()).Root;
               ui.Interface.Draw(list);
               screen.Object().Destroy();
               ui.Flush();
           });
});
