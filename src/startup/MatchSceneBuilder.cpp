#include "startup/MatchSceneBuilder.h"
#include "backend/EquippedItems.h"
#include "backend/WebApiConnection.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/SceneManager.h"
#include "match/MatchAgent.h"
#include "match/MatchScene.h"
#include "match/Rooms.h"
#include "match/V2MultiSessionClient.h"
#include "match/V2PlayerInfo.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/FPSRegulator.h"
#include "match_ui/IngameRechargeManager.h"
#include "match_ui/IngameTutorialManager.h"
#include "match_ui/IngameUIManager.h"
#include "match_ui/purchases/IngamePurchases.h"
#include "protocol/MatchData.h"
#include "table/CueAndCameras.h"
#include "table/V2CameraUIManager.h"
#include "table/V2Instantiator.h"
#include "table/V2PowerController.h"
#include "table/V2SpinController.h"
#include "table/look/TableLook.h"

namespace Ordova {
namespace {

V2PlayerInfo &BuildPlayerCard(Engine::SceneObject &canvas, V2PlayerInfo::PlayerSideType side,
                              const char *name) {
    Engine::SceneObject &card = canvas.Child(name);
    card.Add<Engine::AudioSource>();
    return card.Add<V2PlayerInfo>([side](V2PlayerInfo &info) { info.PlayerSide = side; });
}

void BuildInterface(Engine::SceneObject &scene, V2VantikGameManager &match) {
    Engine::SceneObject &canvas = scene.Child("ClientCanvas");
    canvas.Add<Engine::AudioSource>();
    auto &interface = canvas.Add<IngameUIManager>();
    interface.GameManager = match;
    interface.PowerController = canvas.Child("PowerBar").Add<V2PowerController>();
    interface.SpinController = canvas.Child("SpinControl").Add<V2SpinController>();
    interface.CameraUIMgr = canvas.Child("CameraButton").Add<V2CameraUIManager>();
    interface.IngameTutorialManager = canvas.Add<IngameTutorialManager>();
    match.IngameUIManager = interface;
    match.Screen = &interface;
    using Side = V2PlayerInfo::PlayerSideType;
    match.LeftPlayerInfo = BuildPlayerCard(canvas, Side::LeftPlayer, "LeftPlayerInfo");
    match.RightPlayerInfo = BuildPlayerCard(canvas, Side::RightPlayer, "RightPlayerInfo");
}

// Below an object that is switched off, so that nothing comes to life before all is there.
void BuildMatchScene(Engine::SceneObject &root) {
    root.World().Get<EquippedItems>().SetEquippedItems();
    Engine::SceneObject &scene = root.Child("MatchScene", false);
    Engine::SceneObject &managerObject = scene.Child("V2VantikGameManager");
    auto &manager = managerObject.Add<V2VantikGameManager>();
    manager.TableInstantiator = scene.Child("TableInstantiator").Add<V2Instantiator>();
    manager.GameAudioManager = scene.Child("IngameAudioManager").Add<IngameAudioManager>();
    manager.ClientConnection = scene.Child("ClientConnection").Add<V2MultiSessionClient>();
    manager.ClientConnection->GameManager = manager;
    managerObject.Add<IngameRechargeManager>();
    managerObject.Add<FPSRegulator>().GameManager = manager;
    managerObject.Add<IngamePurchases>();
    BuildInterface(scene, manager);
    BuildCueAndCameras(scene, manager);
    managerObject.SetSiblingIndex(int(scene.Children().size())); // last: it uses all the others
    scene.SetActive(true);
}

void BuildRoom(Engine::SceneObject &root) {
    const auto *match = root.World().FindComponent<WebApiConnection>()->PlayerData->MatchData.get();
    BuildRoomLook(root, match->GameType);
}

} // namespace

void RegisterMatchScenes(Engine::SceneManager &scenes) {
    scenes.Register(MatchSceneName, BuildMatchScene);
    for (SceneLevels room : {SceneLevels::Mansion, SceneLevels::SkyLounge, SceneLevels::Pub})
        scenes.Register(RoomScene(int(room)), BuildRoom);
}

} // namespace Ordova
