/*
 * Fills the table of the team and the hints about the neighbouring reward tiers. Initialize stores
 * the event that everything else reads, so it has to run before UpdateScores. UpdateScores sets
 * selfRank from the scores, has TableOf turn them into entries, and ends with
 * UpdateRewardTierInfo, which looks for the tier of selfRank.
 */
#include "events/tugofwar/screens/TugOfWarUserList.h"

#include "events/collection/LiveCollectionEvent.h"
#include "events/guests/screens/ExpertEventUserList.h"
#include "events/leagues/EntityData.h"
#include "events/tugofwar/TugOfWar.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "services/authentication/AuthUserData.h"
#include "ui/ScreenKit.h"

template <> struct Describe<TugOfWarUserList> {
    using Self = TugOfWarUserList;
    static constexpr std::string_view name = "TugOfWarUserList";
    static constexpr FieldList fields{
        Member<&Self::list>,
        Member<&Self::hints>,
        Member<&Self::nextRewardHint>,
        Member<&Self::nextRewardRank>,
        Member<&Self::nextReward>,
        Member<&Self::previousRewardHint>,
        Member<&Self::previousRewardRank>,
        Member<&Self::previousReward>,
    };
};
template struct Registered<TugOfWarUserList>;

void TugOfWarUserList::Initialize(std::shared_ptr<LiveCollectionEvent> collectionEvent) {
    event = std::move(collectionEvent);
    // Passes the member, since collectionEvent is empty after the move.
    list->Initialize(event);
}

void TugOfWarUserList::UpdateScores() {
    auto const* scores = TugOfWar::TeamBoardScore(*event);
    // Missing scores and an empty top list are treated alike: the list gets null and the rank goes
    // back to -1, so nothing remains from an earlier update.
    if (scores && !scores->TopEntities.empty()) {
        selfRank = scores->SelfEntity ? scores->SelfEntity->Rank : -1;
        auto const table = TableOf(*scores);
        list->UpdateEntries(&table);
    } else {
        selfRank = -1;
        list->UpdateEntries(nullptr);
    }
    UpdateRewardTierInfo();
}

// The best of the team, and the player himself wherever he stands.
TugOfWarUserList::TableData TugOfWarUserList::TableOf(LeaderboardService::LeaderboardScores const& scores) const {
    auto entities = scores.TopEntities;
    auto const isSelf = [](auto const& entity) { return entity.EntityId == AuthUserData::UserId(); };
    // Added only if the top entries lack him, so he doesn't appear twice. With 50 top entries and
    // the player at rank 73, he becomes the 51st entry.
    if (scores.SelfEntity && std::ranges::none_of(entities, isSelf)) entities.push_back(*scores.SelfEntity);

    // An exact half doesn't count as behind.
    bool const teamIsBehind = TugOfWar::CurrentTeamPercentage(*event) < 0.5f;
    std::string const team = TugOfWar::Team(*event);
    TableData table;
    for (auto const& entity : entities) {
        auto& entry = table.Entries.emplace_back(
            ExpertEventLeaderboardService::EntryOf(entity.EntityId, entity.Data, entity.Score, entity.Rank));
        if (entry.UserName.empty()) entry.UserName = LeaderboardHelper::EntityData::DefaultData().Name;
        if (auto const reward = event->Row().TugOfWarBoards->TeamRewardForRank(entity.Rank, team))
            entry.PossibleRewards = {*reward};
        entry.RewardsVeiled = teamIsBehind;
        // The position in this table counted from 1, not the rank on the board: in the case of 50
        // top entries and rank 73 it is 51, while selfRank is 73.
        if (entry.IsSelf) table.SelfRank = static_cast<int>(table.Entries.size());
    }
    return table;
}

void TugOfWarUserList::UpdateRewardTierInfo() {
    auto const tiers = event->Row().TugOfWarBoards->GetRewardTierData(TugOfWar::Team(*event));
    // What follows relies on the tiers being sorted from the best places to the worst. If no tier
    // holds the rank, all the hints are hidden.
    auto const own = std::ranges::find_if(tiers, [this](Tier const& tier) { return tier.RankIsWithinRange(selfRank); });
    bool const isListed = own != tiers.end();
    bool const hasBetter = isListed && own != tiers.begin(), hasWorse = isListed && own + 1 != tiers.end();
    hints->SetActive(hasBetter || hasWorse);
    nextRewardHint->SetActive(hasBetter);
    if (hasBetter) {
        // Names the nearest place of each neighbour. With tiers 1, 2-3 and 4-10 and the player at
        // rank 2, the better hint says 1 and the worse one says 4.
        nextRewardRank->SetText(TranslationStore::Format("tug_of_war_next_reward", {own[-1].MaxRank}));
        nextReward->Initialize(own[-1].UserReward, {.HideAmountTextIfOneOrLess = true});
    }
    previousRewardHint->SetActive(hasWorse);
    if (hasWorse) {
        previousRewardRank->SetText(TranslationStore::Format("tug_of_war_prev_reward", {own[1].MinRank}));
        previousReward->Initialize(own[1].UserReward, {.HideAmountTextIfOneOrLess = true});
    }
}
