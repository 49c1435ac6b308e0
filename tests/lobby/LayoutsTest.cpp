#include "engine/storage/Files.h"
#include "engine/ui/DrawList.h"
#include "support/TestInterface.h"
#include "views/Kinds.h"

using namespace Engine;

// Every layout of the game is made and drawn, on the longest phone, on a tablet and across two displays, and
// nothing that a finger presses lies outside the screen.
TEST(Layouts, AllFitTheirScreens) {
    for (const auto &[width, height] : {std::pair(2400, 1080), {2048, 1536}, {3840, 1080}}) {
        TestInterface ui(ContentFolder() / "layouts");
        Views::AddKinds(ui.Library);
        ui.Screen.Resize(width, height);
        DrawList list;
        for (const std::string &name : ui.Library.Names()) {
            SceneObject &screen = ui.Library.Build(name, ui.Canvas.Object()).Root.Object();
            ui.Interface.Draw(list);
            std::vector<Selectable *> controls;
            screen.FindAll(controls);
            for (const Selectable *control : controls) {
                if (!control->Object().Active()) continue;
                const Rect place = control->ScreenRect();
                EXPECT_TRUE(place.X >= 0 && place.Y >= 0 && place.Right() <= width &&
                            place.Bottom() <= height)
                    << name << ": " << control->Object().Name;
            }
            screen.Destroy();
            ui.Flush();
        }
        EXPECT_TRUE(ui.Library.Errors().empty());
    }
}

// Also where a look of its own lies over that of all buttons.
TEST(Layouts, EveryControlShowsThatItIsSelected) {
    TestInterface ui(ContentFolder() / "layouts");
    Views::AddKinds(ui.Library);
    ui.Screen.Resize(1920, 1080);
    for (const std::string &name : ui.Library.Names()) {
        SceneObject &screen = ui.Library.Build(name, ui.Canvas.Object()).Root.Object();
        std::vector<Selectable *> controls;
        screen.FindAll(controls);
        for (Selectable *control : controls) {
            for (SceneObject *part = &control->Object(); part; part = part->Parent()) part->SetActive(true);
            ui.Interface.Select(nullptr);
            ui.Interface.Layout();
            const Look before = control->Style();
            ui.Press(Key::Down); // shows what is selected
            ui.Interface.Select(control);
            ui.Interface.Layout();
            const Look &now = control->Style();
            EXPECT_TRUE(now.Edge != before.Edge || now.Tint != before.Tint)
                << name << ": " << control->Object().Name;
        }
        screen.Destroy();
        ui.Flush();
    }
}
