/*
 * Checks how player data is stored, on a real database without the rest of the game. The first
 * half works on records through PlayerData: writing, deleting, repairing, and the dirty and
 * deleted marks that decide what the server still has to hear. The second half covers the
 * collections built on top, which spread their entries over numbered slots in dictionary records.
 * Many cases read through a second object or straight from the table, because only that shows what
 * was really saved.
 */
#include "data/PlayerDataEvents.h"
#include "data/local/PagedCollections.h"
#include "data/local/Transaction.h"
#include "support/Support.h"
#include "tests/data/PlayerDevice.h"

namespace Database = Com::Tarv::Sqlite::Database;
using testing::ElementsAre;

namespace {

struct Pet : PlayerRecord<Pet> {
    using PlayerRecord::PlayerRecord;
    std::int64_t Age = 0;
    double Weight = 1.5;
    std::optional<std::string> Name;
};

// A second model, without any fields, for deleting a whole model beside the pets.
struct Toy : PlayerRecord<Toy> {
    using PlayerRecord::PlayerRecord;
};

}

// A specialization has to stand in a namespace around its template, so the unnamed namespace is
// closed here and opened again below.
template <> struct Describe<Pet> {
    static constexpr std::string_view model = "pet";
    // The order here is the order of the fields in the stored JSON.
    static constexpr FieldList fields{Field{"age", &Pet::Age}, Field{"weight", &Pet::Weight},
                                      Field{"name", &Pet::Name}};
};
template <> struct Describe<Toy> {
    static constexpr std::string_view model = "toy";
    static constexpr FieldList fields{};
};

namespace {

class PlayerDataTest : public testing::Test {
protected:
    static std::vector<std::string> Keys(std::vector<PlayerData::DatabaseRecord> const& rows) {
        std::vector<std::string> keys;
        for (auto const& row : rows) keys.push_back(row.Key());
        return keys;
    }
    static std::string JsonOf(std::string const& model, std::string const& reference) {
        // A missing record gives "none", so a comparison fails with a readable text instead of
        // reading an empty optional.
        return PlayerData::ReadAsDictionary(model, reference).value_or(Json("none")).Write();
    }
    // Goes past PlayerData, which takes parsed JSON, so that broken text can get into the table.
    static void StoreText(std::string const& model, std::string const& reference, std::string const& json) {
        Database::NonQuery("INSERT INTO player_data (model, reference, json) VALUES (@0, @1, @2);",
                           {model, reference, json});
    }

    PlayerDevice device;
};

TEST_F(PlayerDataTest, ARecordLivesDiesAndComesBack) {
    Pet cat("cat");
    // This is 2^53 + 1, the first whole number that a double can't hold: on a detour through one
    // it would come back as ...992.
    cat.Age = 9'007'199'254'740'993;
    cat.Name = "Mimi";
    cat.Write();
    device.Restart();

    auto const read = PlayerData::Read<Pet>("cat");
    ASSERT_TRUE(read);
    EXPECT_EQ(read->Reference, "cat");
    EXPECT_EQ(read->Age, 9'007'199'254'740'993);
    EXPECT_EQ(read->Name, "Mimi");
    EXPECT_EQ(JsonOf("pet", "cat"), R"({"age":9007199254740993,"weight":1.5,"name":"Mimi"})");

    read->Delete();
    EXPECT_FALSE(PlayerData::Read<Pet>("cat"));
    EXPECT_TRUE(PlayerData::ReadAllFromDB<Pet>().empty());
    // A deleted record still counts as a change the server must hear of, but it is not among the
    // records to upload.
    EXPECT_EQ(PlayerData::GetDirtyCount(), 1);
    EXPECT_TRUE(PlayerData::ReadAllDirty().empty());
    // Writing brings the deleted record back, and false stores it as clean, so nothing is left to
    // send.
    read->Write(false);
    EXPECT_TRUE(PlayerData::Read<Pet>("cat"));
    EXPECT_EQ(PlayerData::GetDirtyCount(), 0);
}

TEST_F(PlayerDataTest, OldFaultsInStoredNumbersAreRepairedAndUnreadableRowsSkipped) {
    Complaints::Expect("pet:torn");
    StoreText("pet", "old", R"({"age":3,"weight":NaN.0})");
    StoreText("pet", "older", R"({"weight":-Infinity.0})");
    StoreText("pet", "torn", R"({"age":3,"wei)");
    std::vector<std::pair<std::string, bool>> reports;
    PlayerDataEvents::FailedPlayerDataDeserialization = [&](auto& reference, auto&, bool gotFixed) {
        reports.emplace_back(reference, gotFixed);
    };
    auto const pets = PlayerData::ReadAllFromDB<Pet>();
    // The handler is global and refers to the local reports, so it must not outlive this test.
    PlayerDataEvents::FailedPlayerDataDeserialization = [](auto&&...) {};
    ASSERT_EQ(pets.size(), 2u);
    // NaN becomes 1 and -Infinity becomes -1. The torn row has no end that could be repaired and
    // is left out.
    EXPECT_EQ(pets[0]->Weight, 1.0);
    EXPECT_EQ(pets[1]->Weight, -1.0);
    EXPECT_THAT(reports, ElementsAre(std::pair("old", true), std::pair("older", true), std::pair("torn", false)));
}

TEST_F(PlayerDataTest, TheServersCopyReplacesEverything) {
    Pet("cat").Write();
    Pet("dog").Write();
    PlayerData::WriteEntries(
        {Json::Parse(R"({"reference":"pet:dog","age":4})"), Json::Parse(R"({"age":5,"reference":"pet:fish:red"})")});
    EXPECT_EQ(JsonOf("pet", "dog"), R"({"age":4})");
    // Only the first colon separates model and reference, so "pet:fish:red" is the pet "fish:red".
    // The reference itself doesn't stay in the JSON.
    EXPECT_EQ(JsonOf("pet", "fish:red"), R"({"age":5})");
    EXPECT_FALSE(PlayerData::Read<Pet>("cat"));
    // The cat was missing from the server's copy and is marked as deleted.
    EXPECT_THAT(PlayerData::ReadAllDeleted(), ElementsAre("pet:cat"));

    // The second entry has no reference. The first one, good by itself, must not stay behind:
    // there are still just the dog and the fish.
    EXPECT_ANY_THROW(
        PlayerData::WriteEntries({Json::Parse(R"({"reference":"pet:new"})"), Json::Parse(R"({"age":1})")}));
    EXPECT_EQ(PlayerData::ReadAllFromDB<Pet>().size(), 2u);
}

TEST_F(PlayerDataTest, WhatChangesDuringAnUploadStaysDirty) {
    Pet cat("cat"), dog("dog");
    cat.Write();
    dog.Write();
    auto const sent = PlayerData::ReadAllDirty();
    dog.Age = 2;
    dog.Write();
    Pet("late").Write();
    // Only what is unchanged since it was read becomes clean. The dog was written again after that
    // and "late" was not in the list, which leaves the cat.
    PlayerData::SetClean(sent);
    EXPECT_THAT(Keys(PlayerData::ReadAllDirty()), testing::UnorderedElementsAre("pet:dog", "pet:late"));
}

TEST_F(PlayerDataTest, DeletedRowsLeaveOnceTheServerKnows) {
    // "b" and "b:c" show that a colon in a reference doesn't mix up two rows.
    for (auto const* name : {"a", "b", "b:c", "d", "e"}) {
        Pet(name).Write();
        Pet(name).Delete();
    }
    Toy("ball").Write();
    PlayerData::DeleteAll<Toy>();
    // Five pets and one toy.
    EXPECT_EQ(PlayerData::GetDeletedCount(), 6);
    EXPECT_EQ(PlayerData::ReadDeleted(2).size(), 2u);
    // A limit of 0 still gives one row.
    EXPECT_EQ(PlayerData::ReadDeleted(0).size(), 1u);

    auto const confirmed = PlayerData::ReadAllDeleted();
    // The pet comes back between reading the list and confirming it, so its row must survive
    // although the list names it.
    Pet("d").Write();
    PlayerData::DeleteLocal(confirmed);
    EXPECT_TRUE(PlayerData::ReadAllDeleted().empty());
    EXPECT_EQ(Database::CountQuery("SELECT COUNT(*) FROM player_data;"), 1);
    EXPECT_TRUE(PlayerData::Read<Pet>("d"));
}

TEST_F(PlayerDataTest, ADictionaryIsOneRecordAndKeepsItsOrder) {
    auto scores = PlayerDataDictionary<int>::ReadOrCreate("highscores");
    for (auto const* stage : {"rome", "oslo", "cairo"}) scores->Set(stage, 7);
    scores->Set("oslo", 9);
    // Set changes only the object in memory; another reader sees nothing before Write.
    EXPECT_EQ(PlayerDataDictionary<int>::ReadOrCreate("highscores")->Count(), 0);
    scores->Write();
    // Setting "oslo" again keeps its second place.
    EXPECT_EQ(JsonOf("unlocked_features", "highscores"), R"({"rome":7,"oslo":9,"cairo":7})");
    auto const read = PlayerDataDictionary<int>::ReadOrCreate("highscores");
    EXPECT_EQ(read->Get("oslo"), 9);
    EXPECT_THROW(read->Get("paris"), KeyNotFound);
    EXPECT_EQ(ToJson(*read).Write(), R"({"rome":7,"oslo":9,"cairo":7})");
}

TEST_F(PlayerDataTest, AListGrowsPageByPageAndReusesFreedSlots) {
    PlayerDataStringCollection list("list");
    EXPECT_FALSE(list.Add(""));
    for (int i = 0; i < 51; ++i) EXPECT_TRUE(list.Add(std::to_string(i)));
    // A page has 50 slots: "0" to "49" fill the record "list", and the 51st text opens "list#2".
    EXPECT_EQ(JsonOf("unlocked_features", "list#2"), R"({"0":"50"})");
    EXPECT_TRUE(list.Add("7"));
    // The list may hold a text twice, and Remove takes out just one of them, here the one in slot
    // 7 of the first page.
    EXPECT_TRUE(list.Remove("7"));
    EXPECT_TRUE(list.Contains("7"));
    EXPECT_TRUE(list.Add("again"));
    EXPECT_EQ(*PlayerDataDictionary<std::string>::ReadOrCreate("list")->TryGetValue("7"), "again");
    // 51 texts, one more "7", one removed and "again" make 52.
    EXPECT_EQ(PlayerDataStringCollection("list").Count(), 52);
    list.Clear();
    EXPECT_EQ(PlayerDataStringCollection("list").Count(), 0);

    PlayerDataStringCollection onePage("one", 1);
    for (int i = 0; i < 50; ++i) onePage.Add("x");
    // With one page allowed the 51st text is refused, until a removal frees a slot.
    EXPECT_FALSE(onePage.Add("y"));
    onePage.Remove("x");
    EXPECT_TRUE(onePage.Add("y"));
}

// The server refuses texts that are too long, so a page can come back with holes.
TEST_F(PlayerDataTest, AHoleInAPageIsFilledAndNothingOverwritten) {
    PlayerData::WriteEntry("unlocked_features", "list", Json::Parse(R"({"0":"a","2":"c"})"), false);
    PlayerDataStringCollection list("list");
    // Two entries don't mean that slot 2 is free: the number has to be looked for, or "c" would be
    // lost. So "b" goes to 1 and "d" to 3.
    list.Add("b");
    list.Add("d");
    EXPECT_EQ(JsonOf("unlocked_features", "list"), R"({"0":"a","2":"c","1":"b","3":"d"})");
}

TEST_F(PlayerDataTest, ADictionaryOfAnySizeKeepsKeysAndValuesInPairs) {
    PlayerDataVariableKeyDictionary offers("offers", 2);
    EXPECT_FALSE(offers.Add("", "x"));
    // Two pages of 50 pairs are exactly full now.
    for (int i = 0; i < 100; ++i) EXPECT_TRUE(offers.Add("offer " + std::to_string(i), "seen"));
    EXPECT_FALSE(offers.Add("one too many", "x"));
    // A key that is there already only changes its value and needs no free slot.
    EXPECT_TRUE(offers.Add("offer 60", "bought"));
    EXPECT_TRUE(offers.Remove("offer 0"));
    EXPECT_FALSE(offers.Remove("offer 0"));
    EXPECT_TRUE(offers.Add("new", "y"));
    // The slots were all taken but the one of "offer 0", so the new key sits there, in slot 1 of
    // the record with the keys.
    EXPECT_EQ(*PlayerDataDictionary<std::string>::ReadOrCreate("offers_keys")->TryGetValue("1"), "new");

    PlayerDataVariableKeyDictionary const read("offers", 2);
    EXPECT_EQ(read.Count(), 100);
    EXPECT_EQ(read.GetValue("offer 60"), "bought");
    EXPECT_EQ(read.GetValue("new"), "y");
    EXPECT_EQ(read.GetValue("offer 0", "gone"), "gone");
    offers.Clear();
    EXPECT_EQ(PlayerDataVariableKeyDictionary("offers").Count(), 0);
}

TEST_F(PlayerDataTest, TheRingForgetsTheOldestKey) {
    PlayerDataRollingKVPCollection sources("sources");
    for (int i = 1; i <= 49; ++i) sources.Add("k" + std::to_string(i), "v");
    // Adding a known key changes neither its value nor its age, so "k1" is still the next to go.
    sources.Add("k1", "ignored");
    EXPECT_EQ(sources.GetValue("k1"), "v");
    sources.Add("k50", "v");
    EXPECT_FALSE(sources.ContainsKey("k1"));
    // The ring holds 49 keys. "k50" pushed out "k1", and the returning "k1" now pushes out "k2".
    sources.Add("k1", "back");
    PlayerDataRollingKVPCollection const read("sources");
    EXPECT_EQ(read.Count(), 49);
    EXPECT_EQ(read.GetValue("k1"), "back");
    EXPECT_FALSE(read.ContainsKey("k2"));
    EXPECT_TRUE(read.ContainsKey("k3"));
}

}
