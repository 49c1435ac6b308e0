#include "challenges/ChallengePanels.h"
#include "challenges/ChallangeStepsPanel.h"
#include "challenges/ChallangesTicketInfoPanel.h"
#include "challenges/ChallengeRewardsPanel.h"
#include "challenges/ChallengesPanel.h"
#include "challenges/LeagueInformationPanel.h"
#include "challenges/RankUpPanel.h"
#include "challenges/RoundEntryPanel.h"
#include "challenges/RoundUnlockedAndChampionPanel.h"
#include "challenges/TournamentEntryPanel.h"
#include "foundation/ui/PanelRegistry.h"

namespace Ordova {

void AddChallengePanels(PanelRegistry &panels) {
    panels.Add<TournamentEntryPanel>(PanelType::TournamentEntry);
    panels.Add<RoundEntryPanel>(PanelType::RoundEntry);
    panels.Add<RoundUnlockedAndChampionPanel>(PanelType::RoundUnlockedAndChampionPanel);
    panels.Add<LeagueInformationPanel>(PanelType::LeagueInformation);
    panels.Add<RankUpPanel>(PanelType::RankUpPanel);
    panels.Add<ChallengesPanel>(PanelType::Challenges);
    panels.Add<ChallangeStepsPanel>(PanelType::ChallangeSteps);
    panels.Add<ChallengeRewardsPanel>(PanelType::ChallengeRewards);
    panels.Add<ChallangesTicketInfoPanel>(PanelType::ChallangesTicketInfo);
}

} // namespace Ordova
