#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

struct sqlite3;
struct sqlite3_stmt;

namespace OrdovaServer {

struct DatabaseError : std::runtime_error {
    explicit DatabaseError(const std::string &text, int code = 0); // SQLite's
    bool IsDamage; // of the file; else it can't be used just now
};

// One statement, its values filled in, row after row:
//
//     for (auto rows = database.Run("SELECT owner FROM records WHERE kind = ?", kind); rows.Next();)
//         Use(rows.Text(0));
class Rows {
public:
    bool Next();
    int64_t Number(int column) const;
    std::string Text(int column) const;

private:
    friend class Database;
    struct Finalize {
        void operator()(sqlite3_stmt *statement) const;
    };
    void Bind(int place, std::string_view text);
    void Bind(int place, int64_t number);
    std::unique_ptr<sqlite3_stmt, Finalize> mStatement;
};

// One SQLite file, or a database in memory. Whatever goes wrong throws a DatabaseError.
class Database {
public:
    explicit Database(const std::string &file); // ":memory:" keeps nothing

    template <class... A>
    Rows Run(std::string_view sql, const A &...values) {
        Rows rows = Prepare(sql);
        int place = 0;
        (rows.Bind(++place, values), ...);
        return rows;
    }
    template <class... A>
    void Do(std::string_view sql, const A &...values) { // what answers no rows
        Run(sql, values...).Next();
    }
    void Script(const std::string &sql); // several statements
    int64_t Changes() const;             // rows written so far
    void LeaveLogAlone();                // closing it won't move the log into the file

private:
    Rows Prepare(std::string_view sql);
    struct Close {
        void operator()(sqlite3 *database) const;
    };
    std::unique_ptr<sqlite3, Close> mDatabase;
};

// Everything until Commit, or nothing.
class Transaction {
public:
    explicit Transaction(Database &database) : mDatabase(database) { mDatabase.Do("BEGIN IMMEDIATE"); }
    ~Transaction();
    Transaction(const Transaction &) = delete;
    void Commit();

private:
    Database &mDatabase;
    bool mDone = false;
};

} // namespace OrdovaServer
