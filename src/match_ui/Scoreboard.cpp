#include "match_ui/Scoreboard.h"
#include "engine/ui/Bar.h"
#include "engine/ui/Text.h"
#include "engine/ui/Tween.h"
#include "foundation/Extensions.h"
#include "foundation/ui/Avatar.h"
#include "foundation/ui/BallImage.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "views/Looks.h"

namespace Ordova {
inline namespace UI {

void Scoreboard::Init(IngameUIManager &interface) {
    mGameManager = interface.GameManager;
    const V2PlayerManager &players = *mGameManager->GamePlayerManager;
    for (const auto &[half, player] :
         {std::pair(&Left, players.ThisPlayer()), std::pair(&Right, players.OtherPlayer())}) {
        half->Name->SetText(interface.NameOf(*player));
        interface.ShowFace(*half->Face, *player);
        interface.ShowOrigin(*half->Flag, *half->Division, *player);
    }
}

BallImage &Scoreboard::AddBall(Engine::Widget &row, int number, Engine::LookName look, double size) {
    BallImage &ball = row.Object().Child("Ball").Add<BallImage>();
    ball.SetLook(Looks::Ball);
    ball.SetLook(look);
    ball.Number = number;
    ball.Place.Width = ball.Place.Height = float(size);
    return ball;
}

void Scoreboard::Point(Engine::Widget &changed) {
    constexpr double seconds = 0.4, growth = 0.5;
    Engine::Tween::Run(changed, seconds, [&changed](double t) {
        changed.Object().Transform.LocalScale = Engine::Vector3(1 + growth * (1 - t));
    });
}

} // namespace UI
} // namespace Ordova
