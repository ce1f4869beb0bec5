// Shows a grant from a row of displays on the screen, one display after the other: dice come last, and then the gift
// boxes open. A screen derives from it to say what its displays show, and where.
#pragma once
#include "events/giftboxes/BoxPayloads.h"
#include "rewards/screens/reveal/IAnimationSequencer.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"

template <class T> class RewardItemAnimationSequencer : public IAnimationSequencer {
public:
    // `onDisplaysShown` is a step of its own after the displays; it calls the callback that it gets.
    RewardItemAnimationSequencer(GrantedRewards granted, std::vector<T> displays,
                                 std::function<void(Callback)> onDisplaysShown = {})
        : grantedRewards(std::make_shared<GrantedRewards>(std::move(granted)))
        , itemDisplays(std::move(displays))
        , onItemDisplaysRewardAnimationsComplete(std::move(onDisplaysShown)) {}

    ActionQueue SequenceAnimation() override {
        ActionQueue queue;
        T const* dice = nullptr;
        for (T const& display : itemDisplays)
            if (ItemStore::TypeOf(GetItemAmount(display).ItemReference) == Model::Item::Types::Dice)
                dice = &display;
            else
                QueueDisplay(queue, display);
        if (dice) QueueDisplay(queue, *dice);
        if (onItemDisplaysRewardAnimationsComplete) queue.Enqueue(onItemDisplaysRewardAnimationsComplete);
        if (!grantedRewards->GiftBoxRewards.empty())
            queue.Enqueue([granted = grantedRewards](Callback resume) {
                RewardAnimationSequencer::ShowBoxOpenView({*granted, "", true, true, resume});
            });
        return queue;
    }

protected:
    virtual Model::ItemAmount GetItemAmount(T const& display) const = 0;
    virtual RectTransform& GetLayoutRect(T const& display) const = 0;

private:
    void QueueDisplay(ActionQueue& queue, T const& display) const {
        queue.Enqueue([granted = grantedRewards, amount = GetItemAmount(display),
                       source = Ref(GetLayoutRect(display).Owner())](Callback resume) {
            RewardAnimationSequencer::AnimateReward(amount, *granted, source, resume);
        });
    }

    std::shared_ptr<GrantedRewards> grantedRewards; // shared with the steps, which outlive the sequencer
    std::vector<T> itemDisplays;
    std::function<void(Callback)> onItemDisplaysRewardAnimationsComplete;
};
