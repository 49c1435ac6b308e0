#include "startup/GameOptions.h"
#include "foundation/EnumNames.h"
#include "foundation/ui/PanelRegistry.h"
#include "startup/AllPanels.h"
#include <algorithm>
#include <cctype>
#include <charconv>
#include <functional>
#include <limits>
#include <map>

namespace Ordova {
namespace {
template <class T>
using Choices = std::vector<std::pair<std::string, T>>;

constexpr double LongestGame = 1e6; // seconds
constexpr size_t LongestLogin = 20; // characters: a folder is called so, and the player

const Choices<GameType> Disciplines{
    {"eight-ball", GameType::EightBall}, {"nine-ball", GameType::NineBall},
    {"snooker", GameType::Snooker},      {"six-red", GameType::SixRedSnooker},
    {"carom", GameType::Carom},          {"three-cushion", GameType::ThreeCushion}};
const Choices<MatchType> Kinds{{"practice", MatchType::Practice},
                               {"hotseat", MatchType::Hotseat},
                               {"computer", MatchType::VersusAI},
                               {"lesson", MatchType::Tutorial}};

Choices<PanelType> Screens() {
    PanelRegistry panels;
    AddAllPanels(panels);
    Choices<PanelType> screens;
    for (const auto &[type, panel] : panels.All()) screens.push_back({NameOf(type), type});
    return screens;
}

const Choices<LanguageSetting> &LanguageNames() {
    static const auto all = [] {
        Choices<LanguageSetting> names;
        for (const Language &language : Languages()) names.push_back({language.Name, language.Setting});
        return names;
    }();
    return all;
}

template <class T>
T Choose(const Choices<T> &choices, const std::string &name, const char *what) {
    std::string names;
    for (const auto &[word, value] : choices) {
        if (word == name) return value;
        names += ' ' + word;
    }
    throw UsageError(std::string("no ") + what + " \"" + name + "\"; choose one of:" + names);
}
template <class T>
T Number(const std::string &text, const std::string &option, T least,
         T most = std::numeric_limits<T>::max()) {
    T value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size() || !(value >= least && value <= most))
        throw UsageError(option + " needs a number, not \"" + text + "\"");
    return value;
}
} // namespace

const char *const GameOptions::Usage = R"(usage: ./play [OPTION]...
  --match DISCIPLINE/KIND   straight into a match
  --screen NAME             a screen of the lobby, with sample data
  --login NAME              plays with the account of that name on this machine's server
  --language NAME           Turkish, say; English in pictures, when none is named
  --size WIDTHxHEIGHT       of the picture, in pixels
  --seed NUMBER             fixes every random draw
  --touches FILE            plays what the file's fingers do, a line each:
                            SECONDS FINGER began|moved|ended|cancelled X Y
  --dev                     adds the developer's tools
  --screenshot FILE         no window: writes a PNG picture and exits
  --at SECONDS              of game time, when the picture is taken)";

bool GameOptions::IsSample() const {
    return Login.empty() && (Screen || !Screenshot.empty() || !Touches.empty());
}

GameOptions GameOptions::Read(const std::vector<std::string> &arguments) {
    GameOptions options;
    bool hasTime = false;
    const std::map<std::string, std::function<void(const std::string &)>> known{
        {"--match",
         [&](const std::string &value) {
             const size_t cut = std::min(value.find('/'), value.size());
             options.Discipline = Choose(Disciplines, value.substr(0, cut), "discipline");
             options.Kind = Choose(Kinds, value.substr(std::min(cut + 1, value.size())), "kind of match");
         }},
        {"--screen", [&](const std::string &value) { options.Screen = Choose(Screens(), value, "screen"); }},
        {"--screenshot", [&](const std::string &value) { options.Screenshot = value; }},
        {"--at",
         [&](const std::string &value) {
             options.At = Number<double>(value, "--at", 0, LongestGame);
             hasTime = true;
         }},
        {"--size",
         [&](const std::string &value) {
             const size_t cut = std::min(value.find('x'), value.size());
             options.Width = Number(value.substr(0, cut), "--size", 1);
             options.Height = Number(value.substr(std::min(cut + 1, value.size())), "--size", 1);
         }},
        {"--language",
         [&](const std::string &value) { options.Language = Choose(LanguageNames(), value, "language"); }},
        {"--login",
         [&](const std::string &value) {
             const auto isPlain = [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '_'; };
             if (value.empty() || value.size() > LongestLogin || !std::ranges::all_of(value, isPlain))
                 throw UsageError("--login needs a name of up to " + std::to_string(LongestLogin) +
                                  " letters, digits, - and _, not \"" + value + "\"");
             options.Login = value;
         }},
        {"--touches", [&](const std::string &value) { options.Touches = value; }},
        {"--seed", [&](const std::string &value) { options.Seed = Number<uint64_t>(value, "--seed", 0); }}};

    for (size_t i = 0; i < arguments.size(); ++i) {
        if (arguments[i] == "--dev") {
            options.HasDeveloperTools = true;
            continue;
        }
        const auto option = known.find(arguments[i]);
        if (option == known.end()) throw UsageError("unknown option " + arguments[i] + "\n" + Usage);
        if (i + 1 == arguments.size()) throw UsageError(arguments[i] + " needs a value\n" + Usage);
        option->second(arguments[++i]);
    }
    if (hasTime && options.Screenshot.empty()) throw UsageError("--at goes with --screenshot");
    return options;
}
} // namespace Ordova
