#pragma once
#include "engine/storage/Record.h"
#include "server/Database.h"

namespace OrdovaServer {

// Everything that the server remembers, as records, each kept for an owner: mostly a player, by his id.
//
//     struct Trophies {
//         static constexpr const char *Kind = "Trophies"; // as it stands in the store: never changes
//         std::vector<Trophy> All;
//         static void List(Engine::RecordFields &fields);
//     };
//
// A new field needs no more than an initializer: existing players get its value. Whatever else existing
// players get, or a field that changes its meaning, is a step in StoreVersions.cpp.
class Store {
public:
    // A store that must not be touched. The player is told why.
    struct Unreadable : std::runtime_error {
        enum class Reason { Newer, Damaged } Why;
        Unreadable(Reason why, const std::string &text) : runtime_error(text), Why(why) {}
    };

    explicit Store(const std::string &file = ":memory:"); // brought up to date at once
    Database Sql;

    template <class T>
    std::optional<T> Read(const std::string &owner) {
        const auto text = ReadText(T::Kind, owner);
        if (!text) return {};
        auto record = Engine::ReadJson<T>(*text);
        if (!record) throw DatabaseError(std::string("unreadable record ") + T::Kind + " of " + owner);
        return record;
    }
    template <class T>
    void Write(const std::string &owner, const T &record) {
        WriteText(T::Kind, owner, Engine::WriteJson(record));
    }
    std::optional<std::string> ReadText(const std::string &kind, const std::string &owner);
    void WriteText(const std::string &kind, const std::string &owner, const std::string &json);
    void Remove(const std::string &kind, const std::string &owner);
};

// The newest version of the store, and what leads there. Step N makes version N + 1 of version N; one that
// has landed is never changed.
int NewestStoreVersion();
void BringUpToDate(Database &database, int version);

} // namespace OrdovaServer
