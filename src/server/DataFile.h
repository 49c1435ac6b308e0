#pragma once
#include "engine/storage/Record.h"
#include <filesystem>
#include <functional>
#include <stdexcept>

namespace OrdovaServer {

// One file of what an operator tunes (content/server/*.txt). First come settings, then tables: a line that
// names the columns, and a row for each thing.
//
//     RankPrice = 150               # a note
//
//     [Arenas]
//     Place  Name           Prizes
//     0      "Old Harbour"  200,300
//     1      -              -       # a dash keeps the record's own value
//
// Both are filled into records; the names are those of the record's fields, and each has to be there. Members
// of enumerations stand by their names, moments as 2026-12-25, truths as yes and no, lists with commas and
// without blanks. Whatever is wrong, missing or left over is a Fault that names file and line.
class DataFile {
public:
    struct Fault : std::runtime_error {
        using runtime_error::runtime_error;
    };

    explicit DataFile(const std::filesystem::path &file);
    void ExpectAllRead() const; // at the end: what nobody asked for was misspelled

    template <class Record>
    Record Settings() {
        Record record;
        Fill(mSettings, 0, Engine::TypeOf<Record>(), &record);
        return record;
    }
    // For each row in turn. Whatever take throws becomes a Fault of that line.
    template <class Row>
    void Each(const std::string &table, const std::function<void(const Row &)> &take) {
        for (auto &[line, row] : Rows(table)) {
            Row record;
            Fill(row, line, Engine::TypeOf<Row>(), &record);
            Guard(line, [&] { take(record); });
        }
    }

private:
    struct Value {
        std::string Text;
        int Line;
    };
    using Entry = std::map<std::string, Value>; // a row, or all settings: what wasn't read yet, by name
    struct Table {
        std::vector<std::string> Columns{};
        std::vector<std::pair<int, Entry>> Rows{}; // with their lines
    };
    std::vector<std::pair<int, Entry>> &Rows(const std::string &table);
    void Fill(Entry &entry, int line, const Engine::ValueType &type, void *record) const;
    void Guard(int line, const std::function<void()> &action) const; // 0: the file as a whole

    std::string mFile;
    Entry mSettings;
    std::map<std::string, Table> mTables;
};

} // namespace OrdovaServer
