/*
 * Shows the view that asks for subjects and, once it is confirmed, hands the selected ones to a
 * callback and then to the analytics. Initialize has to come first, as it links the confirm button
 * to Confirm.
 */
#include "lobby/tutorial/screens/FTUEChooseCategoryController.h"

#include "lobby/tutorial/TutorialReports.h"
#include "lobby/tutorial/screens/FTUEChooseCategoryView.h"
#include "lobby/tutorial/screens/SubjectCategoryButton.h"
#include "match/screens/GameSceneTopBarConfigurer.h"
#include "ui/ScreenKit.h"

template <> struct Describe<FTUEChooseCategoryController> {
    static constexpr std::string_view name = "FTUEChooseCategoryController";
    static constexpr FieldList fields{Member<&FTUEChooseCategoryController::view>};
};
template struct Registered<FTUEChooseCategoryController>;

void FTUEChooseCategoryController::Initialize(std::function<void(Subjects const&)> onConfirm) {
    onCategoriesConfirm = std::move(onConfirm);
    // The lambda keeps a bare pointer to this controller, which therefore has to outlive the
    // button's action.
    view->Initialize([this] { Confirm(); });
}

void FTUEChooseCategoryController::Show(std::any const&) {
    view->Owner().SetActive(true);
    GameSceneTopBarConfigurer::ConfigureTopBarForViewState(GameSceneTopBarConfigurer::ViewState::FTUEChooseCategory);
    QuizoraLogger::FTUELogger::FTUEModalAppear(GetLoggingName(), 0);
}

void FTUEChooseCategoryController::Hide() { view->Owner().SetActive(false); }

FTUEChooseCategoryController::Subjects FTUEChooseCategoryController::SelectedCategories() const {
    Subjects selected;
    for (auto const& button : view->AllSubjectCategoryButtons())
        if (button->IsSelected()) selected.push_back(button->Subject());
    return selected;
}

void FTUEChooseCategoryController::Confirm() {
    // Taken once, before the callback, so the report names the same subjects even if the callback
    // changes the buttons.
    Subjects const selected = SelectedCategories();
    if (onCategoriesConfirm) onCategoriesConfirm(selected);
    QuizoraLogger::FTUELogger::FTUEChooseCategoriesContinue(selected);
}
