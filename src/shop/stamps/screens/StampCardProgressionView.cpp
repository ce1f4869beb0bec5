/*
 * Brings the gem counter to the front, lets the card play its new stamps, and then puts the
 * counter back, destroys its own object and calls the caller's callback.
 */
#include "shop/stamps/screens/StampCardProgressionView.h"

#include "rewards/screens/topbar/TopBar.h"
#include "shop/stamps/screens/StampCardController.h"
#include "ui/ScreenKit.h"

template <> struct Describe<View::StampCardProgressionView> {
    static constexpr std::string_view name = "StampCardProgressionView";
    static constexpr FieldList fields{
        Member<&View::StampCardProgressionView::stampCard>,
    };
};
template struct Registered<View::StampCardProgressionView>;

void View::StampCardProgressionView::PlayRewardsEvent(Data const& data) {
    TopBar::BringFront(ItemStore::HARD_CURRENCY, "stamp_card");
    // The callback is captured as a copy, since the play may outlast the referenced data.
    stampCard->ShowStampsEarned(data.PlayerData, data.Rewards, [this, onComplete = data.OnComplete] {
        TopBar::SendBack(ItemStore::HARD_CURRENCY, "stamp_card");
        Destroy(Owner());
        SafeInvoke(onComplete);
    });
}
