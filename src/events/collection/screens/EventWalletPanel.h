// The page of an event whose points wait in a wallet. Whenever it is shown, they leave the wallet and carry the player
// along the rewards. Those are granted before anything moves, so the show may be cut short at any moment. How the way
// looks is up to the panel that derives from this one.
#pragma once
#include "core/flow/EventKey.h"
#include "core/flow/EventListeningBehaviour.h"
#include "engine/objects/Component.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/screens/page/IEventPanel.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

struct CollectionEventInfoModalData;
class Image;
class Text;
class TweenAnimator;

class EventWalletPanel : public EventListeningBehaviour, public IEventPanel {
public:
    void Initialize(std::shared_ptr<IEvent> const& event, EventView& eventView, JButton& infoButton,
                    bool openedForFirstTime, Callback introComplete) override;
    // The points leave once the frame has laid everything out.
    void OnShown() override;
    void OnHidden() override {}
    void OnDisable() override;

protected:
    using Result = LiveCollectionEvent::ApplyPointsResultData;

    virtual EventKey<CollectionEventInfoModalData> const& InfoDialog() const = 0;
    virtual void BuildPath() = 0;
    virtual void ToggleInput(bool on);
    // Where the points fly.
    virtual SceneObject& Marker() const = 0;
    virtual void CountPoints() {}
    // Carries the player from where he stood to where he stands, and ends with ShowBoxesAndPostRewards.
    virtual void AnimateProgress() = 0;
    // The way as it begins again.
    virtual void ShowNextCycle(int cycle) = 0;
    virtual void OnAnimationsComplete() {}

    void ShowBoxesAndPostRewards();

    std::shared_ptr<LiveCollectionEvent> evnt;
    Ref<EventView> view;
    float animationSpeedMultiplier = 1;
    Result playing;
    std::optional<Result> currentApplyPointsResultData; // all that were played, merged

private:
    friend struct Describe<EventWalletPanel>;

    void SetupInfo(JButton& infoButton, bool openedForFirstTime);
    // Runs the step unless the panel has gone.
    Callback Then(void (EventWalletPanel::*step)());
    void OpenWallet();
    void TweenPointsFromWallet();
    void PostAddPoints();
    void PostRewardFlow();
    void BeginNextCycle();
    void AnimationsComplete();

    Ref<TweenAnimator> tweenAnimator; // "show_wallet", "add_points", "hide_wallet"
    Ref<Utilities::MultiPrefabInstantiator> iconInstantiator;
    Ref<SceneObject> wallet;
    Ref<Image> walletIcon;
    Ref<Text> walletPointText;

    Callback onIntroComplete;
    bool infoAutoShowing = false;
    std::shared_ptr<GrantedRewards> keptBack; // from the top bar, until the show is over
};

template <> struct Describe<EventWalletPanel> {
    static constexpr std::string_view name = "EventWalletPanel";
    static constexpr FieldList fields{
        Member<&EventWalletPanel::tweenAnimator>,   Member<&EventWalletPanel::iconInstantiator>,
        Member<&EventWalletPanel::wallet>,          Member<&EventWalletPanel::walletIcon>,
        Member<&EventWalletPanel::walletPointText>,
    };
};
