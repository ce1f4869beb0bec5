/*
 * Looks up what the rows of an experdition lead to, and judges experts and rewards by them. A pool
 * is no object of its own: it is all the rows that carry the same pool reference, gathered from
 * the store at each call. The rarity check reads the experts' item rows, the subject check the
 * player's own experts, and a reward is either fixed or worked out from the cost of a match.
 */
#include "events/experditions/records/Experdition.h"

#include "core/diagnostics/Log.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/stages/records/Stage.h"
#include "match/PvPMode.h"
#include "match/records/BetScale.h"
#include "rewards/records/Item.h"

namespace Model {

using Com::Tarv::Utilities::Log::Exception;

// Empty when no mission carries the reference; the draw then yields nothing.
std::vector<ExperditionMissionStore::Row> Experdition::MissionPool() const {
    return ExperditionMissionStore::All(
        [this](auto const& mission) { return mission.MissionPoolReference == MissionPoolReference; });
}

std::vector<ExperditionMissionCategoryStore::Row> ExperditionMission::MissionCategoriesPool() const {
    return ExperditionMissionCategoryStore::All([this](auto const& category) {
        return category.MissionCategoriesPoolReference == MissionCategoriesPoolReference;
    });
}

Item::Rarities ExperditionMission::EquivalentItemRarity() const {
    // The cast relies on both enums giving the same number to the same rarity, from None to
    // Legendary. A number outside that range is reported and treated as None.
    if (Rarity >= Rarities::None && Rarity <= Rarities::Legendary)
        return static_cast<Item::Rarities>(static_cast<int>(Rarity));
    Exception("ExperditionMission", "No equivalent item rarity defined for experdition mission rarity: " +
                                        NumberText(static_cast<int>(Rarity)));
    return Item::Rarities::None;
}

bool ExperditionMission::ExpertsSatisfyRarityRequirement(std::vector<ExpertStore::Row> const& experts) const {
    auto const wanted = EquivalentItemRarity();
    return std::ranges::any_of(experts, [&](auto const& expert) {
        auto const item = ItemStore::Get(expert->Reference);
        // An expert without an item row never counts, even where None is wanted.
        return item && item->Rarity >= wanted;
    });
}

std::vector<ExperditionMissionRewardStore::Row> ExperditionMissionCategory::MissionRewardPool() const {
    return ExperditionMissionRewardStore::All([this](auto const& reward) {
        return reward.ExperditionMissionRewardPoolReference == ExperditionMissionRewardPoolReference;
    });
}

Question::SubjectType ExperditionMissionCategory::QuestionSubjectType() const {
    return Question::DeserializeSubjectType(Subject);
}

ExperditionMissionCategory::SubjectRequirementFulfillmentStatus
ExperditionMissionCategory::GetSubjectRequirementFulfillmentStatusWithGivenExperts(
    std::vector<ExpertStore::Row> const& experts) const {
    // Stays 0 for an empty list, which is still enough when the rating is 0.
    int most = 0;
    for (auto const& expert : experts) {
        auto const owned = PlayerExpertStore::Get(expert->Reference);
        if (!owned)
            Exception("ExperditionMissionCategory",
                      "Attempted to get subject requirement fulfillment status for an expert that the user doesn't "
                      "own. This is not supported.");
        else
            most = std::max(most, owned->GetSubjectStat(QuestionSubjectType()));
    }
    // With a rating of 3, a best expert of 5 gives 3 stars and satisfied, one of 2 gives 2 and not
    // satisfied. The inner max keeps the upper bound from falling below the lower one, which
    // std::clamp doesn't allow.
    int const stars = std::clamp(most, 0, std::max(StarRating, 0));
    return {stars >= StarRating, stars};
}

ItemAmountWithData ExperditionMissionReward::GetReward(Stage const& highestUnlockedStage,
                                                       BetScale const* highestUnlockedBet) const {
    if (SoftCurrencyRewardAsMultipleOfHUSCost <= 0) return NonScaledReward;
    // The result follows the stage and bet passed in, so the same reward row can bring a different
    // sum later.
    auto const cost = Game::PvPMode::GetCost(highestUnlockedStage.BaseCost, highestUnlockedStage, highestUnlockedBet);
    auto const coins = static_cast<float>(cost.TotalCost.Amount(ItemStore::SOFT_CURRENCY));
    // A match that costs 200 coins and a multiple of 1.5 make 300 coins.
    return {ItemStore::SOFT_CURRENCY, ToInteger<int>(coins * SoftCurrencyRewardAsMultipleOfHUSCost)};
}

}
