#include "server/Subjects.h"

namespace OrdovaServer {

void OpenAll(Answers &answers) {
    OpenAccounts(answers);
    OpenStatistics(answers);
}

} // namespace OrdovaServer
