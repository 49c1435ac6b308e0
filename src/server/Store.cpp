/*
 * Opens the SQLite database of the server and keeps records in it as text, by kind and owner. The
 * constructor has the file inspected before Sql opens it, then brings an older version up to date.
 * A newer or damaged file ends in Store::Unreadable.
 */
#include "server/Store.h"
#include <filesystem>

namespace OrdovaServer {

// Looks at a file without changing a byte of it, its log included.
static void Inspect(const std::string &file) {
    using Reason = Store::Unreadable::Reason;
    if (!std::filesystem::exists(file)) return;
    try {
        Database database(file);
        database.LeaveLogAlone();
        const auto first = [&](const char *question) {
            Rows rows = database.Run(question);
            return rows.Next() ? rows.Text(0) : std::string();
        };
        // The version is judged first, so a newer file is reported as such before its pages are
        // checked. A new database has version 0.
        const int version = std::stoi(first("PRAGMA user_version"));
        if (version > NewestStoreVersion())
            throw Store::Unreadable(Reason::Newer, file + " was written by a newer version of the game");
        if (const std::string fault = first("PRAGMA quick_check(1)"); fault != "ok")
            throw Store::Unreadable(Reason::Damaged, file + " is damaged: " + fault);
    } catch (const DatabaseError &error) {
        if (!error.IsDamage) throw; // a full disk, for example
        throw Store::Unreadable(Reason::Damaged, file + " is damaged: " + error.what());
    }
}

// Stands in the initializer of Sql, because a check in the constructor's body would come after the
// opening.
static std::string Inspected(const std::string &file) {
    if (file != ":memory:") Inspect(file);
    return file;
}

Store::Store(const std::string &file) : Sql(Inspected(file)) {
    Sql.Do("PRAGMA journal_mode = WAL");
    Sql.Do("PRAGMA synchronous = NORMAL");
    Rows rows = Sql.Run("PRAGMA user_version");
    rows.Next();
    const int version = int(rows.Number(0));
    // Lets go of the finished query, which could otherwise stay open while the steps change
    // tables.
    rows = {};
    if (version == NewestStoreVersion()) return;
    // Steps and version number are committed together. If the server dies in between, the next
    // start finds the old version and repeats the same steps.
    Transaction transaction(Sql);
    BringUpToDate(Sql, version);
    Sql.Do("PRAGMA user_version = " + std::to_string(NewestStoreVersion()));
    transaction.Commit();
}

std::optional<std::string> Store::ReadText(const std::string &kind, const std::string &owner) {
    Rows rows = Sql.Run("SELECT value FROM records WHERE kind = ? AND owner = ?", kind, owner);
    if (!rows.Next()) return {};
    return rows.Text(0);
}
void Store::WriteText(const std::string &kind, const std::string &owner, const std::string &json) {
    // Kind and owner are the primary key, so a second write replaces the first.
    Sql.Do("INSERT OR REPLACE INTO records (kind, owner, value) VALUES (?, ?, ?)", kind, owner, json);
}
void Store::Remove(const std::string &kind, const std::string &owner) {
    Sql.Do("DELETE FROM records WHERE kind = ? AND owner = ?", kind, owner);
}

} // namespace OrdovaServer
