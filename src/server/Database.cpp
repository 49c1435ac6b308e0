/*
 * Wraps one SQLite connection, its statements and its transactions in objects that release them by
 * themselves. Run in the header prepares a statement, binds its values from place 1 upward and
 * hands back Rows; a column may be read only after Next has returned true. Do takes a single step.
 * A failed open, prepare, step or script becomes a DatabaseError.
 */
#include "server/Database.h"
#include "engine/core/Log.h"
#include <sqlite3.h>

namespace OrdovaServer {

// The low byte is the primary result code, so extended codes count too: 267 & 0xff is 11,
// SQLITE_CORRUPT.
DatabaseError::DatabaseError(const std::string &text, int code)
    : runtime_error(text), IsDamage((code & 0xff) == SQLITE_CORRUPT || (code & 0xff) == SQLITE_NOTADB) {}

// What went wrong last.
static DatabaseError Trouble(sqlite3 *database, const std::string &where = "") {
    return DatabaseError(sqlite3_errmsg(database) + where, sqlite3_errcode(database));
}

void Rows::Finalize::operator()(sqlite3_stmt *statement) const {
    sqlite3_finalize(statement);
}
bool Rows::Next() {
    const int result = sqlite3_step(mStatement.get());
    if (result == SQLITE_ROW) return true;
    if (result == SQLITE_DONE) return false;
    throw Trouble(sqlite3_db_handle(mStatement.get()));
}
int64_t Rows::Number(int column) const {
    return sqlite3_column_int64(mStatement.get(), column);
}
std::string Rows::Text(int column) const {
    // The text is fetched before its length, since fetching may convert the value and change its
    // byte count. NULL becomes an empty string.
    const auto *text = reinterpret_cast<const char *>(sqlite3_column_text(mStatement.get(), column));
    return text ? std::string(text, size_t(sqlite3_column_bytes(mStatement.get(), column))) : std::string();
}
void Rows::Bind(int place, std::string_view text) {
    // SQLite makes its own copy, so the caller's text may be gone before the first step.
    sqlite3_bind_text64(mStatement.get(), place, text.data(), text.size(), SQLITE_TRANSIENT, SQLITE_UTF8);
}
void Rows::Bind(int place, int64_t number) {
    sqlite3_bind_int64(mStatement.get(), place, number);
}

void Database::Close::operator()(sqlite3 *database) const {
    sqlite3_close_v2(database);
}
Database::Database(const std::string &file) {
    sqlite3 *opened = nullptr;
    const int result = sqlite3_open(file.c_str(), &opened);
    // Even a failed open can leave a handle, so it is owned before the throw.
    mDatabase.reset(opened);
    if (result != SQLITE_OK) throw DatabaseError(file + ": " + sqlite3_errstr(result), result);
    sqlite3_busy_timeout(opened, 2000);
}
Rows Database::Prepare(std::string_view sql) {
    sqlite3_stmt *statement = nullptr;
    if (sqlite3_prepare_v2(mDatabase.get(), sql.data(), int(sql.size()), &statement, nullptr) != SQLITE_OK)
        throw Trouble(mDatabase.get(), " in " + std::string(sql));
    Rows rows;
    rows.mStatement.reset(statement);
    return rows;
}
void Database::Script(const std::string &sql) {
    if (sqlite3_exec(mDatabase.get(), sql.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK)
        throw Trouble(mDatabase.get(), " in " + sql);
}
int64_t Database::Changes() const {
    return sqlite3_total_changes64(mDatabase.get());
}

void Database::LeaveLogAlone() {
    sqlite3_db_config(mDatabase.get(), SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
}

void Transaction::Commit() {
    mDatabase.Do("COMMIT");
    // When COMMIT throws, this stays false and the destructor rolls back.
    mDone = true;
}
Transaction::~Transaction() {
    if (mDone) return;
    // A destructor must not throw, so a failed rollback is only logged.
    try {
        mDatabase.Do("ROLLBACK");
    } catch (const DatabaseError &error) { // SQLite has already rolled back, after a full disk for example
        Engine::Log(Engine::LogKind::Warning, error.what());
    }
}

} // namespace OrdovaServer
