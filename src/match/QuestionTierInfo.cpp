/*
 * Lays out a match's ladder, one rung per question, and reads event points and milestones from it.
 * Prizes and safe marks are filled in elsewhere, after FillLadder.
 */
#include "match/QuestionTierInfo.h"

namespace Model {

void QuestionTierInfo::FillLadder(std::vector<QuestionTierInfo>& ladder, std::vector<Model::Question> questions) {
    int const rungs = static_cast<int>(questions.size());
    ladder.resize(rungs);
    for (int index = 0; index < rungs; ++index)
        ladder[index] = {
            .Question = std::move(questions[index]), .TierIdx = index, .IsLastQuestion = index == rungs - 1};
}

QuestionTierInfo::EventPoints QuestionTierInfo::GetCollectionPointsForTier() const {
    EventPoints amounts;
    for (auto const& [event, points] : CollectionPoints) amounts[event] = points.Amount;
    return amounts;
}

QuestionTierInfo::EventPoints QuestionTierInfo::GetCumulativeCollectionPoints() const {
    EventPoints sums;
    for (auto const& [event, points] : CollectionPoints) sums[event] = points.Cumulative;
    return sums;
}

// With safe rungs at TierIdx 4 and 9, the rung at 9 has one safe rung below it and returns 1.
int QuestionTierInfo::GetMilestoneIndex(std::vector<QuestionTierInfo> const& ladder) const {
    if (!IsSafe) return -1;
    auto const safeBelow = [&](QuestionTierInfo const& rung) { return rung.IsSafe && rung.TierIdx < TierIdx; };
    return static_cast<int>(std::ranges::count_if(ladder, safeBelow));
}

}
