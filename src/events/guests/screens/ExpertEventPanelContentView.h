// What the page of an expert event shows above its bar: the guest, or the ranking. Whenever the page is shown, the
// points that have waited fly out of the wallet into the bar. Their rewards are granted before anything moves, so the
// show may be cut short at any moment.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "engine/values/Describe.h"
#include "events/guests/ExpertEventHelper.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

class EventView;
class Image;
class Text;
class TweenAnimator;
namespace View::ExpertEvent {
class ExpertEventRewardProgressBar;
}

namespace View {

class ExpertEventPanelContentView : public EventListeningBehaviour {
public:
    static constexpr float POINT_ANIM_TIME = 0.6f;

    virtual void Initialize(std::shared_ptr<LiveCollectionEvent> collectionEvent, ::EventView& page,
                            Callback introComplete);
    virtual void OnShown();
    void OnDisable() override;

protected:
    virtual void ToggleInput(bool enabled);
    virtual void UpdateState();

    std::shared_ptr<LiveCollectionEvent> const& CollectionEvent() const { return collectionEvent; }
    ExpertStore::Row Expert() const { return ExpertEventHelper::GetExpert(*collectionEvent); }
    bool ExpertOwned() const;

private:
    friend struct Describe<ExpertEventPanelContentView>;
    using Tier = Model::CollectionRewardTier;

    void AnimateProgress();
    void QueueRewards(ActionQueue& queue, int points, int barValue, bool expertOwned);
    void QueueBar(ActionQueue& queue, int from, int points);
    void AnimateReward(Tier const& tier, bool expertOwned, Callback onComplete);
    void Finish();

    void OpenWallet(Callback onComplete);
    void HideWallet();
    void TweenPointsFromWallet(int points);

    Ref<SceneObject> wallet;
    Ref<Text> walletPointText;
    Ref<Image> walletIcon;
    Ref<Utilities::MultiPrefabInstantiator> iconInstantiator;
    Ref<TweenAnimator> tweenAnimator;
    Ref<ExpertEvent::ExpertEventRewardProgressBar> progressBarRewards;

    std::shared_ptr<LiveCollectionEvent> collectionEvent;
    Ref<::EventView> eventView;
    Callback onIntroComplete;
    ExpertEventHelper::GrantedRewardsData playing;
    ActionQueue show;
};

}

template <> struct Describe<View::ExpertEventPanelContentView> {
    using Self = View::ExpertEventPanelContentView;
    static constexpr std::string_view name = "ExpertEventPanelContentView";
    static constexpr FieldList fields{
        Member<&Self::wallet>,           Member<&Self::walletPointText>, Member<&Self::walletIcon>,
        Member<&Self::iconInstantiator>, Member<&Self::tweenAnimator>,   Member<&Self::progressBarRewards>,
    };
};
