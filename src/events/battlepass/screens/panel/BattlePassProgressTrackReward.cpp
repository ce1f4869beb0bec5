#include "events/battlepass/screens/panel/BattlePassProgressTrackReward.h"

#include "rewards/screens/items/ItemIconHelper.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<View::BattlePassProgressTrackReward> {
    using Self = View::BattlePassProgressTrackReward;
    static constexpr std::string_view name = "BattlePassProgressTrackReward";
    static constexpr FieldList fields{
        Field{"rewardButton", &Self::rewardButton},
        Field{"contents", &Self::contents},
        Field{"dullBackground", &Self::dullBackground},
        Field{"brightBackground", &Self::brightBackground},
        Field{"godray", &Self::godray},
        Field{"disabledOverlay", &Self::disabledOverlay},
        Field{"notificationsContainer", &Self::notificationsContainer},
        Field{"attention", &Self::attention},
        Field{"checkmark", &Self::checkmark},
        Field{"lockIcon", &Self::lockIcon},
        Field{"itemIconContainerNoQuantity", &Self::itemIconContainerNoQuantity},
        Field{"itemIconContainerWithQuantity", &Self::itemIconContainerWithQuantity},
        Field{"itemQuantityText", &Self::itemQuantityText},
    };
};
template struct Registered<View::BattlePassProgressTrackReward>;

namespace View {

void BattlePassProgressTrackReward::Initialize(Model::ItemAmountWithData const& item, bool isPremium,
                                               Callback buttonAction) {
    SetUpItemDisplay(item);
    brightBackground->SetActive(isPremium);
    dullBackground->SetActive(!isPremium);
    rewardButton->SetInteractable(static_cast<bool>(buttonAction));
    rewardButton->SetAction(std::move(buttonAction));
    SetState(nullptr, false, false);
    Show(true);
}

void BattlePassProgressTrackReward::SetUpItemDisplay(Model::ItemAmountWithData const& item) {
    bool const counted = item.Amount() > 1;
    itemIconContainerWithQuantity->Owner().SetActive(counted);
    itemIconContainerNoQuantity->Owner().SetActive(!counted);
    itemQuantityText->Owner().SetActive(counted);
    if (counted) itemQuantityText->SetText(TextFormatter::Cash(item.Amount()));
    auto& container = counted ? *itemIconContainerWithQuantity : *itemIconContainerNoQuantity;
    ItemIconHelper::Instance().SetIcon(container, item);
}

void BattlePassProgressTrackReward::Show(bool on) {
    contents->SetActive(on);
    notificationsContainer->SetActive(on);
}

void BattlePassProgressTrackReward::SetState(SceneObject* mark, bool glows, bool dimmed) {
    for (auto const& one : {attention, checkmark, lockIcon}) one->SetActive(one.Get() == mark);
    for (auto const& light : godray) light->SetActive(glows);
    disabledOverlay->SetActive(dimmed);
}

void BattlePassProgressTrackReward::ShowUnreached() { SetState(nullptr, false, true); }
void BattlePassProgressTrackReward::ShowReadyToClaim() { SetState(attention.Get(), true, false); }
void BattlePassProgressTrackReward::ShowClaimed() { SetState(checkmark.Get(), false, true); }
void BattlePassProgressTrackReward::ShowLockedNotification() { SetState(lockIcon.Get(), false, false); }

}
