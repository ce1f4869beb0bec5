/*
 * Writes preferences, reads them back from the disk and checks what a damaged file leads to.
 * Preferences keeps its values in memory: Save writes them to preferences.json in the data folder,
 * and Reload replaces them with what is there. Reload therefore plays the part of the next start.
 */
#include "engine/services/Preferences.h"

#include "engine/services/DataFolder.h"
#include "engine/services/SafeFile.h"
#include "support/Support.h"

namespace {

struct PreferencesTest : testing::Test {
    TempFolder folder;
    // Set before each test, so that every test begins in a folder of its own.
    PreferencesTest() { DataFolder::Set(folder.Path()); }
};

TEST_F(PreferencesTest, WhatWasSavedIsThereInTheNextGame) {
    Preferences::SetText("lang_key", "de");
    // 0.1 has no exact binary form, so the file must hold enough digits to give back the very same
    // float.
    Preferences::SetFloat("volume", 0.1f);
    Preferences::SetText("installed", "yes");
    // A key has one value of one kind: the number replaces the text, and GetText below finds only
    // its default.
    Preferences::SetInt("installed", -1);
    Preferences::SetInt("gone", 1);
    Preferences::Delete("gone");
    Preferences::Save();
    // Set after Save, so Reload has to forget it.
    Preferences::SetInt("unsaved", 1);
    Preferences::Reload();

    EXPECT_EQ(Preferences::GetText("lang_key"), "de");
    EXPECT_EQ(Preferences::GetFloat("volume"), 0.1f);
    EXPECT_EQ(Preferences::GetInt("installed"), -1);
    EXPECT_EQ(Preferences::GetText("installed", "other kind"), "other kind");
    EXPECT_EQ(Preferences::GetInt("gone", 7), 7);
    EXPECT_FALSE(Preferences::Has("gone") || Preferences::Has("unsaved"));

    Preferences::DeleteAll();
    Preferences::Save();
    Preferences::Reload();
    EXPECT_FALSE(Preferences::Has("lang_key"));
}

TEST_F(PreferencesTest, ADamagedFileIsKeptAside) {
    Complaints::Expect("Preferences: ");
    // JSON that breaks off, valid JSON that is no object, and an empty file all count as damaged.
    for (std::string damage : {"{\"lang_key\": \"d", "[]", ""}) {
        SafeFile::Write(folder / "preferences.json", damage);
        Preferences::Reload();
        EXPECT_FALSE(Preferences::Has("lang_key"));
        Preferences::SetInt("again", 1);
        Preferences::Save();
        // Compared after Save, so the new file has not taken the old content with it. From the
        // second pass on, an older damaged copy is already there and has to be replaced.
        EXPECT_EQ(SafeFile::Read(folder / "preferences.json.damaged"), damage);
    }
}

}
