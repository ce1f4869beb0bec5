/*
 * Fills one card in two situations. Before the match it announces the challenge without a bar; in
 * the results its title, icon and bar follow the progress. Both go through Initialize, which sets
 * every part anew, so a card can be filled again with other data. ShowReward needs no card and
 * also serves the widget shown during a match.
 */
#include "lobby/goals/challenges/screens/MiniChallengeEntry.h"

#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/ProgressBar.h"

template <> struct Describe<MiniChallengeEntry> {
    using Self = MiniChallengeEntry;
    static constexpr std::string_view name = "MiniChallengeEntry";
    static constexpr FieldList fields{
        Member<&Self::titleText>,     Member<&Self::descriptionText>,
        Member<&Self::progressBar>,   Member<&Self::miniChallengeGenericIcon>,
        Member<&Self::checkmarkIcon>, Member<&Self::rewardDisplay>,
    };
};
template struct Registered<MiniChallengeEntry>;

// The kind of item decides the format: currency is written as cash, the rest with a multiplier in
// front. A single item shows no number.
void MiniChallengeEntry::ShowReward(ItemAmountDisplay& display, Model::ItemAmountWithData const& reward) {
    bool const money = ItemStore::TypeOf(reward.ItemReference) == Model::Item::Types::Currency;
    // Captures `money` by value, so the format does not depend on this call still running.
    auto const format = [money](std::int64_t amount) {
        return money ? TextFormatter::Cash(amount) : TextFormatter::LeadingMult(TextFormatter::Commas(amount));
    };
    display.Initialize(reward, {.HideAmountTextIfOneOrLess = true, .TextFormatter = format});
}

// Passes false whatever UseProgressBar says, as there is no progress to show yet.
void MiniChallengeEntry::InitializeForMatchmakingView(MiniChallengeViewData const& data) {
    Initialize("mini_challenges.matchmaking.challenge_found", data, false);
}

void MiniChallengeEntry::InitializeForResults(MiniChallengeViewData const& data) {
    Initialize(data.Progress.Completed ? "mini_challenges.results_modal.success.subtitle"
                                       : "mini_challenges.results_modal.failure.subtitle",
               data, data.UseProgressBar);
}

void MiniChallengeEntry::Initialize(std::string_view titleKey, MiniChallengeViewData const& data,
                                    bool showProgressBar) {
    titleText->SetText(TranslationStore::GetText(titleKey));
    descriptionText->SetText(data.Description);
    progressBar->Owner().SetActive(showProgressBar);
    // A requirement of 0 would leave the bar without a range, so its maximum is at least 1. The
    // text below still gives the real requirement.
    progressBar->SetMaxProgress(static_cast<float>(std::max(data.Progress.MaxValue, 1)));
    progressBar->SetProgress(static_cast<float>(data.Progress.CurrentProgress));
    progressBar->SetText(TextFormatter::CommaFraction(data.Progress.CurrentProgress, data.Progress.MaxValue));
    // Exactly one of the two icons is on: the check mark once the challenge is met, the generic
    // one until then.
    checkmarkIcon->SetActive(data.Progress.Completed);
    miniChallengeGenericIcon->SetActive(!data.Progress.Completed);
    ShowReward(*rewardDisplay, data.Reward);
}
