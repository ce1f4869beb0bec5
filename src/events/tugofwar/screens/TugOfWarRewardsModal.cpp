/*
 * Shows how a tug of war ended and hands over what it earned. Initialize copies the result, and
 * the later steps read that copy. A claim first grants the rewards, then runs their animations one
 * after the other in a queue, whose last step closes the modal. The back button takes the same
 * path through the claim button.
 */
#include "events/tugofwar/screens/TugOfWarRewardsModal.h"

#include "app/Quizora.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/tugofwar/TugOfWar.h"
#include "events/tugofwar/TugOfWarReports.h"
#include "events/tugofwar/screens/TugOfWarSlider.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"
#include "ui/ScreenKit.h"

template <> struct Describe<TugOfWarRewardsModal> {
    using Self = TugOfWarRewardsModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "TugOfWarRewardsModal";
    static constexpr FieldList fields{
        Member<&Self::slider>,        Member<&Self::particles>,         Member<&Self::title>,
        Member<&Self::teamStatus>,    Member<&Self::userRank>,          Member<&Self::userReward>,
        Member<&Self::teamReward>,    Member<&Self::teamRewardSection>, Member<&Self::claimButton>,
        Member<&Self::detailsButton>,
    };
};
template struct Registered<TugOfWarRewardsModal>;

void TugOfWarRewardsModal::Initialize(Model::TugOfWarRewardData const& result) {
    data = result;
    // Keeps the player here until he has claimed; Close lifts this before it dismisses.
    SetDismissability(ModalDismissability::NotDismissable);
    slider->Initialize(data.Event);
    particles->SetActive(data.TeamWon());
    // Builds a translation key from the outcome: "title" becomes "tug_of_war_rewards.title_won" or
    // "tug_of_war_rewards.title_lost".
    auto const ending = [won = data.TeamWon()](std::string const& what) {
        return TranslationStore::GetText("tug_of_war_rewards." + what + (won ? "_won" : "_lost"));
    };
    title->SetText(ending("title"));
    teamStatus->SetText(ending("team"));
    userRank->SetText(TranslationStore::Format("tug_of_war_rewards.user_rank", {data.UserRank()}));
    userReward->Initialize(data.UserReward);
    teamReward->Initialize(data.TeamReward);
    teamRewardSection->SetActive(data.TeamWon());
    claimButton->SetActive(true);
    claimButton->SetAction([this] { OnClaimButton(); });
    // Hidden until SetOnDetailsButton decides from the stored result. That call therefore has to
    // follow Initialize, which would otherwise hide the button again.
    detailsButton->SetActive(false);
    QuizoraLogger::EventRewardsModal(TugOfWar::TeamIndex(*data.Event), data.UserRank(), *data.Event);
}

// Returns true whether or not the button could be tapped at that moment.
bool TugOfWarRewardsModal::HandleBackButton() {
    claimButton->InvokeActionIfTappable();
    return true;
}

void TugOfWarRewardsModal::SetOnDetailsButton(Callback action) {
    detailsButton->SetActive(data.ShowLeaderboardDetails());
    detailsButton->SetAction(std::move(action));
}

// The buttons go only when the rewards are stored.
void TugOfWarRewardsModal::OnClaimButton() {
    auto const granted = data.Grant(*Quizora::User);
    claimButton->SetActive(false);
    detailsButton->SetActive(false);
    // Without anything granted there is nothing to animate, so the queue is skipped.
    if (granted.IsEmpty()) return Close();
    ActionQueue queue(*this);
    // Each currency gets a step of its own that starts from the display it was shown in; an absent
    // reward or another kind of item is passed over. The steps capture copies of the reward and of
    // the display's reference, because the pairs of this list are gone once the loop ends, while
    // the queue may still be running.
    for (auto const& [reward, display] : {std::pair{data.UserReward, userReward}, {data.TeamReward, teamReward}}) {
        if (!reward || !reward->IsCurrency()) continue;
        queue.Enqueue([=, this](Callback resume) { AnimateCurrencyRewardClaim(*reward, *display, resume); });
        queue.Enqueue([this](Callback resume) { AfterAWhile(0.2f, std::move(resume)); });
    }
    queue.Enqueue([=, this](Callback resume) { AnimateRemainingRewardClaims(granted, resume); });
    queue.EnqueueImmediateConsuming([this] { Close(); });
    queue.Start();
}

void TugOfWarRewardsModal::AnimateCurrencyRewardClaim(Model::ItemAmountWithData const& reward,
                                                      ItemAmountDisplay const& source, Callback onComplete) {
    RewardAnimationSequencer::ShowObtainRewardsView(
        {.GrantedRewards = GrantedRewards(Model::ItemAmounts({reward.ItemAmount()})),
         .OnClose = std::move(onComplete),
         .CurrencyLayoutRect = source.Owner()});
}

// Currencies are taken out because they have had their own steps before this one.
void TugOfWarRewardsModal::AnimateRemainingRewardClaims(GrantedRewards const& granted, Callback onComplete) {
    RewardAnimationSequencer::ShowObtainRewardsView(
        {.GrantedRewards = granted.Without(Model::Item::Types::Currency), .OnClose = std::move(onComplete)});
}

void TugOfWarRewardsModal::Close() {
    SetDismissability(ModalDismissability::Dismissable);
    Dismiss();
}
