#pragma once
#include "engine/storage/Record.h"
#include "foundation/ui/PanelType.h"
#include <string>
#include <vector>

namespace Ordova {

// One step of the tutorial in the lobby: a sentence, and what it is about. They stand in
// content/tutorial.json.
struct TutorialStep {
    int ModuleId = 0, StepId = 0;       // from 1
    PanelType Screen = PanelType::Main; // it waits until this one is in front
    std::string Highlight; // the widget of that screen which is lifted, and leads on; empty: none
    std::string InformationTextKey;
    bool IsNextButtonEnable = false;
    bool OnlyInTurn = false; // not to be reached by walking about
    bool IsModuleDone =
        false;           // the module counts as done once this is seen; what follows leads to the next one
    int PlayerState = 0; // what the backend counts him as from here on; 0: no change

    int State() const { return 2 << ModuleId; } // the module's flag in UserData::TutorialState

    static std::vector<TutorialStep> ReadAll(); // in order
    static void List(Engine::RecordFields &fields);
};

} // namespace Ordova
