#include "engine/storage/Files.h"
#include "foundation/Languages.h"
#include "engine/ui/Text.h"
#include "foundation/Localization.h"
#include "support/TestInterface.h"
#include "views/Kinds.h"
#include <gmock/gmock.h>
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
std::vector<std::string> Missing(const std::set<std::string> &keys, const Localization::Dictionary &texts) {
    std::vector<std::string> missing;
    for (auto &key : keys)
        if (!texts.count(key)) missing.push_back(key);
    return missing;
}
} // namespace

// English is the original. What another language lacks is shown in English, and printed here.
TEST(Texts, EveryLanguageHasWhatTheGameShows) {
    const auto keys = KeysInUse();
    const auto english = Texts(Languages()[0]);
    EXPECT_THAT(Missing(keys, english), testing::IsEmpty());
    int translations = 0;
    for (auto &language : Languages()) {
        const auto texts = Texts(language);
        if (texts.empty()) continue;
        ++translations;
        if (const auto missing = Missing(keys, texts); !missing.empty())
            std::printf("%s lacks %zu texts, such as %s\n", language.Name, missing.size(), missing[0].c_str());
        for (auto &[key, text] : texts) {
            ASSERT_TRUE(english.count(key)) << language.Name << " has a text for an unknown key: " << key;
            EXPECT_EQ(Find(text, "\\{(\\d)"), Find(english.at(key), "\\{(\\d)"))
                << language.Name << " " << key;
        }
    }
    EXPECT_GE(translations, 4);
}

TEST(Texts, LabelsHaveRoomForThem) {
    const auto folder = Engine::ContentFolder() / "layouts";
    for (auto &language : Languages()) {
        if (Texts(language).empty()) continue;
        TestInterface ui(folder);
        Views::AddKinds(ui.Library);
        ui.Root().Add<Localization>().SetCurrentLanguage(language.Name);
        for (auto &file : fs::directory_iterator(folder)) {
            const auto name = file.path().stem().string();
            if (std::set<std::string>{"icons", "kinds", "parts", "style"}.count(name)) continue;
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
