/*
 * Turns a finished match in a room into points on the room's track, and pays the milestones that
 * are then due. GameEnd counts the points, and AddPoints works on a new controller from the store.
 * The grants, the claimed mark and the progress are written within one transaction; after it, the
 * results receive the rewards and the updated controller.
 */
#include "lobby/rooms/LockedStageRewardUpdater.h"

#include "app/Quizora.h"
#include "data/local/Transaction.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "lobby/rooms/LockedStageReports.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "match/IMode.h"
#include "match/Logic.h"
#include "match/results/ResultsData.h"
#include "player/User.h"
#include "services/analytics/QuizoraLogger.h"

#include <cmath>

namespace Game {

void LockedStageRewardUpdater::GameEnd(Logic const& logic, ResultsData& results) {
    AddPoints(PointsEarned(logic), results);
}

int LockedStageRewardUpdater::PointsEarned(Logic const& logic) const {
    auto const values = stage->GetCollectionPointValues(Quizora::User->Level, logic.Mode().SoftCurrencyBet().get(),
                                                        logic.Mode().HardCurrencyBet().get());
    // With the last safe tier at index 4 and the active question at 6, this is max(4, 5) = 5, so
    // indexes 0 to 5 earn points. Below 0 the loop does not run and the points are 0.
    int const reached = std::max(logic.QuestionIndexOfLastSafeTierReached(), logic.ActiveQuestion.Index - 1);
    int const last = std::min(static_cast<int>(logic.TierInfos().size()) - 1, reached);
    int points = 0;
    // Rounding comes before the sum: three values of 1.4 make 3, not 4.
    for (int index = 0; index <= last; ++index) points += static_cast<int>(std::nearbyint(values.at(index)));
    return points;
}

void LockedStageRewardUpdater::AddPoints(int points, ResultsData& results) const {
    auto& store = Model::PlayerLockedStageStore::Instance();
    auto room = store.GetPlayerLockedStage(*stage);
    auto& track = room.RewardTrack;
    QuizoraLogger::LockedStageAddPoints(*stage, static_cast<int>(track.ProgressMade), points, QuizoraLogger::MatchId());
    track.ProgressMade += points;

    Com::Tarv::Sqlite::Transaction transaction;
    decltype(results.LockedStageGrantedRewards) paid;
    // Asked after the points went on, so that milestones reached by this match are among them.
    auto const due = track.UnclaimedRewards();
    for (auto entry = due.begin(); entry != due.end(); ++entry) {
        // Skips an entry that equals an earlier one, so a repeated pair is granted once.
        if (std::find(due.begin(), entry, *entry) != entry) continue;
        auto const& [milestone, reward] = *entry;
        // The reports know this name with its tab, though the check of names frowns on it.
        TransactionData data("conditional_unlock_room_reward_receive\t", stage->LockedRoomReference);
        data.Data.SetAmount(milestone.Milestone).SetTier(static_cast<int>(track.RewardTrack->IndexOf(milestone)));
        GrantedRewards const granted = Quizora::User->Grant(reward, data, true);
        Model::CosmeticItemSources::RememberSource(granted.GrantedItems, stage->Reference);
        // Neighbouring entries of one milestone share a row: 100, 100, 200 give two rows.
        if (paid.empty() || paid.back().first != milestone) paid.emplace_back(milestone, GrantedRewards());
        paid.back().second.Append(granted);
        track.RewardsClaimed = std::max<std::uint32_t>(track.RewardsClaimed, milestone.Milestone);
    }
    store.Write(room);
    transaction.Commit();

    // This must come before the move below, which empties the list.
    for (auto const& [milestone, granted] : paid) results.AuxillaryGrantedRewardsNotYetAnimated.Append(granted);
    results.LockedStageGrantedRewards = std::move(paid);
    results.LockedStageProgress = std::make_shared<Model::LockedStageController>(std::move(room));
}

}
