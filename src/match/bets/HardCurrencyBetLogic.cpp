/*
 * Decides whether a player may bet gems, which bets a stage offers and which one is selected at
 * first. GetAvailableBetsForStage is the centre: it filters the tiers by stage, gives each its
 * gift boxes, sorts them by cost and then asks FirstSelection for an index into that list.
 * RecordBetSelected stores the choice that FirstSelection can read back later. The gift box
 * precedence is fixed when the logic is constructed, while settings and tests are read on each
 * call.
 */
#include "match/bets/HardCurrencyBetLogic.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/texts/StringExtensions.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/bingo/PlayerBingoGoalEventGoalProgressUpdater.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/stages/StageHUSChecker.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/bets/PlayerLastSelectedHardCurrencyBetStore.h"
#include "player/User.h"

// One bet counts towards two separate systems, the ordinary player goals and the bingo event.
void UpdateHardCurrencyBetGoals() {
    Utilities::PlayerGoalHelper::AddProgressForAllApplicablePlayerGoals(
        Model::Goal::FulfillmentType::HardCurrencyBetCount, 1);
    PlayerBingoGoalEventGoalProgressUpdater::UpdateHardCurrencyBetCountGoal();
}

namespace {

using OfferedBets = std::vector<std::shared_ptr<HardCurrencyBet const>>;

HardCurrencyBet BetOf(HardCurrencyBetTierStore::Row const& tier, int costModifier, std::vector<std::string> boxes) {
    using Model::Settings;
    // A switched-off setting leaves the multiplier empty, and HardCurrencyBet then answers 1 for
    // every question, without applying the tier's own multiplier either.
    auto const where = [](std::string_view setting, float multiplier) {
        return SettingsStore::GetBool(setting) ? std::optional(multiplier) : std::nullopt;
    };
    return {.BetTierModel = tier,
            .HardCurrencyCost = costModifier + tier->BaseHardCurrencyCost,
            .MatchGiftboxReferences = std::move(boxes),
            .BaseXpMultiplier =
                where(Settings::GEM_BET_SCALING_XP_REWARD_SCALING_ENABLED, tier->BaseXpRewardMultiplier),
            .BaseEventPointMultiplier = where(Settings::GEM_BET_SCALING_COLLECTION_POINT_REWARD_SCALING_ENABLED,
                                              tier->BaseEventPointRewardMultiplier),
            .BaseSoftCurrencyMultiplier = where(Settings::GEM_BET_SCALING_SOFT_CURRENCY_REWARD_SCALING_ENABLED,
                                                tier->BaseSoftCurrencyRewardMultiplier)};
}

// The setting counts from 1 and the result from 0. With two bets on offer, a setting of 3 is cut
// to 2 and gives index 1; a setting below 1 means that none is selected.
std::optional<int> GetDefaultInitiallySelectedBetIndex(OfferedBets const& bets) {
    int const number = SettingsStore::GetInt(Model::Settings::GEM_BET_SCALING_DEFAULT_BET_TIER_INDEX);
    if (number < 1 || bets.empty()) return std::nullopt;
    return std::min(number, static_cast<int>(bets.size())) - 1;
}

std::optional<int> FirstSelection(OfferedBets const& bets, Model::Stage const& stage) {
    if (SettingsStore::GetBool(Model::Settings::GEM_BET_SCALING_REMEMBER_LAST_BET)) {
        auto const last = PlayerLastSelectedHardCurrencyBetStore::GetLastSelectedBetForStage(stage);
        // A player who last chose a soft currency bet begins with no gem bet, and the default is
        // not consulted.
        if (last.LastSelectedType == Model::LastSelectedHardCurrencyBet::LastSelectedTypes::SoftCurrencyBet)
            return std::nullopt;
        auto const& tier = last.LastHardCurrencyBetIfApplicable;
        // If the remembered tier is no longer on offer, the loop finds nothing and the default
        // applies.
        for (int index = 0; tier && index < std::ssize(bets); ++index)
            if (bets[index]->BetTierModel->Reference == tier->Reference) return index;
    }
    return GetDefaultInitiallySelectedBetIndex(bets);
}

}

// The setting lists box references parted by '|', and their order matters, since
// GetMatchGiftboxReferences takes neighbours from it. An absent setting yields no usable boxes,
// and so no bets.
HardCurrencyBetLogic HardCurrencyBetLogic::Factory::ConstructForCampaignMode() {
    auto const boxes = SettingsStore::GetString(Model::Settings::GIFTBOX_PRECEDENCE_CAMPAIGN_MODE).value_or("");
    auto const names = StringExtensions::Split(boxes, '|');
    return HardCurrencyBetLogic(std::vector<std::string>(names.begin(), names.end()));
}

bool HardCurrencyBetLogic::ABTestActive() const { return ABTests::IsActive(ABTests::GEM_BET_SCALING); }

bool HardCurrencyBetLogic::UnlockLevelMet() const {
    return Quizora::User->Level >= SettingsStore::GetInt(Model::Settings::GEM_BET_SCALING_UNLOCK_LEVEL);
}

bool HardCurrencyBetLogic::FTUESettingEnabled() const {
    return SettingsStore::GetBool(Model::Settings::GEM_BET_SCALING_FTUE_ENABLED);
}

// The BET_SCALING test rules gem bets out. Where the FTUE setting is on, bets open only once that
// flow is running or complete.
bool HardCurrencyBetLogic::UserIsEligibleForHardCurrencyBets() const {
    if (!ABTestActive() || !UnlockLevelMet() || ABTests::IsActive(ABTests::BET_SCALING)) return false;
    return !FTUESettingEnabled() || FTUEManager::IsActive(FTUE_FLOW_REFERENCE) ||
           FTUEManager::IsComplete(FTUE_FLOW_REFERENCE);
}

bool HardCurrencyBetLogic::UserIsEligibleForFTUE(Model::Stage const& stage) const {
    if (!ABTestActive() || !UnlockLevelMet() || !FTUESettingEnabled()) return false;
    if (FTUEManager::IsComplete(FTUE_FLOW_REFERENCE) || FTUEManager::IsActive()) return false;
    // Eligibility is ignored here because it would itself require the flow to be active or
    // complete, and the flow could then never begin.
    return stage.IsCampaignStage && !GetAvailableBetsForStage(stage, true).Bets.empty();
}

AvailableHardCurrencyBets HardCurrencyBetLogic::GetAvailableBetsForStage(Model::Stage const& stage,
                                                                         bool ignoreEligibility) const {
    using StageType = Model::HardCurrencyBetTier::StageType;
    if (!ignoreEligibility && !UserIsEligibleForHardCurrencyBets()) return {};
    auto const type = StageHUSChecker().StageIsHUSForUser(stage, *Quizora::User) ? StageType::HUS : StageType::NotHUS;
    // With this setting on, only stages that count as HUS for this player have gem bets.
    if (type != StageType::HUS && SettingsStore::GetBool(Model::Settings::GEM_BET_SCALING_HUS_ONLY)) return {};
    auto const offer =
        HardCurrencyBetStageDataStore::Find([&](auto const& data) { return data.StageReference == stage.Reference; });
    // A stage without an entry of its own offers no gem bets, whatever the tiers say.
    if (!offer) return {};

    OfferedBets bets;
    for (auto const& tier : HardCurrencyBetTierStore::All()) {
        if (tier->ApplicableToStagesOfType != type) continue;
        if (!ListExtensions::Contains(offer->AllowedBetReferences, tier->Reference)) continue;
        // A tier without enough boxes for the stage's reward tiers is left out altogether, not
        // offered with fewer.
        if (auto boxes = GetMatchGiftboxReferences(*tier, stage, matchGiftboxPrecedence); !boxes.empty())
            bets.push_back(std::make_shared<HardCurrencyBet>(BetOf(tier, offer->BetCostModifier, std::move(boxes))));
    }
    // Sorting must come before FirstSelection, whose result is a position in the sorted list. Bets
    // of equal cost keep the order of the store.
    std::ranges::stable_sort(bets, {}, &HardCurrencyBet::HardCurrencyCost);
    return {bets, FirstSelection(bets, stage)};
}

// A null bet is passed on as a null tier, so a choice without gems reaches the store too.
void HardCurrencyBetLogic::RecordBetSelected(Model::Stage const& stage,
                                             std::shared_ptr<HardCurrencyBet const> const& bet) const {
    PlayerLastSelectedHardCurrencyBetStore::UpdateLastSelectedBetForStage(stage,
                                                                          bet ? bet->BetTierModel.get() : nullptr);
}

void HardCurrencyBetLogic::OnNewStageUnlocked() const { PlayerLastSelectedHardCurrencyBetStore::Reset(); }

// Takes a run of neighbours from the precedence, starting at the tier's base box, one for each
// reward tier. With A, B, C, D and three reward tiers, a base of B gives B, C, D, while a base of
// C has only two left and gives none. A base box that is not listed leaves nothing to take, so the
// result is empty as well.
std::vector<std::string> HardCurrencyBetLogic::GetMatchGiftboxReferences(Model::HardCurrencyBetTier const& tier,
                                                                         Model::Stage const& stage,
                                                                         std::vector<std::string> const& precedence) {
    auto const first = std::ranges::find(precedence, tier.BaseGiftBoxReference);
    if (precedence.end() - first < std::ssize(stage.RewardTiers)) return {};
    return {first, first + std::ssize(stage.RewardTiers)};
}
