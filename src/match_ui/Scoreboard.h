#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"

namespace Engine {
class Bar;
class Button;
class Image;
struct LookName;
class Text;
class Widget;
} // namespace Engine
namespace Ordova {
class Avatar;
class BallImage;
} // namespace Ordova

namespace Ordova {
inline namespace UI {

// One player's half of the board.
struct BoardHalf {
    Engine::Ref<Engine::Button> Half;
    Engine::Ref<Engine::Widget> Line; // the row below the name
    Engine::Ref<Avatar> Face;
    Engine::Ref<Engine::Image> Flag, Division;
    Engine::Ref<Engine::Text> Name;
    Engine::Ref<Engine::Bar> Clock;
    Engine::Ref<Engine::Widget> Turn; // the box that says whose turn it is, below
    Engine::Ref<Engine::Text> TurnText;
};

// The board on top of the screen: both players, whose turn it is, the clock, the score and what is on. Each
// discipline has its own. Left is always this device's player.
class Scoreboard : public VantikBehaviour {
public:
    BoardHalf Left, Right;

    virtual void Init(IngameUIManager &interface); // before it is shown; names the players
    static void Point(Engine::Widget &changed);    // draws the eye to it

protected:
    template <class View>
    void TakeHalves(const View &view) { // all layouts name them alike
        Left = {view.Me,     view.LineMe,  view.FaceMe, view.FlagMe,    view.DivisionMe,
                view.NameMe, view.ClockMe, view.TurnMe, view.TurnTextMe};
        Right = {view.Rival,     view.LineRival,  view.FaceRival, view.FlagRival,    view.DivisionRival,
                 view.NameRival, view.ClockRival, view.TurnRival, view.TurnTextRival};
    }
    // number 0: a plain one, in the colour of its look.
    static BallImage &AddBall(Engine::Widget &row, int number, Engine::LookName look, double size);

    Engine::Ref<V2VantikGameManager> mGameManager;
};

} // namespace UI
} // namespace Ordova
