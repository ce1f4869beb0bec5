/*
 * Counts a currency label to a new amount and flies icons into it. `amount` takes the goal as soon
 * as a count starts, while the label catches up. A new count cancels the running tween but keeps
 * its waiters in `waitingForCount`, and EndCount calls them all together. Flights play the
 * animation named after the item, and lifts above dialogs last until their last reason is gone.
 */
#include "rewards/screens/topbar/CurrencyPanel.h"

#include "engine/layout/Canvas.h"
#include "ui/ScreenKit.h"
#include "ui/animators/FlyingObject.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenAnimator.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<CurrencyPanel> {
    static constexpr std::string_view name = "CurrencyPanel";
    static constexpr FieldList fields{
        Field{"item", &CurrencyPanel::itemReference},
        Member<&CurrencyPanel::countSeconds>,
        Member<&CurrencyPanel::arrivalSound>,
        Member<&CurrencyPanel::text, Optional>,
        Member<&CurrencyPanel::icon>,
        Member<&CurrencyPanel::storeButton, Optional>,
        Member<&CurrencyPanel::plusIcon, Optional>,
        Member<&CurrencyPanel::flyingIcons>,
        Member<&CurrencyPanel::tweenAnimator>,
    };
};
template struct Registered<CurrencyPanel>;

void CurrencyPanel::ShowAmount(std::int64_t to) {
    counting.Cancel();
    amount = to;
    text->SetText(TextFormatter::Commas(amount));
    EndCount();
}

bool CurrencyPanel::CountTo(std::int64_t to, Callback onComplete) {
    // The goal is stored at once, so a change during a count adds to the goal and not to the
    // number on screen: 100 on its way to 150, then 20 more, makes 170.
    std::int64_t const from = std::exchange(amount, to);
    if (to < 0 || to == from) return false;
    if (!ActiveAndEnabled()) {
        // An inactive panel jumps to the amount. This still releases earlier waiters, and false
        // tells the caller to go on by itself.
        ShowAmount(to);
        return false;
    }
    counting.Cancel();
    waitingForCount.push_back(std::move(onComplete));
    counting = TweenHandleExtensions::AddOnComplete(TweenHelper::TweenCashWithComma(*text, from, to, countSeconds),
                                                    WhileAlive(*this, [this] { EndCount(); }));
    return true;
}

void CurrencyPanel::EndCount() {
    // The list is emptied before the calls, so a callback that starts another count puts its
    // waiter into a fresh list and not into the one being walked.
    for (Callback const& waiting : std::exchange(waitingForCount, {})) SafeInvoke(waiting);
}

void CurrencyPanel::Fly(int count, RectTransform const& source, float speedMultiplier, Callback onArrival) {
    // The earlier flight has to land first, because its arrival clears the container that the new
    // icons go into.
    tweenAnimator->CancelNamedAnimation(itemReference, true);

    // Makes an icon 1.1 times as high as the source: a source of 60 and a container of 100 give a
    // scale of 0.66.
    float const scale = 1.1f * source.Size().y / flyingIcons->Transform().Size().y;
    // The icons only stand for the amount: 500 coins fly as 15. Zero makes none, but the animation
    // still plays and reports its arrival, without the sound.
    for (int i = 0; i < std::min(count, MAX_FLYING_ICONS); ++i) {
        FlyingObject& flying = *flyingIcons->InstantiateOneOfMany<FlyingObject>();
        flying.SetSprite(itemReference);
        flying.Transform().SetPosition(source.ToWorld(source.Rectangle().Center()));
        flying.Transform().SetScale({scale, scale});
        flying.PlayEffectOnTarget(flyingIcons->Owner());
    }
    auto const arrive = [this, count, onArrival = std::move(onArrival)] {
        if (count > 0) SoundManager::PlaySound(arrivalSound);
        flyingIcons->DestroyAllObjects();
        onArrival();
    };
    tweenAnimator->PlayAnimationByName(itemReference, WhileAlive(*this, arrive), speedMultiplier);
}

void CurrencyPanel::CancelFlight() {
    tweenAnimator->CancelNamedAnimation(itemReference);
    flyingIcons->DestroyAllObjects();
}

void CurrencyPanel::BringFront(std::string const& reason) {
    bringForwardReasons.insert(reason);
    Canvas& canvas = Owner().GetOrAdd<Canvas>();
    canvas.SetOverrideSorting(true);
    canvas.SetSortingOrder(LIFTED_SORTING_ORDER);
}

void CurrencyPanel::SendBack(std::string const& reason) {
    // An unknown reason erases nothing and leaves the canvas alone. A reason given twice is held
    // once, so one call takes it back.
    if (bringForwardReasons.erase(reason) && bringForwardReasons.empty())
        Owner().GetOrAdd<Canvas>().SetOverrideSorting(false);
}

void CurrencyPanel::ToggleStoreButton(bool on) {
    storeButton->SetActive(on);
    plusIcon->SetActive(on);
}
