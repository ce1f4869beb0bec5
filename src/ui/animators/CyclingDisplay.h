// Several displays in one place, of which one is seen at a time; every few seconds it fades to the next. When it is
// stopped, all are seen.
#pragma once
#include <vector>

#include "engine/frame/Routine.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;
class CanvasGroup;

class CyclingDisplay : public Component {
public:
    // Goes on with the display that was seen last.
    void Play();
    void Stop();

    void OnEnable() override;
    void OnDisable() override { Stop(); }

private:
    friend struct Describe<CyclingDisplay>;

    void SetAllAlphas(float alpha);
    Routine Cycle();
    Routine Fade(float from, float to);

    std::vector<Ref<CanvasGroup>> itemsToCycle;
    bool autoPlay = true;
    float visibleDuration = 3;
    float transitionDuration = 0.25f;
    float pauseDuration = 0.25f;

    std::size_t currentCycle = 0;
    std::optional<RoutineHandle> cycle;
};
