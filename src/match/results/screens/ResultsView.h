// The screen after a match. Everything on it is the player's already: it begins with the amounts from before the match,
// and pays them back in step by step. This class knows the order; each section knows its own steps.
#pragma once
#include "match/results/ResultsAdBonus.h"
#include "match/results/screens/ResultsSequence.h"
#include "match/results/screens/sections/ResultsAdButton.h"

class Replay;
class ReplayDiscountDisplayManager;
class ResultsAvatar;
class ResultsEventPoints;
class ResultsExits;
class ResultsGiftBox;
class ResultsBattlePass;
class ResultsMedals;
class ResultsRooms;
class ResultsRewardTile;
class ResultsRewardsLayoutManager;
class ResultsStageMastery;
namespace Model {
struct LockedStage;
}
namespace Utilities::RatingPrompt {
struct RatingPromptTrigger;
}

class ResultsView : public Component {
public:
    using RatingTrigger = std::shared_ptr<Utilities::RatingPrompt::RatingPromptTrigger>;
    static constexpr float DELAY_BEFORE_SHOW_MINI_STORE = 0.5f;

    struct AnimationInfo {
        bool CanPlayAgain = false;
        bool CanOpenBox = false;
        bool AllowGiftboxUpgrade = false;
    };
    struct Setup {
        std::shared_ptr<ResultsData> Data;
        std::shared_ptr<::Replay> Replay;
        std::shared_ptr<ReplayDiscountDisplayManager> ReplayDisplayManager;
        AnimationInfo Info;
        bool GiftBoxCellsOverflow = false;
        std::vector<std::shared_ptr<Model::LockedStage const>> RecentlyUnlockedLockedStages;
        ResultsAdButton::OnAdViewed OnAdViewed;
        std::function<void(RatingTrigger const&, Callback)> ShowRatingPrompt;
        std::function<void(Callback)> TriggerLTO;
        // Asks the player, if there is something to lose, before it goes on.
        std::function<void(Callback)> ConfirmReturn;
    };

    // Starts the sequence.
    void Initialize(Setup newSetup);
    bool Initialized() const { return setup.Data != nullptr; }
    // The buttons have appeared. It stays true while the bonus of an ad plays.
    bool AnimationsComplete() const { return animationsComplete; }

    void ShowAdMultiplierAnim(std::string_view placement, ResultsAdBonus::Granted const& bonus);
    ResultsGiftBox& GiftBox() const { return *giftBox; }
    // For a box that has found its slot late.
    void RepeatGiftBoxAnim(bool canOpenBox);

    void QueueRatingPrompt(RatingTrigger trigger) { queuedRatingPromptTrigger = std::move(trigger); }
    bool RatingPromptWaits() const { return queuedRatingPromptTrigger != nullptr; }
    void ShowRatingPromptIfQueued(Callback onComplete = {});

private:
    friend struct Describe<ResultsView>;
    void ShowOutcome();
    void InitializeRewardsDisplay();

    void QueueAnimations();
    void QueuePayout();
    void QueuePiggyBankRewards(std::int64_t amount);
    void QueueSoftCurrencyAnim(int amount);
    void QueueLevelAnim(int xpGained);
    void QueueOtherFeatures();
    void QueueWatchRewardedAdInsteadOfInterstitial();
    void QueueFullSlotsLesson();

    void ShowActionButtons();
    void ShowRewardAdButtonsIfEligible();
    void ShowQueuedMiniStore();

    Ref<ResultsSequence> sequence;
    Ref<ResultsAvatar> playerAvatar;
    Ref<ResultsAvatar> opponentAvatar;
    Ref<SceneObject> winBanner;
    Ref<SceneObject> lossOrTieBanner;
    Ref<Text> lossOrTieBannerText;
    Ref<SceneObject> confetti;
    Ref<SceneObject> prizeCaption;
    Ref<Text> cashText;
    Ref<ResultsRewardsLayoutManager> rewardsLayoutManager;
    Ref<ResultsRewardTile> softCurrency;
    Ref<SceneObject> coinIconRect;
    Ref<SceneObject> piggyBankGemRect;
    Ref<Text> piggyBankGemTotal;
    Ref<ResultsRewardTile> xp;
    Ref<Utilities::MultiPrefabInstantiator> xpInstantiator;
    Ref<ResultsEventPoints> eventPoints;
    Ref<ResultsGiftBox> giftBox;
    Ref<ResultsStageMastery> stageMastery;
    Ref<ResultsMedals> medals;
    Ref<ResultsBattlePass> battlePass;
    Ref<ResultsRooms> rooms;
    Ref<ResultsExits> exits;

    Setup setup;
    RatingTrigger queuedRatingPromptTrigger;
    bool levelUpModalSkipped = false;
    bool animationsComplete = false;
};
