/*
 * Runs a routine that shows one item, fades it out, waits, and fades in the next. `cycle` holds
 * the routine's handle and tells whether it runs, while currentCycle outlives a stop.
 */
#include "ui/animators/CyclingDisplay.h"

#include "engine/assets/Registered.h"
#include "engine/frame/Time.h"
#include "engine/graphics/CanvasGroup.h"

template <> struct Describe<CyclingDisplay> {
    static constexpr std::string_view name = "CyclingDisplay";
    static constexpr FieldList fields{
        Member<&CyclingDisplay::itemsToCycle>,    Member<&CyclingDisplay::autoPlay>,
        Member<&CyclingDisplay::visibleDuration>, Member<&CyclingDisplay::transitionDuration>,
        Member<&CyclingDisplay::pauseDuration>,
    };
};
template struct Registered<CyclingDisplay>;

void CyclingDisplay::OnEnable() {
    if (autoPlay) Play();
}

void CyclingDisplay::Play() {
    // A second call during a run does nothing. An empty list is turned away because Cycle indexes
    // it and takes a remainder by its size.
    if (cycle || itemsToCycle.empty() || !Owner().ActiveInHierarchy()) return;
    SetAllAlphas(0);
    cycle = StartRoutine(Cycle());
}

void CyclingDisplay::Stop() {
    if (!cycle) return;
    std::exchange(cycle, std::nullopt)->Stop();
    SetAllAlphas(1);
}

void CyclingDisplay::SetAllAlphas(float alpha) {
    for (auto const& item : itemsToCycle)
        if (item) item->SetAlpha(alpha);
}

Routine CyclingDisplay::Cycle() {
    itemsToCycle[currentCycle]->SetAlpha(1);
    while (true) {
        co_await Seconds(visibleDuration);
        co_await Fade(1, 0);
        co_await Seconds(pauseDuration);
        // Moves on while nothing is seen; with 3 items, 2 is followed by 0.
        currentCycle = (currentCycle + 1) % itemsToCycle.size();
        co_await Fade(0, 1);
    }
}

Routine CyclingDisplay::Fade(float from, float to) {
    // The lower bound keeps the division below from dividing by zero.
    float const duration = std::max(0.01f, transitionDuration);
    for (float passed = 0; passed <= duration; passed += Time::Delta()) {
        itemsToCycle[currentCycle]->SetAlpha(Lerp(from, to, passed / duration));
        co_await NextFrame();
    }
    // The loop can end short of the full duration, so the exact end value is set here.
    itemsToCycle[currentCycle]->SetAlpha(to);
}
