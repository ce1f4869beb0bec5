// What travels with EventKeys::LTOTrigger: the place that the player has come to, where offers may be waiting.
#pragma once
#include "shop/records/OfferGroup.h"

struct OfferTriggerData {
    Model::OfferGroup::Trigger Trigger = Model::OfferGroup::Trigger::None;
    std::string Parameter{};
};
