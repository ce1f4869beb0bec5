// The label on an event's banner or button that says "New" or "Ends soon".
#pragma once
#include "ui/buttons/LabelBadge.h"

class IEvent;

class EventPromoRibbon : public LabelBadge {
public:
    void Initialize(IEvent const& event);
};
