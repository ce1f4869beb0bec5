// After rewards with a hat, a frame or a stamp among them: offers to put it on.
#pragma once
#include "lobby/experts/IPostRewardsAnimation.h"

#include <string>
#include <vector>

struct CosmeticItemReceivedData {
    // Its action wears the first of them.
    static CosmeticItemReceivedData For(std::vector<std::string> granted);

    std::vector<std::string> ItemReferences;
    Callback EquipAction;
};

namespace PostRewardsAnimation {

class ShowCosmeticItemReceivedModal final : public IPostRewardsAnimation {
public:
    using Present = std::function<void(CosmeticItemReceivedData const&, Callback onComplete)>;
    ShowCosmeticItemReceivedModal(CosmeticItemReceivedData received, Present present)
        : data(std::move(received))
        , showModal(std::move(present)) {}

    bool EligibleToShow() const override { return !data.ItemReferences.empty(); }
    void Show(Callback onComplete) override { showModal(data, std::move(onComplete)); }

private:
    CosmeticItemReceivedData data;
    Present showModal;
};

}
