#include "match/questions/PlayerChooseQuestionCategories.h"

#include "data/settings/ABTests.h"
#include "match/questions/records/FtueQuestions.h"

using Model::PlayerChooseQuestionCategories;

void PlayerChooseQuestionCategories::SetupChooseCategoriesStateForNewUser() {
    FtueChooseCategoriesQuestionStore::Load();
    bool const mayChoose =
        ABTests::IsActive(ABTests::FTUE_CHOOSE_CATEGORIES_V2) && FtueChooseCategoriesQuestionStore::Count() > 0;
    SetState(mayChoose ? 0 : 1, mayChoose ? 1 : 0);
}

bool PlayerChooseQuestionCategories::ShouldShowCategorySelector() const {
    return ABTests::IsActive(ABTests::FTUE_CHOOSE_CATEGORIES_V2) && shouldShowCategorySelector > 0;
}

void PlayerChooseQuestionCategories::SetState(int killSwitch, int selector) {
    killSwitchActive = killSwitch;
    shouldShowCategorySelector = selector;
    Write();
}
