// A race up the ladder. In the versus phase both sides answer until one misses; who has beaten the opponent climbs on
// alone for better boxes, and may walk away.
#pragma once
#include "match/IMode.h"
#include "match/versus/PvPModeRewardTierFactory.h"

class GiftboxStreakMatch;

namespace Game {

enum class PvPModePhase : std::int32_t { Versus, Climb };

class DefaultRewardGranter;
class ThemedStageBet;

// What a caller asks of the factory.
struct MatchOrder {
    std::shared_ptr<Model::Stage const> Stage;
    std::string Source;
    std::shared_ptr<Model::BetScale const> SoftCurrencyBet;
    std::shared_ptr<::HardCurrencyBet const> HardCurrencyBet;
    std::shared_ptr<ThemedStageBet const> ThemedBet; // in a themed room
    bool FreeGame = false;
    bool ReplayGame = false;
    float ReplayDiscount = 0;
    std::optional<int> OverrideAILosingQuestionIndex;
    std::shared_ptr<Model::GameMiniChallenge> MiniChallenge;
    LockedStages RecentlyUnlocked;
};

// The order, with what the factory has prepared for it.
struct MatchSetup : MatchOrder {
    std::shared_ptr<GameOpponentData> Opponent;
    PvPModeRewardTierFactory RewardTierFactory;
    LiveEvents ActiveEvents;
    std::shared_ptr<PickACategoryFeatureLogic const> PickACategoryLogic;
    bool StreamlinedMoneyLadder = false;
};

class BasePvPMode : public IMode {
public:
    enum class MatchResult : std::int32_t {
        None,
        VersusCorrectTieOnLastQuestion,
        VersusWinOnLastQuestion,
        VersusTie,
        VersusLoss,
        ClimbWin,
        ClimbLoss
    };

    PvPModePhase Phase() const { return phase; }
    MatchResult Result() const { return result; }
    // Drawn anew with the questions. Above the top rung for an opponent who never misses.
    int OpponentLosingQuestionIndex() const { return opponentLosingQuestionIndex; }
    // Before any multiplier.
    virtual int BaseXpReward() const = 0;

    // The first result stays.
    void SetResult(MatchResult outcome);
    // The player's streak of wins; none while no such event runs.
    std::shared_ptr<GiftboxStreakMatch> Streak;
    // A miss now would end it.
    bool IsStreakAtStake() const;
    // The climb brings the safe rungs and the gift boxes.
    void ChangePhase(PvPModePhase newPhase, int currentIndex);

    // Where the three boxes stand when the versus phase ends on that rung.
    int GetFirstTierGiftBoxRewardIndex(int opponentLosingIndex) const;
    int GetMiddleTierGiftBoxRewardIndex(int opponentLosingIndex) const;
    int LastTierGiftBoxRewardIndex() const { return static_cast<int>(ladder.size()) - 1; }

    std::shared_ptr<Model::Stage const> Stage() const final { return setup.Stage; }
    std::shared_ptr<GameOpponentData> OpponentData() const final { return setup.Opponent; }
    std::shared_ptr<Model::GameMiniChallenge> GameMiniChallenge() const final { return setup.MiniChallenge; }
    LockedStages const& RecentlyUnlockedLockedStage() const final { return setup.RecentlyUnlocked; }
    LiveEvents const& ApplicableEvents() const final { return events; }
    CollectionEvents const& ApplicableCollectionEvents() const final { return collectionEvents; }
    bool AffectedByRivalsEvent() const final { return true; }

    bool FreeGame() const final { return setup.FreeGame; }
    bool ReplayGame() const final { return setup.ReplayGame; }
    float ReplayDiscountPercent() const final { return setup.ReplayDiscount; }
    std::shared_ptr<::HardCurrencyBet const> HardCurrencyBet() const override { return setup.HardCurrencyBet; }
    std::shared_ptr<Model::BetScale const> SoftCurrencyBet() const override { return setup.SoftCurrencyBet; }
    // None outside of a themed room.
    std::shared_ptr<ThemedStageBet const> const& ThemedBet() const { return setup.ThemedBet; }

    using IMode::TierInfos;
    std::vector<Model::QuestionTierInfo>& TierInfos() final { return ladder; }
    void LoadQuestions(std::optional<CategorySelection> const& selection) override;
    std::optional<Model::Question> GetNewQuestion(int difficulty,
                                                  std::vector<Model::Question> const& toAvoid) const override;
    PickACategoryFeatureLogic const* PickACategoryLogic() const override { return setup.PickACategoryLogic.get(); }

    bool WalkAwayEnabled() const final { return phase == PvPModePhase::Climb; }
    int GetFinalSafeIndex(ActiveQuestion const& question, int lastSafeReached, int lastCorrect) const final;
    bool CanUseExtraLifeLifeline(int usesThisQuestion, int usesThisMatch, bool inSafeZone) const final;
    bool CanUseJumpQuestionLifeline(Model::User const& user, ActiveQuestion const& question,
                                    bool inSafeZone) const final;

    LogicSubscribers GetLogicSubscribers() final;
    std::shared_ptr<DefaultRewardGranter> const& RewardGranter() const { return rewardGranter; }

    GiftBoxes const& GiftboxRewardTiers() const final { return giftBoxes; }
    IGiftboxGranter* GetGiftboxGranter() final;
    std::string RewardGiftboxReferenceToDisplayOnMatchmaking() const final;
    std::string GiftboxAffectedByVipMilestonePerk() const final { return vipMilestoneBox; }

    bool UseMatchmaking() const final { return true; }
    bool ShowCelebrationModalsOverMoneyTree() const final { return true; }
    bool StreamlinedMoneyLadderEnabled() const final { return setup.StreamlinedMoneyLadder; }
    Game::ProgressControllerType ProgressControllerType() const final { return Game::ProgressControllerType::PvP; }
    Game::QuestionControllerType QuestionControllerType() const final { return Game::QuestionControllerType::PvP; }
    TransitionScene TransitionSceneWhenComingInFromLobby() const final { return TransitionScene::PvPLoader; }
    std::string PlayAgainButtonLabel() const final;

    std::string LoggingSource() const final { return setup.Source; }
    std::string LoggingRoundReference() const final { return phase == PvPModePhase::Versus ? "pvp" : "climb"; }

protected:
    explicit BasePvPMode(MatchSetup matchSetup);

    virtual std::vector<Model::Question> PickQuestions(int amount,
                                                       std::optional<CategorySelection> const& selection) const = 0;
    // The stage whose prizes and coins the ladder takes, and the share of those coins that it pays.
    virtual std::shared_ptr<Model::Stage const> PrizeStage() const { return setup.Stage; }
    virtual double SoftCurrencyShare() const { return 1; }
    // Builds the ladder, or gives it new questions. What a bet makes of its coins and points follows here. False, and
    // the ladder stays, when the bank has too few questions.
    virtual bool CreateQuestionTierInfo(std::optional<CategorySelection> const& selection);

    CollectionEvents
        collectionEvents; // those that the ladder pays points to: all that apply, unless a room names its own

private:
    void SpreadSoftCurrency(Model::Stage const& rewardStage);
    void SpreadCollectionPoints(Model::Stage const& rewardStage);
    void CreateOpponentLosingQuestionIndex();
    void PlaceSafeRungsAndBoxes(int currentIndex);

    MatchSetup setup;
    LiveEvents events;
    GiftBoxes giftBoxes;
    std::vector<Model::QuestionTierInfo> ladder;
    PvPModePhase phase = PvPModePhase::Versus;
    MatchResult result = MatchResult::None;
    int opponentLosingQuestionIndex = 0;
    std::string vipMilestoneBox;
    std::shared_ptr<DefaultRewardGranter> rewardGranter;
};

// The hooks of a match in their fixed order; the table stands in app/MatchHooks.cpp.
LogicSubscribers MakeMatchHooks(BasePvPMode& mode);

}
