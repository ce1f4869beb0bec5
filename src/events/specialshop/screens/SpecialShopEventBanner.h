// A special shop event among the shop's banners. Its template comes with the event's art.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

class JButton;
namespace View {
class SimpleClock;
}

class SpecialShopEventBanner : public Component {
public:
    void Initialize(Callback onClickAction);

private:
    friend struct Describe<SpecialShopEventBanner>;

    Ref<JButton> button;
    Ref<View::SimpleClock> timer;
};
