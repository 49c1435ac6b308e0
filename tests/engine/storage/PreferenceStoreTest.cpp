#include "engine/storage/PreferenceStore.h"
#include "engine/core/Log.h"
#include "engine/storage/Files.h"
#include <gtest/gtest.h>
#include <unistd.h>
using namespace Engine;

namespace {
struct PreferenceStoreTest : testing::Test {
    const std::filesystem::path Folder =
        std::filesystem::temp_directory_path() / ("preferences" + std::to_string(getpid()));
    const std::filesystem::path File = Folder / "preferences.json";
    int Warnings = 0;
    LogSink Before = SetLogSink([this](LogKind, std::string_view) { ++Warnings; });

    PreferenceStoreTest() { std::filesystem::create_directories(Folder); }
    ~PreferenceStoreTest() override {
        SetLogSink(Before);
        std::filesystem::permissions(Folder, std::filesystem::perms::owner_all);
        std::filesystem::remove_all(Folder);
    }
};
} // namespace

TEST_F(PreferenceStoreTest, KeepsValuesWithTheirTypes) {
    const std::string text = "Jos\u00e9 \"\\\n \xf0\x9f\x8e\xb1";
    {
        PreferenceStore store(File);
        store.SetText("name", text);
        store.SetInt("big", int64_t(1) << 60);
        store.SetFloat("whole", 2);
        store.SetFloat("part", 0.1);
        store.SetBool("on", true);
        store.SetInt("gone", 1);
        store.Delete("gone");
    }
    const PreferenceStore store(File);
    EXPECT_EQ(store.Text("name"), text);
    EXPECT_EQ(store.Int("big"), int64_t(1) << 60);
    EXPECT_EQ(store.Float("whole"), 2);
    EXPECT_EQ(store.Float("part"), 0.1);
    EXPECT_TRUE(store.Bool("on"));
    EXPECT_FALSE(store.Has("gone"));
    EXPECT_EQ(store.Text("big", "another type"), "another type");
    EXPECT_EQ(store.Int("missing", 7), 7);
    EXPECT_EQ(Warnings, 0);
}

TEST_F(PreferenceStoreTest, SetsADamagedFileAside) {
    for (const char *damage : {"", "{\"name\": \"Jo", "[1, 2]", "\xff\xfe"}) {
        WriteFile(File, damage);
        PreferenceStore store(File);
        EXPECT_FALSE(store.Has("name"));
        EXPECT_EQ(ReadFile(File.string() + ".damaged"), damage);
        store.SetText("name", "new");
        store.Save();
        EXPECT_TRUE(store.Flush());
        EXPECT_EQ(PreferenceStore(File).Text("name"), "new");
    }
    EXPECT_EQ(Warnings, 4);
}

TEST_F(PreferenceStoreTest, WhatAKillLeftUnfinishedIsCleanedUp) {
    const char *const stay[] = {"preferences.json", "guest.new", "letter.newer", "picture.new1x"};
    const char *const go[] = {"preferences.json.new4711", "guest.new12"};
    for (const char *name : stay) WriteFile(Folder / name, "");
    for (const char *name : go) WriteFile(Folder / name, "");
    RemoveUnfinishedFiles(Folder);
    for (const char *name : stay) EXPECT_TRUE(std::filesystem::exists(Folder / name)) << name;
    for (const char *name : go) EXPECT_FALSE(std::filesystem::exists(Folder / name)) << name;
}

TEST_F(PreferenceStoreTest, AFailedSaveSaysSoAndKeepsTheOldFile) {
    PreferenceStore store(File);
    store.SetInt("level", 1);
    store.Save();
    ASSERT_TRUE(store.Flush());
    std::filesystem::rename(Folder, Folder.string() + "-away");
    store.SetInt("level", 2);
    store.Save();
    EXPECT_FALSE(store.Flush());
    EXPECT_EQ(Warnings, 1);
    std::filesystem::rename(Folder.string() + "-away", Folder);
    EXPECT_EQ(PreferenceStore(File).Int("level"), 1);
    store.Save(); // still to be done
    EXPECT_TRUE(store.Flush());
    EXPECT_EQ(PreferenceStore(File).Int("level"), 2);
}
