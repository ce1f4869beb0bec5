// Says over the ladder how the race has ended, with one or two boxes, until the player taps.
#pragma once
#include "events/giftboxes/screens/ladder/ProgressViewGiftBoxHolder.h"
#include "ui/buttons/JButton.h"

class CanvasGroup;

class BasicPvPResultPanel : public Component {
public:
    // The boxes are still there when it calls back.
    void Show(std::string const& info, std::string const& tip, ProgressViewGiftBoxInitializer const& primary,
              std::optional<ProgressViewGiftBoxInitializer> const& secondary, Callback onClosed);
    void Hide(Callback onComplete);

    ProgressViewGiftBoxHolder& PrimaryBoxHolder() const { return *primaryBoxHolder; }
    ProgressViewGiftBoxHolder& SecondaryBoxHolder() const { return *secondaryBoxHolder; }

private:
    friend struct Describe<BasicPvPResultPanel>;

    Ref<ProgressViewGiftBoxHolder> primaryBoxHolder;
    Ref<ProgressViewGiftBoxHolder> secondaryBoxHolder;
    Ref<CanvasGroup> backgroundGroup;
    Ref<JButton> fullScreenButton;
    Ref<Text> infoText;
    Ref<Text> tipText;
};
