// The ribbons of the live events on a stage. Where there are too many, those of bonuses and discounts stay.
#pragma once
#include "lobby/stages/screens/StageViewEventRibbon.h"

struct StageOffer;

class StageRibbons : public Component {
public:
    using Ribbons = std::vector<StageViewEventRibbon::Data>;

    // A room has one of its own, before those of the events.
    void SetRoomRibbon(StageViewEventRibbon::Data ribbon) { roomRibbon = std::move(ribbon); }
    void UpdateEventRibbons(StageOffer const& offer, Ribbons const& dynamicRibbons);
    void HideAllEventRibbons();

private:
    friend struct Describe<StageRibbons>;
    static Ribbons BuildDataForCollectionEventRibbons(StageOffer const& offer);
    void SetEventRibbons(Ribbons collection, Ribbons const& dynamic);

    std::vector<Ref<StageViewEventRibbon>> eventRibbons;
    std::optional<StageViewEventRibbon::Data> roomRibbon;
};
