/*
 * Exercises what the game keeps on a device and tells about it: files on disk and in memory, the
 * lock on a folder, credentials, loosely typed JSON, and a few helpers for queues, timing and
 * device texts. Tests that touch the disk work in a TempFolder, and those that need the data
 * folder point DataFolder at it first. DataFolder, the profiler and the listeners for crash
 * reports are reached through static calls, so what one test leaves there can be met by the next.
 */
#include "core/collections/JSONHelper.h"
#include "core/collections/JsonPayload.h"
#include "core/collections/PriorityQueue.h"
#include "core/collections/SerializableDictionary.h"
#include "core/device/DeviceInformation.h"
#include "core/device/TarvSettings.h"
#include "core/diagnostics/ProfileHelper.h"
#include "core/files/FileEncryption.h"
#include "core/files/TarvCredential.h"
#include "core/files/TarvFile.h"
#include "core/time/DateTimeJson.h"
#include "engine/services/CrashReporter.h"
#include "engine/services/DataFolder.h"
#include "engine/services/FolderLock.h"
#include "support/Support.h"

#include <future>

#include <sys/syscall.h>
#include <unistd.h>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Tarv::Core;
using testing::ElementsAre;

TEST(Files, KeepTheirText) {
    TempFolder folder;
    std::string const file = folder / "notes.txt", copy = folder / "copy.txt";
    EXPECT_EQ(TarvFile::ReadAllText(file), std::nullopt);
    TarvFile::WriteAllText(file, "one\r\ntwo\rthree");
    // Only the pair of carriage return and line feed becomes a line feed; a lone carriage return
    // stays.
    EXPECT_EQ(TarvFile::ReadAllText(file), "one\ntwo\rthree");
    *TarvFile::Controller().OpenWrite(file) << "ONE";
    // The stream above writes from the front without cutting off the rest, so "ONE" replaces just
    // the first three characters.
    TarvFile::Copy(file, copy);
    EXPECT_THROW(TarvFile::Move(file, copy), std::filesystem::filesystem_error);
    TarvFile::Delete(file);
    // Deleting a file that is already gone is no error.
    TarvFile::Delete(file);
    EXPECT_EQ(TarvFile::ReadAllText(copy), "ONE\ntwo\rthree");
    EXPECT_THAT(TarvDirectory::Controller().GetFiles(folder.Path()), ElementsAre(copy));
    TarvFile::WriteAllBytes(copy, "\xEF\xBB\xBFmarked");
    // The three bytes of the UTF-8 mark at the front are not part of the text that is read.
    EXPECT_EQ(TarvFile::ReadAllText(copy), "marked");
}

TEST(Files, InMemoryFoldersAreGuessedFromPaths) {
    WebFileController files;
    WebDirectoryController folders;
    for (char const* path : {"/d/f1", "/e/f2", "/dd/f3"}) files.WriteAllBytes(path, path);
    // Both controllers work on the same files. Listing and deleting match a folder differently:
    // listing "/d" yields "/e/f2" too, while deleting "/d" also takes "/x/d/f3" and leaves
    // "/e/f2".
    EXPECT_THAT(folders.GetFiles("/d"), testing::UnorderedElementsAre("/d/f1", "/e/f2"));
    EXPECT_THROW(files.Move("/none", "/d/x"), InvalidOperation);
    files.Move("/dd/f3", "/x/d/f3");
    folders.DeleteDirectory("/d");
    EXPECT_FALSE(files.Exists("/x/d/f3"));
    EXPECT_TRUE(files.Exists("/e/f2"));
    EXPECT_EQ(files.GetCreationTime("/e/f2"), DateTime(1970, 1, 1));
    // A slash at the end closes the last folder's name, so the parent of "/a/b/" is "/a" and not
    // "/a/b".
    for (auto const& [path, parent] : {std::pair("/a/b/c.txt", "/a/b"), {"/a/b/", "/a"}, {"C:\\x\\y", "C:\\x"}})
        EXPECT_EQ(files.GetParent(path), parent);
}

TEST(Files, OnlyOneGameAtATimeGetsAFolder) {
    TempFolder const folder;
    std::optional<FolderLock> first(folder.Path());
    EXPECT_FALSE(first->HadVisitor());
    // The second lock is tried on another thread so that the holder can be asked for visitors in
    // the meantime.
    auto visitor = std::async(std::launch::async, [&] { EXPECT_THROW(FolderLock{folder.Path()}, AlreadyRunning); });
    int visits = 0;
    while (visitor.wait_for(std::chrono::milliseconds(10)) == std::future_status::timeout)
        visits += first->HadVisitor();
    // Asking once more catches a visit that came after the last poll. The sum must be 1 because a
    // visit is reported once and then forgotten.
    EXPECT_EQ(visits + first->HadVisitor(), 1) << "the player may have minimised it again at once";

    // Only the system's own user can become another one, for this thread alone.
    std::filesystem::permissions(folder.Path(), std::filesystem::perms::all);
    // The raw system call changes this thread only, whereas the C library's setresuid changes the
    // whole process. Without the rights to switch users the call fails and the attempt is skipped.
    std::thread([&] {
        if (syscall(SYS_setresuid, 1, 1, 1) == 0) EXPECT_THROW(FolderLock{folder.Path()}, AlreadyRunning);
    }).join();
    EXPECT_FALSE(first->HadVisitor()) << "another user brings the window back";

    // From here on a newcomer waits for the folder instead of being turned away with
    // AlreadyRunning.
    first->SendVisitorsToTheQueue();
    auto next = std::async(std::launch::async, [&] { FolderLock const second(folder.Path()); });
    EXPECT_EQ(next.wait_for(std::chrono::milliseconds(100)), std::future_status::timeout)
        << "a game that closes is waited for";
    // The holder must let go before next.get(), which would otherwise wait for a lock that this
    // very thread keeps. The second lock ends with its task, so the folder is free again for the
    // last check.
    first.reset();
    EXPECT_NO_THROW(next.get());
    EXPECT_NO_THROW(FolderLock{folder.Path()});
}

TEST(Files, EncryptedOnesComeBack) {
    Complaints::Expect("An encrypted text is damaged");
    // The cases cover no bytes, characters of several bytes, and a text that fills one block
    // exactly and so needs a further block for its padding.
    for (std::string const text : {"", "Élan 🎁", "exactly 16 bytes"})
        EXPECT_EQ(FileEncryption::AES::Decrypt(FileEncryption::AES::Encrypt(text)), text);
    // Even an empty text is padded to one block of 16 bytes, which takes 24 characters in Base64.
    EXPECT_EQ(FileEncryption::AES::Encrypt("").size(), 24u);
    // Four characters decode to three bytes, too few for a block. The result is an empty text, and
    // the complaint was announced at the top.
    EXPECT_EQ(FileEncryption::AES::Decrypt("AAAA"), "");

    TempFolder folder;
    FileEncryption::SaveEncrypted(folder / "secret", "text");
    EXPECT_EQ(FileEncryption::LoadEncrypted(folder / "secret"), "text");
    EXPECT_EQ(FileEncryption::LoadEncrypted(folder / "none"), std::nullopt);
}

TEST(Credential, IsReadByNobodyElse) {
    using Tarv::Framework::TarvCredential;
    TempFolder folder;
    DataFolder::Set(folder.Path());
    EXPECT_EQ(TarvCredential::Load().Token, std::nullopt);
    TarvCredential{{}, "ada", "t", "7"}.Save();
    // Only the owner may read and write the file.
    EXPECT_EQ(std::filesystem::status(TarvCredential::FilePath()).permissions(), std::filesystem::perms(0600));
    EXPECT_EQ(TarvFile::ReadAllText(TarvCredential::FilePath()),
              R"({"Provider":null,"Identifier":"ada","Token":"t","UserId":"7"})");
    EXPECT_EQ(TarvCredential::Load().Identifier, "ada");
    TarvCredential::Load().SaveToPreferences();
    EXPECT_EQ(TarvCredential::LoadFromPreferences()->Token, "t");

    TarvFile::WriteAllText(TarvCredential::FilePath(), R"({"Token":"t","UserId":7})");
    // An id stored as a number is read as text.
    EXPECT_EQ(TarvCredential::Load().UserId, "7");
    TarvFile::WriteAllText(TarvCredential::FilePath(), R"({"Token":"t","UserId":null})");
    // Without a user id the token is dropped as well, although the file has one.
    EXPECT_EQ(TarvCredential::Load().Token, std::nullopt);
}

TEST(LooseJson, IsReadWithFallbacks) {
    using namespace Tarv::Core::Extensions::DictionaryExtensions;
    Json const dict = JSONHelper::Parse(
        R"({"large":99999999999,"word":"x","twelve":"12","yes":" TRUE ","one":1,"two":2,"none":null,"list":[1]})");
    // A number too large for an int is held at the largest int.
    EXPECT_EQ(AsInt(dict, "large"), 2147483647);
    // The fallback stands in for null but not for an unreadable word, which counts as 0 here and
    // as no value in AsNullableInt.
    EXPECT_EQ(AsInt(dict, "word", 7), 0);
    EXPECT_EQ(AsInt(dict, "none", 7), 7);
    EXPECT_EQ(AsNullableInt(dict, "twelve"), 12);
    EXPECT_EQ(AsNullableInt(dict, "word", 7), std::nullopt);
    EXPECT_TRUE(AsBool(dict, "yes"));
    EXPECT_TRUE(AsBool(dict, "one"));
    // Numbers other than 1 and unknown words are false, even where the fallback is true.
    EXPECT_FALSE(AsBool(dict, "two", true));
    EXPECT_FALSE(AsBool(dict, "word", true));
    EXPECT_EQ(AsFloat(dict, "twelve"), 12);
    EXPECT_THROW(AsFloat(dict, "word"), InvalidFormat);
    // A value of the wrong type gives null, while a missing key gives an empty list.
    EXPECT_TRUE(AsList(dict, "word").IsNull());
    EXPECT_EQ(AsList(dict, "missing").Size(), 0u);
    EXPECT_TRUE(JSONHelper::Parse("{").IsNull());
    EXPECT_TRUE(JSONHelper::Parse("{broken").IsNull());
}

TEST(Json, DatesAreWrittenInUtc) {
    DateTime const date = DateTime::Utc(2023, 5, 1, 12, 34, 56, 789);
    EXPECT_EQ(ToJson(date.ToLocalTime()).AsText(), "2023-05-01T12:34:56.789Z");
    EXPECT_EQ(FromJson<DateTime>(ToJson(date)), date);
    // A date of unspecified kind is taken to be in UTC already, so its hours are not shifted.
    EXPECT_EQ(ToJson(date.WithKind(DateTimeKind::Unspecified)).AsText(), "2023-05-01T12:34:56.789Z");
}

TEST(Json, NeverStaysNeverInEveryTimeZone) {
    EXPECT_EQ(ToJson(DateTime()).AsText(), "0001-01-01T00:00:00.000Z");
    // The empty date shifted by a zone's offset still falls on the first day of year one, and is
    // read back as the empty date.
    EXPECT_EQ(FromJson<DateTime>(Json("0001-01-01T04:56:02.000Z")), DateTime());
}

TEST(PriorityQueue, TheSmallestComesFirst) {
    PriorityQueue<int> queue;
    for (int const item : {5, 1, 4}) queue.Enqueue(item);
    EXPECT_EQ(queue.Dequeue(), 1);
    EXPECT_EQ(queue.Dequeue(), 4);
    EXPECT_EQ(queue.Dequeue(), 5);
    EXPECT_THROW(queue.Dequeue(), OutOfRange);
    std::ostringstream out;
    EXPECT_TRUE(TestPriorityQueue(1000, out));
    EXPECT_EQ(out.str(), "\nAll tests passed\n");
}

TEST(SerializableDictionary, RefusesListsThatDoNotMatch) {
    SerializableDictionary<std::string, int> dictionary{{{"a", 1}, {"b", 2}}, {}, {}};
    // BeforeStoring spreads the entries over parallel lists and AfterLoading pairs them up again
    // by position, so losing one key leaves the lists unequal and must be refused.
    dictionary.BeforeStoring();
    EXPECT_THAT(dictionary.keys, ElementsAre("a", "b"));
    dictionary.AfterLoading();
    EXPECT_EQ(dictionary.Data.at("b"), 2);
    dictionary.keys.pop_back();
    EXPECT_THROW(dictionary.AfterLoading(), InvalidOperation);
}

TEST(ProfileHelper, MeasuresEachThingOnce) {
    ProfileHelper& profile = ProfileHelper::Instance();
    // A name must be ended before it can begin again, and begun before it can end.
    profile.BeginProfiling("load");
    EXPECT_THROW(profile.BeginProfiling("load"), InvalidOperation);
    EXPECT_GE(profile.EndProfiling("load").count(), 0);
    EXPECT_THROW(profile.EndProfiling("load"), InvalidOperation);
}

TEST(Device, DescribesItselfToServers) {
    TempFolder folder;
    DataFolder::Set(folder.Path());
    using namespace Com::Tarv::ServicesPlugin;
    NativeAndroid facts;
    facts.SystemVersion = "13";
    facts.SystemName = "Android";
    facts.LocaleIdentifier = "en_US";
    facts.LocaleTimeGMTOffsetString = "3600";
    facts.LocaleTimeZone = "Europe/Berlin";
    facts.Manufacturer = "Acme";
    facts.DeviceMachineType = "X1";
    facts.JailBroken = "false";
    std::string const agent = Com::Tarv::ServicesPlugin::Device(facts).UserAgent();
    // The comparison starts at the first blank, which leaves the front of the agent open. The
    // value after "Model" is the system version; the machine type comes last in the platform.
    EXPECT_EQ(agent.substr(agent.find(' ')), " (Model: 13; System: Android; Locale: en_US; TimeOffset: 3600 "
                                             "(Europe/Berlin); Platform: android/Acme/X1; Jailbroken: false)");

    using namespace std::string_view_literals;
    // Two bytes are skipped and the next four read as a signed number, lowest byte first: 0x39 and
    // 0x30 make 0x3039, which is 12345. The sv suffix keeps the zero bytes that would end a C
    // string.
    EXPECT_EQ(CalculateAnalyticsReference("..\x39\x30\0\0"sv), "12345");
    EXPECT_EQ(CalculateAnalyticsReference("..\x01\0\0\x80"sv), "-2147483647");
    EXPECT_EQ(CalculateAnalyticsReference(""), "0");

    Tarv::Legacy::TarvDevice device;
    device.Attributes = {{"a", "0"}, {"b", "(null)"}, {"c", ""}, {"d", "00"}, {"e", "false"}};
    // Values that are exactly "0", "(null)" or empty are left out; "00" and "false" stay.
    EXPECT_EQ(device.ToJson(), R"({"d":"00","e":"false"})");
    EXPECT_TRUE(TarvSettings::Instance().SupportsPlatformiOS);
}

TEST(JsonPayload, ReadsRecordsOrNothing) {
    Complaints::Expect("Serializing a float");
    EXPECT_EQ(JsonPayload::Parse<std::vector<int>>("[1,2]"), (std::vector{1, 2}));
    for (char const* text : {"", "[1", "{}", "[\"x\"]"})
        EXPECT_EQ(JsonPayload::Parse<std::vector<int>>(text), std::nullopt);

    std::vector<std::string> reported;
    auto const token =
        CrashReporter::Reports().Add([&](CrashReport const& report) { reported.push_back(report.Message); });
    JsonFloatExporterOverride::Register();
    // JSON has no form for these two values, so each is written as 1.0 and reported.
    EXPECT_EQ(ToJson(std::vector<float>{std::nanf(""), -HUGE_VALF}).Write(), "[1.0,1.0]");
    EXPECT_THAT(reported, ElementsAre("Serializing a float with a NAN value to json is not supported!",
                                      "Serializing a float with a value of Infinity to json is not supported!"));
    // The listener holds a reference to the local list, so it must go before the list does.
    CrashReporter::Reports().Remove(token);
}
