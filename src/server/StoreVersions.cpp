#include "server/Store.h"
#include <array>

namespace OrdovaServer {

// Records of every kind, and the first answer to each request that changed something.
static void Begin(Database &database) {
    database.Script(R"(
        CREATE TABLE records (
            kind TEXT NOT NULL,
            owner TEXT NOT NULL,
            value TEXT NOT NULL,
            PRIMARY KEY (kind, owner)
        ) WITHOUT ROWID;
        CREATE TABLE answers (
            request TEXT PRIMARY KEY,
            time INTEGER NOT NULL,
            answer TEXT NOT NULL
        ) WITHOUT ROWID;
    )");
}

static constexpr std::array Steps = {&Begin};

int NewestStoreVersion() {
    return int(Steps.size());
}
void BringUpToDate(Database &database, int version) {
    for (size_t step = size_t(version); step < Steps.size(); ++step) Steps[step](database);
}

} // namespace OrdovaServer
