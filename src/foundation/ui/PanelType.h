#pragma once
#include <string>

namespace Ordova {
inline namespace UI {

// The screens of the lobby. The numbers are stored with queued popups.
enum class PanelType {
    Main = 0,
    Profile = 1,
    FriendList = 2,
    Challenges = 3,
    Play = 4,
    Minigames = 6,
    Leaderboards = 7,
    ChallangeSteps = 9,
    MessageBox = 10,
    FriendDetail = 11,
    HiLo = 12,
    DuelChooseGameMode = 13,
    TournamentEntry = 14,
    RoundEntry = 15,
    ChatFlow = 16,
    BuyChipPanel = 21,
    BuyGoldPanel = 22,
    LuckySpin = 23,
    DuelWarningPanel = 24,
    RewardPopup = 25,
    FindingOpponent = 26,
    Inventory = 27,
    MailboxPanel = 28,
    SettingsPanel = 30,
    OpenChestPanel = 32,
    ChallengeRewards = 35,
    ItemDetailPopupPanel = 36,
    ChooseSinglePlayerMode = 37,
    ItemRecharge = 38,
    TrophyEarnedPanel = 39,
    RoundUnlockedAndChampionPanel = 40,
    LevelUpPanel = 41,
    RankUpPanel = 43,
    EquipmentInfo = 45,
    LeagueInformation = 46,
    ChallangesTicketInfo = 47,
    CueInspectPanel = 48,
    GameModeRulesInfo = 49,
    RateUs = 50,
    RookiePackPanel = 52,
    ReplaceMissionPanel = 53,
    VantikPassReward = 54,
    VantikPassOfferPanel = 55,
    VantikPassSeasonStartPanel = 57,
    VantikPassPromisePanel = 58,
    VantikPassAboutPanel = 59,
    VantikPassPurchaseRankAndRewardPanel = 60,
    TicketOfferPanel = 61,
    VantikPassUpgradedPanel = 62,
    CurrencyInfoPanel = 63,
    ExpiredItemsPanel = 64,
    TutorialWelcome = 65,
    AppPromotionPopupPanel = 66,
    Tutorial = 67,
    AddFriendPanel = 69,
    ScanQRPanel = 70,
    BuyEnergyPanel = 71,
    VIPPanel = 72,
    NewsPanel = 73,
    Transition = 74,
    PurchasePanel = 75 // a question about a thing, with its picture
};
std::string NameOf(PanelType type); // as above; "" for an unknown number

// How showing a screen treats the one below it. Popups lie above all full screens.
enum class ShowPanelOption {
    HidePrevious = 0,
    DontHidePrevious = 1,
    Popup = 2,
    PopupHidePrevious = 3 // hides it only when that is a popup too
};
inline bool IsPopup(ShowPanelOption option) {
    return option == ShowPanelOption::Popup || option == ShowPanelOption::PopupHidePrevious;
}

} // namespace UI
} // namespace Ordova
