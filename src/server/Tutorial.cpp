#include "protocol/AccountData.h"
#include "server/Subjects.h"
#include "server/World.h"
#include <bit>

// How far a new player has come in the tutorial.
namespace OrdovaServer {
using namespace OrdovaService;

constexpr unsigned Modules = AllTutorialModules;

static TutorialModuleResponse UpdateTutorialState(Visit &visit, const TutorialModuleRequest &request) {
    UserData &user = visit.Player().User;
    const unsigned done = unsigned(request.TutorialState),
                   left = unsigned(user.TutorialState) & Modules & ~done;
    const bool skipsAll = request.TutorialState == int(TutorialState::SkippedAll);
    if (!skipsAll && (std::popcount(done) != 1 || !(done & Modules))) throw Refused{ResponseCode::NotAllowed};
    if (unsigned(user.TutorialState) & Modules)
        user.TutorialState = skipsAll ? TutorialState::SkippedAll
                             : left   ? TutorialState(left)
                                      : TutorialState::Completed;
    user.IsTutorialSkipped |= request.IsSkipped;
    return {int(user.TutorialState)};
}

void OpenTutorial(Answers &answers) {
    answers.On(Calls::UpdateTutorialState, &UpdateTutorialState);
}

} // namespace OrdovaServer
