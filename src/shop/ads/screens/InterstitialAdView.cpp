// Announces an ad on the screen between two scenes, and takes itself away after a while, whatever became of the ad.
#include "ui/ScreenKit.h"

class InterstitialAdView : public Component {
public:
    static constexpr float TIME_BEFORE_HIDE = 5;

    void Start() override {
        Waiting::After(*this, TIME_BEFORE_HIDE, [this] { Owner().SetActive(false); });
    }
};

template <> struct Describe<InterstitialAdView> {
    static constexpr std::string_view name = "InterstitialAdView";
    static constexpr FieldList<> fields{};
};
template struct Registered<InterstitialAdView>;
