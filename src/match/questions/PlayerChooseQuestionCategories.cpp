/*
 * Decides whether a new player may choose subjects, keeps the choice and notes when its matches
 * are over. The subjects are one text joined by commas, beside two integer flags, and the changes
 * here end in SetState, which writes the whole record once. Setup sets the flags, SaveCategories
 * stores the choice and closes the selector, and CheckKillSwitchState later trips the switch.
 */
#include "match/questions/PlayerChooseQuestionCategories.h"

#include "core/collections/ListExtensions.h"
#include "core/texts/StringExtensions.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "match/questions/records/FtueQuestions.h"

using Model::PlayerChooseQuestionCategories;

void PlayerChooseQuestionCategories::SetupChooseCategoriesStateForNewUser() {
    // Comes before Count, which decides below whether there is anything to choose from.
    FtueChooseCategoriesQuestionStore::Load();
    bool const mayChoose =
        ABTests::IsActive(ABTests::FTUE_CHOOSE_CATEGORIES_V2) && FtueChooseCategoriesQuestionStore::Count() > 0;
    // The flags start as opposites: a player who may not choose begins with the switch already
    // tripped.
    SetState(mayChoose ? 0 : 1, mayChoose ? 1 : 0);
}

bool PlayerChooseQuestionCategories::ShouldShowCategorySelector() const {
    return ABTests::IsActive(ABTests::FTUE_CHOOSE_CATEGORIES_V2) && shouldShowCategorySelector > 0;
}

void PlayerChooseQuestionCategories::SaveCategories(std::vector<Question::SubjectType> const& subjects) {
    // Assigned before SetState, so that the one write there covers the subjects too.
    categoryReferences = ListExtensions::Join(ListExtensions::Map(subjects, Question::SerializeSubjectType), ",");
    SetState(killSwitchActive, 0);
}

std::vector<Model::Question::SubjectType> PlayerChooseQuestionCategories::CategoryReferences() const {
    if (categoryReferences.empty()) return {};
    return ListExtensions::Map(StringExtensions::Split(categoryReferences, ','), Question::DeserializeSubjectType);
}

bool PlayerChooseQuestionCategories::CheckKillSwitchState() {
    if (KillSwitchActive()) return true;
    using Canned = FtueChooseCategoriesQuestionStore;
    auto const seen =
        std::ranges::count_if(Canned::GetQuestionsFromStore(Canned::AllValidQuestions()), &Question::Seen);
    // With a limit of 12, 11 seen questions leave the switch alone and the twelfth trips it.
    if (seen < SettingsStore::GetInt(Settings::FTUE_CHOOSE_CATEGORIES_KILL_SWITCH_LIMIT)) return false;
    SetKillSwitchState(1);
    return true;
}

void PlayerChooseQuestionCategories::Reset() {
    categoryReferences.clear();
    EnableChooseCategoriesForPlayer();
}

std::vector<std::string> PlayerChooseQuestionCategories::GetDebugInfo() const {
    auto const truth = [](bool holds) { return std::string(holds ? "True" : "False"); };
    return {"Kill Switch Active: " + truth(KillSwitchActive()),
            "Should Show Category Selector: " + truth(ShouldShowCategorySelector()),
            "Player Chosen Categories: " + categoryReferences};
}

void PlayerChooseQuestionCategories::SetState(int killSwitch, int selector) {
    killSwitchActive = killSwitch;
    shouldShowCategorySelector = selector;
    Write();
}
