#include "server/Subjects.h"

namespace OrdovaServer {

void OpenAll(Answers &answers) {
    OpenAccounts(answers);
    OpenCatalogue(answers);
    OpenStatistics(answers);
}

} // namespace OrdovaServer
