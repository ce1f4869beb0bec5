// Offers the membership as a step of the results, which go on however the player answers.
#pragma once
#include "core/flow/EventManager.h"
#include "match/results/IResultsAction.h"
#include "shop/vip/VipUpsellModalData.h"

class VipUpsellModalResultsAction : public IResultsAction {
public:
    explicit VipUpsellModalResultsAction(std::shared_ptr<VipUpsellModalData> offer)
        : data(std::move(offer)) {}

    int Priority() const override { return 2; }
    void Play(Callback onComplete) override {
        data->SetCallbacks(onComplete, onComplete, onComplete);
        EventManager::Trigger(EventKeys::ShowVipUpsellModal, data);
    }

private:
    std::shared_ptr<VipUpsellModalData> data;
};
