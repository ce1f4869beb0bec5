// The button below a reward that multiplies it for an ad.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

#include <string>

template <class T> struct Describe;
class RewardedAdButtonController;
class Text;

class ResultsAdButton : public Component {
public:
    using OnAdViewed = std::function<void(std::string const& placement)>;

    void Offer(std::string const& placement, OnAdViewed onAdViewed);
    void Withdraw();

private:
    friend struct Describe<ResultsAdButton>;
    Ref<RewardedAdButtonController> controller;
    Ref<Text> description;
};
