#pragma once
#include "engine/audio/Audio.h"
#include "engine/core/SceneManager.h"
#include "engine/input/Input.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/platform/Clipboard.h"
#include "engine/platform/Screen.h"
#include "engine/storage/FolderLock.h"
#include "engine/storage/PreferenceStore.h"
#include "engine/ui/Interface.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/ui/PanelRegistry.h"
#include "startup/GameOptions.h"
#include "startup/TouchScript.h"

namespace Engine {
class GlContext;
class InterfaceRenderer;
class Renderer;
class Window;
} // namespace Engine
namespace Ordova {
class WebApiConnection;

// The running game: a world with all that it needs, in a window or without one, and its first scene.
class GameApplication {
public:
    explicit GameApplication(const GameOptions &options);
    ~GameApplication();

    void Run(); // until the player closes the window or the picture is written

    // Without a window, by hand. Only frames with a picture are drawn.
    void Advance(double seconds, bool picture = false);
    Engine::World &World() { return mWorld; }
    Engine::Renderer &Renderer() { return *mRenderer; }

private:
    struct DataFolder {
        explicit DataFolder(const GameOptions &options); // throws when another game uses it
        ~DataFolder();
        std::filesystem::path Own; // gone with this
        std::optional<Engine::FolderLock> Lock;
    };
    void ReadHotkeys();
    void OpenPicture();
    void ChooseQuality();
    void ChooseLanguage();
    void MakeRootObjects();
    void EnterFirstScene();
    void LogIn();                        // pictures and trials begin at home: their time counts from there
    void OpenScreen(UI::PanelType type); // with sample data, as soon as the lobby is there
    void ChangeFocus(bool focus);        // the player turned to something else, or came back
    void Play();
    void WriteScreenshot();
    void WaitForPictures();

    const GameOptions mOptions;
    DataFolder mDataFolder;
    Engine::World mWorld;
    Engine::SceneManager mScenes{mWorld};
    Engine::PhysicsScene mPhysics{mWorld};
    Engine::Input mInput{mWorld};
    Engine::Screen mScreen{mWorld};
    Engine::Clipboard mClipboard{mWorld};
    Engine::PreferenceStore mPreferences;
    Engine::LayoutLibrary mLayouts;
    UI::PanelRegistry mPanels;
    Engine::Audio mAudio;
    Engine::Interface mInterface{mWorld, mInput, mScreen};
    std::unique_ptr<Engine::Window> mWindow; // or mContext
    std::unique_ptr<Engine::GlContext> mContext;
    std::unique_ptr<Engine::Renderer> mRenderer;
    std::unique_ptr<Engine::InterfaceRenderer> mInterfaceRenderer;
    TouchScript mTouches;
    double mBegin = 0;   // real time from which they count
    bool mQuits = false; // the player asked to
    Engine::Ref<WebApiConnection> mConnection;
};

} // namespace Ordova
