/*
 * Gathers what a screen shows of a challenge: text, progress, reward, and whether a bar makes
 * sense. The results build on the same data and add what was granted.
 */
#include "lobby/goals/challenges/MiniChallengeViewData.h"

#include "core/diagnostics/Log.h"

MiniChallengeViewData MiniChallengeViewData::Create(Model::GameMiniChallenge const& challenge, Tiers const& tiers) {
    auto const& row = *challenge.CurrentMiniChallenge;
    auto const progress = challenge.GetProgress(tiers);
    // Three right answers get a bar; one beaten opponent or 500 coins do not.
    bool const countsCoins = row.Type == Model::MiniChallenge::ChallengeType::WinSoftCurrencyRequiredForQuestion;
    return {row.GetDescription(tiers), progress, progress.MaxValue >= 2 && !countsCoins,
            challenge.Reward().ReplaceWithAltIfCannotEarnMore()};
}

MiniChallengeResultsModalData MiniChallengeResultsModalData::Create(Model::GameMiniChallenge const& challenge,
                                                                    MiniChallengeViewData::Tiers const& tiers,
                                                                    std::optional<GrantedRewards> const& granted) {
    MiniChallengeResultsModalData data{MiniChallengeViewData::Create(challenge, tiers), granted};
    if (!granted) return data;
    // Shows what was really paid. The reward from Create is worked out after the grant and may
    // differ by then. With any other number of items, that one stays and the mismatch is logged.
    auto const amounts = granted->GrantedItems.BaseItemAmounts.AsItemAmountsList();
    if (amounts.size() == 1)
        data.Challenge.Reward = Model::ItemAmountWithData(amounts.front().ItemReference, amounts.front().Amount);
    else
        Com::Tarv::Utilities::Log::Exception("MiniChallengeResultsModalDataFactory",
                                             "Attempted to create data for a completed challenge and expected exactly "
                                             "1 granted reward, but there were: " +
                                                 std::to_string(amounts.size()));
    return data;
}
