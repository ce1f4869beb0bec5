// Everything that differs between kinds of match: the ladder, the cost, the bets, the lifelines and who listens.
// ModeFactory makes one for each match; it travels from the lobby through the game scene to the results.
#pragma once
#include "app/records/TransitionScene.h"
#include "match/ILogicSubscriber.h"
#include "match/QuestionTierInfo.h"
#include "match/questions/CategorySelection.h"
#include "rewards/ItemAmounts.h"

class HardCurrencyBet;
class IEvent;
class LiveCollectionEvent;
class PickACategoryFeatureLogic;
struct Sprite;
struct SpriteName;
template <class Value> class AssetTable;

namespace Model {
class GameMiniChallenge;
class User;
struct BetScale;
struct GiftBox;
struct LockedStage;
struct Stage;
}

namespace Game {

class GameOpponentData;
class IGiftboxGranter;

enum class ProgressControllerType : std::int32_t { PvP, TargetBlaster };
enum class QuestionControllerType : std::int32_t { PvP, TargetBlaster };

using LiveEvents = std::vector<std::shared_ptr<IEvent>>;
using CollectionEvents = std::vector<std::shared_ptr<LiveCollectionEvent>>;
using LockedStages = std::vector<std::shared_ptr<Model::LockedStage const>>;
using GiftBoxes = std::vector<std::shared_ptr<Model::GiftBox const>>;

struct ModeCost {
    Model::ItemAmounts TotalCost; // empty for a free match
    Model::ItemAmounts CostWithoutDiscountDaysReduction;
};

// The titles and the backdrop of a match.
class IDecorator {
public:
    virtual ~IDecorator() = default;
    virtual std::string StageTitle() const = 0;
    virtual std::string GiftBoxTitle() const = 0;
    virtual std::shared_ptr<Sprite const> StageBG(AssetTable<SpriteName> const& backgrounds) const = 0;
    // The place itself, where there is room for a picture.
    virtual std::shared_ptr<Sprite const> StagePicture(AssetTable<SpriteName> const& pictures) const {
        return StageBG(pictures);
    }
};

class IMode {
public:
    virtual ~IMode() = default;

    // What is played, and against whom.
    virtual std::shared_ptr<Model::Stage const> Stage() const = 0;
    virtual std::shared_ptr<GameOpponentData> OpponentData() const = 0;
    virtual std::shared_ptr<Model::GameMiniChallenge> GameMiniChallenge() const = 0;
    virtual LockedStages const& RecentlyUnlockedLockedStage() const = 0;
    virtual LiveEvents const& ApplicableEvents() const = 0;
    virtual CollectionEvents const& ApplicableCollectionEvents() const = 0;
    virtual bool AffectedByRivalsEvent() const = 0;

    // What it costs. There is one kind of bet at most.
    virtual ModeCost Cost() const = 0;
    virtual ModeCost ReplayCost() const = 0;
    virtual bool FreeGame() const = 0;
    virtual bool ReplayGame() const = 0;
    virtual float ReplayDiscountPercent() const = 0; // a fraction: 0.25 is a quarter off
    // Whether playing again right away may earn one.
    virtual bool GivesReplayDiscount() const { return true; }
    virtual std::shared_ptr<::HardCurrencyBet const> HardCurrencyBet() const = 0;
    virtual std::shared_ptr<Model::BetScale const> SoftCurrencyBet() const = 0;
    // What the match will take at its start.
    Model::ItemAmounts EntryPrice() const { return (ReplayGame() && !FreeGame() ? ReplayCost() : Cost()).TotalCost; }

    // Whether the rungs bear prizes. Only those count for the player's averages, and for the streak of top prizes.
    virtual bool HasMoneyLadder() const { return true; }
    // The ladder. Picking again keeps the old one when the bank has too few questions for a new one.
    virtual std::vector<Model::QuestionTierInfo>& TierInfos() = 0;
    std::vector<Model::QuestionTierInfo> const& TierInfos() const { return const_cast<IMode*>(this)->TierInfos(); }
    virtual void LoadQuestions(std::optional<CategorySelection> const& selection) = 0;
    virtual std::optional<Model::Question> GetNewQuestion(int difficulty,
                                                          std::vector<Model::Question> const& toAvoid) const = 0;
    // None when the player has no choice of subject.
    virtual PickACategoryFeatureLogic const* PickACategoryLogic() const = 0;
    bool UsePickACategory() const { return PickACategoryLogic() != nullptr; }

    // The rules.
    virtual bool WalkAwayEnabled() const = 0;
    virtual int GetFinalSafeIndex(ActiveQuestion const& question, int lastSafeReached, int lastCorrect) const = 0;
    virtual bool CanUseExtraLifeLifeline(int usesThisQuestion, int usesThisMatch, bool inSafeZone) const = 0;
    virtual bool CanUseJumpQuestionLifeline(Model::User const& user, ActiveQuestion const& question,
                                            bool inSafeZone) const = 0;
    // Once for each match: making the hooks logs its start.
    virtual LogicSubscribers GetLogicSubscribers() = 0;

    // Its gift boxes, the lowest first.
    virtual GiftBoxes const& GiftboxRewardTiers() const = 0;
    virtual std::string RewardGiftboxReferenceToDisplayOnMatchmaking() const = 0;
    // The box whose rung a membership made safe; empty for none.
    virtual std::string GiftboxAffectedByVipMilestonePerk() const = 0;
    virtual IGiftboxGranter* GetGiftboxGranter() = 0;

    // How the screens show it.
    virtual bool UseMatchmaking() const = 0;
    virtual bool ShowCelebrationModalsOverMoneyTree() const = 0;
    virtual bool StreamlinedMoneyLadderEnabled() const = 0;
    virtual Game::ProgressControllerType ProgressControllerType() const = 0;
    virtual Game::QuestionControllerType QuestionControllerType() const = 0;
    virtual IDecorator const& Decorator() const = 0;
    virtual TransitionScene TransitionSceneWhenComingInFromLobby() const = 0;

    // Afterwards. Asking a room whether it may be played again also moves it on, and stores that.
    virtual bool EligibleToPlayAgain() = 0;
    virtual std::string PlayAgainButtonLabel() const = 0;
    // What the next match on this stage would cost with these bets, which may be missing.
    virtual ModeCost CostOfReplay(Model::BetScale const* softCurrencyBet, ::HardCurrencyBet const* hardCurrencyBet,
                                  float replayDiscount) const = 0;
    // None when no match can be made.
    virtual std::shared_ptr<IMode> ConstructReplayMode(float replayDiscount) const = 0;

    virtual std::string LoggingSource() const = 0;
    virtual std::string LoggingRoundReference() const = 0;
};

}

namespace IModeExtensions {

// The tutorial explains walking away here.
bool UnsafeQuestionReachedAfterMilestone(Game::IMode const& mode, int activeIndex);

// One that stands on no rung of the ladder, from the whole bank.
std::optional<Model::Question> PickAnotherQuestion(Game::IMode const& mode, int difficulty,
                                                   std::vector<Model::Question> const& toAvoid);
// A limit below 1 is none.
bool WithinExtraLifeLimits(int usesThisQuestion, std::string_view limitPerQuestion, int usesThisMatch,
                           std::string_view limitPerGame);
bool JumpQuestionUnlocked(Model::User const& user);

}
