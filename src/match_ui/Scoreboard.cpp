#include "match_ui/Scoreboard.h"
#include "engine/ui/Bar.h"
#include "engine/ui/Text.h"
#include "foundation/Extensions.h"
#include "foundation/ui/Avatar.h"
#include "foundation/ui/BallImage.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "views/Looks.h"

namespace Ordova::inline UI {

void Scoreboard::Init(IngameUIManager &interface) {
    mGameManager = interface.GameManager;
    const V2PlayerManager &players = *mGameManager->GamePlayerManager;
    for (const auto &[half, player] :
         {std::pair(&Left, players.ThisPlayer()), std::pair(&Right, players.OtherPlayer())}) {
        half->Name->SetText(interface.NameOf(*player));
        half->Face->Initials = interface.InitialsOf(*player);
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

} // namespace Ordova::inline UI
