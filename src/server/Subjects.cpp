#include "server/Subjects.h"

namespace OrdovaServer {

void OpenAll(Answers &answers) {
    OpenAccounts(answers);
    OpenCatalogue(answers);
    OpenDuels(answers);
    OpenFriends(answers);
    OpenItems(answers);
    OpenMatchmaking(answers);
    OpenMissions(answers);
    OpenPayments(answers);
    OpenPlayers(answers);
    OpenPresence(answers);
    OpenReferrals(answers);
    OpenResults(answers);
    OpenShop(answers);
    OpenStatistics(answers);
    OpenTournaments(answers);
    OpenVideos(answers);
}

} // namespace OrdovaServer
