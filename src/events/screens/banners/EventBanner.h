// The banner of one live event, in the list of events and in their dialogs.
#pragma once
#include "events/screens/banners/EventBannerData.h"
#include "ui/instantiators/PrefabInstantiator.h"

class EventPromoRibbon;
class JButton;
class Text;
namespace View {
class SimpleClock;
}

class EventBanner : public Component {
public:
    // Keys of the table EventBanners.
    static constexpr char const* DEFAULT_PREFAB_REF = "default";
    static constexpr char const* COMPACT_PREFAB_REF = "compact";
    static constexpr char const* QUIZORA_LIVE_PREFAB_REF = "quizora_live";

    // May be called again to show another event.
    void Initialize(EventBannerData const& newData);

private:
    friend struct Describe<EventBanner>;

    void ShowArt();
    void ShowBadge();
    void ShowClock();
    // The clock's time source, with side effects: each call also updates the badge and hides the
    // clock container once no time is left.
    TimeSpan Tick();

    Ref<Utilities::PrefabInstantiator> bannerContentInstantiator;
    Ref<Utilities::PrefabInstantiator> dynamicEventBannerBackgroundInstantiator;
    Ref<Text> titleText;
    // This one and the two overlays may be missing from a prefab, so they are tested before use;
    // the other Refs are not.
    Ref<Text> optionalSubtitleText;
    Ref<SceneObject> clockContainer;
    Ref<View::SimpleClock> clock;
    Ref<Text> clockLabel;
    Ref<JButton> button;
    Ref<EventPromoRibbon> promoTextRibbon;
    Ref<SceneObject> notificationsBadge;
    Ref<SceneObject> optionalDarkeningOverlay;
    Ref<SceneObject> optionalHighlightOverlay;
    // Kept because Tick needs it long after Initialize.
    EventBannerData data;
};
