#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include "views/LessonDone.h"
#include "views/RookiePack.h"

namespace Ordova {

// What follows the first shot, over its table: the host's congratulations, the welcome gift, and then the
// first match against the computer.
class LessonEnd : public VantikBehaviour {
public:
    Views::LessonDone Done;
    Views::RookiePack Pack;

    static void Show(IngameUIManager &interface);

private:
    void ShowIngameRookiePack();
    void Claim();
    void BeginFirstMatch();

    Engine::Ref<IngameUIManager> mInterface;
};

} // namespace Ordova
