// Shows the points of one live event at a time, and turns through them where several events give some.
#pragma once
#include "core/Callback.h"
#include "engine/frame/Routine.h"
#include "engine/graphics/CanvasGroup.h"
#include "engine/values/Describe.h"
#include "events/collection/CollectionEventHelper.h"

#include <vector>

class Image;

// In seconds.
struct CyclingEventPointsDisplayAnimationConfig {
    float CycleWaitTime = 1.5f;
    float TimeToFadeAway = 0.1f;
    float TimeToFadeBack = 0.1f;
    float TimeToFadeInFlash = 0.3f;
};

namespace View {

class BaseCyclingEventPointsDisplay : public Component {
public:
    using Entries = std::vector<CollectionPointsDisplayData>;
    struct DisplayProperties {
        bool PerformAutoCycling = false;
        float CycleAnimStartDelay = 0;
    };

    Entries const& PointsDisplayDatas() const { return pointsDisplayDatas; }
    // Only while there are entries.
    CollectionPointsDisplayData const& CurrentlyDisplayedData() const {
        return pointsDisplayDatas.at(currentDisplayIdx);
    }

    // Nothing turns with fewer than two entries, or while the display is hidden; `onComplete` is dropped then.
    void BeginAutoCyclingIfStopped();
    void AnimateToNextIfStopped(Callback onComplete = {});
    void RestartAutoCyclingFromFirstElement();
    void StopAutoCycling();

    void OnEnable() override;
    void OnDisable() override { StopAutoCycling(); }

protected:
    void Initialize(Entries entries, DisplayProperties newProperties, bool keepCurrentDisplayIndex);
    DisplayProperties const& Properties() const { return properties; }

    virtual void SetupForItemAmount(CollectionPointsDisplayData const& entry) = 0;
    // The icon that lights up after a turn; may be none.
    virtual SceneObject* GetImage() const = 0;

private:
    friend struct Describe<BaseCyclingEventPointsDisplay>;

    bool CanStartTurning() const;
    Routine Cycle();
    Routine TurnOnce(Callback onComplete);
    Routine Turn();
    Routine Fade(float from, float to, float seconds);

    Ref<CanvasGroup> canvasGroup;
    CyclingEventPointsDisplayAnimationConfig animConfig;
    Entries pointsDisplayDatas;
    DisplayProperties properties;
    std::size_t currentDisplayIdx = 0;
    std::optional<float> alphaAtRest; // during a turn
    RoutineHandle cycling;
};

}

template <> struct Describe<View::BaseCyclingEventPointsDisplay> {
    static constexpr std::tuple fields{
        Field{"canvasGroup", &View::BaseCyclingEventPointsDisplay::canvasGroup},
    };
};
