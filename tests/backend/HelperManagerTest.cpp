#include "backend/HelperManager.h"
#include "backend/PictureUrls.h"
#include "foundation/Extensions.h"
#include "foundation/Localization.h"
#include "foundation/PercentageRandomizator.h"
#include "support/TestWorld.h"
#include <gmock/gmock.h>
using namespace Ordova;
using namespace OrdovaService;

TEST(HelperManager, EveryDrawFollowsTheSeed) {
    const auto draw = [] {
        Engine::Random::Seed(7);
        const PercentageRandomizator<char> letters({{'a', 1}, {'b', 1}});
        std::string drawn = "cdefgh";
        OtherExtensions::Shuffle(drawn);
        for (int i = 0; i < 20; ++i) {
            drawn += std::to_string(HelperManager::GetRandomInteger(0, 10)) + letters.GetRandomElement();
            drawn += letters.RollProbability(50) ? "+" : "-";
        }
        return drawn;
    };
    EXPECT_EQ(draw(), draw());
}

TEST(HelperManager, KnowsTheSystemsLanguages) {
    EXPECT_EQ(LanguageOfLocale("es_419"), LanguageSetting::Spanish);
    EXPECT_EQ(LanguageOfLocale("es_MX"), LanguageSetting::English);
    EXPECT_EQ(LanguageOfLocale("ko_KR"), LanguageSetting::Korean);
    EXPECT_EQ(LanguageOfSystem("de_AT.UTF-8"), LanguageSetting::German);
    EXPECT_EQ(LanguageOfSystem("ko"), LanguageSetting::Korean);
    EXPECT_EQ(LanguageOfSystem("C"), LanguageSetting::English);
    EXPECT_STREQ(HelperManager::GetCultureInfo(LanguageSetting::Italian), "it-IT");
    EXPECT_EQ(HelperManager::GetDeviceId(), HelperManager::GetDeviceId());
    EXPECT_EQ(HelperManager::GetDeviceId().size(), 32);
}

TEST(HelperManager, FindsPicturesForAmounts) {
    using namespace HelperManager;
    struct Case {
        int Amount;
        PriceType Currency;
        const char *Picture;
    };
    for (const Case &c : {Case{4999, PriceType::Chip, "Payment_Chip_Market_1"},
                          {5000, PriceType::Chip, "Payment_Chip_Market_3"},
                          {50000, PriceType::Chip, "Payment_Chip_Market_4"},
                          {1000, PriceType::Gold, "Payment_Gold_Market_5"},
                          {1, PriceType::Star, "Star"},
                          {1, PriceType(9), "Payment_Chip_Market_1"}}) // of another backend
        EXPECT_EQ(GetVirtualCurrencyImageName(c.Amount, c.Currency), c.Picture) << c.Amount;
    EXPECT_EQ(ConvertUrlToHttps("http://a/http://b"), "https://a/http://b");
    EXPECT_EQ(ConvertUrlToHttps("https://a"), "https://a");
    EXPECT_EQ(GetImageUrl("../b?c"), "images/shop/main/..%2Fb%3Fc.png");
}

TEST(HelperManager, DescribesRewards) { // without texts their keys show
    using namespace HelperManager;
    using namespace OrdovaService;
    const auto item = [](ItemClassType itemClass, ItemTypeData type) {
        ItemData data;
        data.ItemClass = itemClass;
        data.ImageName = "picture";
        data.Description = "name";
        data.ItemType = type;
        data.ItemRarity = ItemRarityType::Epic;
        return ItemDetailData{.ItemData = data};
    };
    constexpr int day = 24 * 60 * 60;
    using enum ItemClassType;
    using enum ShopItemType;
    struct Case {
        ItemDetailData Line;
        std::string Picture, Description, Duration, Rarity = "ID_Common";
    };
    for (const Case &c : {
             Case{{.ChipAmount = 500, .GoldAmount = 10}, "Payment_Gold_Market_1", "ID_AmountGold", ""},
             {{.XPAmount = 30}, "30exp", "30 ID_XP_Caps", ""},
             {{.TrophyItemData = TrophyItemData{.Name = "Cup"}}, "Cup", "ID_Cup", ""},
             {{}, "Error", "Error", ""},
             {item(CueStick, {Periodic, 0, 2 * day}), "picture", "name", "ID_AmountDays", "ID_Epic"},
             {item(CueStick, {Periodic, 0, day + 1}), "picture", "name", "ID_AmountDays", "ID_Epic"},
             {item(Chalk, {Charged, 40, 0}), "picture", "name", "40", "ID_Epic"},
             {item(Ticket, {Numerable, 3, 0}), "picture", "ID_AmountTickets", "ID_AmountTickets", "ID_Epic"},
             {item(Chest, {Numerable, 1, 0}), "picture", "name", "name", "ID_Epic"},
             {item(Chest, {Numerable, 3, 0}), "picture", "3 name", "3 name", "ID_Epic"},
             {item(Glove, {Permanent, 0, 0}), "picture", "name", "ID_Permanent", "ID_Epic"},
         }) {
        EXPECT_EQ(GetItemDetailImageName(c.Line), c.Picture);
        EXPECT_EQ(GetItemDescription(c.Line), c.Description);
        EXPECT_EQ(GetItemDurationText(c.Line), c.Duration) << c.Description;
        EXPECT_EQ(GetRarityName(c.Line), c.Rarity);
    }
}

TEST(HelperManager, SaysAmountsAsPeopleDo) {
    TestWorld world;
    auto &texts = world.Root().Child("texts").Add<Localization>();
    ItemData tickets;
    tickets.ItemClass = ItemClassType::Ticket;
    const auto ticketsOf = [&tickets](int count) {
        tickets.ItemType = {ShopItemType::Numerable, count, 0};
        return ItemDetailData{.ItemData = tickets};
    };
    struct Case {
        const char *Language;
        ItemDetailData Line;
        const char *Words;
    };
    for (const Case &c : {Case{"English", {.ChipAmount = 4800}, "4,800 chips"},
                          {"English", {.StarAmount = 1}, "1 star"},
                          {"English", ticketsOf(5), "5 tickets"},
                          {"French", {.GoldAmount = 1}, "1 pièce d’or"},
                          {"French", {.GoldAmount = 15}, "15 pièces d’or"},
                          {"Portuguese", {.GoldAmount = 1}, "1 moeda"},
                          {"Polish", {.StarAmount = 3}, "3 gwiazdki"},
                          {"Polish", {.ChipAmount = 500}, "500 żetonów"},
                          {"Polish", ticketsOf(22), "22 bilety"},
                          {"Romanian", {.StarAmount = 2}, "2 stele"},
                          {"Romanian", {.ChipAmount = 500}, "500 de jetoane"},
                          {"Korean", {.StarAmount = 1}, "별 1개"}}) {
        texts.SetCurrentLanguage(c.Language);
        EXPECT_EQ(HelperManager::GetItemDescription(c.Line), c.Words);
    }
    texts.SetCurrentLanguage("Romanian");
    for (const auto &[days, words] :
         {std::pair(1, "1 zi"), {19, "19 zile"}, {20, "20 de zile"}, {101, "101 zile"}})
        EXPECT_EQ(HelperManager::DaysText(days), words);
}

TEST(HelperManager, FindsMembersByName) {
    EXPECT_EQ(HelperManager::ParseEnum<LanguageSetting>("korean"), LanguageSetting::Korean);
    for (const char *name : {"", "Klingon", "Kor"})
        EXPECT_THROW(HelperManager::ParseEnum<LanguageSetting>(name), std::invalid_argument) << name;
}
