// A collection event while the game runs: what matches and boxes are worth in its points, and where on its path of
// rewards the player stands. Points arrive unapplied; the event's page applies them and so claims the rewards.
#pragma once
#include "events/EventOfRow.h"
#include "events/collection/records/CollectionRewards.h"
#include "rewards/GrantedRewards.h"

class HardCurrencyBet;
namespace Game {
class ThemedStageBet;
}
namespace LeaderboardService {
struct LeaderboardResult;
}
namespace Model {
struct AdPlacement;
struct BetScale;
}

class LiveCollectionEvent : public EventOfRow<Model::CollectionEvent> {
public:
    using Tiers = std::vector<Model::CollectionRewardTier>;

    // What one application of points did.
    struct ApplyPointsResultData {
        ::GrantedRewards GrantedRewards;
        int InitialPts = 0;
        int StartActiveRewardTierIdx = 0;
        int StartCycle = 0;
        int Bucket = 0;
        int RewardTier = 0;
        int FinalPts = 0;
        int PtsToNextTier = 0;
        int PtsAdded = 0;
        int FinalActiveRewardTierIdx = 0;
        int InitialUnappliedProgress = 0;
        int UnappliedProgressLeft = 0;
        bool ReachedLastTier = false;
        int FinalCycle = 0;
        int AdRewardAmount = 0;

        // Keeps its own start and rewards, and takes the newer end.
        ApplyPointsResultData& UpdateWithNewerResult(ApplyPointsResultData const& newer);
    };

    struct RewardOverrideWithTierIdx {
        Model::ItemAmountWithData Reward;
        Model::CollectionRewardTier Tier;
        int Cycle = 0;
        int RewardTierIdx = 0;
    };

    using EventOfRow::EventOfRow;

    std::string const& CollectionPointReference() const { return Row().CollectionPointReference; }
    std::shared_ptr<Model::Item const> CollectionPoint() const;
    std::shared_ptr<Sprite const> CollectionPointIcon() const;
    std::string GetCollectionPointNameInGiftbox(bool plural) const;
    std::string StageRibbonGetPoints() const;
    std::string StageRibbonMostPoints() const;

    // What a match is worth. Stages and boxes below the player's highest give less. Bets may be missing.
    float ApplyPointMultiplier(int points, int boxLevel, int userLevel) const;
    float PointsForTier(Model::Stage const& stage, int rewardTierIndex, int userLevel,
                        Model::BetScale const* bet) const;
    std::vector<float> GetCollectionPointValues(Model::Stage const& stage, int userLevel, Model::BetScale const* bet,
                                                HardCurrencyBet const* gemBet) const;
    int MaxPointsPossible(Model::Stage const& stage, int userLevel, Game::ThemedStageBet const* themedBet,
                          Model::BetScale const* bet, HardCurrencyBet const* gemBet) const;

    // What a gift box is worth; none and 0 for a box without points.
    Model::CollectionGiftBoxPoints const* GetCollectionGiftBoxPointsForReference(std::string_view giftBox) const;
    bool GuaranteesPointsInGiftBox(std::string_view giftBox) const;
    int MinCollectionPointsFromGiftBox(std::string_view giftBox, int boxLevel, int userLevel) const;
    int MaxCollectionPointsFromGiftBox(std::string_view giftBox, int boxLevel, int userLevel) const;

    void GrantPoints(int points);
    // The points that waited before those just earned.
    std::int64_t ResultsWalletAmount(int pointsJustEarned) const;
    // How a scoreboard has ended. True when the event has taken it as the last of its results.
    bool ProcessLeaderboardResult(LeaderboardService::LeaderboardResult const& result) const;
    // Claims every tier reached, in one transaction. Points beyond the end of a repeating path wait for the next call.
    ApplyPointsResultData ApplyPointsForCycle(Model::User& user);

    // The player's path. Where no segment fits it is empty: all numbers are 0 then, and points keep waiting.
    std::vector<std::shared_ptr<Model::CollectionEventRewardSegment const>> RewardSegments() const;
    Tiers GetCollectionRewardTiers() const;
    Tiers RewardTiersForBucket(int bucket) const;
    int NextRewardTierIndex() const;
    int ActiveRewardTierIndex() const { return std::max(NextRewardTierIndex() - 1, 0); }
    bool AllRewardTiersClaimed() const;
    int PointsRequiredForNextRewardTier() const;
    int CurrentRewardBucket() const;
    float GetPercentageTowardsNextRewardTier(bool useUnappliedProgress) const;
    bool HasReachedNextTier() const;
    bool HasFinishedPathForGood() const;
    // Points that wait, a reward to claim, or an ad on offer.
    bool HasNews() const;

    bool CanRepeat() const { return CanRepeatFromCycle(Progress()->CurrentTierLoop); }
    bool CanRepeatFromCycle(int cycle) const;
    // The rewards that later runs of the path have in place of the usual ones, by run and tier.
    std::vector<RewardOverrideWithTierIdx> GetAllSpecialRewards() const;
    std::vector<RewardOverrideWithTierIdx> GetAllInterestingSpecialRewards() const;

    // An ad for more points is offered after so many points and matches.
    std::shared_ptr<Model::AdPlacement const> AdPlacement() const;
    bool HasMetRewardedAdRequirements() const;
    bool HasEarnedEnoughPointsForRewardedAd() const;
    bool HasPlayedEnoughGamesForRewardedAd() const;
    int PointsForRewardedAd() const;
    void ResetRewardedAdOfferProgress() { Progress()->ResetRewardedAdOfferProgress(); }

    bool SuppressedByFTUE() const override;
    std::string EventInfoActionButtonLabel() const override { return TextOf("play.small"); }
    std::string const& EventViewPrefabReference() const override { return Row().EventViewTemplateReference; }
    std::string const& EventInfoPrefabReference() const override { return Row().EventInfoTemplateReference; }

private:
    std::optional<Model::CollectionRewardTier> NextOrLastTier() const;
    int PointsFromGiftBox(int points, int boxLevel, int userLevel) const;
    void ClaimTiersReached(Model::User& user, Tiers const& tiers, ApplyPointsResultData& result);
    void RollOver(int pathLength);
};
