// Whether the player may bet gems, which bets a stage offers, and which is selected first. It keeps no state: make one
// where it is needed.
#pragma once
#include "match/bets/HardCurrencyBet.h"

namespace Model {
struct Stage;
}

struct AvailableHardCurrencyBets {
    std::vector<std::shared_ptr<HardCurrencyBet const>> Bets; // the cheapest first
    std::optional<int> InitiallySelectedBetIndex;             // none: the stage's own price in coins

    bool InitiallySelectedBetIsSoftCurrency() const { return !InitiallySelectedBetIndex; }
};

// A match that is paid with a bet counts for goals and bingo.
void UpdateHardCurrencyBetGoals();

class HardCurrencyBetLogic {
public:
    static constexpr char const* FTUE_FLOW_REFERENCE = "ftue_hard_currency_bets";
    static constexpr char const* FTUE_FIRST_STEP_REFERENCE = "ftue_hard_currency_bets";
    static constexpr char const* FTUE_SECOND_STEP_REFERENCE = "ftue_hard_currency_bets_start_game";

    struct Factory {
        static HardCurrencyBetLogic ConstructForCampaignMode();
    };
    // Gift boxes from the weakest to the strongest.
    explicit HardCurrencyBetLogic(std::vector<std::string> giftboxPrecedence)
        : matchGiftboxPrecedence(std::move(giftboxPrecedence)) {}

    bool ABTestActive() const;
    bool UnlockLevelMet() const;
    bool FTUESettingEnabled() const;
    bool UserIsEligibleForHardCurrencyBets() const;
    // Whether the tutorial of bets should begin on this stage.
    bool UserIsEligibleForFTUE(Model::Stage const& stage) const;

    AvailableHardCurrencyBets GetAvailableBetsForStage(Model::Stage const& stage, bool ignoreEligibility = false) const;
    // Once the match has begun; none for a match paid in coins.
    void RecordBetSelected(Model::Stage const& stage, std::shared_ptr<HardCurrencyBet const> const& bet) const;
    // Other tiers are on offer now, so all choices are forgotten.
    void OnNewStageUnlocked() const;

    // From the tier's own box upward, one for each reward tier. Empty when the list lacks them.
    static std::vector<std::string> GetMatchGiftboxReferences(Model::HardCurrencyBetTier const& tier,
                                                              Model::Stage const& stage,
                                                              std::vector<std::string> const& precedence);

private:
    std::vector<std::string> matchGiftboxPrecedence;
};
