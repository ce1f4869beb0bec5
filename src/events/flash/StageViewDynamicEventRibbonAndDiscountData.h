// What a flash event says on the card of a stage: a ribbon, and for a discount a sticker on the price.
#pragma once
#include "events/EventFwd.h"
#include "shop/store/SavingsDiscount.h"

#include <optional>
#include <string>

struct Sprite;
namespace Game {
struct ModeCost;
}
namespace Model {
struct Stage;
}

namespace View {

struct StageViewDynamicEventRibbonAndDiscountData {
    std::string LabelText;
    bool UseSpecialColor = false; // on the highest stage of the event that is open to the player
    std::shared_ptr<Sprite const> EventIconSprite;
    std::optional<::SavingsDiscount> SavingsDiscount{};

    // One for each event that changes something on this stage.
    static std::vector<StageViewDynamicEventRibbonAndDiscountData>
    GetDataForEvents(DynamicEvents const& events, Model::Stage const& stage, Game::ModeCost const& cost, int userLevel);
};

}
