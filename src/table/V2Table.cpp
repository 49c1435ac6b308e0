#include "table/V2Table.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "foundation/SettingsManager.h"
#include "table/BallInfo.h"
#include "table/DisciplineBall.h"
#include "table/TableMatch.h"
#include "table/V2Ball.h"
#include "table/V2CueBall.h"
#include "table/V2SpectatorLook.h"
#include "table/V2TableCamController.h"
#include "table/V2TableLODController.h"

namespace Ordova {
using namespace Engine;

void V2Table::InitializeTable() {
    TableMatch &match = *Ref(World().FindComponent<TableMatch>());
    if (!IsPool(Discipline))
        Log(LogKind::Normal, std::string(IsSnooker(Discipline) ? "SnookerTable" : "CaromTable") +
                                 ".InitializeTable: QUALITY LEVEL = " +
                                 std::to_string(match.GameSettingsManager().VideoSettings()));
    match.SetRenderScaleMultiplier(ScaledComponentsContainer->Transform.LocalScale.x);
    InitializeCameraController(match);
    InitializeBalls(match);
    Object().Find<V2TableLODController>()->InitReferences(match.GameSettingsManager(),
                                                          *match.GameCameraManager);
}
void V2Table::InitializeCameraController(TableMatch &match) {
    auto &cameras = *Object().Find<V2TableCamController>();
    cameras.InitReferences(*match.GameCameraManager);
    cameras.SetTopCameraSize();
    Object().FindBelow<V2SpectatorLook>()->InitReferences(*match.GameCameraManager);
}
void V2Table::InitializeBalls(TableMatch &match) {
    match.Balls = Balls;
    if (auto *info = Object().Find<BallInfo>()) info->InitReferences(match);
    for (const auto &ball : Balls) {
        ball->Find<V2Ball>()->InitReferences(InActiveBallBed->Transform.Position(), match);
        if (auto *kind = ball->Find<DisciplineBall>()) kind->InitReferences(match);
        if (auto *cue = ball->Find<V2CueBall>()) cue->InitReferences(match);
    }
}

} // namespace Ordova
