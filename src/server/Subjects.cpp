/*
 * Has every subject register its calls and hooks with the Answers it is given.
 */
#include "server/Subjects.h"

namespace OrdovaServer {

void OpenAll(Answers &answers) {
    OpenAccounts(answers);
    OpenCatalogue(answers);
    OpenDuels(answers);
    OpenFriends(answers);
    OpenChallenges(answers);
    OpenItems(answers);
    OpenMail(answers);
    OpenMatchmaking(answers);
    OpenMinigames(answers);
    OpenMissions(answers);
    OpenNews(answers);
    OpenPayments(answers);
    OpenPlayers(answers);
    OpenPresence(answers);
    OpenRankings(answers);
    OpenReferrals(answers);
    OpenResults(answers);
    OpenSeason(answers);
    OpenShop(answers);
    OpenStatistics(answers);
    OpenTournaments(answers);
    OpenTrophies(answers);
    OpenTutorial(answers);
    // Stays last: subjects above, such as trophies, hook into a match's outcome, and videos must
    // come after them. Put a new subject above this line.
    OpenVideos(answers);
}

} // namespace OrdovaServer
