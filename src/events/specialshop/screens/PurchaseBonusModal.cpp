/*
 * Shows a bonus that has already been granted and hands over to the rewards view when the player
 * closes the dialog. The dialog stays open beneath that view and is dismissed only when the view
 * closes, which then runs OnComplete. Nothing here changes what the player owns.
 */
#include "events/specialshop/screens/PurchaseBonusModal.h"

#include "events/LiveDynamicEvent.h"
#include "events/specialshop/PlayerSpecialShopEvent.h"
#include "rewards/ItemNames.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<PurchaseBonusModal> {
    using Base = GenericModal;
    using Self = PurchaseBonusModal;
    static constexpr std::string_view name = "PurchaseBonusModal";
    static constexpr FieldList fields{
        Member<&Self::softCurrencyDecoration>,
        Member<&Self::hardCurrencyDecoration>,
        Member<&Self::eventIcon>,
        Member<&Self::outputIcon>,
        Member<&Self::outputQuantity>,
        Member<&Self::percentage>,
        Member<&Self::description>,
    };
};
template struct Registered<PurchaseBonusModal>;

void PurchaseBonusModal::Initialize(Data const& data) {
    Show(data.Bonus);
    // The action outlives this call, so it keeps its own copy of the data. The flag lives in the
    // lambda: a second tap on close or back must not open the rewards view twice.
    SetCloseAndBackButtonAction([this, data, revealed = false]() mutable {
        if (std::exchange(revealed, true)) return;
        EventManager::Trigger(
            EventKeys::ShowObtainRewardsView,
            {.GrantedRewards = data.Bonus.Granted,
             .OnClose = WhileAlive(*this, [this, onComplete = data.OnComplete] { Dismiss(onComplete); }),
             .CurrencyLayoutRect = outputIcon->Owner()});
    });
}

void PurchaseBonusModal::Show(PurchaseBonus const& bonus) const {
    std::string const& item = bonus.Reward.ItemReference;
    bool const coins = item == ItemStore::SOFT_CURRENCY;
    softCurrencyDecoration->SetActive(coins);
    // Whatever is not soft currency gets this decoration, not gems alone.
    hardCurrencyDecoration->SetActive(!coins);
    // With no recorded event the icon keeps the sprite it has.
    if (auto const player = PlayerSpecialShopEventStore::LastRecorded())
        eventIcon->SetSprite(player->DynamicEvent()->Icon());
    ItemIconHelper::Instance().SetIcon(*outputIcon, ItemIconDescriptor(item, ItemIconHelper::SINGLE));
    outputQuantity->SetText(TextFormatter::Cash(bonus.Reward.Amount()));
    // The multiplier is already scaled to the whole purchase by the granter, so 0.2 shows as 20
    // percent.
    percentage->SetText(TextFormatter::WholePercent(RoundToInt(bonus.Multiplier * 100)));
    description->SetText(TranslationStore::Format("purchase_bonus_modal.description",
                                                  {ItemNameHelper::GetItemNameInSentence(*ItemStore::Get(item))}));
}
