/*
 * Splits a tuned text file into named words and later turns these into typed record fields. The
 * constructor only sorts lines into settings and tables; a word is converted when Fill asks for
 * its field, and Set then passes it through JsonOf to Engine::ReadValue. Fill takes out each entry
 * that it reads, so ExpectAllRead has to be called last, when only unclaimed ones are left. Wrong
 * carries just a message, and Guard makes it a Fault with file and line.
 */
#include "server/DataFile.h"
#include "engine/storage/Files.h"
#include "foundation/EnumNames.h"
#include "protocol/UserData.h"
#include "server/Catalogue.h"
#include <algorithm>
#include <span>
#include <sstream>

namespace OrdovaServer {
using Engine::ValueType;
using Kind = ValueType::Kind;

namespace {

std::runtime_error Wrong(const std::string &what) {
    return std::runtime_error(what);
}

// Words are parted by blanks; one in quotes may have blanks and a "#".
std::vector<std::string> WordsOf(const std::string &line) {
    std::vector<std::string> words;
    for (size_t i = 0; i < line.size();) {
        if (line[i] == '#') break;
        // The cast matters for bytes above 127: as negative chars they would be undefined for
        // isspace.
        if (std::isspace(uint8_t(line[i]))) {
            ++i;
            continue;
        }
        const bool quoted = line[i] == '"';
        // A word without quotes also ends at a "#", so 150#note gives 150 and the rest is a note.
        const size_t end = quoted ? line.find('"', i + 1) : line.find_first_of(" \t#", i);
        if (quoted && end == line.npos) throw Wrong("a quote has no end");
        // For "Old Harbour" at position 0 the closing quote is at 12, so 11 characters from 1 on
        // are taken, and the search continues at 13.
        words.push_back(line.substr(i + quoted, end == line.npos ? end : end - i - quoted));
        i = end == line.npos ? line.size() : end + quoted;
    }
    return words;
}

// Empty text gives no parts. JsonOf splits with this function and Set counts with it, so the two
// agree on how many values a list should have.
std::vector<std::string> PartsOf(const std::string &list) {
    std::vector<std::string> parts;
    std::istringstream rest(list);
    for (std::string part; std::getline(rest, part, ',');) parts.push_back(part);
    return parts;
}

template <class... Enumerations>
auto NamesOf() {
    // The key is an address, so this relies on TypeOf returning the same object for a type each
    // time.
    return std::map<const ValueType *, std::span<const std::string_view>>{
        {&Engine::TypeOf<Enumerations>(), Ordova::EnumNames<Enumerations>}...};
}

std::string JsonOf(const ValueType &type, const std::string &text) {
    using namespace OrdovaService;
    static const auto names = NamesOf<Ordova::PriceType, Ordova::VideoAdType, ItemClassType, ShopItemType,
                                      ItemRarityType, ItemOfferType, ObjectiveType, ObjectiveDifficulty,
                                      TrophyType, Trophy::Reason, ChallengeItemType>();
    if (const auto known = names.find(&type); known != names.end()) {
        const auto member = std::ranges::find(known->second, text);
        // An enumeration goes into the JSON as the position of its name, the third one as 2. Its
        // members therefore have to count up from 0 in the order of EnumNames. An unknown name
        // gives empty text, which is no JSON value for Set to read.
        return member == known->second.end() ? "" : std::to_string(member - known->second.begin());
    }
    switch (type.Is) {
    case Kind::Bool: return text == "yes" ? "true" : text == "no" ? "false" : "";
    case Kind::Text:
    // Written as a JSON string, so that a text of 150 stays a text and doesn't become a number.
    case Kind::Moment: return Engine::WriteJson(text);
    case Kind::Optional: return JsonOf(*type.Element, text);
    case Kind::List: {
        std::string list;
        for (const std::string &part : PartsOf(text))
            list += (list.empty() ? "" : ",") + JsonOf(*type.Element, part);
        return "[" + list + "]";
    }
    default: return text;
    }
}

void Set(const ValueType &type, void *place, const std::string &name, const std::string &text) {
    // WordsOf has dropped the quotes by now, so a quoted dash leaves the field alone too.
    if (text == "-") return;
    const bool isRead = Engine::ReadValue(type, place, JsonOf(type, text));
    // A list leaves out what it can't read.
    if (!isRead || (type.Is == Kind::List && type.Count(place) != PartsOf(text).size()))
        throw Wrong(name + " can't be " + text);
}

} // namespace

DataFile::DataFile(const std::filesystem::path &file) : mFile(file.string()) {
    const auto text = Engine::ReadFile(file);
    if (!text) throw Fault(mFile + ": can't be read");
    std::istringstream lines(*text);
    Table *table = nullptr;
    int number = 0;
    for (std::string line; std::getline(lines, line);)
        Guard(++number, [&] {
            const auto words = WordsOf(line);
            if (words.empty()) return;
            if (words.size() == 1 && words[0].starts_with('[') && words[0].ends_with(']')) {
                // The pointer stays good when later headings add tables, since a std::map doesn't
                // move its elements.
                table = &mTables[words[0].substr(1, words[0].size() - 2)];
                if (!table->Columns.empty()) throw Wrong("there are two tables " + words[0]);
            } else if (!table) {
                if (words.size() != 3 || words[1] != "=") throw Wrong("a setting is: Name = value");
                if (!mSettings.emplace(words[0], Value{words[2], number}).second)
                    throw Wrong(words[0] + " was set already");
            } else if (table->Columns.empty()) {
                table->Columns = words;
            } else {
                if (words.size() != table->Columns.size())
                    throw Wrong(std::to_string(words.size()) + " values for " +
                                std::to_string(table->Columns.size()) + " columns");
                Entry &row = table->Rows.emplace_back(number, Entry()).second;
                for (size_t i = 0; i < words.size(); ++i)
                    row.emplace(table->Columns[i], Value{words[i], number});
            }
        });
}

void DataFile::Guard(int line, const std::function<void()> &action) const {
    try {
        action();
    } catch (const std::exception &wrong) {
        // A line of 0 leaves the number off. A Fault is a std::exception as well, so one thrown
        // inside action would get the file put in front a second time.
        throw Fault(mFile + (line ? ":" + std::to_string(line) : "") + ": " + wrong.what());
    }
}

std::vector<std::pair<int, DataFile::Entry>> &DataFile::Rows(const std::string &table) {
    const auto found = mTables.find(table);
    if (found == mTables.end()) throw Fault(mFile + ": there is no table [" + table + "]");
    return found->second.Rows;
}

void DataFile::Fill(Entry &entry, int line, const ValueType &type, void *record) const {
    for (const auto &field : type.Fields.All()) {
        // Taking the entry out marks it as read. A second pass over the same table would therefore
        // find its fields missing.
        const auto found = entry.extract(field.Name);
        // Guard rethrows as a Fault, so an empty node never gets as far as mapped() below.
        if (!found) Guard(line, [&] { throw Wrong("there is no " + field.Name); });
        const Value &value = found.mapped();
        Guard(value.Line,
              [&] { Set(field.Type(), static_cast<char *>(record) + field.Offset, field.Name, value.Text); });
    }
}

void DataFile::ExpectAllRead() const {
    const auto expect = [this](const Entry &entry) {
        if (!entry.empty())
            Guard(entry.begin()->second.Line,
                  [&] { throw Wrong("nothing is called " + entry.begin()->first); });
    };
    expect(mSettings);
    // Rows of a table that nobody asked for are still full and are reported here too; a table
    // without rows isn't. The first leftover ends the search.
    for (const auto &[name, table] : mTables)
        for (const auto &[line, row] : table.Rows) expect(row);
}

} // namespace OrdovaServer
