/*
 * Decides whether a player may pick a category before a campaign match, rolls the categories on
 * offer and charges for a choice or a new roll. The factory reads tests and settings once into the
 * options, so a logic object keeps the values it was built with. Each roll returns a data record
 * with its prices and the number of rerolls so far, and that record must be handed back for the
 * next reroll, because the next price and the exclusions come from it. An empty price means free
 * throughout.
 */
#include "match/questions/PickACategoryFeatureLogic.h"

#include "app/Quizora.h"
#include "core/chance/DataStructureTools.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "lobby/stages/records/Stage.h"
#include "match/questions/records/FtueQuestions.h"
#include "player/User.h"

namespace {

std::vector<Model::Question::SubjectType> AllSubjects() {
    std::vector<Model::Question::SubjectType> subjects;
    for (auto const& [subject, name] : Names<Model::Question::SubjectType>::entries)
        if (subject != Model::Question::SubjectType::None) subjects.push_back(subject);
    return subjects;
}

PickACategoryFeatureLogic::Price GemsOrFree(int gems) {
    // Zero or a negative setting becomes the empty price, which CanPay and Pay accept without
    // touching the user's gems.
    if (gems < 1) return std::nullopt;
    return Model::ItemAmount{ItemStore::HARD_CURRENCY, gems};
}

bool CanPay(PickACategoryFeatureLogic::Price const& price) { return !price || Quizora::User->CanAfford(*price); }

bool Pay(PickACategoryFeatureLogic::Price const& price, TransactionData const& spend) {
    return !price || Quizora::User->Consume(*price, spend);
}

}

bool PickACategoryFeatureLogic::EligibleForPickACategory() const {
    // Players whose first questions are already chosen in another way are left out, or the two
    // features would both decide the same questions.
    bool const getsChosenQuestions =
        options.PlayerEligibleForCannedQuestionsFeature || options.PlayerEligibleForFTUEChooseCategoriesFeature;
    return options.FeatureEnabled && !getsChosenQuestions && Quizora::User->Level >= options.UnlockLevel &&
           stage->IsCampaignStage && stage->PickCategoryEnabled;
}

auto PickACategoryFeatureLogic::RollInitialCategories() const -> PickACategoryData {
    return Roll(GetRerolledCategoriesWithMinNumberOfNewCategories({}, options.NumCategories, 0),
                options.RerollEnabled ? options.RerollBaseCost : std::nullopt, 0);
}

// Looks at the price alone; whether rerolls are switched on is tested when the user is charged.
bool PickACategoryFeatureLogic::UserCanAffordToReroll(Price const& rerollCost) const { return CanPay(rerollCost); }

auto PickACategoryFeatureLogic::RerollCategoriesAndChargeUser(PickACategoryData const& previous) const
    -> std::optional<PickACategoryData> {
    int const rerolls = previous.NumRerollsSoFar + 1;
    TransactionData spend("category_reroll_spend", "pick_a_category");
    spend.Data.SetMatchId(std::nullopt).SetAmount(options.NumQuestions).SetRank(rerolls);
    // The switch is tested before paying, so a disabled reroll never costs anything. Payment comes
    // before the new roll, and on a refusal the caller's previous record still stands.
    if (!previous.RerollEnabled || !Pay(previous.RerollCost, spend)) return std::nullopt;

    auto const offered =
        ListExtensions::Map(previous.RolledCategories, [](auto const& entry) { return entry.Subject; });
    // The next price grows from the one just paid, not from the base setting: a base of 10 and an
    // increase of 5 give 10, 15, 20. A free reroll counts as 0, so the one after it costs 5.
    int const paid = previous.RerollCost ? previous.RerollCost->Amount : 0;
    return Roll(GetRerolledCategoriesWithMinNumberOfNewCategories(offered, options.NumCategories,
                                                                  options.RerollMinNumberOfNewCategories),
                GemsOrFree(paid + options.RerollHardCurrencyCostIncreasePerUse), rerolls);
}

auto PickACategoryFeatureLogic::GetRerolledCategoriesWithMinNumberOfNewCategories(std::vector<Subject> const& previous,
                                                                                  int numToPick, int numGuaranteedNew)
    -> std::vector<Subject> {
    auto const all = AllSubjects();
    int const spare = static_cast<int>(all.size()) - numToPick;
    // Excluding some old subjects is what guarantees new ones. Of 8 subjects with 3 to pick, 3
    // shown before and 2 guaranteed, min(3, 2, 5) = 2 old ones are barred; at most one can return,
    // so at least two are new. The spare count keeps enough to choose from: with only 4 subjects
    // just 1 is barred. The lower bound of 0 covers asking for more subjects than exist.
    int const leaving = std::max(std::min({static_cast<int>(previous.size()), numGuaranteedNew, spare}), 0);
    return DataStructureTools::ChooseMultipleElementsFromListWhileExcluding(ListExtensions::Pick(previous, leaving),
                                                                            all, numToPick);
}

bool PickACategoryFeatureLogic::UserCanAffordToChooseCategory(SubjectAndCost const& choice) const {
    return CanPay(choice.Cost);
}

bool PickACategoryFeatureLogic::ChargeUserToChooseCategory(SubjectAndCost const& choice) const {
    TransactionData spend("category_select_spend", std::string(NameOf(choice.Subject)));
    spend.Data.SetMatchId(std::nullopt).SetAmount(options.NumQuestions);
    // False means that the user couldn't pay and the choice must not take effect. A free choice
    // returns true and records no transaction.
    return Pay(choice.Cost, spend);
}

auto PickACategoryFeatureLogic::Roll(std::vector<Subject> const& subjects, Price rerollCost, int rerolls) const
    -> PickACategoryData {
    // Every subject costs the same; the price is stored with each so that the later check and
    // charge need only the entry itself.
    auto const priced = [&](Subject subject) { return SubjectAndCost{subject, options.CostToPickCategory}; };
    return {.RolledCategories = ListExtensions::Map(subjects, priced),
            .RandomCategoryOptionEnabled = options.RandomCategoryEnabled,
            .RerollEnabled = options.RerollEnabled,
            .RerollCost = std::move(rerollCost),
            .NumQuestionsAffected = options.NumQuestions,
            .NumRerollsSoFar = rerolls};
}

PickACategoryFeatureLogic
PickACategoryFeatureLogicFactory::ConstructForCampaignMode(std::shared_ptr<Model::Stage const> stage) {
    using Model::Settings;
    auto const number = SettingsStore::GetInt;
    // Designated initializers must follow the order in which the options declare their fields, so
    // a new option has to go in at its matching place. Both gem prices pass through GemsOrFree,
    // while the increase stays a plain number, as it is added to an amount.
    return {
        std::move(stage),
        {.FeatureEnabled = ABTests::IsActive(ABTests::CATEGORY_SELECTOR),
         .PlayerEligibleForFTUEChooseCategoriesFeature = FtueChooseCategoriesQuestionStore::EligibleForFtueQuestions(),
         .PlayerEligibleForCannedQuestionsFeature = FtueQuestionStore::PlayerIsWithinStarterQuestionRange(),
         .UnlockLevel = number(Settings::PICK_CATEGORY_UNLOCK_LEVEL),
         .NumQuestions = number(Settings::PICK_CATEGORY_NUM_QUESTIONS),
         .NumCategories = number(Settings::PICK_CATEGORY_NUM_CATEGORIES),
         .CostToPickCategory = GemsOrFree(number(Settings::PICK_CATEGORY_HC_COST)),
         .RandomCategoryEnabled = SettingsStore::GetBool(Settings::PICK_CATEGORY_RANDOM_CATEGORY_ENABLED),
         .RerollEnabled = SettingsStore::GetBool(Settings::PICK_CATEGORY_REROLL_ENABLED),
         .RerollBaseCost = GemsOrFree(number(Settings::PICK_CATEGORY_REROLL_BASE_COST_HC)),
         .RerollHardCurrencyCostIncreasePerUse = number(Settings::PICK_CATEGORY_REROLL_COST_INCREASE_PER_USE),
         .RerollMinNumberOfNewCategories = number(Settings::PICK_CATEGORY_REROLL_MIN_NUM_NEW_CATEGORIES)}};
}
