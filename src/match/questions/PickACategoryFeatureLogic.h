// Before a match an experienced player may choose the subject of its first questions: which subjects are offered, and
// what choosing one and drawing others cost.
#pragma once
#include "match/questions/records/Question.h"
#include "rewards/records/ItemAmount.h"

namespace Model {
struct Stage;
}

// Keeps no trace of a roll: its methods change no member, and what was rolled goes out as
// PickACategoryData. The caller holds that value and hands it back for the next reroll, so the
// count of rerolls lives there and nowhere in this object.
class PickACategoryFeatureLogic {
public:
    using Subject = Model::Question::SubjectType;
    using Price = std::optional<Model::ItemAmount>; // none: free

    struct Options {
        bool FeatureEnabled = false;
        bool PlayerEligibleForFTUEChooseCategoriesFeature = false;
        bool PlayerEligibleForCannedQuestionsFeature = false;
        int UnlockLevel = 0;
        int NumQuestions = 0;
        int NumCategories = 0;
        Price CostToPickCategory;
        bool RandomCategoryEnabled = false;
        bool RerollEnabled = false;
        Price RerollBaseCost;
        int RerollHardCurrencyCostIncreasePerUse = 0;
        int RerollMinNumberOfNewCategories = 0;
    };
    struct SubjectAndCost {
        Model::Question::SubjectType Subject = Model::Question::SubjectType::None;
        Price Cost;

        // Only a missing price is free. A price that is present counts as one even when its amount
        // is zero.
        bool IsFree() const { return !Cost; }
    };
    // One roll.
    struct PickACategoryData {
        std::vector<SubjectAndCost> RolledCategories;
        bool RandomCategoryOptionEnabled = false;
        bool RerollEnabled = false;
        Price RerollCost;
        int NumQuestionsAffected = 0;
        int NumRerollsSoFar = 0;
    };

    // Both arguments are taken by value and moved in. The object shares ownership of the stage,
    // which therefore lives at least as long, and it has its own copy of the options, so settings
    // that change later don't reach it.
    PickACategoryFeatureLogic(std::shared_ptr<Model::Stage const> itsStage, Options itsOptions)
        : stage(std::move(itsStage))
        , options(std::move(itsOptions)) {}

    bool EligibleForPickACategory() const;
    PickACategoryData RollInitialCategories() const;

    bool UserCanAffordToReroll(Price const& rerollCost) const;
    // None, and nothing is taken, when it is refused.
    std::optional<PickACategoryData> RerollCategoriesAndChargeUser(PickACategoryData const& previous) const;
    // Static, so it can't consult the stage or the options: the caller has to pass in both
    // numbers.
    static std::vector<Subject> GetRerolledCategoriesWithMinNumberOfNewCategories(std::vector<Subject> const& previous,
                                                                                  int numToPick, int numGuaranteedNew);

    bool UserCanAffordToChooseCategory(SubjectAndCost const& choice) const;
    bool ChargeUserToChooseCategory(SubjectAndCost const& choice) const;

private:
    // The price and the count come from the caller, as neither is a member here.
    PickACategoryData Roll(std::vector<Subject> const& subjects, Price rerollCost, int rerolls) const;

    std::shared_ptr<Model::Stage const> stage;
    Options options;
};

namespace PickACategoryFeatureLogicFactory {

// With the options that the settings give now.
PickACategoryFeatureLogic ConstructForCampaignMode(std::shared_ptr<Model::Stage const> stage);

}
