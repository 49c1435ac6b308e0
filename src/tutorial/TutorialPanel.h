#pragma once
#include "foundation/MatchKinds.h"
#include "foundation/VantikBehaviour.h"
#include "views/Tutorial.h"
#include "views/TutorialWelcome.h"
#include <string>

namespace Ordova {
class HelperHand;
class TutorialManager;
struct TutorialStep;
inline namespace UI {
class LobbyManager;

// Shows the tutorial's steps over the screens of the lobby: all is dark but the control that leads on, and
// only that can be used. Lies above everything else. Sits on the lobby's object.
class TutorialPanel : public VantikBehaviour {
public:
    Views::Tutorial View;
    Views::TutorialWelcome Welcome; // in place of the first step

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void GoOn();
    bool TakeGame(GameType gameType);
    bool IsCalm() const;
    bool MaySearchEnd() const; // his first opponent doesn't come
    void Follow();
    void BeginKeys();
    Engine::Widget *FirstByKeys() const;
    void Load(const TutorialStep &step);
    void Show(const TutorialStep &step);
    void Light(const Engine::Widget *control);
    void PlaceWords(const TutorialStep &step);
    Engine::Widget *FindControl(const std::string &path) const; // nullptr: not there, or it can't be used
    TutorialManager &Manager() const;

    Engine::Ref<LobbyManager> mLobby;
    Engine::Ref<HelperHand> mHand, mSecondHand;
    const TutorialStep *mStep = nullptr; // that is shown
    double mSince = 0;                   // real time
};

} // namespace UI
} // namespace Ordova
