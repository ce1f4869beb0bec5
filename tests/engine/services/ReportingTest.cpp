/*
 * Checks how errors, log lines and posted actions reach their listeners, and how files are written
 * and named. A report goes to the log, to a file in the data folder and to the listeners of
 * CrashReporter::Reports. What other threads log waits until MainThread::RunPosted. The listeners
 * and the log level outlive a single test, so each test takes back what it set.
 */
#include "engine/services/CrashReporter.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Log.h"
#include "engine/services/MainThread.h"
#include "engine/services/SafeFile.h"
#include "support/Support.h"

#include <thread>

namespace {

struct ReportingTest : testing::Test {
    TempFolder folder;
    // Everything a test hears, in the order in which it was heard.
    std::vector<std::string> told;

    ReportingTest() { DataFolder::Set(folder.Path()); }
};

TEST_F(ReportingTest, AReportReachesTheFileTheLogAndWhoeverListens) {
    Complaints::Expect("no such stage");
    auto token = CrashReporter::Reports().Add([&](CrashReport const& report) {
        told.push_back(report.Origin + "|" + report.Kind + "|" + report.Message);
        // Thrown after the entry is made, so the list shows both the report and what became of the
        // exception.
        throw std::logic_error("A listener fails too");
    });
    auto lines = Log::Lines().Add([&](Log::Line const& line) { told.push_back(line.Text); });
    // Lets only exceptions through: the plain error below is dropped, the report is not.
    Log::SetLowestLevel(Log::Level::Exception);

    Log::Error("dropped");
    CrashReporter::Report("Lobby.Start", std::out_of_range("no such stage"));
    CrashReporter::Reports().Remove(token);
    Log::Lines().Remove(lines);
    Log::SetLowestLevel(Log::Level::Info);

    // The log hears of a report before the listeners do. The listener's own exception is logged as
    // well, but not reported again, which would never end.
    EXPECT_THAT(told, testing::ElementsAre("Lobby.Start: std::out_of_range: no such stage",
                                           "Lobby.Start|std::out_of_range|no such stage",
                                           "event listener: std::logic_error: A listener fails too"));
    // What stands before the Z differs from run to run, so only the rest of the line is compared.
    EXPECT_THAT(SafeFile::Read(folder / "crash-reports.txt").value(),
                testing::HasSubstr("Z Lobby.Start: std::out_of_range: no such stage\n"));
}

TEST_F(ReportingTest, OtherThreadsAreHeardInTheNextFrame) {
    auto lines = Log::Lines().Add([&](Log::Line const& line) { told.push_back(line.Text); });
    // join() makes sure that the line has been logged before the list is found empty; otherwise
    // the check could pass just by being early.
    std::thread([] { Log::Info("from the database"); }).join();
    EXPECT_TRUE(told.empty());
    MainThread::RunPosted();
    Log::Lines().Remove(lines);
    EXPECT_THAT(told, testing::ElementsAre("from the database"));
}

TEST_F(ReportingTest, PostedActionsRunInOrderAndOnlyOnceAFrame) {
    Complaints::Expect("the others still run");
    MainThread::Post([&] {
        told.push_back("first");
        // Posted while the actions are running, so it waits for the next RunPosted. An action that
        // keeps posting itself thus cannot hold up a frame.
        MainThread::Post([&] { told.push_back("next frame"); });
        throw std::runtime_error("the others still run");
    });
    // Still runs although the action before it threw.
    MainThread::Post([&] { told.push_back("second"); });
    MainThread::RunPosted();
    EXPECT_THAT(told, testing::ElementsAre("first", "second"));
    MainThread::RunPosted();
    EXPECT_EQ(told.back(), "next frame");
}

TEST_F(ReportingTest, AFileIsReplacedAsAWholeOrNotAtAll) {
    auto const file = folder / "save";
    // A missing file is an ordinary case and gives nullopt; it does not throw.
    EXPECT_EQ(SafeFile::Read(file), std::nullopt);
    SafeFile::Write(file, std::string("old\0bytes", 9));
    EXPECT_EQ(SafeFile::Read(file), std::string("old\0bytes", 9));
    // The limit is inclusive: 9 bytes pass a limit of 9, but a limit of 8 throws and does not cut
    // the content.
    EXPECT_EQ(SafeFile::Read(file, 9)->size(), 9u);
    EXPECT_THROW(SafeFile::Read(file, 8), std::filesystem::filesystem_error);

    std::filesystem::create_directory(folder / "taken");
    // A folder in the place of the file cannot be replaced, and a missing parent folder is not
    // created.
    EXPECT_THROW(SafeFile::Write(folder / "taken", "text"), std::filesystem::filesystem_error);
    EXPECT_THROW(SafeFile::Write(folder / "missing/file", "text"), std::filesystem::filesystem_error);
    // Only "save" and "taken" may be left. A temporary file from one of the failed writes would
    // make it three.
    auto left = std::distance(std::filesystem::directory_iterator(folder.Path()), {});
    EXPECT_EQ(left, 2) << "something was left beside the files";
}

TEST_F(ReportingTest, NamesFromOutsideStayInTheDataFolder) {
    EXPECT_EQ(DataFolder::Place("rmd5"), folder / "rmd5");
    // Only a single plain name is accepted: nothing empty, no separators and no dots that lead to
    // the folder itself or out of it.
    for (std::string name : {"", ".", "..", "../x", "a/b", "/etc/passwd"})
        EXPECT_THROW(DataFolder::Place(name), std::invalid_argument) << name;
}

}
