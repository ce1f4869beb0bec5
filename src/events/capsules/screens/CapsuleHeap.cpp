/*
 * Shows how full the machine is by switching capsules on and off, and animates them while a prize
 * is drawn. The resting places are recorded once, and each tumble is computed from them.
 */
#include "events/capsules/screens/CapsuleHeap.h"

#include "ui/ScreenKit.h"

template <> struct Describe<CapsuleHeap> {
    static constexpr std::string_view name = "CapsuleHeap";
    static constexpr FieldList<> fields{};
};
template struct Registered<CapsuleHeap>;

void CapsuleHeap::Remember() {
    // Recorded only the first time: a later tumble may start while the capsules are still in the
    // air, and those positions must not become the resting places.
    if (!places.empty()) return;
    for (auto const& capsule : Owner().Children())
        places.push_back({capsule->Transform().AnchoredPosition(), capsule->Transform().Rotation()});
}

void CapsuleHeap::SetFilling(int remaining, int total) {
    auto const capsules = static_cast<int>(Owner().ChildCount());
    // Rounds up, so one prize left still shows a capsule: with 10 capsules and 1 of 30 left, (10 +
    // 29) / 30 gives 1. A total of zero shows none.
    int const shown = total > 0 ? (remaining * capsules + total - 1) / total : 0;
    int number = 0;
    for (auto const& capsule : Owner().Children()) capsule->SetActive(number++ < shown);
}

void CapsuleHeap::Tumble(float seconds) {
    Remember();
    tumbling.Cancel();
    constexpr float leaps = 19; // half turns of the sine
    tumbling = Tweens::Value(Owner(), 0, 1, seconds, [this](float way) {
        // Falls from 1 to 0, and leap and spin are scaled by it, so each capsule ends exactly at
        // its recorded place. The spin starts at 1080 degrees, three full turns, so the first
        // frame shows no jump in rotation.
        float const rest = 1 - way;
        float const course = leaps * (1 - rest * rest);
        for (std::size_t i = 0; i < places.size(); ++i) {
            // Shifts the sine for each capsule, so that neighbours don't leap in step.
            auto const phase = static_cast<float>(i) * 1.7f;
            float const height = std::abs(std::sin(course + phase)) * (18 + 9 * static_cast<float>(i % 4));
            Vector2 const leap{std::sin(course * 0.6f + phase) * 16 * rest, height * rest};
            auto& capsule = Owner().Child(i).Transform();
            capsule.SetAnchoredPosition(places[i].Offset + leap);
            capsule.SetRotation(places[i].Rotation + (i % 2 ? 1080.0f : -1080.0f) * rest * rest);
        }
    });
}
