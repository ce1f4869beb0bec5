/*
 * Shows how a mini challenge ended and lets the player claim the reward or close the window.
 * Whether Granted holds a value picks the title, sound, layout and button in Initialize. Both
 * buttons end in Dismiss with the caller's OnComplete, but the claim path first runs a queue that
 * shrinks the button and opens the reward view.
 */
#include "lobby/goals/challenges/screens/MiniChallengeResultsModal.h"

#include "core/scheduling/GroupLock.h"
#include "lobby/goals/challenges/screens/MiniChallengeEntry.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/items/ItemDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<MiniChallengeResultsModal> {
    using Self = MiniChallengeResultsModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "MiniChallengeResultsModal";
    // These members are private; naming them here compiles because the class befriends this
    // specialisation.
    static constexpr FieldList fields{
        Member<&Self::mainContent>,
        Member<&Self::titleText>,
        Member<&Self::claimButton>,
        Member<&Self::dismissButton>,
        Member<&Self::rewardDisplay>,
        Member<&Self::miniChallengeEntry>,
        Member<&Self::topSectionGraphics>,
        Member<&Self::contentYPosWithTopSection>,
        Member<&Self::contentYPosWithoutTopSection>,
    };
};
// Explicit instantiation, needed because nothing else in this source file uses the template.
template struct Registered<MiniChallengeResultsModal>;

void MiniChallengeResultsModal::Initialize(MiniChallengeResultsModalData const& data) {
    bool const met = data.Granted.has_value();
    titleText->SetText(TranslationStore::GetText(met ? "mini_challenges.results_modal.success.title"
                                                     : "mini_challenges.results_modal.failure.title"));
    SoundManager::PlaySound(met ? "goal" : "popdown");
    miniChallengeEntry->InitializeForResults(data.Challenge);
    for (auto const& graphic : topSectionGraphics) graphic->SetActive(met);
    mainContent->Transform().SetAnchoredPosition({0, met ? contentYPosWithTopSection : contentYPosWithoutTopSection});
    if (met) rewardDisplay->Initialize(data.Challenge.Reward);

    // Claim leaves the button shrunk to zero, inactive and not interactable, so all three are set
    // again in case the modal is initialised a second time.
    claimButton->Transform().SetScale({1, 1});
    claimButton->SetActive(met);
    claimButton->SetInteractable(met);
    // Captures data by copy, since the press comes long after the reference passed to Initialize
    // may have ended.
    claimButton->SetAction([this, data] { Claim(data); });
    dismissButton->SetActive(!met);
    dismissButton->SetAction([this, onComplete = data.OnComplete] { Dismiss(onComplete); });
}

void MiniChallengeResultsModal::Claim(MiniChallengeResultsModalData const& data) {
    // Stops a second press from starting another queue while this one plays.
    claimButton->SetInteractable(false);
    ActionQueue queue(*this);
    // Granted must hold a value here; Initialize shows the claim button only in that case.
    queue.Enqueue([this, granted = *data.Granted](Callback resume) {
        // One key goes to the shrinking tween and one to the reward view's OnClose, so the queue
        // goes on when both are done, whichever ends last.
        auto const keys = GroupLock(resume).GetNewKeys(2);
        Tweens::Scale(claimButton->Owner(), {0, 0}, 0.2f)->SetEase(Ease::InCubic).SetOnComplete([this, key = keys[0]] {
            claimButton->SetActive(false);
            key();
        });
        EventManager::Trigger(EventKeys::ShowObtainRewardsView, {.GrantedRewards = granted,
                                                                 .OnClose = keys[1],
                                                                 .CurrencyLayoutRect = rewardDisplay->Owner(),
                                                                 .SuppressPostRewardAnims = true});
    });
    // Rewards other than a gift box get a pause of 0.15 seconds before the modal closes.
    if (ItemStore::TypeOf(data.Challenge.Reward.ItemReference) != Model::Item::Types::GiftBox)
        queue.Enqueue([this](Callback resume) { AfterAWhile(0.15f, std::move(resume)); });
    queue.EnqueueImmediateConsuming([this, onComplete = data.OnComplete] { Dismiss(onComplete); });
    queue.Start();
}
