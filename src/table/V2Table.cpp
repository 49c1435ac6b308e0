#include "table/V2Table.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "foundation/SettingsManager.h"
#include "match/SnookerFreeBall.h"
#include "match/V2EightballReposition.h"
#include "match/V2PracticeMode.h"
#include "match/V2PracticeReposition.h"
#include "match/V2SnookerReposition.h"
#include "match/V2VantikGameManager.h"
#include "table/BallInfo.h"
#include "table/DisciplineBall.h"
#include "table/V2Ball.h"
#include "table/V2BallIndicatorController.h"
#include "table/V2CueBall.h"
#include "table/V2SpectatorLook.h"
#include "table/V2TableCamController.h"
#include "table/V2TableLODController.h"

namespace Ordova {
using namespace Engine;

void V2Table::InitializeTable() {
    V2VantikGameManager &manager = *Ref(World().FindComponent<V2VantikGameManager>());
    if (!IsPool(Discipline))
        Log(LogKind::Normal, std::string(IsSnooker(Discipline) ? "SnookerTable" : "CaromTable") +
                                 ".InitializeTable: QUALITY LEVEL = " +
                                 std::to_string(manager.GameSettingsManager().VideoSettings()));
    manager.SetRenderScaleMultiplier(ScaledComponentsContainer->Transform.LocalScale.x);
    InitializeCameraController(manager);
    InitializeBalls(manager);
    InitializeGameComponents(manager);
    Object().Find<V2TableLODController>()->InitReferences(manager.GameSettingsManager(),
                                                          *manager.GameCameraManager);
}
void V2Table::InitializeCameraController(V2VantikGameManager &manager) {
    auto &cameras = *Object().Find<V2TableCamController>();
    cameras.InitReferences(*manager.GameCameraManager);
    cameras.SetTopCameraSize();
    Object().FindBelow<V2SpectatorLook>()->InitReferences(*manager.GameCameraManager);
}
void V2Table::InitializeBalls(V2VantikGameManager &manager) {
    manager.InitBalls(Balls);
    if (auto *indicators = Object().FindBelow<V2BallIndicatorController>())
        manager.InitIndicator(*indicators);
    if (auto *info = Object().Find<BallInfo>()) info->InitReferences(manager);
    for (const auto &ball : Balls) {
        ball->Find<V2Ball>()->InitReferences(InActiveBallBed->Transform.Position(), manager);
        if (auto *kind = ball->Find<DisciplineBall>()) kind->InitReferences(manager);
        if (auto *cue = ball->Find<V2CueBall>()) cue->InitReferences(*manager.Cue, manager);
    }
}
void V2Table::InitializeGameComponents(V2VantikGameManager &manager) {
    auto *placing = Object().Find<V2PracticeReposition>();
    placing->InitReferences(manager);
    Object().Find<V2PracticeMode>()->InitReferences(manager, *placing);
}
void EightBallPoolTable::InitializeGameComponents(V2VantikGameManager &manager) {
    Object().Find<V2EightballReposition>()->InitReferences(manager);
    V2Table::InitializeGameComponents(manager);
}
void SnookerTable::InitializeGameComponents(V2VantikGameManager &manager) {
    Object().Find<SnookerFreeBall>()->InitReferences(manager);
    Object().Find<V2SnookerReposition>()->InitReferences(manager);
    V2Table::InitializeGameComponents(manager);
}
} // namespace Ordova
