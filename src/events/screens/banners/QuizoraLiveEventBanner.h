// The banner that promotes a live show, on top of the list of events.
#pragma once
#include "engine/graphics/Image.h"
#include "events/QuizoraLiveFakeEventService.h"

class JButton;
class Text;

namespace View {

class SimpleClock;

class QuizoraLiveEventBanner : public Component {
public:
    using Data = QuizoraLiveEventBannerData;

    void Initialize(Data const& data);

private:
    friend struct Describe<QuizoraLiveEventBanner>;

    Ref<Image> bannerImage;
    Ref<Text> titleText;
    Ref<Text> clockLabel;
    Ref<SimpleClock> clock;
    Ref<JButton> button;
};

}
