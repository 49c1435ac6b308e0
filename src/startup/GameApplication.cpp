/*
 * Builds the game around one world and runs it in one of two ways. The constructor picks the data
 * folder, fills the world, opens a window or an offscreen context, applies settings and enters the
 * first scene. With a window, Play follows the real clock until the player quits. Without one,
 * Advance moves the world in fixed steps and WriteScreenshot saves a picture. Whether mWindow is
 * set tells the two apart throughout, and touch scripts are reported before each frame in both,
 * counted from mBegin.
 */
#include "startup/GameApplication.h"
#include "ai/AiLevelDownload.h"
#include "ai/VantikAgentBuilder.h"
#include "backend/LoginCoordinator.h"
#include "backend/ServerAtHome.h"
#include "backend/WebApiConnection.h"
#include "challenges/ChallengeDownload.h"
#include "challenges/TableTasks.h"
#include "devtools/DebugObjects.h"
#include "engine/math/Random.h"
#include "engine/net/HttpClient.h"
#include "engine/platform/Window.h"
#include "engine/render/GlContext.h"
#include "engine/render/Renderer.h"
#include "engine/storage/Files.h"
#include "engine/ui/Fonts.h"
#include "engine/ui/InterfaceRenderer.h"
#include "engine/ui/ListView.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/HandPointer.h"
#include "foundation/Localization.h"
#include "foundation/Logger.h"
#include "foundation/PlayerPrefConstants.h"
#include "foundation/SettingsManager.h"
#include "foundation/VantikAssetManager.h"
#include "foundation/ui/ScrollBarFader.h"
#include "home/LobbyScene.h"
#include "lobby/LobbyManager.h"
#include "match/MatchScene.h"
#include "outside_services/FunnelManager.h"
#include "outside_services/TextDownload.h"
#include "protocol/UserData.h"
#include "realtime/GameServerLine.h"
#include "startup/AllPanels.h"
#include "startup/LoadingManager.h"
#include "startup/MatchSceneBuilder.h"
#include "startup/OutsideServices.h"
#include "startup/login/FacebookConnection.h"
#include "startup/login/GoogleConnection.h"
#include "startup/login/GuestConnection.h"
#include "startup/login/SimulatedConnection.h"
#include "table/look/CueLook.h"
#include "tutorial/Lessons.h"
#include "views/Kinds.h"
#include <GLES3/gl3.h>
#include <chrono>
#include <cmath>
#include <malloc.h>
#include <thread>
#include <unistd.h>

namespace Ordova {
constexpr double FrameLength = 1 / 60.;                 // seconds, where the clock is driven by hand
constexpr std::chrono::milliseconds TimeForAnAnswer(5); // in each such frame
constexpr int PictureWidth = 1920, PictureHeight = 1080;

// Pictures don't show what a player has set on this machine, nor change it.
GameApplication::DataFolder::DataFolder(const GameOptions &options) {
    // A named login keeps a folder of its own between runs. A sample without one gets a temporary
    // folder, told apart by process id, so that several can run at once. Only the latter sets Own,
    // which marks it for removal.
    if (!options.Login.empty())
        Engine::SetUserFolder(Engine::UserFolder() / "logins" / options.Login);
    else if (options.IsSample()) {
        Own = std::filesystem::temp_directory_path() / ("billiards-" + std::to_string(getpid()));
        Engine::SetUserFolder(Own);
    }
    // Taken after the folder is chosen, since it is that folder which two games must not share.
    if (Lock.emplace(Engine::UserFolder()).IsTaken())
        throw std::runtime_error("it is running already, with the data in " + Engine::UserFolder().string());
    // Only with the lock held: before that, such files might belong to another game still writing
    // them.
    Engine::RemoveUnfinishedFiles(Engine::UserFolder());
}
GameApplication::DataFolder::~DataFolder() {
    // With an error code remove_all reports failure instead of throwing, which a destructor must
    // not do. The lock is still held here, as members go after this body.
    std::error_code error;
    if (!Own.empty()) std::filesystem::remove_all(Own, error);
}

// Members are made in the order of their declaration, so mDataFolder has already set the user
// folder when mPreferences asks for it. In the body the order counts as well: the root objects
// bring the settings which ChooseQuality and ChooseLanguage read, and quality also needs the
// renderer from OpenPicture.
GameApplication::GameApplication(const GameOptions &options)
    : mOptions(options), mDataFolder(options), mPreferences(Engine::UserFolder() / "preferences.json"),
      mLayouts(Engine::ContentFolder() / "layouts"), mAudio(mWorld, Engine::ContentFolder() / "sounds") {
    Logger::InitLoggingSystem(false);
    if (options.Seed) Engine::Random::Seed(*options.Seed);
    if (!options.Touches.empty()) mTouches = TouchScript(options.Touches);
    mWorld.Provide(mPreferences);
    mWorld.Provide(mLayouts);
    Views::AddKinds(mLayouts);
    mLayouts.AddKind<WithFadingBar<Engine::ScrollView>>("scroll");
    mLayouts.AddKind<WithFadingBar<Engine::ListView>>("list");
    mWorld.Provide(mPanels);
    AddAllPanels(mPanels);
    CrossPlatformInput::Connect(mWorld);
    ReadHotkeys();
    MakeRootObjects();
    OpenPicture();
    ChooseQuality();
    ChooseLanguage();
    EnterFirstScene();
}
GameApplication::~GameApplication() { // the scenes go before what they use
    // Comes before Clear, while the world's components still exist.
    if (auto *funnels = mWorld.Try<FunnelManager>()) funnels->AppQuitEvent();
    mWorld.Clear();
}

void GameApplication::ReadHotkeys() {
    CrossPlatformInput::HotkeySprites signs;
    // The sign is known by the file's name without its ending: "pad/a.png" is found under "a".
    for (const auto &file : std::filesystem::directory_iterator(Engine::ContentFolder() / "pictures/pad"))
        signs[file.path().stem()] = mLayouts.Pictures.Read("pad/" + file.path().filename().string());
    CrossPlatformInput::UpdateHotkeySprites(std::move(signs));
}

void GameApplication::OpenPicture() {
    Engine::Fonts::Shared(); // without them there would be an empty picture
    if (mOptions.Screenshot.empty()) {
        mWindow =
            std::make_unique<Engine::Window>(mInput, mScreen, "Billiards", mOptions.Width, mOptions.Height);
        if (const auto icon = mLayouts.Pictures.Read("icon.png")) mWindow->SetIcon(*icon);
        mInterface.TypingChanged.Add([this](bool typing) { mWindow->SetTyping(typing); });
        mInterface.CaretMoved.Add([this](const Engine::Rect &place) { mWindow->SetCaret(place); });
        mWindow->FocusChanged.Add([this](bool focus) { ChangeFocus(focus); });
        mWindow->SetFullScreen(mPreferences.Int(PlayerPrefConstants::PREFS_KEY_FULLSCREEN));
        const auto measure = [this] {
            // Half a centimetre on any screen: at 96 dots per inch 0.5 / 2.54 * 96 is about 18.9
            // pixels, with 2 pixels per unit about 9.4 units.
            constexpr double dragCentimetres = 0.5, centimetresPerInch = 2.54;
            mInterface.DragThreshold =
                dragCentimetres / centimetresPerInch * mWindow->DotsPerInch() / mScreen.PixelsPerUnit();
        };
        // Measured once by hand, as Changed only tells of later changes, which may alter the
        // pixels per unit.
        measure();
        mScreen.Changed.Add(measure);
        mWindow->FullScreenChanged.Add(
            [this](bool full) { mPreferences.SetInt(PlayerPrefConstants::PREFS_KEY_FULLSCREEN, full); });
    } else {
        // Each side falls back by itself: a width of 800 alone gives 800 x 1080.
        mScreen.Resize(mOptions.Width ? mOptions.Width : PictureWidth,
                       mOptions.Height ? mOptions.Height : PictureHeight);
        mContext = std::make_unique<Engine::GlContext>(mScreen.Width(), mScreen.Height());
    }
    // Both renderers need a current GL context, which the window or mContext has brought by now.
    mRenderer = std::make_unique<Engine::Renderer>(mWorld, mScreen);
    mInterfaceRenderer = std::make_unique<Engine::InterfaceRenderer>(mInterface, *mRenderer);
}

// Without a graphics card only low quality is quick enough; pictures are of the same quality on every
// machine.
void GameApplication::ChooseQuality() {
    SettingsManager &settings = *mConnection->SettingsManager;
    // Null if there is no current context. Mesa calls its software renderer "llvmpipe", which is
    // how a missing card shows.
    const auto *card = reinterpret_cast<const char *>(glGetString(GL_RENDERER));
    const bool none = card && std::string_view(card).find("llvmpipe") != std::string_view::npos;
    // These set defaults only; what VideoSettings returns is what counts, now and after each
    // change.
    if (!mWindow) settings.DefaultVideoSetting = int(Engine::Quality::Medium);
    if (mWindow && none) settings.DefaultVideoSetting = int(Engine::Quality::Low);
    const auto apply = [this, &settings] { mRenderer->SetLevel(Engine::Quality(settings.VideoSettings())); };
    settings.VideoSettingsChanged.Add(apply);
    apply();
}

// The player's own language; at the first start the system's, if there are texts in it.
void GameApplication::ChooseLanguage() {
    SettingsManager &settings = *mConnection->SettingsManager;
    if (mOptions.Language) return settings.ApplyLanguage(*mOptions.Language);
    if (const auto chosen = settings.Language()) return settings.ApplyLanguage(*chosen);
    std::string locale;
    // The last one set wins, which gives LC_ALL its usual precedence: LANG=de_DE.UTF-8 with
    // LC_ALL=fr_FR.UTF-8 yields the French locale. Empty values count as unset.
    for (const char *variable : {"LANG", "LC_MESSAGES", "LC_ALL"})
        if (const char *value = std::getenv(variable); value && *value) locale = value;
    const Language &language = Languages()[size_t(LanguageOfSystem(locale))];
    // Without a window the system's language is left aside, so that pictures don't depend on the
    // machine's locale.
    if (mWindow && Engine::ReadContent("texts/" + std::string(language.File) + ".txt"))
        settings.ApplyLanguage(language.Setting);
}

// What lives outside all scenes, for the whole run.
void GameApplication::MakeRootObjects() {
    Engine::SceneObject &root = mWorld.Root();
    root.Child("HttpClient").Add<Engine::HttpClient>();
    root.Child("Localization").Add<Localization>();
    Engine::SceneObject &connection = root.Child("WebConnection");
    connection.Add<VantikAssetManager>().ReadModel = ReadCueModel;
    mConnection = connection.Add<WebApiConnection>();
    AddOutsideServices(*mConnection);
    const WebConfig config = WebConfig::Read(Engine::ContentFolder() / "config/web.txt");
    // Set on its own because a sample returns below before the whole configuration is taken over,
    // yet needs the products too.
    mConnection->Config.Products = config.Products;
    mConnection->HasTutorial = !mOptions.IsSample() && mOptions.Backend.empty();
    if (mOptions.IsSample() && mOptions.Backend.empty()) return; // without a server, too
    mConnection->Config = config;
    // Must follow the assignment above, which would overwrite it.
    if (!mOptions.Backend.empty()) mConnection->Config.SetBackend(mOptions.Backend);
    // EnterFirstScene reads this flag: it now starts with the loading scene instead of going
    // straight to the lobby.
    WebApiConnection::IsOfflineModeEnabled = false;
    auto &login = mWorld.Get<LoginCoordinator>();
    if (!mOptions.Login.empty()) {
        login.Offer(LoginProvider::Simulated, [name = mOptions.Login](auto &root) {
            return std::make_unique<SimulatedConnection>(root, name);
        });
        // Stored as the chosen provider, so that this login is used and not one from an earlier
        // run.
        login.SaveLoginProviderToPrefs(LoginProvider::Simulated);
    }
    login.Offer(LoginProvider::Guest, [](auto &root) { return std::make_unique<GuestConnection>(root); });
    login.Offer(LoginProvider::Google, [](auto &root) { return std::make_unique<GoogleConnection>(root); });
    login.Offer(LoginProvider::Facebook,
                [](auto &root) { return std::make_unique<FacebookConnection>(root); });
    DownloadAILevels(*mConnection);
    DownloadChallengeData(*mConnection);
    DownloadTexts(*mConnection);
    mWorld.Get<ServerAtHome>().IsKnown(); // else it starts now, while the window opens
}

void GameApplication::EnterFirstScene() {
    RegisterMatchScenes(mScenes);
    VantikAgentBuilder::Install();
    InstallTableTasks();
    GameServerLine::Install();
    InstallLessons();
    const auto switchFullScreen = [this] {
        if (mWindow) mWindow->ToggleFullScreen();
    };
    if (mOptions.HasDeveloperTools) DebugObjects::Make(mWorld, switchFullScreen);
    const auto quit = [this] {
        if (auto *google = mWorld.Get<LoginCoordinator>().ConnectionOf(LoginProvider::Google))
            google->SignOut();
        // Only noted here; Play looks at it before its next frame, so the scene that called this
        // is not torn down under its own feet.
        mQuits = true;
    };
    RegisterLoadingScene(mScenes, quit);
    RegisterLobbyScene(mScenes, quit);
    if (mOptions.Discipline) {
        WebApiConnection::IsOfflineModeEnabled = true; // nobody has logged in
        mConnection->PlayerData->UserData->XP = 1; // with none, nobody may place the cue ball at the break
        EnterLocalMatch(*mConnection, *mOptions.Discipline, mOptions.Kind);
    } else
        mScenes.Load(WebApiConnection::IsOfflineModeEnabled ? LobbySceneName : LoadingSceneName);
    if (!mWindow || mOptions.IsSample()) // nobody reads them
        mPreferences.SetBool(PlayerPrefConstants::NewsKey(), true);
    // The scene loaded above arrives in a frame still to come, so this handler is in time for it.
    // LogIn has to follow, since it runs those frames.
    if (mOptions.Screen) OpenScreen(*mOptions.Screen);
    if (mOptions.IsSample() && !mOptions.Discipline) LogIn();
}

void GameApplication::LogIn() {
    constexpr double longest = 10; // seconds
    // Touch times are RealTime - mBegin, so they stay negative while the login runs and nothing in
    // the script is due.
    mBegin = longest;              // nobody touches anything until then
    while (mScenes.ActiveScene() != LobbySceneName && mWorld.RealTime() < longest) Advance(FrameLength);
    // The script's zero: if the login took 2.5 s, a touch set for 1 s comes at 3.5 s. After 10 s
    // the run goes on from whatever scene is there.
    mBegin = mWorld.RealTime();
}

void GameApplication::OpenScreen(PanelType type) {
    mScenes.SceneLoaded.Add([this, type, isOpen = false](const std::string &scene) mutable {
        // exchange is reached for the lobby only, so other scenes don't use up the one opening,
        // and a later return to the lobby doesn't open the screen again.
        if (scene != LobbySceneName || std::exchange(isOpen, true)) return;
        auto &lobby = *mWorld.FindComponent<LobbyManager>();
        // Filled before it is shown, as with real data: TrophyEarnedPanel, for one, hides its
        // picture here and lets it appear in OnShown.
        lobby.FindPanel(type)->ShowSample();
        lobby.GoToPanel(type);
    });
}

void GameApplication::ChangeFocus(bool focus) {
    if (!focus) mPreferences.Save(); // the system may end the game while nobody looks
}

void GameApplication::Run() {
    mWindow ? Play() : WriteScreenshot();
}

void GameApplication::Play() {
    Advance(FrameLength); // at its end the first scene is there: no empty picture comes before it
    HandPointer::Point(mWorld);
    mScenes.SceneLoaded.Add([](auto &) { malloc_trim(0); }); // memory of the scene before it goes back
    using Clock = std::chrono::steady_clock;
    auto last = Clock::now();
    bool isFirst = true;
    Engine::PicturePtr pointer;
    while (mWindow->ReadEvents() && !mQuits) {
        const auto now = Clock::now();
        const double passed = std::chrono::duration<double>(now - std::exchange(last, now)).count();
        // While recording, each frame counts as one step of the recording, say 1/30 s, however
        // long it really took.
        const double seconds = mScreen.RecordedRate > 0 ? 1. / mScreen.RecordedRate : passed;
        // Reported for the end of the coming frame, and before it, so that the frame already sees
        // these touches.
        mTouches.Report(mWorld.RealTime() - mBegin + seconds, mInput, mScreen);
        mWorld.Frame(seconds, mScreen.IsSeen);
        mAudio.Advance(seconds);
        mWindow->Show();
        // Only after the first picture is on screen, so that opening the device can't hold it up.
        if (std::exchange(isFirst, false)) mAudio.OpenDevice();

        mWindow->ShowPointer(CrossPlatformInput::CursorLockState() == CursorLockMode::None);
        const auto &[texture, hotspot] = CrossPlatformInput::Cursor();
        // The system's pointer is replaced only when the picture differs from that of the frame
        // before.
        if (std::exchange(pointer, texture) != texture) mWindow->SetPointer(texture.get(), hotspot);
    }
}

void GameApplication::Advance(double seconds, bool picture) {
    // With Draw taken out, the world runs its frames without painting; it is put back at the end,
    // as later frames need it.
    const std::function<void()> draw = picture ? nullptr : std::exchange(mWorld.Draw, nullptr);
    // Rounded to whole frames: 0.5 s makes 30, 0.01 s still makes one, 0.005 s none.
    for (int frames = int(std::lround(seconds / FrameLength)); frames > 0; --frames) {
        mTouches.Report(mWorld.RealTime() - mBegin + FrameLength, mInput, mScreen);
        mWorld.Frame(FrameLength);
        mAudio.Advance(FrameLength);
        // These frames may pass far faster than real time, and an answer would come too late in
        // game time. While requests wait, 10 s of game time, 600 frames, leave at least 3 s for
        // them.
        if (mWorld.Get<RequestPipeline>().IsWaiting()) std::this_thread::sleep_for(TimeForAnAnswer);
    }
    if (!picture) mWorld.Draw = draw;
}
// The clock stands still meanwhile, so that the moment stays the same however long they take.
void GameApplication::WaitForPictures() {
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::seconds longest(20);
    const auto *assets = mWorld.FindComponent<VantikAssetManager>();
    const auto isLoading = [&] { return mLayouts.Pictures.IsReading() || assets->IsLoading(); };
    constexpr int enough =
        3; // frames in a row: what arrives between two of them is drawn, and may ask for more
    const auto begin = Clock::now();
    // Something still loading sets the count back to 0, so it takes three quiet frames in a row to
    // finish. The limit uses the real clock, since the world's stands still with Frame(0).
    for (int still = 0; still < enough && Clock::now() - begin < longest;
         still = isLoading() ? 0 : still + 1) {
        if (isLoading()) std::this_thread::sleep_for(std::chrono::milliseconds(2));
        mWorld.Frame(0);
    }
}
void GameApplication::WriteScreenshot() {
    // Runs up to the moment without drawing, then draws one frame, which asks for the pictures it
    // needs. WaitForPictures keeps drawing that moment until they are in, and the last frame is
    // what gets saved.
    Advance(mOptions.At);
    Advance(FrameLength, true);
    WaitForPictures();
    mRenderer->ReadPicture().SavePng(mOptions.Screenshot);
}
} // namespace Ordova
