#pragma once
#include "engine/ui/Picture.h"
#include "foundation/InputMethod.h"
#include <map>
#include <memory>
#include <string>

namespace Engine {
class World;
}
namespace Ordova {
enum class CursorLockMode { None, Locked };
enum class HotKey { // a control of a pad
    None,
    Submit,
    Back,
    Option,
    Info,
    DpadUp,
    DpadDown,
    DpadLeft,
    DpadRight,
    RightShoulder,
    LeftShoulder,
    RightTrigger,
    LeftTrigger,
    RightThumbstickButton,
    LeftThumbstickButton,
    RightThumbstick,
    LeftThumbstick,
    Menu,
    Other
};

// The one place where the game reads the player's hands. It asks the installed input method, and answers
// "nothing" while a gate is closed: the global gate stops everything, the gameplay gate what aims, shoots,
// zooms or moves a camera. Match flow and panels open and close the gates; nothing resets them between
// scenes. InputMethod says what each question means.
class CrossPlatformInput {
public:
    static constexpr double AXIS_SCALE_FACTOR = 0.4;

    // Reads this world's hands from now on, with both gates open. The application calls it once, a test for
    // each world that it makes. The world's Input and Screen must exist.
    static void Connect(Engine::World &world);
    static InputMethod &CurrentInputMethod() { return *sMethod; } // answers whatever the gates say
    static void SetCurrentInputMethod(std::unique_ptr<InputMethod> method);

    static bool IsInputEnabled() { return sInputOpen && !sCovers; }
    static bool IsGameplayInputEnabled() { return IsInputEnabled() && sGameplayOpen; }
    static void EnableInput() { sInputOpen = sGameplayOpen = true; }
    static void DisableInput() { sInputOpen = sGameplayOpen = false; }
    static void SetGameplayInput(bool open) { // opening it opens the global gate too
        sGameplayOpen = open;
        if (open) sInputOpen = true;
    }

    // Keeps both gates closed as long as it lives, for what lies above everything else. What is below may
    // open and close them meanwhile, and finds them as it left them.
    class Cover {
    public:
        Cover() { ++sCovers; }
        Cover(const Cover &) = delete;
        ~Cover() { --sCovers; }
    };

    // Cameras lock the mouse pointer during a drag; the application hides it as long as it is locked.
    static void SetCursorLockState(CursorLockMode mode) { sCursorLock = mode; }
    static CursorLockMode CursorLockState() { return sCursorLock; }

    // What the mouse pointer looks like; none: as the system shows it. The hotspot is what it points with, in
    // pixels from the picture's upper left corner.
    struct CursorPicture {
        Engine::PicturePtr Texture;
        Engine::Vector2 Hotspot;
    };
    static void SetCursor(Engine::PicturePtr texture, Engine::Vector2 hotspot) {
        sCursor = {std::move(texture), hotspot};
    }
    static const CursorPicture &Cursor() { return sCursor; }

    // Signs of a pad's controls, by the names of HotKey. They come from the content host.
    using HotkeySprites = std::map<std::string, Engine::PicturePtr, std::less<>>;
    static void UpdateHotkeySprites(HotkeySprites sprites) { sHotkeyToSprite = std::move(sprites); }
    static Engine::PicturePtr GetButtonSprite(HotKey hotkey); // none: nullptr

    // Behind the global gate.
    static bool GetSubmitButtonDown() { return Menu().GetSubmitButtonDown(); }
    static bool GetBackButtonDown() { return Menu().GetBackButtonDown(); }
    static bool GetOptionButtonDown() { return Menu().GetOptionButtonDown(); }
    static bool GetInfoButtonDown() { return Menu().GetInfoButtonDown(); }
    static bool GetLeftShoulderButtonDown() { return Menu().GetLeftShoulderButtonDown(); }
    static bool GetRightShoulderButtonDown() { return Menu().GetRightShoulderButtonDown(); }
    static bool GetRightThumbstickButtonDown() { return Menu().GetRightThumbstickButtonDown(); }
    static bool GetLeftThumbstickButtonDown() { return Menu().GetLeftThumbstickButtonDown(); }
    static double GetLeftTriggerDown() { return Menu().GetLeftTriggerDown(); }
    static double GetRightTriggerDown() { return Menu().GetRightTriggerDown(); }
    static Engine::Vector3 GetLeftThumbStick() { return Menu().GetLeftThumbStick(); }
    static Engine::Vector3 GetRightThumbStick() { return Menu().GetRightThumbStick(); }
    static bool GetDPadRightButtonDown() { return Menu().GetDPadRightButtonDown(); }
    static bool GetDPadLeftButtonDown() { return Menu().GetDPadLeftButtonDown(); }
    static bool GetDPadUpButtonDown() { return Menu().GetDPadUpButtonDown(); }
    static bool GetDPadDownButtonDown() { return Menu().GetDPadDownButtonDown(); }
    static bool GetMenuButtonDown() { return Menu().GetMenuButtonDown(); }
    static bool GetOtherButtonDown() { return Menu().GetOtherButtonDown(); }
    static bool GetRightThumbstickMovedLeft() { return GetRightThumbStick().x <= -0.98; }
    static bool GetRightThumbstickMovedRight() { return GetRightThumbStick().x >= 0.98; }

    // Behind both gates.
    static double GetZoomAxisValue() { return Game().GetZoomAxisValue(); }
    static bool GetPrimaryHitInputDown() { return Game().GetPrimaryHitInputDown(); }
    static bool GetPrimaryHitInput(TouchPhases excluded = 0) { return Game().GetPrimaryHitInput(excluded); }
    static bool GetPrimaryHitInputUp() { return Game().GetPrimaryHitInputUp(); }
    static Engine::Vector3 GetPrimaryInputPosition() { return Game().GetPrimaryInputPosition(); }
    static Engine::Vector3 GetAxis() { return Game().GetAxis(); }
    static double GetPowerAxis() { return Game().GetPowerAxis(); }
    static bool GetPowerInput() { return Game().GetPowerInput(); }
    static bool GetPowerInputDown() { return Game().GetPowerInputDown(); }
    static bool GetPowerInputUp() { return Game().GetPowerInputUp(); }
    static bool GetPreciseAimInput() { return Game().GetPreciseAimInput(); }
    static bool GetSpinModeInput() { return Game().GetSpinModeInput(); }
    static bool GetSpinInput() { return Game().GetSpinInput(); }
    static bool GetCameraChangeInputDown() { return Game().GetCameraChangeInputDown(); }
    static bool GetQuickCameraInput() { return Game().GetQuickCameraInput(); }
    static bool GetDoubleTap() { return Game().GetDoubleTap(); }
    static bool GetMouseButton(int button) { return Game().GetMouseButton(button); }

    // Behind no gate.
    static SwipeType GetSwipeDirection() { return sMethod->GetSwipeDirection(); }

private:
    static InputMethod &Menu() { return IsInputEnabled() ? *sMethod : sNothing; }
    static InputMethod &Game() { return IsGameplayInputEnabled() ? *sMethod : sNothing; }
    static inline InputMethod sNothing;
    static inline std::unique_ptr<InputMethod> sMethod = std::make_unique<InputMethod>();
    static inline CursorLockMode sCursorLock = CursorLockMode::None;
    static inline CursorPicture sCursor{};
    static inline HotkeySprites sHotkeyToSprite;
    static inline bool sInputOpen = true, sGameplayOpen = true;
    static inline int sCovers = 0;
};

} // namespace Ordova
