/*
 * Switches the reward groups on or off for a match and later lets the event points take over the
 * piggy bank's place. Initialize settles what is visible and whether there is anything to swap;
 * the toggle uses up that permission and runs its fades one after the other.
 */
#include "match/results/screens/sections/ResultsRewardsLayoutManager.h"

#include "ui/ScreenKit.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<ResultsRewardsLayoutManager> {
    static constexpr std::string_view name = "ResultsRewardsLayoutManager";
    static constexpr FieldList fields{
        Member<&ResultsRewardsLayoutManager::rewardBoxInstantiatorContainer>,
        Member<&ResultsRewardsLayoutManager::softCurrencyContainer>,
        Member<&ResultsRewardsLayoutManager::xpContainer>,
        Field{"eventPoints", &ResultsRewardsLayoutManager::eventPointsFadeGroup},
        Field{"piggyBank", &ResultsRewardsLayoutManager::piggyBankFadeGroup},
    };
};
template struct Registered<ResultsRewardsLayoutManager>;

void ResultsRewardsLayoutManager::Initialize(bool box, bool softCurrency, bool xp, bool eventPoints, bool piggyBank) {
    rewardBoxInstantiatorContainer->SetActive(box);
    softCurrencyContainer->SetActive(softCurrency);
    xpContainer->SetActive(xp);
    canToggle = eventPoints && piggyBank;
    // With both rewards the piggy bank comes first, and the event points stay off until the
    // toggle.
    eventPointsFadeGroup->Owner().SetActive(eventPoints && !piggyBank);
    piggyBankFadeGroup->Owner().SetActive(piggyBank);
}

void ResultsRewardsLayoutManager::ToggleEventsPointsAndPiggyBankActive(float factor, Callback onComplete) {
    // The flag is cleared before the first fade, so a second call, even halfway through, goes
    // straight to its callback.
    if (!std::exchange(canToggle, false)) {
        SafeInvoke(onComplete);
        return;
    }
    float const seconds = TOGGLE_DURATION * factor;
    ActionQueue queue(*this);
    queue.Enqueue([this, seconds](Callback resume) {
        TweenHelper::Alpha(*piggyBankFadeGroup, 0, 1, seconds)->SetOnComplete(resume);
    });
    queue.EnqueueImmediateConsuming([this] {
        piggyBankFadeGroup->Owner().SetActive(false);
        eventPointsFadeGroup->Owner().SetActive(true);
        // The group becomes active fully transparent, or it could flash up before its fade begins.
        eventPointsFadeGroup->SetAlpha(0);
    });
    queue.Enqueue([this, seconds](Callback resume) {
        TweenHelper::Alpha(*eventPointsFadeGroup, 1, 0, seconds)->SetOnComplete(resume);
    });
    // The caller hears back after both fades, 0.4 seconds in all with a factor of 1.
    queue.EnqueueImmediateConsuming([onComplete] { SafeInvoke(onComplete); });
    queue.Start();
}
