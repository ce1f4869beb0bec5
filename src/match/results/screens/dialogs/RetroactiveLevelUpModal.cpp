/*
 * Counts the player from an old level up to a new one, then reveals the reward and a continue
 * button that opens the reward view. Initialize sets the starting state, and OnShowComplete starts
 * the animation once per Initialize. The animation is a queue in which each step waits for the one
 * before it. The modal closes only after the reward view reports that it has closed.
 */
#include "match/results/screens/dialogs/RetroactiveLevelUpModal.h"

#include "core/flow/keys/RewardKeys.h"
#include "core/numbers/Numbers.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<RetroactiveLevelUpModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "RetroactiveLevelUpModal";
    static constexpr FieldList fields{
        Member<&RetroactiveLevelUpModal::headerLevelText>, Member<&RetroactiveLevelUpModal::currentLevelText>,
        Member<&RetroactiveLevelUpModal::addedLevelsText>, Member<&RetroactiveLevelUpModal::arrowUpIcon>,
        Member<&RetroactiveLevelUpModal::rewardDisplay>,   Member<&RetroactiveLevelUpModal::continueButton>,
    };
};
template struct Registered<RetroactiveLevelUpModal>;

void RetroactiveLevelUpModal::Initialize(Data const& newData) {
    data = newData;
    counted = false;
    headerLevelText->SetText(TranslationStore::Format("level_up.reached", {data.NewLevel}));
    // Uses data.NewLevel as well, so data has to be stored first.
    ShowLevel(data.OldLevel);
    currentLevelText->Transform().SetScale({0.85f, 0.85f});
    addedLevelsText->Transform().SetScale({0.9f, 0.9f});
    addedLevelsText->Owner().SetActive(true);
    arrowUpIcon->SetActive(true);

    auto const items = data.GrantedRewards.AllItemsGranted().AsItemAmountsList();
    // Only the first granted item is displayed, though the reward view later receives all the
    // rewards. With no items the display gets an empty optional, since front() on an empty list
    // would be undefined.
    rewardDisplay->Initialize(items.empty() ? std::nullopt : std::optional(items.front()), {.Type = "single"});
    rewardDisplay->Transform().SetScale({0, 0});
    continueButton->SetActive(false);
    // Hidden and locked until the animation ends, so that the reward cannot be claimed halfway
    // through the count.
    continueButton->SetInteractable(false);
    continueButton->SetAction([this] { AnimateRewardsAndCloseModal(); });
}

bool RetroactiveLevelUpModal::HandleBackButton() {
    continueButton->InvokeActionIfTappable();
    return true;
}

void RetroactiveLevelUpModal::OnShowComplete() {
    // The exchange sets the flag and returns its old value in one step, so a second call finds
    // true and does nothing.
    if (!std::exchange(counted, true)) AnimateLevelIncrease();
}

void RetroactiveLevelUpModal::AnimateLevelIncrease() {
    ActionQueue queue(*this);
    auto const scale = [&](Component& scaled, float to, float seconds, Ease ease) {
        // The inner lambda copies its values and holds a Ref to the object, because it runs after
        // this method and its local variables have gone.
        queue.Enqueue([=, object = Ref(scaled.Owner())](Callback resume) {
            Tweens::Scale(*object, {to, to}, seconds)->SetEase(ease).SetOnComplete(resume);
        });
    };
    auto const pause = [&](float seconds) {
        queue.Enqueue([=, this](Callback resume) { AfterAWhile(seconds, std::move(resume)); });
    };
    // The pauses and tweens in this queue add up to about eight seconds before the continue button
    // can be tapped.
    pause(3.5f);
    scale(*addedLevelsText, 1.2f, 0.6f, Ease::OutQuart);
    scale(*addedLevelsText, 1, 0.25f, Ease::InQuart);
    pause(0.6f);
    queue.Enqueue([this](Callback resume) { CountUp(resume); });
    scale(*addedLevelsText, 0, 0.2f, Ease::InCirc);
    // Switched off only after the shrink to zero; the arrow icon is not touched here.
    queue.EnqueueImmediateConsuming([this] { addedLevelsText->Owner().SetActive(false); });
    pause(0.2f);
    scale(*rewardDisplay, 1, 0.3f, Ease::OutBack);
    pause(0.2f);
    queue.EnqueueImmediateConsuming([this] {
        continueButton->SetActive(true);
        // The scale is set to zero in the same step that activates the button, so that it grows
        // from nothing instead of flashing at full size.
        continueButton->Transform().SetScale({0, 0});
    });
    scale(*continueButton, 1, 0.3f, Ease::OutBack);
    queue.EnqueueImmediateConsuming([this] { continueButton->SetInteractable(true); });
    queue.Start();
}

void RetroactiveLevelUpModal::CountUp(Callback onComplete) {
    constexpr float seconds = 2;
    SoundManager::PlaySound("level-up");
    Tweens::Scale(addedLevelsText->Owner(), {0.8f, 0.8f}, seconds)->SetEase(Ease::InOutQuad);
    Tweens::Scale(currentLevelText->Owner(), {1, 1}, seconds)->SetEase(Ease::InOutQuad);
    // The three tweens last equally long and share one easing, so the queue can resume from this
    // one alone. The float is rounded for display, so 6.4 shows as level 6.
    Tweens::Value(Owner(), static_cast<float>(data.OldLevel), static_cast<float>(data.NewLevel), seconds,
                  [this](float level) { ShowLevel(RoundToInt(level)); })
        ->SetEase(Ease::InOutQuad)
        .SetOnComplete(std::move(onComplete));
}

void RetroactiveLevelUpModal::ShowLevel(int level) {
    currentLevelText->SetText(NumberText(level));
    // The two texts always add up to the new level: going from 5 to 8, they start at 5 and +3,
    // pass 7 and +1, and end at 8 and +0.
    addedLevelsText->SetText(TextFormatter::LeadingPlus(NumberText(data.NewLevel - level)));
}

void RetroactiveLevelUpModal::AnimateRewardsAndCloseModal() {
    // Locks the button at once, so that a second tap or the back button cannot open the reward
    // view twice.
    continueButton->SetInteractable(false);
    Callback const leave = [this] { Dismiss(data.OnClose); };
    // The modal stays open beneath the reward view, which uses the reward display's rectangle.
    // WhileAlive guards the callback in case the modal is gone by the time the view closes.
    EventManager::Trigger(EventKeys::ShowObtainRewardsView,
                          {.GrantedRewards = data.GrantedRewards,
                           .OnClose = WhileAlive(*this, [this, leave] { AfterAWhile(0.2f, leave); }),
                           .CurrencyLayoutRect = rewardDisplay->ItemLayoutRect().Owner()});
}
