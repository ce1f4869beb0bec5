/*
 * Offers to exchange a box that was won for its better version, paid in hard currency. Initialize
 * looks up both boxes, fills the two sides and locks the modal; the introduction plays once the
 * modal is fully shown, and its end unlocks the buttons. Upgrade then either sends the player to
 * the store, or makes the exchange and opens the box view. The offer's OnClose is what lets the
 * caller go on, so each way out either runs it or passes it along.
 */
#include "events/giftboxes/screens/dialogs/GiftboxUpgradeModal.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/giftboxes/GiftBoxGrants.h"
#include "events/giftboxes/screens/BoxPlacement.h"
#include "events/giftboxes/screens/dialogs/BoxContentsDisplay.h"
#include "events/giftboxes/screens/dialogs/GiftboxCyclingEventPointsDisplay.h"
#include "events/giftboxes/screens/dialogs/GiftboxUpgradeModalAnimator.h"
#include "events/screens/points/MultipleCollectionEventTooltipShower.h"
#include "player/User.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "services/analytics/reports/LobbyReports.h"
#include "shop/store/GoToStoreData.h"
#include "ui/ScreenKit.h"

template <> struct Describe<GiftboxUpgradeModal> {
    using Self = GiftboxUpgradeModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "GiftboxUpgradeModal";
    static constexpr FieldList fields{
        Member<&Self::titleText>,
        Member<&Self::purchaseButton>,
        Member<&Self::helpButton>,
        Member<&Self::curContents>,
        Member<&Self::upgradedContents>,
        Member<&Self::eventPointRewards>,
        Member<&Self::cyclingEventPoints>,
        Member<&Self::eventPointsTooltipShower>,
        Member<&Self::curGiftboxInstantiator>,
        Member<&Self::upgradeGiftboxInstantiator>,
        Member<&Self::contentAnimator>,
    };
};
template struct Registered<GiftboxUpgradeModal>;

void GiftboxUpgradeModal::Initialize(Data const& offer) {
    data = offer;
    auto const won = GiftBoxStore::Get(data.AwardedGiftbox);
    // An unknown box and a box with no better one both end up as null here, so the single test
    // below covers them and won can be dereferenced after it.
    auto const better = won ? won->UpgradeResult() : nullptr;
    if (!better) throw InvalidOperation("The box " + data.AwardedGiftbox + " has no better one.");
    upgradeCost = won->UpgradeCost;

    titleText->SetText(TranslationStore::Format("giftbox_upgrade_modal.title", {better->TypeName()}));
    purchaseButton->ItemAmountLabel()->Initialize(Model::ItemAmount(ItemStore::HARD_CURRENCY, upgradeCost));
    SetCloseAndBackButtonAction([this] { Dismiss(data.OnClose); });
    purchaseButton->SetAction([this] { Upgrade(); });
    helpButton->SetAction([] { EventManager::Trigger(EventKeys::ShowGachaOdds); });

    // One level serves both sides, so the contents differ only by the box and not by the level.
    int const boxLevel = data.GetBoxLevel(Quizora::User->Level);
    curContents->Initialize(*won, boxLevel);
    upgradedContents->Initialize(*better, boxLevel);
    ShowEventPoints(better->Reference, boxLevel);
    contentAnimator->Initialize(PlaceBox(*curGiftboxInstantiator, won->Reference, data.StageRef),
                                PlaceBox(*upgradeGiftboxInstantiator, better->Reference, data.StageRef));
    // Locks the modal and makes the introduction due again, also when the same modal is
    // initialized a second time.
    SetIntroShown(false);
    QuizoraLogger::GiftboxUpgradeModalAppear(won->Reference, data.MatchId);
}

// Only points that both boxes are sure to hold can be compared.
void GiftboxUpgradeModal::ShowEventPoints(std::string const& upgradeReference, int boxLevel) {
    // A copy, so that filtering leaves the offer's own list whole for Upgrade, which passes the
    // offer on. If one event guarantees points in both boxes and another only in the better one,
    // just the first stays.
    CollectionEvents events = data.CollectionEvents;
    std::erase_if(events, [&](auto const& event) {
        return !event->GuaranteesPointsInGiftBox(data.AwardedGiftbox) ||
               !event->GuaranteesPointsInGiftBox(upgradeReference);
    });
    // With no event left the whole group is hidden, and the display is never started with an empty
    // list.
    eventPointRewards->SetActive(!events.empty());
    if (events.empty()) return;
    auto const entries = View::GiftboxCyclingEventPointsDisplay::EntriesOf(events);
    GiftboxDisplayData const better{upgradeReference, boxLevel, Quizora::User->Level};
    // The display gets the better box first and the won one as the box before. The tooltip below
    // describes the better box only.
    cyclingEventPoints->Initialize(entries, better, {data.AwardedGiftbox, boxLevel, Quizora::User->Level});
    eventPointsTooltipShower->Initialize({entries, better});
}

void GiftboxUpgradeModal::BeforeShow() {
    // Applies when the modal is shown again after its introduction: the arrow goes straight to
    // floating. On the first showing this does nothing and OnShowComplete plays the introduction.
    if (introAnimShown) contentAnimator->StartArrowFloatAnimation();
}

void GiftboxUpgradeModal::OnShowComplete() {
    if (!introAnimShown) contentAnimator->StartAnimations([this] { SetIntroShown(true); });
}

// The flag, the button and the dismissability change together, as HandleBackButton also relies on
// the flag. The unlocking call comes from the animator's AnimationComplete, so a clip that leaves
// that operation out would keep the modal locked.
void GiftboxUpgradeModal::SetIntroShown(bool shown) {
    introAnimShown = shown;
    purchaseButton->SetInteractable(shown);
    SetDismissability(shown ? ModalDismissability::Dismissable : ModalDismissability::NotDismissable);
}

void GiftboxUpgradeModal::Upgrade() {
    // Without enough currency the small store opens and this modal is not dismissed, so the offer
    // remains after the visit.
    if (!Quizora::User->CanAfford(ItemStore::HARD_CURRENCY, upgradeCost)) {
        auto const miniStore = std::make_shared<MiniStoreData>(
            ItemStore::HARD_CURRENCY, "giftbox_upgrade",
            TranslationStore::GetText("store.mini.results_out_of_currency_message.giftbox_upgrade"));
        return EventManager::Trigger(EventKeys::GoToStore, {.MiniStoreData = miniStore, .PreferMiniStore = true});
    }
    auto const opened = GiftBoxGrants::Upgrade(*Quizora::User, data);
    // No rewards means that no exchange took place; the modal then closes just as if the player
    // had declined.
    if (!opened) return Dismiss(data.OnClose);
    // OnClose is not run here. It is copied into the box view's handler and travels on with
    // GiftboxUpgraded, which is why the Dismiss below gets no callback: passing it there as well
    // could resume the caller while the box is still being opened.
    EventManager::Trigger(
        EventKeys::ShowBoxOpenView,
        {.GrantedRewards = *opened, .StageReference = data.StageRef, .OnClose = [resume = data.OnClose] {
             EventManager::Trigger(EventKeys::GiftboxUpgraded, resume);
         }});
    Dismiss();
}
