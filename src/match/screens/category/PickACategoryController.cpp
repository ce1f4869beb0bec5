/*
 * Drives the subject choice: taps reach it as events from the view's buttons, it asks the feature
 * logic for rolls and charges, and it hands the view a fresh state to draw. Initialize has to run
 * first, since the flow reads the logic set there. While currentData holds a roll, taps count;
 * while it is empty, before the roll and after the start, they are ignored. The flow ends by
 * raising CategorySelectionComplete, at once if nothing is on offer, otherwise after the closing
 * animation.
 */
#include "match/screens/category/PickACategoryController.h"

#include "core/collections/ListExtensions.h"
#include "core/flow/keys/MatchKeys.h"
#include "data/settings/SettingsStore.h"
#include "match/MatchReports.h"
#include "match/questions/CategorySelection.h"
#include "match/screens/GameSceneTopBarConfigurer.h"
#include "rewards/screens/topbar/TopBar.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "ui/ScreenKit.h"

template <> struct Describe<PickACategoryController> {
    static constexpr std::string_view name = "PickACategoryController";
    static constexpr FieldList fields{
        Member<&PickACategoryController::view>,
    };
};
template struct Registered<PickACategoryController>;

static void TellOfLackingGems(Model::ItemAmount const& price, OutOfCurrencyContext context, std::string const& spend) {
    auto const message = TranslationStore::GetText("store.mini.ingame_out_of_currency_message.choose_categories");
    EventManager::Trigger(
        EventKeys::ShowOutOfCurrencyModal,
        OutOfCurrencyModalData::GetDataForCurrencyCost(price.ItemReference, context, spend, {}, message, {}, true));
}

void PickACategoryController::Initialize(PickACategoryFeatureLogic const& itsLogic, Game::IDecorator const& decorator,
                                         int totalQuestions) {
    logic = itsLogic;
    // Without a roll the three tap handlers return at once, so nothing left from an earlier run
    // can be bought.
    currentData.reset();
    totalNumQuestionsInMatch = totalQuestions;
    view->Initialize(decorator,
                     SettingsStore::GetBool(Model::Settings::PICK_CATEGORY_SHOW_NUM_QUESTIONS_FOR_CHOSEN_CATEGORY));
    Listen(EventKeys::PickACategorySubjectButtonTapped, [this](auto const& button) { OnSubjectButtonTapped(button); });
    Listen(EventKeys::PickACategoryRerollButtonTapped, [this] { OnRerollButtonTapped(); });
    Listen(EventKeys::PickACategoryStartMatchButtonTapped, [this] { OnStartMatchButtonTapped(); });
}

void PickACategoryController::Show(std::any const&) {
    view->Show();
    GameSceneTopBarConfigurer::ConfigureTopBarForViewState(GameSceneTopBarConfigurer::ViewState::PickACategory);
}

void PickACategoryController::BeginPickCategoryFlow() {
    TakeRoll(logic->RollInitialCategories());
    view->UpdateState({*currentData});
    if (!currentData->RolledCategories.empty() || currentData->RandomCategoryOptionEnabled) return;
    // Settings that leave nothing to choose must not keep the player from a match that is paid for.
    currentData.reset();
    EventManager::Trigger(EventKeys::CategorySelectionComplete, {});
}

// Logging comes first because the roll is moved away afterwards. The selection is dropped as the
// buttons are reused: the same button may carry another subject after a reroll.
void PickACategoryController::TakeRoll(PickACategoryFeatureLogic::PickACategoryData roll) {
    QuizoraLogger::MatchCategoryReceive(
        totalNumQuestionsInMatch, roll.NumRerollsSoFar, roll.NumQuestionsAffected,
        ListExtensions::Map(roll.RolledCategories, [](auto const& offer) { return offer.Subject; }),
        roll.RandomCategoryOptionEnabled);
    currentData = std::move(roll);
    currentlySelectedSubject = nullptr;
}

void PickACategoryController::OnSubjectButtonTapped(Ref<View::PickACategorySubjectButton> const& button) {
    if (!currentData) return;
    currentlySelectedSubject = button;
    view->UpdateState({*currentData, button});
}

void PickACategoryController::OnRerollButtonTapped() {
    if (!currentData) return;
    if (!logic->UserCanAffordToReroll(currentData->RerollCost))
        return TellOfLackingGems(*currentData->RerollCost, OutOfCurrencyContext::ReRollCategories,
                                 "category_reroll_spend");
    auto roll = logic->RerollCategoriesAndChargeUser(*currentData);
    // No roll came back, so the old offers and the selection stay as they are.
    if (!roll) return;
    TakeRoll(*std::move(roll));
    view->AnimateRerollAndUpdateState({*currentData});
}

void PickACategoryController::OnStartMatchButtonTapped() {
    if (!currentData || !currentlySelectedSubject) return;
    CategorySelection selection{.NumQuestionsAffected = currentData->NumQuestionsAffected};
    // The random choice has no offer: it skips both the check and the charge, and ChosenSubject
    // keeps its default.
    if (auto const& choice = currentlySelectedSubject->SubjectAndCost()) {
        if (!logic->UserCanAffordToChooseCategory(*choice))
            return TellOfLackingGems(*choice->Cost, OutOfCurrencyContext::PickACategory, "category_select_spend");
        // A failed charge leaves the roll and the selection in place, so the player can tap start
        // again.
        if (!logic->ChargeUserToChooseCategory(*choice)) return;
        selection.ChosenSubject = choice->Subject;
    }
    QuizoraLogger::MatchCategorySelect(totalNumQuestionsInMatch, currentData->NumRerollsSoFar,
                                       selection.NumQuestionsAffected, selection.ChosenSubject);
    // Emptied before the animation, so that another tap on start or reroll cannot charge again
    // while it plays.
    currentData.reset();
    TopBar::ToggleStoreButtons(false, false, false); // the ladder would close the shop
    // The selection is copied into the callback, which runs after this method has ended.
    view->AnimateCategoryChosen(*currentlySelectedSubject, [selection] {
        EventManager::Trigger(EventKeys::CategorySelectionComplete, selection);
    });
}
