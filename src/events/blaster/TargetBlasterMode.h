// The match of a target event, which the player has to himself: as many questions as his tier asks for, and all of them
// have to be right. There is no opponent, no bet, no box and no walking away; what it pays is on the event's own
// ladder.
#pragma once
#include "match/BasePvPMode.h"

class LiveDynamicEvent;

namespace Game {

class TargetBlasterMode final : public IMode {
public:
    // Still without questions: ModeFactory makes whole modes.
    TargetBlasterMode(MatchOrder matchOrder, int questions, std::shared_ptr<LiveDynamicEvent> event);

    // The price of the stage, less what days of discounts take off. Beside it stands what the player's best stage
    // costs.
    static ModeCost GetCost(Model::Stage const& stage, LiveDynamicEvent const* targetBlasterEvent, bool freeGame);

    std::shared_ptr<LiveDynamicEvent> const& TargetBlasterEvent() const { return targetBlasterEvent; }
    // What the results offer after a match on that tier; before its end they offer nothing. The label follows the place
    // on the ladder, which a saved streak changes while the results are open.
    void UpdateResultsPlayAgainButton(bool enabled, int tierPlayed);

    std::shared_ptr<Model::Stage const> Stage() const override { return order.Stage; }
    std::shared_ptr<GameOpponentData> OpponentData() const override { return nullptr; }
    std::shared_ptr<Model::GameMiniChallenge> GameMiniChallenge() const override { return nullptr; }
    LockedStages const& RecentlyUnlockedLockedStage() const override { return order.RecentlyUnlocked; }
    LiveEvents const& ApplicableEvents() const override { return events; }
    CollectionEvents const& ApplicableCollectionEvents() const override { return noCollectionEvents; }
    bool AffectedByRivalsEvent() const override { return false; }

    ModeCost Cost() const override { return GetCost(*order.Stage, targetBlasterEvent.get(), FreeGame()); }
    ModeCost ReplayCost() const override { return GetCost(*order.Stage, targetBlasterEvent.get(), false); }
    bool FreeGame() const override { return order.FreeGame; }
    bool ReplayGame() const override { return false; }
    float ReplayDiscountPercent() const override { return 0; }
    bool GivesReplayDiscount() const override { return false; }
    std::shared_ptr<::HardCurrencyBet const> HardCurrencyBet() const override { return nullptr; }
    std::shared_ptr<Model::BetScale const> SoftCurrencyBet() const override { return nullptr; }

    using IMode::TierInfos;
    bool HasMoneyLadder() const override { return false; }
    std::vector<Model::QuestionTierInfo>& TierInfos() override { return ladder; }
    void LoadQuestions(std::optional<CategorySelection> const& selection) override;
    std::optional<Model::Question> GetNewQuestion(int difficulty,
                                                  std::vector<Model::Question> const& toAvoid) const override;
    PickACategoryFeatureLogic const* PickACategoryLogic() const override { return nullptr; }

    bool WalkAwayEnabled() const override { return false; }
    int GetFinalSafeIndex(ActiveQuestion const&, int lastSafeReached, int) const override { return lastSafeReached; }
    bool CanUseExtraLifeLifeline(int usesThisQuestion, int usesThisMatch, bool inSafeZone) const override;
    bool CanUseJumpQuestionLifeline(Model::User const& user, ActiveQuestion const& question,
                                    bool inSafeZone) const override;
    LogicSubscribers GetLogicSubscribers() override;

    GiftBoxes const& GiftboxRewardTiers() const override { return noBoxes; }
    std::string RewardGiftboxReferenceToDisplayOnMatchmaking() const override { return {}; }
    std::string GiftboxAffectedByVipMilestonePerk() const override { return {}; }
    IGiftboxGranter* GetGiftboxGranter() override { return nullptr; }

    bool UseMatchmaking() const override { return false; }
    bool ShowCelebrationModalsOverMoneyTree() const override { return false; }
    bool StreamlinedMoneyLadderEnabled() const override { return false; }
    Game::ProgressControllerType ProgressControllerType() const override;
    Game::QuestionControllerType QuestionControllerType() const override;
    IDecorator const& Decorator() const override { return *decorator; }
    TransitionScene TransitionSceneWhenComingInFromLobby() const override { return TransitionScene::Loader; }

    bool EligibleToPlayAgain() override;
    std::string PlayAgainButtonLabel() const override;
    ModeCost CostOfReplay(Model::BetScale const*, ::HardCurrencyBet const*, float) const override {
        return ReplayCost();
    }
    std::shared_ptr<IMode> ConstructReplayMode(float replayDiscount) const override;

    std::string LoggingSource() const override { return order.Source; }
    std::string LoggingRoundReference() const override { return "target_blaster"; }

private:
    MatchOrder order;
    int numQuestions;
    std::shared_ptr<LiveDynamicEvent> targetBlasterEvent;
    LiveEvents events;
    std::unique_ptr<IDecorator> decorator;
    std::vector<Model::QuestionTierInfo> ladder;
    CollectionEvents noCollectionEvents;
    GiftBoxes noBoxes;
    bool eligibleToPlayAgain = false;
    std::optional<int> tierPlayed;
};

// The hooks of such a match in their fixed order; the table stands in app/MatchHooks.cpp.
LogicSubscribers MakeMatchHooks(TargetBlasterMode& mode);

}
