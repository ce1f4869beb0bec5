/*
 * Shows how a rivalry ended and settles it when the player leaves. Initialize keeps a copy of the
 * data and picks the texts, button and container by outcome. Claim, continue, close and back all
 * lead to Settle, which runs the granting callback from the data and then either dismisses the
 * modal or plays the reward view first.
 */
#include "events/rivals/screens/RivalEventRewardsModal.h"

#include "events/rivals/RivalEventHelper.h"
#include "events/rivals/screens/RivalAmounts.h"
#include "events/rivals/screens/RivalEventCorners.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"
#include "ui/ScreenKit.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<RivalEventRewardsModal> {
    using Base = GenericModal;
    using Self = RivalEventRewardsModal;
    static constexpr std::string_view name = "RivalEventRewardsModal";
    static constexpr FieldList fields{
        Member<&Self::corners>,
        Member<&Self::rewardDisplay>,
        Member<&Self::userScore>,
        Member<&Self::opponentScore>,
        Member<&Self::claimButton>,
        Member<&Self::continueButton>,
        Member<&Self::title>,
        Member<&Self::rewardTitle>,
        Member<&Self::rewardsContainer>,
        Member<&Self::lossNoRewardsContainer>,
    };
};
template struct Registered<RivalEventRewardsModal>;

void RivalEventRewardsModal::Initialize(Data const& rivalryData) {
    using enum ActiveRivalry::Outcome;
    data = rivalryData;
    auto const& rivalry = data.ActiveRivalry;
    auto const outcome = rivalry.GetOutcome();
    corners->Show(rivalry);
    RivalAmounts::ShowScore(*userScore, rivalry.PlayerScore);
    RivalAmounts::ShowScore(*opponentScore, rivalry.Opponent.CurrentScore);
    RivalAmounts::Show(*rewardDisplay,
                       RivalEventHelper::ProcessRewardBasedOnOutcome(rivalry.GeneratedBounty.Reward, outcome));

    // A tie counts as not lost: it shows the claim button and the rewards, under its own texts.
    bool const lost = outcome == PlayerLost;
    claimButton->SetActive(!lost);
    rewardsContainer->SetActive(!lost);
    continueButton->SetActive(lost);
    lossNoRewardsContainer->SetActive(lost);
    // The word ends the translation keys: a tie gives rivals_event.rewards_modal.title.tie.
    // Whatever is neither a loss nor a tie reads as a win.
    std::string const ending = lost ? "loss" : outcome == Tie ? "tie" : "win";
    title->SetText(TranslationStore::GetText("rivals_event.rewards_modal.title." + ending));
    if (!lost) rewardTitle->SetText(TranslationStore::GetText("rivals_event.rewards_modal.reward_title." + ending));
    claimButton->SetAction([this] { Settle(); });
    continueButton->SetAction([this] { Settle(); });
    SetCloseAndBackButtonAction([this] { Settle(); });
}

// The button goes only when everything is stored.
void RivalEventRewardsModal::Settle() {
    // Empty after the first settling, so a second tap or a back press during the reward view does
    // nothing.
    if (!data.GrantRewardIfApplicableAndUpdateEventState) return;
    auto const granted = data.GrantRewardIfApplicableAndUpdateEventState();
    // Cleared only after the call has returned; cleared earlier, a call that threw could not be
    // tried again.
    data.GrantRewardIfApplicableAndUpdateEventState = {};
    // Copies OnClose, as the lambda is also used by the reward view and the delay, after Settle
    // has returned.
    auto const leave = [this, onClose = data.OnClose] { Dismiss(onClose); };
    if (granted.IsEmpty()) return leave();
    TweenHelper::PopOut(claimButton->Owner(), 1.1f, 0.2f);
    RewardAnimationSequencer::ShowObtainRewardsView(
        {.GrantedRewards = granted,
         .OnClose = [this, leave] { AfterAWhile(TIME_TO_CLOSE_AFTER_CLAIM, leave); },
         .CurrencyLayoutRect = rewardDisplay->Owner()});
}
