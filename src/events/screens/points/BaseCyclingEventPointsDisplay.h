// Several live events may give points at once, and there is room for one: this shows them in turn.
#pragma once
#include "engine/frame/Routine.h"
#include "engine/graphics/CanvasGroup.h"
#include "engine/values/Describe.h"
#include "events/collection/CollectionEventHelper.h"
#include "ui/tween/TweenCollection.h"

// In seconds.
struct CyclingEventPointsDisplayAnimationConfig {
    float CycleWaitTime = 1;
    float TimeToFadeOut = 0.1f;
    float TimeToFadeIn = 0.1f;
    float TimeToFadeInFlash = 0.3f;
};

namespace View {

struct CyclingDisplayProperties {
    bool PerformAutoCycling = false;
    float CycleAnimStartDelay = 0;
};

class BaseCyclingEventPointsDisplay : public Component {
public:
    using DisplayProperties = CyclingDisplayProperties;
    using Entries = std::vector<CollectionPointsDisplayData>;

    Entries const& PointsDisplayDatas() const { return pointsDisplayDatas; }
    CollectionPointsDisplayData const& CurrentlyDisplayedData() const {
        return pointsDisplayDatas.at(currentDisplayIdx);
    }

    // Turning takes two entries, and a display that is on the screen.
    void BeginAutoCyclingIfStopped();
    void RestartAutoCyclingFromFirstElement();
    void StopAutoCycling();
    // False, and no call back, when it can't turn or turns already.
    bool AnimateToNextIfStopped(Callback onComplete);

    void OnEnable() override;
    void OnDisable() override { StopAutoCycling(); }

protected:
    void Initialize(Entries pointsData, DisplayProperties newProperties, bool keepCurrentDisplayIndex);
    DisplayProperties const& Properties() const { return properties; }
    virtual void SetupForItemAmount(CollectionPointsDisplayData const& entry) = 0;
    // What flashes after a turn; may be none.
    virtual SceneObject* GetImage() const = 0;

private:
    friend struct Describe<BaseCyclingEventPointsDisplay>;
    bool CanStartTurning() const;
    Routine Cycle();
    Routine TurnOnce(Callback onComplete);
    Routine Turn();

    Ref<CanvasGroup> canvasGroup;
    CyclingEventPointsDisplayAnimationConfig animConfig;

    Entries pointsDisplayDatas;
    DisplayProperties properties;
    std::size_t currentDisplayIdx = 0;
    RoutineHandle cycling;
    RunningTween fade;
    bool turning = false;
};

}

template <> struct Describe<View::BaseCyclingEventPointsDisplay> {
    static constexpr FieldList fields{Member<&View::BaseCyclingEventPointsDisplay::canvasGroup>};
};
