/*
 * Builds the developer tools on one canvas and connects them to the scenes as these load. OnCreate
 * makes the console, the counters, the test client and the panel, then AddTools gives the panel a
 * switch for each further tool. Loading the lobby hands over edited challenges; loading a match
 * starts a routine that waits for the game to begin and then runs the panel's tools. The match
 * tools reach the table through the test client's GameManager and do nothing while there is none,
 * so their switches can be used at any time.
 */
#include "devtools/DebugObjects.h"
#include "backend/WebApiConnection.h"
#include "devtools/BallCollisionTest.h"
#include "devtools/CaptureFrames.h"
#include "devtools/ChallengeFile.h"
#include "devtools/ChestAnimationTest.h"
#include "devtools/DebugConsole.h"
#include "devtools/DebugObject.h"
#include "devtools/DebugOptions.h"
#include "devtools/FPSLogger.h"
#include "devtools/FlyCam.h"
#include "devtools/LobbyFpsCounter.h"
#include "devtools/OnScreenLog.h"
#include "devtools/TestClientIngame.h"
#include "devtools/TestPositionSetter.h"
#include "devtools/V2DebugGui.h"
#include "engine/core/SceneManager.h"
#include "engine/render/Camera.h"
#include "engine/storage/Files.h"
#include "engine/ui/Interface.h"
#include "foundation/ui/VantikPanel.h"
#include "home/LobbyScene.h"
#include "match/MatchScene.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/FPSRegulator.h"
#include "table/SynchronizedRenderObject.h"
#include "table/V2Ball.h"
#include "table/V2CameraManager.h"
#include "table/V2CueBall.h"
#include "table/V2Instantiator.h"
#include "views/FpsCounter.h"

namespace Ordova {
constexpr int AboveAll = 2000; // canvases

void DebugObjects::Make(Engine::World &world, std::function<void()> switchFullScreen) {
    Engine::Canvas &canvas = world.Get<Engine::Interface>().MakeCanvas("DebugObjects", AboveAll);
    canvas.StartsByKeys = false;
    // OnCreate passes SwitchFullScreen on to the test client, so it is set in the initializer
    // rather than on the finished component.
    canvas.Object().Add<DebugObjects>(
        [&](DebugObjects &made) { made.SwitchFullScreen = std::move(switchFullScreen); });
}

void DebugObjects::OnCreate() {
    // Comes first, so that the log is followed while the other tools are made. The function it
    // returns is kept for OnDestroy.
    mLeaveLog = OnScreenLog::FollowLog();
    Engine::SceneObject &tools = gameObject();
    tools.Add<DebugConsole>();
    tools.Add<DebugOptions>();
    tools.Add<FPSLogger>();
    const Views::FpsCounter counter(tools);
    // Only the text is switched off. LobbyFpsCounter sits on the root, which stays active, and can
    // still be found to show it.
    counter.Fps->Object().SetActive(false);
    counter.Root->Object().Name = "LobbyFpsCounter";
    counter.Root->Object().Add<LobbyFpsCounter>().FpsCounter = counter.Fps;

    mTestClient = tools.Add<TestClientIngame>();
    mTestClient->SwitchFullScreen = SwitchFullScreen;
    const Views::Debug view(tools, false);
    // Panel and test client need each other: the panel gets the client while it is made, the
    // client gets the panel just after.
    mGui = tools.Add<V2DebugGui>([&](V2DebugGui &gui) {
        gui.View = view;
        gui.TestClientIngame = mTestClient;
    });
    mTestClient->DebugGUI = mGui;
    // Needs mGui, which holds the switches.
    AddTools();
    World().Get<Engine::SceneManager>().SceneLoaded.Add(this, &DebugObjects::OnSceneLoaded);
}
void DebugObjects::OnDestroy() {
    mLeaveLog();
}

void DebugObjects::AddTools() {
    // Made inactive, like the frame capture below, until its switch turns it on.
    const Engine::Ref<Engine::SceneObject> log = gameObject().Child("OnScreenLog", false);
    log->SetSiblingIndex(0); // below the panel
    log->Add<OnScreenLog>();
    const Engine::Ref<CaptureFrames> capture =
        gameObject().Child("CaptureFrames", false).Add<CaptureFrames>();
    const Engine::Ref<ChestAnimationTest> chest = MakePanel<ChestAnimationTest>(gameObject());
    mGui->AddTool("Log on the screen", [log](bool on) { log->SetActive(on); });
    mGui->AddTool("Record every picture", [capture](bool on) { capture->Object().SetActive(on); });
    mGui->AddTool("Open a chest", [chest](bool on) { chest->gameObject().SetActive(on); });
    mGui->AddTool("Values of the balls", [this](bool on) { LabelBalls(on); });
    mGui->AddTool("Measure collisions: 1 2 3 4", [this](bool on) { MeasureCollisions(on); });
    mGui->AddTool("Remember places: K", [this](bool on) { RememberPlaces(on); });
    mGui->AddTool("Fly camera: W A S D", [this](bool on) { Fly(on); });
    mGui->AddTool("Fit the graphics to this device", [this](bool on) { RegulateFrameRate(on); });
}

void DebugObjects::OnSceneLoaded(const std::string &scene) {
    if (scene == LobbySceneName) return OfferEditedChallenges();
    if (scene != MatchSceneName) return;
    mTestClient->EnterMatch();
    // A routine of an earlier match may still be waiting. Without this it would run beside the new
    // one, and the tools would be run twice.
    Stop("match tools");
    Start(RunMatchTools(), "match tools");
}
// In place of those that the game came with, or got from the net.
void DebugObjects::OfferEditedChallenges() {
    // The text is handed over unparsed. Where no edited file can be read, the connection keeps
    // what it has.
    if (const auto edited = Engine::ReadFile(ChallengeFile::Path()))
        World().FindComponent<WebApiConnection>()->DownloadedChallengeData = *edited;
}

Engine::Routine DebugObjects::RunMatchTools() {
    const auto hasBegun = [this] {
        // The manager is asked for at each check, since it can still be null when the scene has
        // just loaded.
        return mTestClient->GameManager && mTestClient->GameManager->IsGameStarted;
    };
    co_await Engine::Until(hasBegun);
    // A match tool that was switched on in the lobby found no manager and did nothing; here it
    // gets its turn.
    mGui->RunTools();
}

// ---- Tools of a match ----

template <class T>
static void Put(Engine::SceneObject &object, bool on) {
    // Looks first, so that repeating a switch does no harm: a second "on" adds no second
    // component, and "off" without one is ignored.
    T *there = object.Find<T>();
    if (on && !there) object.Add<T>();
    if (!on && there) there->Destroy();
}

void DebugObjects::LabelBalls(bool on) {
    if (!mTestClient->GameManager) return;
    for (const auto &ball : mTestClient->GameManager->Balls) {
        Put<DebugObject>(*ball, on);
        // Looked up again after Put, because there need not be a label when the switch is off.
        if (auto *label = ball->Find<DebugObject>())
            label->Drawn = ball->Find<V2Ball>()->RenderedBall->Object();
    }
}

void DebugObjects::MeasureCollisions(bool on) {
    if (mTestClient->GameManager) Put<BallCollisionTest>(mTestClient->GameManager->WhiteBall->Object(), on);
}

// Where everything of the table lies now: K brings it back.
void DebugObjects::RememberPlaces(bool on) {
    if (!mTestClient->GameManager) return;
    Engine::SceneObject &table = *mTestClient->GameManager->TableInstantiator->SelectedTable;
    // The setter is added before its ends are known; they are filled in below, and only when
    // switched on.
    Put<TestPositionSetter>(table, on);
    if (!on) return;
    auto *setter = table.Find<TestPositionSetter>();
    setter->To = table;
    // The places hang beside the table, not under it, so the loop over the table's children
    // doesn't meet them. Each part gets a child of its own name there, which holds its position.
    setter->From = table.Parent()->Child("RememberedPlaces");
    for (const Engine::SceneObject *part : table.Children())
        setter->From->Child(part->Name).Transform.SetPosition(part->Transform.Position());
}

void DebugObjects::RegulateFrameRate(bool on) { // ends by itself
    // Switching off does nothing here.
    if (on && mTestClient->GameManager)
        mTestClient->GameManager->Object().Find<FPSRegulator>()->StartRegulation();
}

void DebugObjects::Fly(bool on) {
    if (!mTestClient->GameManager) return;
    const Engine::SceneObject &match = mTestClient->GameManager->gameObject();
    // An earlier fly camera goes in either case, so switching on twice doesn't leave two of them.
    if (auto *camera = World().FindComponent<FlyCam>()) camera->Object().Destroy();
    if (!on) return;
    const Engine::Camera &now = *mTestClient->GameManager->GameCameraManager->GetCurrentCamera();
    // Stays inactive until it is placed and complete: FlyCam::OnEnable takes its starting angles
    // from the rotation set here, and FlyCam works on the camera added before it.
    Engine::SceneObject &camera = match.Parent()->Child("FlyCam", false);
    camera.Transform.SetPosition(now.Object().Transform.Position());
    camera.Transform.SetRotation(now.Object().Transform.Rotation());
    camera.Add<Engine::Camera>();
    camera.Add<FlyCam>();
    camera.SetActive(true);
}

} // namespace Ordova
