/*
 * Shows the reward amount for a Facebook sign-in and hides its object when the reward can't be
 * earned. The visibility is worked out in Awake and again at each AuthUpdate.
 */
#include "core/flow/keys/AccountKeys.h"
#include "data/settings/SettingsStore.h"
#include "services/authentication/StandAloneAuthHelper.h"
#include "ui/ScreenKit.h"

namespace View {

// On a button that connects to Facebook: the gems that it brings, as long as they can be had.
class FBIncentiveSticker : public EventListeningBehaviour {
public:
    void Awake() override {
        EventListeningBehaviour::Awake();
        // Read once, in Awake: a setting that changes later does not reach a sticker that is
        // already there.
        rewardAmount->SetText(std::to_string(SettingsStore::GetInt(Model::Settings::FACEBOOK_SIGN_IN_REWARD_AMOUNT)));
        Listen(EventKeys::AuthUpdate, [this] { UpdateVisibility(); });
        UpdateVisibility();
    }

private:
    friend struct Describe<FBIncentiveSticker>;

    // Asks the helper anew instead of keeping a flag that could go stale.
    void UpdateVisibility() { Owner().SetActive(StandAloneAuthHelper::CanEarnFacebookReward()); }

    Ref<Text> rewardAmount;
};

}

template <> struct Describe<View::FBIncentiveSticker> {
    static constexpr std::string_view name = "FBIncentiveSticker";
    static constexpr FieldList fields{Member<&View::FBIncentiveSticker::rewardAmount>};
};
template struct Registered<View::FBIncentiveSticker>;
