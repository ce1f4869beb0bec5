// A page of the lobby's ticker: how far the player is from an event's next reward, or that one waits.
#pragma once
#include "core/Callback.h"
#include "core/time/DateTime.h"
#include "engine/graphics/Image.h"
#include "engine/text/Text.h"
#include "events/EventFwd.h"
#include "ui/buttons/JButton.h"
#include "ui/instantiators/PrefabInstantiator.h"
#include "ui/progress/ProgressBar.h"
#include "ui/progress/SimpleClock.h"

class ProgressBarLobbyEventBannerView : public Component {
public:
    // All that one showing of the page needs. The clock, banner, bar and counts are used while
    // progress is below its maximum; the claim content takes just the name, the icon and its own
    // button action.
    struct Data {
        std::string EventName;
        DateTime EventEndTime;
        // May be empty; the page then shows no banner behind the progress.
        Utilities::Prefab EventBannerPrefab;
        std::shared_ptr<Sprite const> EventIcon;
        int CurrentProgress = 0;
        // Reaching this number, and not a full ProgressBarFillRatio, is what turns the page to the
        // claim content.
        int MaxProgress = 0;
        // Goes to the bar as it is, without being checked against the two counts.
        float ProgressBarFillRatio = 0;
        Callback InProgressButtonAction;
        Callback ClaimButtonAction;
    };

    // Virtual, and the overload below ends in it, so a subclass that overrides it also handles
    // pages built from an event.
    virtual void Initialize(Data const& data);
    // Both buttons open the page of the event.
    void Initialize(std::shared_ptr<IEvent> const& evnt, int progress, int maxProgress, float fillRatio);
    // Read from the scene object itself, so there is no separate flag that could drift from what
    // is shown.
    bool UsingLargeIcon() const { return inProgressEventIconLarge->Owner().ActiveSelf(); }
    void SetUsingLargeIcon(bool large);

    void OnEnable() override;
    void OnDisable() override { eventTitleAndTimerClock->StopTicking(); }

private:
    friend struct Describe<ProgressBarLobbyEventBannerView>;

    void ShowProgress(Data const& data);
    void ShowClaim(Data const& data);

    // Exactly one of these two contents is active after Initialize.
    Ref<SceneObject> eventInProgressContent;
    Ref<SceneObject> eventClaimableContent;
    Ref<Utilities::PrefabInstantiator> eventBannerInstantiator;
    Ref<Image> inProgressEventIcon;
    Ref<Image> inProgressEventIconLarge;
    Ref<View::SimpleClock> eventTitleAndTimerClock;
    Ref<ProgressBar> progressBar;
    Ref<JButton> inProgressSectionButton;
    Ref<Image> claimableEventIcon;
    Ref<Text> claimableSectionTitleText;
    Ref<JButton> claimButton;
    // True while the progress content is shown. It is state and not a scene reference, so it is
    // missing from the field list below, and OnEnable relies on it.
    bool timerInUse = false;
};

// Stands after the class because the member pointers need its full definition; the friend
// declaration in the class lets them name private fields.
template <> struct Describe<ProgressBarLobbyEventBannerView> {
    using Self = ProgressBarLobbyEventBannerView;
    static constexpr std::string_view name = "ProgressBarLobbyEventBannerView";
    static constexpr FieldList fields{
        Member<&Self::eventInProgressContent>,
        Member<&Self::eventClaimableContent>,
        Member<&Self::eventBannerInstantiator>,
        Member<&Self::inProgressEventIcon>,
        Member<&Self::inProgressEventIconLarge>,
        Member<&Self::eventTitleAndTimerClock>,
        Member<&Self::progressBar>,
        Member<&Self::inProgressSectionButton>,
        Member<&Self::claimableEventIcon>,
        Member<&Self::claimableSectionTitleText>,
        Member<&Self::claimButton>,
    };
};
