#include "support/Support.h"

#include "services/language/records/Translation.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

// Whatever a test does with the game: a text that the game asked for and does not have fails it.
struct MissingTexts : testing::EmptyTestEventListener {
    void OnTestEnd(testing::TestInfo const&) override {
        for (auto const& key : TranslationStore::MissingKeys()) ADD_FAILURE() << "There is no text \"" << key << '"';
        TranslationStore::ForgetMissingKeys();
    }
};
[[maybe_unused]] bool const watched = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new MissingTexts);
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
