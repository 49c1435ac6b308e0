/*
 * Reads trophies, season gifts, news, countries and invented players, and finds the country that
 * belongs to a locale. The table readers go through DataFile::Each row by row and put their
 * results into the catalogue, with text keys and picture paths built from names in the rows. The
 * invented players come from a JSON file instead and are returned to the caller. CountryOf depends
 * on ReadCountries: until that has run, there is no country to find.
 */
#include "engine/storage/Files.h"
#include "foundation/EnumNames.h"
#include "server/CatalogueFiles.h"
#include <algorithm>

// What players reach and hear of, and whom they meet.
namespace OrdovaServer {
using namespace OrdovaService;

namespace {

struct TrophyRow {
    TrophyType Trophy = TrophyType::OneHundredMatchMedal;
    // Written in full because the member Trophy above hides the type of that name inside this
    // struct.
    OrdovaServer::Trophy::Reason For = OrdovaServer::Trophy::Reason::Matches;
    int Number = 1;
    static void List(Engine::RecordFields &fields) {
        fields.Add<&TrophyRow::Trophy, &TrophyRow::For, &TrophyRow::Number>();
    }
};
struct GiftRow {
    std::string Gift;
    static void List(Engine::RecordFields &fields) { fields.Add<&GiftRow::Gift>(); }
};
struct NewsRow {
    std::string Name, Url;
    DateTime Date;
    static void List(Engine::RecordFields &fields) {
        fields.Add<&NewsRow::Name, &NewsRow::Url, &NewsRow::Date>();
    }
};
struct CountryRow {
    std::string Code, Name;
    static void List(Engine::RecordFields &fields) { fields.Add<&CountryRow::Code, &CountryRow::Name>(); }
};

} // namespace

void ReadTrophies(DataFile &file, Catalogue &catalogue) {
    file.Each<TrophyRow>("Trophies", [&](const TrophyRow &row) {
        Trophy &trophy = catalogue.Trophies.emplace_back();
        trophy.For = row.For;
        trophy.Number = row.Number;
        trophy.Item.TrophyType = row.Trophy;
        // The other names are built on this one: OneHundredMatchMedal leads to the key
        // OneHundredMatchMedalInfo and the picture trophies/OneHundredMatchMedal.png.
        trophy.Item.Name = Ordova::NameOfMember(row.Trophy);
        trophy.Item.Description = TextKey(trophy.Item.Name);
        trophy.Item.EarnDescription = TextKey(trophy.Item.Name + "Info");
        ExpectPicture("trophies/" + trophy.Item.Name + ".png");
    });
}

void ReadMail(DataFile &file, Catalogue &catalogue) {
    file.Each<GiftRow>("SeasonGifts", [&](const GiftRow &row) {
        catalogue.SeasonGifts.push_back(RewardForAnybody(catalogue, row.Gift));
    });
}

void ReadNews(DataFile &file, Catalogue &catalogue) {
    file.Each<NewsRow>("News", [&](const NewsRow &row) {
        // After 2026-12-25 a row of 2026-12-24 fits, a second 2026-12-25 doesn't. Looking at the
        // last row is enough, as the earlier ones were checked in their turn.
        if (!catalogue.News.empty() && row.Date >= catalogue.News.back().InsertDate)
            throw Wrong("the newest comes first, and no two have the same date");
        NewsItemData &news = catalogue.News.emplace_back();
        news.Name = row.Name;
        news.Url = row.Url;
        news.Title = TextKey("News" + row.Name);
        news.Description = TextKey("News" + row.Name + "Info");
        news.InsertDate = row.Date;
    });
}

void ReadCountries(DataFile &file, Catalogue &catalogue) {
    file.Each<CountryRow>("Countries", [&](const CountryRow &row) {
        ExpectPicture("flags/square/" + row.Name + ".png");
        // If a code comes twice, the later name stays.
        catalogue.Countries[row.Code] = row.Name;
    });
}

std::vector<MadeUpPlayer> ReadMadeUpPlayers(const std::filesystem::path &file) {
    // A file that can't be read goes on as empty text, so the check on the parsed result has to
    // cover that case too.
    const auto players = Engine::ReadJson<std::vector<MadeUpPlayer>>(Engine::ReadFile(file).value_or(""));
    if (!players) throw DataFile::Fault(file.string() + " is no list of players");
    return *players;
}

std::string Catalogue::CountryOf(const std::string &locale) const {
    // In en_US or en-US the two characters after the mark are looked up, here US, in the spelling
    // they have. A locale without a mark, or with a code that isn't listed, gives an empty text.
    const size_t code = locale.find_first_of("_-");
    const auto country = code == locale.npos ? Countries.end() : Countries.find(locale.substr(code + 1, 2));
    return country == Countries.end() ? "" : country->second;
}

void MadeUpPlayer::List(Engine::RecordFields &fields) {
    using R = MadeUpPlayer;
    fields.Add<&R::Id, &R::Name, &R::Elo, &R::Location>();
}

} // namespace OrdovaServer
