/*
 * Shows one gift box with its name, card count, price and bonus badges, and asks for a preview
 * when one of its buttons is tapped. Initialize must come first, since the badge updates read the
 * box it stores. After that, events refresh the badges, while the price is worked out again
 * whenever the item is enabled or its owner calls SetTutorialState.
 */
#include "events/giftboxes/screens/shop/GachaMenuItem.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "events/EventBoxContents.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/screens/BoxPlacement.h"
#include "lobby/tutorial/FTUEManager.h"
#include "shop/vip/VIPBenefitsHelper.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<GachaMenuItem> {
    using Self = GachaMenuItem;
    static constexpr std::string_view name = "GachaMenuItem";
    static constexpr FieldList fields{
        Member<&Self::giftBoxInstantiator>,
        Member<&Self::purchaseInfoButtons>,
        Member<&Self::costText>,
        Member<&Self::boxNameText>,
        Member<&Self::boxInfoText>,
        Member<&Self::cardsCountText>,
        Member<&Self::vipBonusAmountText>,
        Member<&Self::vipSection>,
        Member<&Self::bonusBadge>,
        Member<&Self::scalingGOs>,
        Member<&Self::bestQualityDisplayGOs>,
    };
};
template struct Registered<GachaMenuItem>;

void GachaMenuItem::Initialize(GiftBoxStore::Row box) {
    // Stored before anything else, because the texts, the price and the badges below are read from
    // it.
    giftBox = std::move(box);
    boxNameText->SetText(giftBox->Name());
    boxInfoText->SetText(giftBox->Info());
    cardsCountText->SetText(TranslationStore::Format("giftbox_cardcount", {giftBox->ItemCount}));
    SetTutorialState();
    for (auto const& button : purchaseInfoButtons)
        button->SetAction([this] {
            EventManager::Trigger(EventKeys::MysteryBoxPreview, {giftBox, BoxSource::GachaStore, "store"});
        });

    UpdateEventBonusBadge();
    UpdateVipBadge();
    Listen(EventKeys::DisplayActiveEventsChanged, [this] { UpdateEventBonusBadge(); });
    Listen(EventKeys::OnVipStatusChanged, [this](bool) { UpdateVipBadge(); });
    PlaceBox(*giftBoxInstantiator, giftBox->Reference);
    // Hidden by default. SetAsLastItem shows them again, so it has to be called after Initialize.
    for (auto const& decoration : bestQualityDisplayGOs) decoration->SetActive(false);
}

// Adds to the present scale instead of setting it, so a second call would enlarge the objects
// further. A growth of 0.25 turns a scale of 1 into 1.25.
void GachaMenuItem::AddScaleForScalingGOs(float growth) {
    for (auto const& object : scalingGOs)
        object->Transform().SetScale(object->Transform().Scale() + Vector2{growth, growth});
}

void GachaMenuItem::SetAsLastItem() {
    isLastItem = true;
    for (auto const& decoration : bestQualityDisplayGOs) decoration->SetActive(true);
}

void GachaMenuItem::SetTutorialState() {
    // OnEnable can run before Initialize has stored a box, and then there is no price to show.
    if (!giftBox) return;
    bool const onTheHouse = isLastItem && FTUEManager::IsActive();
    costText->SetText(onTheHouse ? TranslationStore::GetText("free")
                                 : TextFormatter::Commas(giftBox->HardCurrencyCost));
    if (!onTheHouse) return;
    // The tag has to be on the buttons before the event below announces that the object to
    // highlight is ready.
    for (auto const& button : purchaseInfoButtons) button->Owner().SetTag("ftue_lobby_gacha_select");
    EventManager::Trigger(EventKeys::FTUEHighlightObjectReady);
}

void GachaMenuItem::UpdateEventBonusBadge() {
    // Needs a box, so the listener for this is added only in Initialize.
    bonusBadge->SetActive(EventService::GetBonusDropFor(*giftBox).has_value());
}

void GachaMenuItem::UpdateVipBadge() {
    vipSection->SetActive(VIPBenefitsHelper::EligibleForBonusCardsInShopBoxes());
    vipBonusAmountText->SetText(TextFormatter::Signed(VIPBenefitsHelper::GetNumberOfBonusCardsInShopBoxes()));
}
