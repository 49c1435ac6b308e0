/*
 * Enters the social screens in the registry, each class under the PanelType by which it is asked
 * for, and then two services. AddAllPanels calls this together with the functions of the other
 * groups, so a new social screen needs a line here and no change there.
 */
#include "social/SocialPanels.h"
#include "foundation/ui/PanelRegistry.h"
#include "social/AddFriendPanel.h"
#include "social/ChatFlowPanel.h"
#include "social/ChooseGameModePanel.h"
#include "social/DuelController.h"
#include "social/DuelWarningPanel.h"
#include "social/FriendDetailPanel.h"
#include "social/FriendListPanel.h"
#include "social/LeaderboardsPanel.h"
#include "social/MailAlerts.h"
#include "social/MailboxPanel.h"
#include "social/NewsPanel.h"
#include "social/ProfilePanel.h"
#include "social/ScanQRPanel.h"
#include "social/TrophyEarnedPanel.h"

namespace Ordova {

void AddSocialPanels(PanelRegistry &panels) {
    panels.Add<FriendListPanel>(PanelType::FriendList);
    panels.Add<FriendDetailPanel>(PanelType::FriendDetail);
    panels.Add<ChooseGameModePanel>(PanelType::DuelChooseGameMode);
    panels.Add<DuelWarningPanel>(PanelType::DuelWarningPanel);
    panels.Add<ChatFlowPanel>(PanelType::ChatFlow);
    panels.Add<AddFriendPanel>(PanelType::AddFriendPanel);
    panels.Add<ScanQRPanel>(PanelType::ScanQRPanel);
    panels.Add<ProfilePanel>(PanelType::Profile);
    panels.Add<TrophyEarnedPanel>(PanelType::TrophyEarnedPanel);
    panels.Add<LeaderboardsPanel>(PanelType::Leaderboards);
    panels.Add<MailboxPanel>(PanelType::MailboxPanel);
    panels.Add<NewsPanel>(PanelType::NewsPanel);
    // Services are entered without a PanelType, so they can't be looked up by one as the screens
    // above can.
    panels.AddService<DuelController>();
    panels.AddService<MailAlerts>();
}

} // namespace Ordova
