#include "engine/core/Log.h"
#include "engine/storage/Files.h"
#include "foundation/Extensions.h"
#include "foundation/FileLogger.h"
#include "foundation/Logger.h"
#include "foundation/PercentageRandomizator.h"
#include "foundation/PlayerPrefConstants.h"
#include "foundation/QuickConfig.h"
#include "foundation/VantikBehaviour.h"
#include "support/TestWorld.h"
#include <gmock/gmock.h>
using namespace Ordova;
using testing::HasSubstr;

TEST(VantikBehaviour, NoticesWhenAPartIsReplaced) {
    struct Part : Engine::Component {};
    TestWorld world;
    auto &object = world.Root().Child("ball");
    auto &asker = object.Add<VantikBehaviour>();
    EXPECT_EQ(asker.rigidbody<Part>(), nullptr);
    auto &first = object.Add<Part>();
    EXPECT_EQ(asker.rigidbody<Part>(), &first);
    first.Destroy();
    auto &second = object.Add<Part>();
    world.RunFrames(1);
    EXPECT_EQ(asker.rigidbody<Part>(), &second);
    EXPECT_EQ(asker.rigidbody<VantikBehaviour>(), &asker); // another type is another part
}

TEST(Logger, DropsWhatIsTooDetailed) {
    std::vector<std::string> lines;
    const auto before =
        Engine::SetLogSink([&](Engine::LogKind, std::string_view m) { lines.emplace_back(m); });
    Logger::Log("detail", LogLevel::Debug_2);
    Logger::MaxLogLevel = LogLevel::Debug_2;
    Logger::Log("detail", LogLevel::Debug_2);
    Logger::MaxLogLevel = LogLevel::Always;
    Logger::LogWarning("careful");
    Logger::LogException(std::make_exception_ptr(std::runtime_error("broken")));
    Engine::SetLogSink(before);
    EXPECT_THAT(lines, testing::ElementsAre("detail", "WARNING: careful", "EXCEPTION: broken"));
}

TEST(Logger, ItsThreadLosesNothing) {
    std::vector<std::string> lines;
    const auto before =
        Engine::SetLogSink([&](Engine::LogKind, std::string_view m) { lines.emplace_back(m); });
    Logger::InitLoggingSystem(true);
    for (const char *message : {"one", "two", "three"}) Logger::Log(message);
    Logger::InitLoggingSystem(false); // ends the thread
    Logger::Log("four");
    Engine::SetLogSink(before);
    EXPECT_THAT(lines, testing::ElementsAre("one", "two", "three", "four"));
}

TEST(Logger, NamesFilesAfterTheTime) {
    std::tm when{};
    strptime("2021-03-05 14:07:09", "%Y-%m-%d %H:%M:%S", &when);
    when.tm_isdst = -1;
    const auto time = std::chrono::system_clock::from_time_t(std::mktime(&when));
    EXPECT_EQ(FileLogger::GetSafeDateString(time + std::chrono::microseconds(123456)),
              "05.03.21 - 14.07.09.1234");
}

TEST(PlayerPrefConstants, SomeKeysBeginAnewWithEachVersion) {
    EXPECT_THAT(PlayerPrefConstants::VersionedLoginKey(), testing::MatchesRegex("LoginProviderKey[0-9.]+"));
}

TEST(QuickConfig, ReadsPairsAndNamesWhatIsWrong) {
    QuickConfig config;
    config.ReadConfigFromText("A=1\r\n  Host = a = b  \n\n// C = 3\nD=", "web.txt");
    EXPECT_EQ(config.Require("A"), "1");
    EXPECT_EQ(config.Require("Host"), "a = b");
    EXPECT_EQ(config.Require("D"), "");
    EXPECT_EQ(config.GetConfig("C"), nullptr);
    EXPECT_EQ(config.GetConfig("host"), nullptr);
    const auto complaint = [&](auto act) -> std::string {
        try {
            act();
            return "";
        } catch (const std::exception &e) {
            return e.what();
        }
    };
    EXPECT_THAT(complaint([&] { config.Require("C"); }), AllOf(HasSubstr("web.txt"), HasSubstr("C")));
    EXPECT_THAT(complaint([&] { config.ReadConfigFromText("E=5\nA=2\nF=6"); }), HasSubstr("A"));
    EXPECT_EQ(config.Require("A"), "1");
    EXPECT_EQ(config.Require("E"), "5");
    EXPECT_THAT(complaint([&] { config.ReadConfigFromText("nonsense"); }), HasSubstr("nonsense"));
}

TEST(QuickConfig, ReadsAFileAsFarAsItCan) {
    const auto file = std::filesystem::temp_directory_path() / ("config" + std::to_string(getpid()));
    Engine::WriteFile(file, "A=1\r\nnonsense\r\nB=2");
    std::string logged;
    const auto before = Engine::SetLogSink([&](Engine::LogKind, std::string_view m) { logged += m; });
    const QuickConfig config(file);
    std::filesystem::remove(file);
    EXPECT_EQ(QuickConfig(file).GetConfig("A"), nullptr);
    Engine::SetLogSink(before);
    EXPECT_EQ(config.Require("A"), "1");
    EXPECT_EQ(config.GetConfig("B"), nullptr);
    EXPECT_THAT(logged, AllOf(HasSubstr("nonsense"), HasSubstr("can't read " + file.string())));
}

TEST(Extensions, CutTextsAtWholeCharacters) {
    struct Case {
        const char *Text;
        int Length;
        const char *Cut;
    };
    for (const Case &c : {Case{"abcdef", 3, "abc."},
                          {"abc", 3, "abc"},
                          {"", 3, ""},
                          {"abc", 0, "."},
                          {"şişli", 2, "şi."},
                          {"한국어", 2, "한국."},
                          {"이름", 2, "이름"},
                          {"ที่นี่", 1, "ที่."}, // a letter with its vowel and tone mark
                          {"👩‍🎤ab", 1, "👩‍🎤."}})
        EXPECT_EQ(OtherExtensions::Truncate(c.Text, c.Length, "."), c.Cut);
}

TEST(Extensions, NumbersAndDirections) {
    using namespace OtherExtensions;
    EXPECT_EQ(ToLower("Özge ÇELİK"), "özge çeli̇k");
    EXPECT_EQ(TrimEndNumber("3.14159", 2), "3.14");
    EXPECT_EQ(TrimEndNumber("3.1", 2), "3.1");
    EXPECT_EQ(TrimEndNumber("3.9", 0), "3");
    EXPECT_EQ(TrimEndNumber("42", 0), "42");
    EXPECT_EQ(Map(15, 10, 20, 0, 1), 0.5);
    EXPECT_EQ(Map(25, 10, 20, 0, 1), 1);
    EXPECT_EQ(PercentValue(7, 50), 10);
    EXPECT_EQ(PercentValue(7., 50.), 10.5);
    EXPECT_TRUE(HasFlag(3, 2));
    EXPECT_FALSE(HasFlag(3, 4));
    EXPECT_EQ(ToSeperatedString(std::vector{1, 20}), "1 20 ");
    using namespace TransformExtensions;
    const auto expectNear = [](Engine::Vector3 a, Engine::Vector3 b) {
        EXPECT_NEAR(glm::distance(a, b), 0, 1e-12);
    };
    expectNear(RotateXDegree({0, 1, 0}, 90), {0, 0, 1});
    expectNear(RotateYDegree({1, 0, 0}, 90), {0, 0, -1});
    expectNear(RotateZDegree({1, 0, 0}, 90), {0, 1, 0});
    EXPECT_EQ(ToLongString(Engine::Vector3(1.5, 0, -0.1)), "1.5, 0, -0.1");
}

TEST(Extensions, EveryLanguageHasACountry) {
    for (auto &[language, code] : std::map<const char *, const char *>{{"Bulgarian", "BG"},
                                                                       {"Greek", "GR"},
                                                                       {"Serbo-Croatian", "RS"},
                                                                       {"Turkish", "TR"},
                                                                       {"ChineseSimplified", "US"}})
        EXPECT_EQ(OtherExtensions::ToCountryCode(language), code) << language;
}

TEST(Extensions, AuthorizesAsServersExpect) {
    std::map<std::string, std::string> headers;
    OtherExtensions::AddAuthorizationHeader(headers, "Aladdin", "open sesame");
    EXPECT_EQ(headers["Authorization"], "Basic QWxhZGRpbjpvcGVuIHNlc2FtZQ==");
}

TEST(Extensions, ShufflesFairly) {
    Engine::Random::Seed(7);
    std::map<std::string, int> orders;
    for (int i = 0; i < 6000; ++i) {
        std::string cards = "abc";
        OtherExtensions::Shuffle(cards);
        ++orders[cards];
    }
    EXPECT_EQ(orders.size(), 6);
    for (auto &[order, count] : orders) EXPECT_NEAR(count, 1000, 130) << order;
}

TEST(PercentageRandomizator, DrawsByWeight) {
    Engine::Random::Seed(7);
    const PercentageRandomizator<char> letters({{'a', 7}, {'b', 0}, {'c', 3}});
    std::map<char, int> drawn;
    for (int i = 0; i < 10000; ++i) ++drawn[letters.GetRandomElement()];
    EXPECT_NEAR(drawn['a'], 7000, 200);
    EXPECT_EQ(drawn.count('b'), 0);
    EXPECT_EQ(PercentageRandomizator<int>({{5, 0}}).GetRandomElement(), 0);
}

TEST(PercentageRandomizator, AChanceOf0NeverHappensAndOneOf100Always) {
    std::map<int, int> hits;
    for (int i = 0; i < 10000; ++i)
        for (int chance : {0, 1, 50, 100})
            hits[chance] += PercentageRandomizator<int>::RollProbability(chance);
    EXPECT_EQ(hits[0], 0);
    EXPECT_GT(hits[1], 0);
    EXPECT_NEAR(hits[50], 5000, 300);
    EXPECT_EQ(hits[100], 10000);
}
