#pragma once
#include "foundation/ODClientConstants.h"

// Keys of the preference store that several rooms share, with the type of the value and what counts while it
// is absent (a text: "").
namespace Ordova::PlayerPrefConstants {

// Settings.
constexpr char KEY_LANGUAGESETTINGS[] = "LanguageSettings"; // int, a LanguageSetting; -1: not chosen yet
inline constexpr auto &PREFS_KEY_LANGUAGESETTINGS = KEY_LANGUAGESETTINGS;
constexpr char KEY_VIDEOSETTINGS[] = "VideoSettings";             // int, quality of the graphics
constexpr char KEY_SFXVOLUME[] = "SfxVolume";                     // bool, sound effects; true
constexpr char KEY_MUSICVOLUME[] = "MusicVolume";                 // float; 1
constexpr char KEY_MASTERSOUND[] = "MasterSound";                 // bool, all sound; true
constexpr char KEY_SPECIALSOUNDEFFECTS[] = "SpecialSoundEffects"; // bool, sounds of special cues; true
constexpr char KEY_POWER[] = "PowerShowNumberSettings"; // bool, the power bar shows its number; false
constexpr char KEY_SPIN[] = "SpinSettings";             // bool, the spin control closes by itself; false
constexpr char KEY_CAMERASENSITIVITY[] = "CameraSensitivity";         // float; 0.5
constexpr char KEY_PRECISEAIMSENSITIVITY[] = "PreciseAimSensitivity"; // float; 0.5
constexpr char PREFS_KEY_FULLSCREEN[] = "Fullscreen";                 // int

// What a player is and did.
constexpr char PREFS_USER_DATA[] = "UserDataKey"; // JSON of the last UserData, for offline play
constexpr char PREFS_GAME_DATA[] = "GameDataKey"; // JSON of the last GameData, for offline play
constexpr char PREFS_LINK_ACCOUNT_PROVIDER[] = "LinkAccountProvider"; // text, chosen for linking accounts
constexpr char PREFS_CLIENT_ENGINE_FUNNEL[] = "ClientEngineFunnel";   // int, highest step reported; -1
constexpr char PREFS_CLIENT_FUNNEL[] = "ClientFunnel"; // no key: the event that reports such a step
constexpr char PREFS_IS_TUTORIAL_FINISHED[] = "IsTutorialFinished"; // bool; "_" and user id follow
constexpr char PREFS_ROOKIE_PACK_DUE[] = "RookiePackDue";           // bool; "_" and user id follow
constexpr char PREFS_KEY_LAST_GAME[] = "LastGameType";              // int, the GameType that was played last
constexpr char PREFS_OPPONENT_AIUSER[] = "OpponentAIUserDataKey";   // text, used profiles: "id,id,"

// Popups and challenges.
constexpr char PREFS_KEY_POPUP_QUEUE[] = "PopupQueuePrefs"; // JSON list of the queued popups
constexpr char PREFS_KEY_RATEUS_POPUP_LASTDATE[] = "RateUsPanelLastShownDate"; // text, the day
constexpr char PREFS_KEY_CHALLENGE_IDENTIFIER[] = "ChallengeIdentifier"; // JSON of the challenge being played

constexpr char PREFS_LAST_SEEN_NEWS[] = "LastSeenNewsLocal"; // text, a moment: 2026-12-25T18:30:00.000Z

constexpr char INVENTORY_NEW_ITEM[] =
    "InventoryNewItem"; // text, "new" until he has seen it; an item's id follows

// These begin anew with every version of the game, whose text follows them.
constexpr char PREFS_KEY_LOGIN_PROVIDER[] = "LoginProviderKey"; // int, the last LoginProvider; -1
constexpr char PREFS_PERMISSION_BASE[] = "PermissionsAccepted"; // bool; false
constexpr char PREFS_KEY_NEWS[] = "PrefNewsKey";                // bool, the news were seen; false

inline std::string VersionedLoginKey() {
    return PREFS_KEY_LOGIN_PROVIDER + ODClientConstants::Version();
}
inline std::string VersionedPermissionKey() {
    return PREFS_PERMISSION_BASE + ODClientConstants::Version();
}
inline std::string NewsKey() {
    return PREFS_KEY_NEWS + ODClientConstants::Version();
}

} // namespace Ordova::PlayerPrefConstants
