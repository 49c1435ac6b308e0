/*
 * Turns the text files of a folder into one Catalogue and answers questions about it.
 * Catalogue::Read runs a table of readers one after the other on the same Catalogue; those here
 * take settings and rows from a DataFile, check a row against what came before it and throw when
 * it doesn't fit. Later readers look up what earlier ones have stored, such as the items that
 * rewards name, so the order of the table matters. The lookups at the end rely on what the readers
 * enforce: levels without a gap, rising divisions, a season of a day or longer.
 */
#include "server/Catalogue.h"
#include "engine/storage/Files.h"
#include "foundation/EnumNames.h"
#include "server/CatalogueFiles.h"
#include "server/CountedMissions.h"
#include <algorithm>
#include <limits>
#include <nlohmann/json.hpp>

namespace OrdovaServer {
using namespace OrdovaService;

// ---- Rows of the files ----

namespace {

struct LevelRow {
    int Level = 0, Win = 0, Defeat = 0;
    static void List(Engine::RecordFields &fields) {
        fields.Add<&LevelRow::Level, &LevelRow::Win, &LevelRow::Defeat>();
    }
};

struct DivisionRow {
    std::string Name;
    double From = 0;
    static void List(Engine::RecordFields &fields) { fields.Add<&DivisionRow::Name, &DivisionRow::From>(); }
};

struct ArenaRow {
    int Place = 0, Level = 0, Fee = 0;
    // Skips is one shorter than Prizes, as nobody pays to reach the first round.
    std::vector<int> Prizes, Skips;
    static void List(Engine::RecordFields &fields) {
        using R = ArenaRow;
        fields.Add<&R::Place, &R::Level, &R::Fee, &R::Prizes, &R::Skips>();
    }
};

struct RankRow {
    int Rank = 0;
    std::string Free;
    std::vector<std::string> Pass;
    static void List(Engine::RecordFields &fields) {
        fields.Add<&RankRow::Rank, &RankRow::Free, &RankRow::Pass>();
    }
};

struct ChallengeSettings {
    int XPPerStar = 0;
    static void List(Engine::RecordFields &fields) { fields.Add<&ChallengeSettings::XPPerStar>(); }
};
struct ChallengeRewardRow {
    ChallengeItemType Type = ChallengeItemType::Practice;
    int Stars = 0;
    std::string Reward;
    static void List(Engine::RecordFields &fields) {
        using R = ChallengeRewardRow;
        fields.Add<&R::Type, &R::Stars, &R::Reward>();
    }
};

struct MissionRow {
    ObjectiveDifficulty Difficulty = ObjectiveDifficulty::Easy;
    ObjectiveType Type = ObjectiveType::None;
    int Goal = 0, Stars = 0;
    std::string Picture;
    static void List(Engine::RecordFields &fields) {
        using R = MissionRow;
        fields.Add<&R::Difficulty, &R::Type, &R::Goal, &R::Stars, &R::Picture>();
    }
};

} // namespace

// ---- Files ----

void ReadMatches(DataFile &file, Catalogue &catalogue) {
    // Replaces the whole MatchRules, XPByLevel with it, so it has to come before the rows are
    // added.
    catalogue.MatchRules = file.Settings<MatchRules>();
    auto &levels = catalogue.MatchRules.XPByLevel;
    file.Each<LevelRow>("Levels", [&](const LevelRow &row) {
        // The first row finds an empty list and must be level 1, the second finds one entry and
        // must be level 2. XP() counts on this when it takes level - 1 as the index.
        if (row.Level != int(levels.size()) + 1) throw Wrong("levels follow each other from 1");
        levels.emplace_back(row.Win, row.Defeat);
    });
}

void ReadLeagues(DataFile &file, Catalogue &catalogue) {
    auto &divisions = catalogue.Divisions;
    file.Each<DivisionRow>("Divisions", [&](const DivisionRow &row) {
        if (!divisions.empty()) {
            if (row.From <= divisions.back().MinElo) throw Wrong("divisions rise");
            // A row closes the division before it: with rows from 0, 1000 and 1500 the first spans
            // 0 to 1000, the second 1000 to 1500, and the last keeps the upper end set below.
            // Equal or falling values would leave a division that no Elo is in.
            divisions.back().MaxElo = row.From;
        }
        divisions.push_back({int(divisions.size()) + 1, row.Name, row.From, std::numeric_limits<int>::max()});
    });
}

// Each discipline has all arenas. The last digit of a tier's index is its place on the road, by which it has
// its name and its picture.
void ReadArenas(DataFile &file, Catalogue &catalogue) {
    file.Each<ArenaRow>("Arenas", [&](const ArenaRow &row) {
        // A row adds six tiers, one a discipline, so the row for place 2 has to find 12 of them.
        // Place 10 would get the index that place 0 of the next discipline has.
        if (row.Place * 6 != int(catalogue.Tiers.size()) || row.Place > 9)
            throw Wrong("places follow each other from 0 to 9");
        if (row.Skips.size() + 1 != row.Prizes.size())
            throw Wrong("each round but the first has a price to skip to it");
        for (int game = 0; game < 6; ++game) {
            TournamentTierData &tier = catalogue.Tiers.emplace_back();
            tier.GameType = Ordova::GameType(game);
            tier.TierIndex = game * 10 + row.Place;
            tier.EntryChipFee = row.Fee;
            tier.IsEnabled = true;
            tier.ViewIndex = row.Place;
            tier.LevelRequirement = row.Level;
            for (size_t i = 0; i < row.Prizes.size(); ++i) {
                TournamentRoundData &round = tier.Rounds.emplace_back();
                round.RoundIndex = int(i);
                round.RoundReward = row.Prizes[i];
                round.SkipAmount = i ? row.Skips[i - 1] : 0;
            }
        }
    });
}

void ReadSeason(DataFile &file, Catalogue &catalogue) {
    struct Plus {
        int Interval = 0;
        std::string Free, Pass;
        TrophyType Trophy = TrophyType::Season1Rank100PlusTrophy;
        static void List(Engine::RecordFields &fields) {
            fields.Add<&Plus::Interval, &Plus::Free, &Plus::Pass, &Plus::Trophy>();
        }
    };
    SeasonData &season = catalogue.FirstSeason;
    SeasonRewards &rewards = catalogue.SeasonRewards;
    season = file.Settings<SeasonData>();
    catalogue.SeasonRules = file.Settings<SeasonRules>();
    // SeasonAt divides by this length, so 0 must not get past here.
    if (season.SeasonLengthAsDays < 1) throw DataFile::Fault("a season lasts for a day at least");
    file.Each<RankRow>("Rewards", [&](const RankRow &row) {
        if (row.Rank < 1 || row.Rank > season.MaxSeasonLevel) throw Wrong("no rank of the season");
        // Adds one reward to a track. The id is made from rank, track and text, such as "5 free
        // Chips:500", so it is the same at each start until one of them is edited.
        const auto give = [&](std::vector<SeasonRewardData> &track, const std::string &text, bool forPass) {
            const std::string id = std::to_string(row.Rank) + (forPass ? " pass " : " free ") + text;
            track.push_back({RewardOf(catalogue, text), row.Rank, forPass, GuidOf(id)});
        };
        if (!row.Free.empty()) give(rewards.FreePassRewards, row.Free, false);
        for (const std::string &text : row.Pass) give(rewards.VantikPassRewards, text, true);
    });
    file.Each<Plus>("Above", [&](const Plus &row) {
        if (row.Interval < 1) throw Wrong("an interval is a rank at least");
        rewards.PlusFreePassInterval = rewards.PlusVantikPassInterval = rewards.PlusTrophyInterval =
            row.Interval;
        // These rewards come again after each interval, so RewardForAnybody refuses what a player
        // owns once.
        rewards.PlusFreePassReward = RewardForAnybody(catalogue, row.Free);
        rewards.PlusVantikPassReward = RewardForAnybody(catalogue, row.Pass);
        for (const Trophy &trophy : catalogue.Trophies)
            if (trophy.Item.TrophyType == row.Trophy) rewards.PlusTrophyReward = trophy.Item;
    });
}

void ReadMissions(DataFile &file, Catalogue &catalogue) {
    file.Each<MissionRow>("Missions", [&](const MissionRow &row) {
        if (row.Goal < 1) throw Wrong("a goal is 1 at least");
        if (!IsCounted(row.Type)) throw Wrong("nothing counts it: see src/server/CountedMissions.h");
        Mission &mission = catalogue.Missions.emplace_back();
        mission.Type = row.Type;
        mission.Goal = row.Goal;
        mission.Difficulty = row.Difficulty;
        mission.Stars = row.Stars;
        // The key is built from type and goal, so each pair of them needs a line of its own in
        // en.txt.
        mission.Description =
            TextKey("Mission" + std::string(Ordova::NameOfMember(row.Type)) + std::to_string(row.Goal));
        mission.ImageName = row.Picture;
        ExpectPicture("missionimages/carommissionimages/" + row.Picture + ".png");
    });
}

void ReadChallenges(DataFile &file, Catalogue &catalogue) {
    constexpr int starsOfStep = 3;
    catalogue.XPPerChallengeStar = file.Settings<ChallengeSettings>().XPPerStar;
    // Without the file the parser gets an empty text and throws, so reading ends here rather than
    // giving a catalogue without challenges.
    const auto played =
        nlohmann::json::parse(Engine::ReadFile(Engine::ContentFolder() / "challenges.json").value_or(""));
    // The steps are counted from this list, not written again in challenges.txt. The rows below
    // are checked against them, so this loop has to run first.
    for (const auto &challenge : played.at("ChallengeItems"))
        catalogue.Challenges.push_back({ChallengeItemType(challenge.at("ChallengeIndex").get<int>()),
                                        int(challenge.at("Steps").size())});
    file.Each<ChallengeRewardRow>("Rewards", [&](const ChallengeRewardRow &row) {
        const auto challenge = std::ranges::find(catalogue.Challenges, row.Type, &Challenge::Type);
        if (challenge == catalogue.Challenges.end()) throw Wrong("no such challenge");
        auto &rewards = challenge->Rewards;
        // A challenge of 5 steps has 15 stars at most; a reward for 16 could never be reached.
        if (row.Stars > starsOfStep * challenge->Steps) throw Wrong("it hasn't so many stars");
        // With no reward yet the bound is 0, so the first one needs a star at least, and each
        // later one more than the one before.
        if (row.Stars <= (rewards.empty() ? 0 : rewards.back().RequiredStarCount)) throw Wrong("stars rise");
        rewards.push_back({row.Stars, RewardOf(catalogue, row.Reward)});
    });
}

Catalogue Catalogue::Read(const std::filesystem::path &folder) {
    Catalogue catalogue;
    // A reader that throws ends Read, and the local catalogue goes with it, so entries that a
    // reader adds before its checks are done never reach a caller.
    const std::pair<const char *, void (*)(DataFile &, Catalogue &)> subjects[] = {
        {"items.txt", &ReadItems},         {"chests.txt", &ReadChests},
        {"shop.txt", &ReadShop},           {"videos.txt", &ReadVideos},
        {"matches.txt", &ReadMatches},     {"leagues.txt", &ReadLeagues},
        {"arenas.txt", &ReadArenas},       {"trophies.txt", &ReadTrophies},
        {"season.txt", &ReadSeason},       {"missions.txt", &ReadMissions},
        {"accounts.txt", &ReadAccounts},   {"mail.txt", &ReadMail},
        {"news.txt", &ReadNews},           {"countries.txt", &ReadCountries},
        {"minigames.txt", &ReadMinigames}, {"challenges.txt", &ReadChallenges},
    };
    for (const auto &[name, read] : subjects) {
        DataFile file(folder / name);
        read(file, catalogue);
        file.ExpectAllRead();
    }
    catalogue.MadeUpPlayers = ReadMadeUpPlayers(folder / "aiuser" / "AIUserDataList.txt");
    return catalogue;
}

Catalogue Catalogue::ReadContent() {
    return Read(Engine::ContentFolder() / "server");
}

// ---- Looking things up ----

int MatchRules::XP(int level, bool won) const {
    // std::clamp needs a lower bound that isn't above the upper one, which an empty list would
    // break. Otherwise level 0 counts as 1, and with 50 levels in the list level 80 gets what
    // level 50 gets.
    if (XPByLevel.empty()) return 0;
    const auto [win, defeat] = XPByLevel[size_t(std::clamp(level, 1, int(XPByLevel.size())) - 1)];
    return won ? win : defeat;
}

const DivisionData *Catalogue::DivisionOf(double elo) const {
    const auto found = std::ranges::find_if(Divisions, [elo](const DivisionData &division) {
        // The upper end belongs to the next division: with a border at 1000, an Elo of 1000 is in
        // the higher one. Below the first division nothing is found, and the result is null.
        return elo >= division.MinElo && elo < division.MaxElo;
    });
    return found == Divisions.end() ? nullptr : &*found;
}

const TournamentTierData *Catalogue::FindTier(int tierIndex) const {
    const auto found = std::ranges::find(Tiers, tierIndex, &TournamentTierData::TierIndex);
    return found == Tiers.end() ? nullptr : &*found;
}

const Challenge *Catalogue::FindChallenge(ChallengeItemType type) const {
    const auto found = std::ranges::find(Challenges, type, &Challenge::Type);
    return found == Challenges.end() ? nullptr : &*found;
}

SeasonData Catalogue::SeasonOf(int index) const {
    SeasonData season = FirstSeason;
    // Counts from FirstSeason while SeasonIndex still holds its number, so the new index is set
    // afterwards. With a first season 1 of 30 days, season 4 starts 90 days later.
    season.StartDate += (index - season.SeasonIndex) * std::chrono::days(season.SeasonLengthAsDays);
    season.SeasonIndex = index;
    return season;
}
SeasonData Catalogue::SeasonAt(DateTime now) const {
    const std::chrono::days length(FirstSeason.SeasonLengthAsDays);
    // The division drops the part of a season: 65 days after the start, at 30 days each, gives 2
    // whole seasons, so the third is running. A time before the start counts as the first season.
    return SeasonOf(FirstSeason.SeasonIndex + int(std::max((now - FirstSeason.StartDate) / length, 0L)));
}

// ---- Settings ----

void SeasonRules::List(Engine::RecordFields &fields) {
    fields.Add<&SeasonRules::StarsPerLevel>();
}
void MatchRules::List(Engine::RecordFields &fields) {
    using R = MatchRules;
    // XPByLevel isn't listed, as ReadMatches fills it from the rows of Levels.
    fields.Add<&R::CasualPrize, &R::FirstWinOfDay, &R::ThirdWinOfDay, &R::SeventhWinOfWeek, &R::EloStake,
               &R::ComputerEloRange, &R::ShortestWin, &R::OpponentRange, &R::OpponentRangeGrowth>();
}

} // namespace OrdovaServer
