// A finished match: how it ended, what it brought, and what other features want to show for it. The hooks fill it in,
// and the results screen plays it back. All of it is granted already.
#pragma once
#include "events/guests/RankChangeData.h"
#include "match/payout/Rewards.h"
#include "match/results/IResultsAction.h"
#include "match/results/ResultTypes.h"
#include "rewards/GrantedRewards.h"
#include "rewards/records/RewardTrack.h"

class LiveCollectionEvent;
struct MiniStoreData;
namespace Game {
class GameOpponentData;
}
namespace Model {
class LockedStageController;
struct BetScale;
struct Stage;
}

struct ResultsData {
    using EventPoints = OrderedMap<std::string, int>; // by the reference of a collection event

    std::shared_ptr<Model::Stage const> Stage;
    std::shared_ptr<Model::BetScale const> Bet;
    std::shared_ptr<Game::GameOpponentData> OpponentData;
    ResultTypes ResultType = ResultTypes::None;
    int NumberOfQuestionsAnsweredCorrectly = 0;
    int FinalTierCash = 0; // the prize of the rung that is kept
    std::string FinalTierCashStr;
    bool JustLevelled = false;

    Game::Rewards PlayerRewards;
    Game::Rewards OpponentRewards;
    std::string GiftboxAffectedByVipMilestonePerk;
    int GiftboxGrindProgressPossible = 0;
    int GiftboxGrindProgressMade = 0;
    // The points of the box in the battle pass that runs, and what its limit let through.
    std::string BattlePassEvent;
    int BattlePassProgressPossible = 0;
    int BattlePassProgressMade = 0;
    bool BattlePassLimitReached = false;
    // What hooks granted on the side.
    GrantedRewards AuxillaryGrantedRewardsNotYetAnimated;

    // After a match in a room: its record, and the milestones of its track that were reached.
    std::shared_ptr<Model::LockedStageController> LockedStageProgress;
    std::vector<std::pair<Model::RewardTrackMilestone, GrantedRewards>> LockedStageGrantedRewards;

    std::vector<std::shared_ptr<LiveCollectionEvent>> AffectingCollectionEvents;
    EventPoints CollectionEventPoints;
    // The player lacked gems in the match, and has not seen the store yet.
    std::shared_ptr<MiniStoreData> QueuedMiniStoreDataAtGameEnd;

    // What the piggy bank's new points are worth in gems.
    std::int64_t PiggyBankEquivalentHardCurrencyAdded = 0;
    // Empty until the ranking of an expert event has answered.
    std::shared_ptr<std::optional<ExpertEventLeaderboardService::RankChangeData>> ExpertEventLeaderboardRankChange =
        std::make_shared<std::optional<ExpertEventLeaderboardService::RankChangeData>>();

    bool Won() const { return ResultType == ResultTypes::Won; }
    bool Lost() const { return ResultType == ResultTypes::Lost; }

    // It found the slots full, and is lost unless one is freed before the player leaves.
    bool BoxLacksSlot() const;

    // Fills these four; a bonus is what a flash event adds.
    void CalculateBaseAndBonusCurrencyAndXP();
    int BaseSoftCurrencyReward = 0;
    int BonusSoftCurrencyReward = 0;
    int BaseXpReward = 0;
    int BonusXpReward = 0;

    // With what was granted on the side. Gems come only from there and from a new level.
    int TotalSoftCurrency() const;
    int TotalHardCurrency() const;
    int TotalXP() const;
    EventPoints GetNonZeroCollectionPointRewards() const;
    // The same, with the events themselves.
    std::vector<std::pair<std::shared_ptr<LiveCollectionEvent>, int>> EventsWithPoints() const;

    void EnqueueAdditionalAction(std::shared_ptr<IResultsAction> action);
    // Equal ones in the order in which they came.
    std::vector<std::shared_ptr<IResultsAction>> GetAdditionalActionsSortedByPriority() const;

private:
    std::map<int, std::vector<std::shared_ptr<IResultsAction>>, std::greater<>> additionalActions;
};
