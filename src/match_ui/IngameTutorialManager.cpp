#include "match_ui/IngameTutorialManager.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"

namespace Ordova {
const ControlLesson &IngameTutorialManager::LessonOf(const V2VantikGameManager *gameManager) {
    static const ControlLesson none;
    const auto interface = gameManager ? gameManager->IngameUIManager : nullptr;
    return interface && interface->IngameTutorialManager ? *interface->IngameTutorialManager : none;
}
} // namespace Ordova
