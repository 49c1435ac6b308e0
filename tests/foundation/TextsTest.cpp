#include "engine/storage/Files.h"
#include "engine/ui/Text.h"
#include "foundation/Languages.h"
#include "foundation/Localization.h"
#include "support/TestInterface.h"
#include "views/Kinds.h"
#include <algorithm>
#include <gmock/gmock.h>
#include <iterator>
#include <regex>
#include <set>
using namespace Ordova;
namespace fs = std::filesystem;

// The texts that players read, as they stand in content/texts.
namespace {
std::set<std::string> Find(const std::string &text, const char *pattern) {
    const std::regex expression(pattern);
    std::set<std::string> found;
    for (std::sregex_iterator at(text.begin(), text.end(), expression), end; at != end; ++at)
        found.insert((*at)[1]);
    return found;
}

Localization::Dictionary Texts(const Language &language) {
    const auto file = Engine::ContentFolder() / "texts" / (language.File + std::string(".txt"));
    return Localization::Read({language.Name, Engine::ReadFile(file).value_or("")});
}

std::set<std::string> KeysIn(const fs::path &folder, const char *pattern) {
    std::set<std::string> keys;
    for (auto &file : fs::recursive_directory_iterator(folder))
        if (file.is_regular_file()) keys.merge(Find(Engine::ReadFile(file.path()).value_or(""), pattern));
    return keys;
}
std::set<std::string> KeysInUse() {
    auto keys = KeysIn(Engine::ContentFolder() / "layouts", "\\b(ID_\\w+)");
    keys.merge(KeysIn(SOURCE_FOLDER "/src", "\"(ID_\\w+)\""));
    return keys;
}
} // namespace

// English is the original; the build compares the others with it.
TEST(Texts, EnglishHasWhatTheGameShows) {
    const auto texts = Texts(Languages()[0]);
    std::vector<std::string> missing;
    std::ranges::copy_if(KeysInUse(), std::back_inserter(missing),
                         [&](auto &key) { return !texts.count(key); });
    EXPECT_THAT(missing, testing::IsEmpty());
}

TEST(Texts, LabelsHaveRoomForThem) {
    const auto folder = Engine::ContentFolder() / "layouts";
    for (auto &language : Languages()) {
        TestInterface ui(folder);
        Views::AddKinds(ui.Library);
        ui.Root().Add<Localization>().SetCurrentLanguage(language.Name);
        for (auto &file : fs::directory_iterator(folder)) {
            const auto name = file.path().stem().string();
            if (name.ends_with("style") || std::set<std::string>{"icons", "kinds", "parts"}.count(name))
                continue;
            auto &screen = ui.Library.Build(name, ui.Canvas.Object()).Root;
            ui.Interface.Layout();
            std::vector<Engine::Text *> labels;
            screen.Object().FindAll(labels);
            for (auto *label : labels)
                EXPECT_GT(label->Fit(), 0.8) << language.Name << ", " << name << ": " << label->Shown();
            screen.Object().Destroy();
            ui.Flush();
        }
    }
}
