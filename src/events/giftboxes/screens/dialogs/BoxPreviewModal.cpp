/*
 * Previews a gift box and offers the action that fits it: start its timer, rush it, open it now,
 * claim it or buy it. Initialize copies the preview data, wires the buttons and fills the
 * sections; ShowAction then picks the button from the preview type. A press sends its request as
 * an event, and AfterAction decides whether the modal stays open or closes. The type can change
 * while the modal is open, since a started box moves on to rushing, and a rushed one can become
 * ready to claim.
 */
#include "events/giftboxes/screens/dialogs/BoxPreviewModal.h"

#include "app/Quizora.h"
#include "core/Torvick.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/scene/ImageElementExtensions.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/EventBoxContents.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/giftboxes/GiftBoxCell.h"
#include "events/giftboxes/GiftBoxGrants.h"
#include "events/giftboxes/GiftBoxHelper.h"
#include "events/giftboxes/screens/BoxPlacement.h"
#include "events/giftboxes/screens/dialogs/BoxContentsDisplay.h"
#include "events/giftboxes/screens/dialogs/BoxPreviewModalBottomInfoLayout.h"
#include "events/giftboxes/screens/dialogs/GiftboxCyclingEventPointsDisplay.h"
#include "events/screens/points/MultipleCollectionEventTooltipShower.h"
#include "lobby/stages/records/Stage.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/User.h"
#include "rewards/ItemNames.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "shop/ads/screens/RewardedAdButtonController.h"
#include "shop/records/Purchase.h"
#include "shop/store/StorePurchaseData.h"
#include "shop/vip/VIPBenefitsHelper.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<BoxPreviewModal> {
    using Self = BoxPreviewModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "BoxPreviewModal";
    static constexpr FieldList fields{
        Member<&Self::giftBoxInstantiator>,
        Member<&Self::bonusItemIconInstantiator>,
        Member<&Self::bottomLayout>,
        Member<&Self::contents>,
        Member<&Self::buyButton>,
        Member<&Self::rushButton>,
        Member<&Self::openNowButton>,
        Member<&Self::startButton>,
        Member<&Self::claimButton>,
        Member<&Self::helpButton>,
        Member<&Self::boxNameText>,
        Member<&Self::bonusInfoText>,
        Member<&Self::vipBonusAmountText>,
        Member<&Self::speedUpBoxAdButtonDescription>,
        Member<&Self::eventPointsContainGroup>,
        Member<&Self::bonusInfoSection>,
        Member<&Self::vipSection>,
        Member<&Self::backgroundImage>,
        Member<&Self::cyclingEventPoints>,
        Member<&Self::collectionPtsTooltipShower>,
        Member<&Self::speedUpBoxAdButtonController>,
    };
};
template struct Registered<BoxPreviewModal>;

namespace {

// Both the ad button's text and the time actually taken off use this value, so the promise and the
// effect agree.
int MinutesSkippedByAd() { return SettingsStore::GetInt(Model::Settings::REWARDED_AD_GIFT_BOX_TIME_MINUTES); }

void ShowPrice(JButton& button, Model::ItemAmount const& price) {
    button.ItemAmountLabel()->Initialize(price);
    // The label is filled first, because the word for a free item has to replace the amount that
    // Initialize was given.
    if (price.Amount == 0) button.ItemAmountLabel()->AmountText().SetText(TranslationStore::GetText("free"));
}
void ShowGemPrice(JButton& button, int gems) { ShowPrice(button, {ItemStore::HARD_CURRENCY, gems}); }

std::string BonusDropText(Model::FlashEventDataBonusDrop const& drop) {
    auto const item = ItemStore::Get(drop.RewardReference);
    std::string const name =
        item ? ItemNameHelper::GetItemName(*item) : ItemNameHelper::GetItemTypeName(drop.RewardType);
    bool const expert = item && item->Type == Model::Item::Types::Expert;
    // Picks the ending of the translation key. An expert has its own sentence; otherwise the
    // article follows the name, so a name like "Emerald" takes "an" and "Coin" takes "a".
    std::string const form = expert ? "expert" : Torvick::StartsWithVowel(name) ? "an" : "a";
    return TranslationStore::Format("flash_event.bonus_drop.box_preview_info." + form, {name, drop.BonusAmount});
}

}

void BoxPreviewModal::Initialize(Data const& preview, Callback onClosed) {
    // Stored before anything else, as the methods called below read the preview from this member
    // and not from the parameter.
    data = preview;
    onComplete = std::move(onClosed);
    SetUpButtons();

    int const boxLevel = data.GetBoxLevel(Quizora::User->Level);
    boxNameText->SetText(HeaderPrefix(boxLevel) + data.GiftBox->Name());
    PlaceBox(*giftBoxInstantiator, data.GiftBox->Reference, data.GiftBoxCell ? data.GiftBoxCell->Stage : "");
    contents->Initialize(*data.GiftBox, boxLevel);
    ShowEventPoints(boxLevel);
    UpdateBonusDropInfo();
    UpdateVipBadge();
    ShowAction();
    Listen(EventKeys::DisplayActiveEventsChanged, [this] {
        UpdateBonusDropInfo();
        // A preview from a shop has no cell, and a cell may have been emptied in the meantime; in
        // both cases the action stays as it was drawn.
        if (data.GiftBoxCell && !data.GiftBoxCell->IsEmpty()) ShowAction();
    });
    Listen(EventKeys::OnVipStatusChanged, [this](bool) { UpdateVipBadge(); });
}

void BoxPreviewModal::SetUpButtons() {
    SetCloseAndBackButtonAction([this] { Dismiss(onComplete); });
    helpButton->SetAction([] { EventManager::Trigger(EventKeys::ShowGachaOdds); });
    for (auto const& button : {rushButton, openNowButton})
        button->SetAction([this] {
            // The price is read when the button is pressed, so the request carries the figure that
            // the player last saw on the button.
            EventManager::Trigger(EventKeys::GiftBoxQuickComplete, {data.GiftBoxCell, shownRushPrice});
            AfterAction();
        });
    for (auto const& [button, key] :
         {std::pair{startButton, EventKeys::GiftBoxUnlock}, {claimButton, EventKeys::GiftBoxCollect}})
        button->SetAction([this, request = key] {
            EventManager::Trigger(request, data.GiftBoxCell);
            AfterAction();
        });
    buyButton->SetAction([this] { Buy(); });
    awaitsDeal = false;
    Listen(EventKeys::StorePurchaseSuccess, [this](auto const& success) { ShowBoughtDeal(success); });
    Listen(EventKeys::StorePurchaseFailure, [this] { awaitsDeal = false; });
    speedUpBoxAdButtonController->Initialize("gift_box_time", "pop-up",
                                             WhileAlive(*this, [this] { OnSpeedUpAdViewed(); }));
    speedUpBoxAdButtonDescription->SetText(
        TranslationStore::Format("box_preview_modal.skip_mins", {MinutesSkippedByAd()}));
}

void BoxPreviewModal::Buy() {
    // Set before the request goes out, so that an answer arriving while the event is still being
    // handled finds it. A plain box takes the other path and awaits nothing here.
    awaitsDeal = data.Deal != nullptr;
    if (awaitsDeal)
        EventManager::Trigger(EventKeys::StorePurchaseRequest, *data.Deal);
    else
        EventManager::Trigger(EventKeys::MysteryBoxPurchase, {data.GiftBox, data.LoggingLocation});
    AfterAction();
}

void BoxPreviewModal::ShowBoughtDeal(StorePurchaseSuccessData const& success) {
    // Clears the flag as it checks it. A purchase that succeeds while no deal is awaited is
    // ignored, and one deal shows its rewards once.
    if (!std::exchange(awaitsDeal, false)) return;
    EventManager::Trigger(EventKeys::ShowObtainRewardsView, {.GrantedRewards = success.GrantedRewards,
                                                             .OnClose = [success] { success.ShowWhatFollows({}); }});
}

// Where the box was won, or with bets how good it is.
std::string BoxPreviewModal::HeaderPrefix(int boxLevel) const {
    std::string const level = TranslationStore::Format("level", {GiftBoxHelper::BoxLevelForDisplay(boxLevel)}) + " · ";
    // During the bet scaling test a setting chooses between the level and no prefix at all.
    // Otherwise the stage's name comes first, and the level stands in when there is no cell or its
    // stage is unknown.
    if (ABTests::IsActive(ABTests::BET_SCALING))
        return SettingsStore::GetBool(Model::Settings::BET_SCALING_GIFT_BOX_DISPLAY_BOX_LEVEL_INSTEAD_OF_NOTHING)
                   ? level
                   : "";
    auto const stage = data.GiftBoxCell ? StageStore::Get(data.GiftBoxCell->Stage) : nullptr;
    return stage ? stage->Name() + " · " : level;
}

void BoxPreviewModal::ShowEventPoints(int boxLevel) {
    CollectionEvents events = data.GetAffectingCollectionEvents();
    // Keeps the events that are running and give points for this very box.
    std::erase_if(events, [this](auto const& event) {
        return !event->IsActive() || !event->GetCollectionGiftBoxPointsForReference(data.GiftBox->Reference);
    });
    auto const entries = View::GiftboxCyclingEventPointsDisplay::EntriesOf(events);
    std::shared_ptr<Sprite const> background;
    // The first entry whose event has a banner image supplies the background; later ones are not
    // asked.
    for (auto const& entry : entries)
        if (!background) background = entry.CollectionEvent->GetAsset<Sprite>("EventBannerImage");
    ImageExtensions::SetSpriteHideIfNull(*backgroundImage, background);

    eventPointsContainGroup->SetActive(!entries.empty());
    // The displays below are set up only when there are entries to cycle through.
    if (entries.empty()) return;
    GiftboxDisplayData const box{data.GiftBox->Reference, boxLevel, Quizora::User->Level};
    cyclingEventPoints->Initialize(entries, box);
    collectionPtsTooltipShower->Initialize({entries, box});
}

void BoxPreviewModal::UpdateBonusDropInfo() {
    auto const drop = EventService::GetBonusDropFor(*data.GiftBox);
    bonusInfoSection->SetActive(drop.has_value());
    if (!drop) return;
    // A drop that names a particular item shows that item's icon; one that names only a type shows
    // the type's icon.
    ItemIconHelper::Instance().SetIcon(*bonusItemIconInstantiator, drop->ItemSpecifiedByReference()
                                                                       ? ItemIconDescriptor(drop->RewardReference)
                                                                       : ItemIconDescriptor(drop->RewardType));
    bonusInfoText->SetText(BonusDropText(*drop));
}

void BoxPreviewModal::UpdateVipBadge() {
    // The bonus cards apply to shop boxes, so a box previewed from another source hides the
    // section even for an eligible player.
    vipSection->SetActive(data.Source == BoxSource::GachaStore &&
                          VIPBenefitsHelper::EligibleForBonusCardsInShopBoxes());
    vipBonusAmountText->SetText(TextFormatter::Signed(VIPBenefitsHelper::GetNumberOfBonusCardsInShopBoxes()));
}

// Start, Rush and OpenNow read the cell, so a preview of these types must come with one. Buy works
// without a cell, because ShowOnly asks for it only when the rush button is the one to show.
void BoxPreviewModal::ShowAction() {
    switch (data.PreviewType) {
    case GiftPreviewType::Start:
        ShowOnly(*startButton);
        return bottomLayout->ShowPreviewUnlockTimeText(data.GiftBoxCell->RemainingTime());
    case GiftPreviewType::Rush:
        ShowOnly(*rushButton);
        bottomLayout->ShowTimeRemainingText([this] { return CheckTime(); });
        // Called once directly, so the price, or the claim button of a box that is already
        // finished, is right from the start and doesn't depend on when the layout first asks for
        // the time.
        CheckTime();
        return;
    case GiftPreviewType::OpenNow:
        ShowOnly(*openNowButton);
        ShowRushPrice(*openNowButton);
        return bottomLayout->ShowAnotherBoxInfoText();
    case GiftPreviewType::Buy:
        ShowOnly(*buyButton);
        if (data.Deal)
            ShowPrice(*buyButton, {data.Deal->Purchase->InputItem, data.Deal->Purchase->GetInputQuantity()});
        else
            ShowGemPrice(*buyButton, GiftBoxGrants::TutorialGivesShopBox() ? 0 : data.GiftBox->HardCurrencyCost);
        return bottomLayout->ShowBuyAndOpenText();
    }
}

void BoxPreviewModal::ShowRushPrice(JButton& button) {
    // Remembered for the quick complete request, which sends this figure and doesn't work out a
    // new one.
    shownRushPrice = data.GiftBoxCell->CompleteCost();
    ShowGemPrice(button, shownRushPrice);
}

void BoxPreviewModal::ShowOnly(JButton& button) {
    for (auto const& other : {buyButton, rushButton, openNowButton, startButton, claimButton})
        other->SetActive(other.Get() == &button);
    // An ad is no offer beside a rush that costs nothing.
    bool const offersAd = &button == rushButton.Get() && data.GiftBoxCell->CompleteCost() > 0;
    speedUpBoxAdButtonController->ToggleForceHidden(!offersAd);
    // The ad button must be switched on or off before the width is measured below, since its
    // active state decides which button is the measure.
    speedUpBoxAdButtonController->Owner().SetActive(offersAd &&
                                                    speedUpBoxAdButtonController->EligibleForAdAsideFromAdLimit());
    // Alone in its row, the rush button is as wide as the one that opens a box at once.
    SceneObject const& measure = speedUpBoxAdButtonController->Owner().ActiveSelf()
                                     ? speedUpBoxAdButtonController->Owner()
                                     : openNowButton->Owner();
    rushButton->Transform().SetWidth(measure.Transform().Size().x);
}

// Serves as the layout's source of the remaining time and updates the action on the way. A
// finished box swaps the rush button for the claim button and clears the text below; until then
// the price is read anew on each call.
RemainingTimeData BoxPreviewModal::CheckTime() {
    if (data.GiftBoxCell->IsReadyToCollect()) {
        ShowOnly(*claimButton);
        bottomLayout->DisableAll();
    } else
        ShowRushPrice(*rushButton);
    return data.GiftBoxCell->RemainingTime();
}

void BoxPreviewModal::OnSpeedUpAdViewed() {
    if (!data.GiftBoxCell) return;
    data.GiftBoxCell->SpeedUpBoxFromAd(std::chrono::minutes(MinutesSkippedByAd()));
    // The action is redrawn only after the time has run down to its new value. If the ad finished
    // the wait, the Rush branch then finds the box ready and shows the claim button.
    bottomLayout->AnimateRemainingTimeToNewValue(data.GiftBoxCell->RemainingTime(), [this] { ShowAction(); });
}

// Runs after the request has been triggered, because it looks at what the request did to the cell.
// A start keeps the modal open and turns it into a rush preview; every other action closes it.
void BoxPreviewModal::AfterAction() {
    if (data.PreviewType == GiftPreviewType::Start) {
        // The controller may have refused, for instance without the server's time.
        if (data.GiftBoxCell->HasStarted) data.PreviewType = GiftPreviewType::Rush;
        return ShowAction();
    }
    // Claiming falls under this too, as a box that became ready here still has the Rush type.
    if (data.PreviewType == GiftPreviewType::Rush) suppressGiftBoxDismissTrigger = true;
    Dismiss(onComplete);
}

void BoxPreviewModal::OnHideComplete() {
    // The tutorial hears of a dismissal when the modal is closed by its close button or after
    // buying or opening now, but not after a rush or a claim made from the Rush preview.
    if (!suppressGiftBoxDismissTrigger) FTUEManager::Trigger(Model::FTUE::Trigger::GiftBoxModalDismiss, *Quizora::User);
}
