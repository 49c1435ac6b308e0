#include "foundation/ui/PanelType.h"

namespace Ordova::inline UI {

const char *NameOf(PanelType type) {
    using enum PanelType;
    switch (type) {
    case Main: return "Main";
    case Profile: return "Profile";
    case FriendList: return "FriendList";
    case Challenges: return "Challenges";
    case Play: return "Play";
    case Minigames: return "Minigames";
    case Leaderboards: return "Leaderboards";
    case ChallangeSteps: return "ChallangeSteps";
    case MessageBox: return "MessageBox";
    case FriendDetail: return "FriendDetail";
    case HiLo: return "HiLo";
    case DuelChooseGameMode: return "DuelChooseGameMode";
    case TournamentEntry: return "TournamentEntry";
    case RoundEntry: return "RoundEntry";
    case ChatFlow: return "ChatFlow";
    case BuyChipPanel: return "BuyChipPanel";
    case BuyGoldPanel: return "BuyGoldPanel";
    case LuckySpin: return "LuckySpin";
    case DuelWarningPanel: return "DuelWarningPanel";
    case RewardPopup: return "RewardPopup";
    case FindingOpponent: return "FindingOpponent";
    case Inventory: return "Inventory";
    case MailboxPanel: return "MailboxPanel";
    case SettingsPanel: return "SettingsPanel";
    case OpenChestPanel: return "OpenChestPanel";
    case ChallengeRewards: return "ChallengeRewards";
    case ItemDetailPopupPanel: return "ItemDetailPopupPanel";
    case ChooseSinglePlayerMode: return "ChooseSinglePlayerMode";
    case ItemRecharge: return "ItemRecharge";
    case TrophyEarnedPanel: return "TrophyEarnedPanel";
    case RoundUnlockedAndChampionPanel: return "RoundUnlockedAndChampionPanel";
    case LevelUpPanel: return "LevelUpPanel";
    case RankUpPanel: return "RankUpPanel";
    case EquipmentInfo: return "EquipmentInfo";
    case LeagueInformation: return "LeagueInformation";
    case ChallangesTicketInfo: return "ChallangesTicketInfo";
    case CueInspectPanel: return "CueInspectPanel";
    case GameModeRulesInfo: return "GameModeRulesInfo";
    case RateUs: return "RateUs";
    case RookiePackPanel: return "RookiePackPanel";
    case ReplaceMissionPanel: return "ReplaceMissionPanel";
    case VantikPassReward: return "VantikPassReward";
    case VantikPassOfferPanel: return "VantikPassOfferPanel";
    case VantikPassSeasonStartPanel: return "VantikPassSeasonStartPanel";
    case VantikPassPromisePanel: return "VantikPassPromisePanel";
    case VantikPassAboutPanel: return "VantikPassAboutPanel";
    case VantikPassPurchaseRankAndRewardPanel: return "VantikPassPurchaseRankAndRewardPanel";
    case TicketOfferPanel: return "TicketOfferPanel";
    case VantikPassUpgradedPanel: return "VantikPassUpgradedPanel";
    case CurrencyInfoPanel: return "CurrencyInfoPanel";
    case ExpiredItemsPanel: return "ExpiredItemsPanel";
    case TutorialWelcome: return "TutorialWelcome";
    case AppPromotionPopupPanel: return "AppPromotionPopupPanel";
    case Tutorial: return "Tutorial";
    case AddFriendPanel: return "AddFriendPanel";
    case ScanQRPanel: return "ScanQRPanel";
    case BuyEnergyPanel: return "BuyEnergyPanel";
    case VIPPanel: return "VIPPanel";
    case NewsPanel: return "NewsPanel";
    case Transition: return "Transition";
    }
    return "";
}

} // namespace Ordova::inline UI
