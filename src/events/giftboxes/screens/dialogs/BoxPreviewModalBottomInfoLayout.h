// The line above the button of a box's preview: how long the box takes, or why it opens at once.
#pragma once
#include "core/Callback.h"
#include "engine/frame/Routine.h"
#include "engine/objects/Component.h"
#include "events/RemainingTimeData.h"

class Text;
template <class T> struct Describe;
namespace View {
class SimpleClock;
}

class BoxPreviewModalBottomInfoLayout : public Component {
public:
    // Each takes the place of what was shown before.
    void ShowBuyAndOpenText();
    void ShowAnotherBoxInfoText();
    void ShowPreviewUnlockTimeText(RemainingTimeData const& time);
    void ShowTimeRemainingText(std::function<RemainingTimeData()> timeRemaining);
    void DisableAll();

    // The clock stands still while it runs down to the new time.
    void AnimateRemainingTimeToNewValue(RemainingTimeData const& time, Callback onComplete);

    void OnDisable() override;

private:
    friend struct Describe<BoxPreviewModalBottomInfoLayout>;

    void ShowDiscounts(RemainingTimeData const& time);
    Routine RunDown(TimeSpan target, Callback onComplete);

    Ref<SceneObject> timeDiscountIcon;
    Ref<SceneObject> battlePassDiscountIcon;
    Ref<SceneObject> anotherBoxInfoLabel;
    Ref<SceneObject> buyAndOpenLabel;
    Ref<SceneObject> remainingTimeClockLabel;
    Ref<Text> previewUnlockTimeText;
    Ref<Text> timeDiscountLabelText;
    Ref<View::SimpleClock> remainingTimeClock;
};
