#include "server/Subjects.h"

namespace OrdovaServer {

void OpenAll(Answers &answers) {
    OpenAccounts(answers);
    OpenCatalogue(answers);
    OpenItems(answers);
    OpenMatchmaking(answers);
    OpenMissions(answers);
    OpenPlayers(answers);
    OpenResults(answers);
    OpenStatistics(answers);
    OpenTournaments(answers);
    OpenVideos(answers);
}

} // namespace OrdovaServer
