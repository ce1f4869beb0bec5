// Adds to a sequence what follows rewards: whatever the grants bring along, and what comes after an opened gift box.
#pragma once
#include "rewards/GrantedRewards.h"
#include "rewards/screens/reveal/IAnimationSequencer.h"

class PostAnimationsDecorator final : public IAnimationSequencer {
public:
    explicit PostAnimationsDecorator(std::vector<GrantedRewards> grants,
                                     std::shared_ptr<IAnimationSequencer> decorated = nullptr)
        : decorateSequencer(std::move(decorated))
        , grantedRewardsOrder(std::move(grants)) {}
    explicit PostAnimationsDecorator(GrantedRewards const& grant,
                                     std::shared_ptr<IAnimationSequencer> decorated = nullptr)
        : PostAnimationsDecorator(std::vector{grant}, std::move(decorated)) {}

    ActionQueue SequenceAnimation() override;
    GrantedRewards GetAllGrantedRewardsCombined() const;

private:
    std::shared_ptr<IAnimationSequencer> decorateSequencer;
    std::vector<GrantedRewards> grantedRewardsOrder;
};
