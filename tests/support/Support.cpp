#include "support/Support.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/frame/RunState.h"

namespace fs = std::filesystem;

namespace {

// Whatever a test does with the game: a crash report or a missing text that it did not expect fails it. The next
// test begins without what this one left behind.
struct Strictness : testing::EmptyTestEventListener {
    Complaints complaints;

    void OnTestEnd(testing::TestInfo const&) override {
        for (auto const& complaint : complaints.Take()) ADD_FAILURE() << "Not expected: " << complaint;
        Complaints::ExpectNothing();
        RunStates::DropAll();
    }
};
[[maybe_unused]] bool const watched = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new Strictness);
    return true;
}();
}

TempFolder::TempFolder() {
    std::string pattern = (fs::temp_directory_path() / "quizora-XXXXXX").string();
    if (!mkdtemp(pattern.data())) throw std::runtime_error("No temporary folder can be made at " + pattern);
    path = pattern;
}

TempFolder::~TempFolder() {
    std::error_code ignored;
    fs::remove_all(path, ignored);
}
