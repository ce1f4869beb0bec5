// A dialog joins the game by one row here. With an event, every scene opens it when that event is triggered, handing
// the payload to its `Initialize`; without one, a controller says `Modals().Show<HelloModal>(data)`.
#include "scenes/DialogTable.h"

#include "events/EventPayloads.h"
#include "events/battlepass/screens/dialogs/BattlePassExtraBoxSlotPerkModal.h"
#include "events/battlepass/screens/dialogs/BattlePassExtraPointsPerksModal.h"
#include "events/battlepass/screens/dialogs/BattlePassInfoModal.h"
#include "events/battlepass/screens/dialogs/BattlePassLimitReachedModal.h"
#include "events/battlepass/screens/dialogs/BattlePassPurchaseModal.h"
#include "events/blaster/screens/TargetBlasterCompleteModal.h"
#include "events/blaster/screens/TargetBlasterRankChangeModal.h"
#include "events/blaster/screens/TargetBlasterStreakSaverModal.h"
#include "events/calendar/screens/DailyCalendarModal.h"
#include "events/capsules/screens/dialogs/VedodovurDiscountModals.h"
#include "events/capsules/screens/dialogs/VedodovurInfoModal.h"
#include "events/collection/screens/CollectionEventCompletedModal.h"
#include "events/collection/screens/CollectionEventInfoModal.h"
#include "events/dice/screens/DiceEventPanel.h"
#include "events/dice/screens/DiceRollModal.h"
#include "events/experditions/screens/ExperditionMissionModal.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/screens/dialogs/BoxPreviewModal.h"
#include "events/giftboxes/screens/dialogs/BoxPurchaseModal.h"
#include "events/giftboxes/screens/dialogs/GiftBoxGrindInfoModal.h"
#include "events/giftboxes/screens/dialogs/GiftboxUpgradeModal.h"
#include "events/leagues/screens/LeagueRankChangeModal.h"
#include "events/leagues/screens/LeagueSaverModal.h"
#include "events/leagues/screens/LeagueSeasonResultsModal.h"
#include "events/leagues/screens/LeaguesAllTiersModal.h"
#include "events/piggybank/screens/PiggyBankDialogs.h"
#include "events/piggybank/screens/PiggyBankModal.h"
#include "events/puzzles/screens/SetLTOInfoModal.h"
#include "events/rivals/screens/RivalEventRewardsModal.h"
#include "events/screens/dialogs/EventEndingSoonModal.h"
#include "events/screens/dialogs/EventInfoModal.h"
#include "events/screens/dialogs/InactiveEventModal.h"
#include "events/specialshop/screens/PurchaseBonusModal.h"
#include "events/specialshop/screens/SpecialShopEventPanel.h"
#include "events/spinners/screens/HighlightedSpinnerInfoModal.h"
#include "events/streaks/firststeps/screens/EarlyEngagementEventReminderModal.h"
#include "events/streaks/screens/GiftBoxStreakPremiumPurchaseModal.h"
#include "events/streaks/screens/GiftBoxStreakRankChangeModal.h"
#include "events/streaks/screens/GiftBoxStreakSaverModal.h"
#include "events/streaks/screens/GiftBoxStreakTryAgainLifelineModal.h"
#include "events/themedrooms/screens/ThemedEventInfoModal.h"
#include "events/tugofwar/screens/TugOfWarResultDetailsModal.h"
#include "events/tugofwar/screens/TugOfWarRewardsModal.h"
#include "lobby/cosmetics/screens/wardrobe/CosmeticItemReceivedModal.h"
#include "lobby/cosmetics/screens/wardrobe/CustomizationInfoModal.h"
#include "lobby/experts/screens/picker/ExpertAnswerModal.h"
#include "lobby/experts/screens/picker/UseExpertModal.h"
#include "lobby/experts/screens/tab/ExpertInfoModal.h"
#include "lobby/experts/screens/tab/ExpertModal.h"
#include "lobby/features/screens/LockedFeatureModal.h"
#include "lobby/goals/challenges/MiniChallengeViewData.h"
#include "lobby/goals/challenges/screens/MiniChallengeResultsModal.h"
#include "lobby/rating/screens/RatingPromptModal.h"
#include "lobby/rooms/screens/LockedStagePremiumPurchaseModal.h"
#include "lobby/settings/screens/SettingsModal.h"
#include "lobby/support/SupportModalData.h"
#include "lobby/support/screens/SupportModal.h"
#include "lobby/tutorial/screens/FTUEModal.h"
#include "match/results/ResultsPayloads.h"
#include "match/results/screens/dialogs/CelebrationModal.h"
#include "match/results/screens/dialogs/LevelUpModal.h"
#include "match/results/screens/dialogs/ReplayDiscountCelebrateDiscountModal.h"
#include "match/results/screens/dialogs/ReplayDiscountForfeitDiscountModal.h"
#include "match/results/screens/dialogs/RetroactiveLevelUpModal.h"
#include "match/screens/dialogs/AskCrowdModal.h"
#include "match/screens/dialogs/ReportQuestionModal.h"
#include "match/screens/dialogs/TryAgainLifelineModal.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/reveal/ItemClaimModal.h"
#include "scenes/BaseModals.h"
#include "scenes/accounts/AccountConflictModal.h"
#include "scenes/accounts/AdConsentPopup.h"
#include "scenes/accounts/FacebookSignInModal.h"
#include "scenes/accounts/OfflineModal.h"
#include "shop/ads/RewardedAdPromptModalData.h"
#include "shop/ads/screens/RewardedAdPromptModal.h"
#include "shop/ads/screens/theatre/AdTheatreInfoModal.h"
#include "shop/offers/screens/LTOModal.h"
#include "shop/offers/stepup/screens/StepUpOfferModal.h"
#include "shop/stamps/screens/StampCardInfoModal.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "shop/store/PurchaseConfirmationModalData.h"
#include "shop/store/screens/dialogs/OutOfCurrencyModal.h"
#include "shop/store/screens/dialogs/PurchaseConfirmationModal.h"
#include "shop/vip/VipUpsellModalData.h"
#include "shop/vip/screens/VipTargetedMessageModal.h"
#include "shop/vip/screens/VipUpsellModal.h"
#include "ui/dialogs/ConfirmationModal.h"
#include "ui/dialogs/ConfirmationModalData.h"
#include "ui/dialogs/OfflineModalData.h"

namespace {
// For a dialog that no event opens: the third member stays empty, so there is nothing to call for
// such a row, and the code that shows the modal has to name its class. `typeid` needs the complete
// class, so a row compiles only with the modal's header included above. The type_info it points to
// lives as long as the program. The folder is merely viewed, not copied, and the rows outlive any
// scene, so it has to be a string literal or something else that lasts as long.
template <class Modal> DialogTable::Row Dialog(std::string_view folder) { return {&typeid(Modal), folder, {}}; }

// The call names only the modal; the payload type is deduced from the key.
// `Dialog<LevelUpModal>("results", EventKeys::ShowLevelUpModal)` therefore takes this overload,
// while `Dialog<AskCrowdModal>("match")` has no key and takes the one above. Names play no part in
// the pairing: SupportModal opens on `ContactSupport`, and BattlePassExtraPointsPerksModal on
// `ShowBattlePassPointsPrompt`. What ties an event to its dialog is the row alone, so a wrong key
// of a fitting payload type would compile and open the wrong dialog.
template <class Modal, class Payload> DialogTable::Row Dialog(std::string_view folder, EventKey<Payload> key) {
    // The row itself listens to nothing. It keeps a copy of the key, and subscribes only when it
    // is called with a listener and the modals to show on. Both come in as arguments and not as
    // captures, so one static row can serve one scene after another without holding on to any of
    // them. Each call adds one more subscription: calling it twice for the same listener would
    // make one trigger ask for the dialog twice, and so would two rows with the same key.
    return {&typeid(Modal), folder, [key](EventListeningBehaviour& listener, BaseModals& modals) {
                // The inner lambda runs later, when the event is triggered, long after this call
                // has returned. So it keeps a `Ref` to the modals and not the plain reference
                // parameter. The parameter pack takes whatever the event carries, nothing
                // included, and passes it on unchanged. `Show<Modal>` is instantiated for each row
                // with the payload of its key, so a payload that the modal cannot take is an error
                // when this table is compiled, not when the dialog opens.
                listener.Listen(key,
                                [modals = Ref(modals)](auto const&... data) { modals->template Show<Modal>(data...); });
            }};
}
}

// The array is built on the first call and then stays for the rest of the process, so the returned
// span remains valid, also across runs of the game. That is possible because a row holds only a
// type, a folder and a key, and nothing that belongs to a run. The span takes its length from the
// array, so a new row needs no count changed. The folder is written out for each row and does not
// follow the source path: the gift box streak modals come from `events/streaks/screens`, but their
// folder is "hotstreak".
std::span<DialogTable::Row const> DialogTable::Rows() {
    // clang-format off
    static Row const rows[]{
        // Messages and accounts
        Dialog<ConfirmationModal>("dialogs", EventKeys::ShowConfirmationModal),
        Dialog<OfflineModal>("accounts", EventKeys::ShowOfflineModal),
        Dialog<View::AccountConflictModal>("accounts"),
        Dialog<FacebookSignInModal>("accounts", EventKeys::ShowFacebookSignInModal),
        Dialog<AdConsentPopup>("accounts", EventKeys::ShowAdConsentPopup),

        // Rewards
        Dialog<ItemClaimModal>("rewards", EventKeys::ShowItemClaimModal),

        // Match and results
        Dialog<AskCrowdModal>("match"),
        Dialog<ReportQuestionModal>("match"),
        Dialog<TryAgainLifelineModal>("match"),
        Dialog<CelebrationModal>("results"),
        Dialog<LevelUpModal>("results", EventKeys::ShowLevelUpModal),
        Dialog<RetroactiveLevelUpModal>("results"),
        Dialog<ReplayDiscountCelebrateDiscountModal>("results", EventKeys::ShowReplayDiscountCelebrateDiscountModal),
        Dialog<ReplayDiscountForfeitDiscountModal>("results", EventKeys::ShowReplayDiscountForfeitDiscountModal),

        // Lobby, stages and settings
        Dialog<SettingsModal>("settings", EventKeys::ShowSettingsModal),
        Dialog<SupportModal>("settings", EventKeys::ContactSupport),
        Dialog<RatingPromptModal>("settings"),
        Dialog<LockedFeatureModal>("lobby"),
        Dialog<LockedStagePremiumPurchaseModal>("rooms", EventKeys::ShowLockedStagePremiumPurchaseModal),

        // Experts, goals and tutorial
        Dialog<MiniChallengeResultsModal>("challenges", EventKeys::ShowMiniChallengeResultsModal),
        Dialog<UseExpertModal>("experts"),
        Dialog<ExpertAnswerModal>("experts"),
        Dialog<ExpertModal>("experts", EventKeys::ShowExpertModal),
        Dialog<ExpertInfoModal>("experts", EventKeys::ShowExpertInfoModal),
        Dialog<CustomizationInfoModal>("cosmetics", EventKeys::ShowCustomizationInfoModal),
        Dialog<CosmeticItemReceivedModal>("cosmetics"),
        Dialog<FTUEModal>("tutorial"),

        // Events and gift boxes
        Dialog<EventInfoModal>("events", EventKeys::ShowEventInfoModal),
        Dialog<InactiveEventModal>("events", EventKeys::ShowInactiveEventModal),
        Dialog<EventEndingSoonModal>("events"),
        Dialog<GiftBoxStreakRankChangeModal>("hotstreak", EventKeys::ShowGiftBoxStreakRankChangeModal),
        Dialog<GiftBoxStreakSaverModal>("hotstreak", EventKeys::ShowGiftBoxStreakSaverModal),
        Dialog<GiftBoxStreakTryAgainLifelineModal>("hotstreak"),
        Dialog<GiftBoxStreakPremiumPurchaseModal>("hotstreak", EventKeys::ShowGiftBoxStreakPremiumPurchaseModal),
        Dialog<EarlyEngagementEventReminderModal>("firststeps", EventKeys::ShowEarlyEngagementEventReminderModal),
        Dialog<CollectionEventInfoModal>("collection", EventKeys::ShowCollectionEventInfoModal),
        Dialog<ThemedEventInfoModal>("themedrooms", EventKeys::ShowThemedEventInfoModal),
        Dialog<CollectionEventCompletedModal>("collection", EventKeys::ShowCollectionEventCompletedModal),
        Dialog<BattlePassInfoModal>("battlepass", EventKeys::ShowBattlePassInfoModal),
        Dialog<BattlePassPurchaseModal>("battlepass"),
        Dialog<BattlePassExtraPointsPerksModal>("battlepass", EventKeys::ShowBattlePassPointsPrompt),
        Dialog<BattlePassLimitReachedModal>("battlepass", EventKeys::ShowBattlePassLimitPrompt),
        Dialog<BattlePassExtraBoxSlotPerkModal>("battlepass", EventKeys::ShowBattlePassExtraBoxSlotPerkModal),
        Dialog<BoxPreviewModal>("giftboxes"),
        Dialog<VedodovurInfoModal>("capsules", EventKeys::ShowVedodovurInfoModal),
        Dialog<VedodovurDiscountSpinCelebrateDiscountModal>("capsules", EventKeys::ShowVedodovurCelebrateDiscountModal),
        Dialog<VedodovurDiscountSpinForfeitDiscountModal>("capsules", EventKeys::ShowVedodovurForfeitDiscountModal),
        Dialog<BoxPurchaseModal>("giftboxes", EventKeys::ShowBoxPurchase),
        Dialog<GiftboxUpgradeModal>("giftboxes", EventKeys::ShowGiftboxUpgradeModal),
        Dialog<GiftBoxGrindInfoModal>("giftboxes", EventKeys::ShowGiftBoxGrindInfoModal),
        Dialog<DailyCalendarModal>("calendar"),
        Dialog<PiggyBankModal>("piggybank", EventKeys::ShowPiggyBankModal),
        Dialog<ExperditionChooseExpertModal>("experditions", EventKeys::ShowExperditionChooseExpertModal),
        Dialog<ExperditionMissionInfoModal>("experditions", EventKeys::ShowExperditionMissionInfoModal),
        Dialog<HighlightedSpinnerInfoModal>("spinners", EventKeys::ShowHighlightedSpinnerInfoModal),
        Dialog<PiggyBankInfoModal>("piggybank", EventKeys::ShowPiggyBankInfoModal),
        Dialog<PiggyBankPopupModal>("piggybank", EventKeys::ShowPiggyBankPopupModal),
        Dialog<PiggyBankPreWarmerModal>("piggybank", EventKeys::ShowPiggyBankPreWarmerModal),
        Dialog<SetLTOInfoModal>("puzzles", EventKeys::ShowSetLTOInfoModal),
        Dialog<RivalEventRewardsModal>("rivals", EventKeys::ShowRivalEventRewardsModal),
        Dialog<TargetBlasterStreakSaverModal>("blaster", EventKeys::ShowTargetBlasterStreakSaverModal),
        Dialog<TargetBlasterRankChangeModal>("blaster", EventKeys::ShowTargetBlasterRankChangeModal),
        Dialog<TargetBlasterCompleteModal>("blaster", EventKeys::ShowTargetBlasterCompleteModal),
        Dialog<TugOfWarRewardsModal>("tugofwar"),
        Dialog<TugOfWarResultDetailsModal>("tugofwar"),

        // Leagues
        Dialog<DiceEventInfoModal>("dice", EventKeys::ShowDiceEventInfoModal),
        Dialog<DiceRollModal>("dice", EventKeys::ShowDiceRollModal),
        Dialog<LeagueRankChangeModal>("leagues", EventKeys::ShowLeagueRankChangeModal),
        Dialog<LeagueSaverModal>("leagues", EventKeys::ShowLeagueSaverModal),
        Dialog<LeagueSeasonResultsModal>("leagues", EventKeys::ShowLeagueSeasonResultsModal),
        Dialog<LeaguesAllTiersModal>("leagues", EventKeys::ShowLeaguesAllTiersModal),
        Dialog<LeaguesInfoModal>("leagues", EventKeys::ShowLeaguesInfoModal),

        // Shop
        Dialog<OutOfCurrencyModal>("shop", EventKeys::ShowOutOfCurrencyModal),
        Dialog<PurchaseConfirmationModal>("shop", EventKeys::ShowPurchaseConfirmationModal),
        Dialog<PurchaseBonusModal>("specialshop"),
        Dialog<SpecialShopEventInfoModal>("specialshop", EventKeys::ShowSpecialShopEventInfoModal),
        Dialog<LTOModal>("offers", EventKeys::ShowLTOModal),
        Dialog<View::StepUpOffer::StepUpOfferModal>("offers"),
        Dialog<StampCardInfoModal>("stamps", EventKeys::ShowStampCardInfoModal),
        Dialog<VipUpsellModal>("vip", EventKeys::ShowVipUpsellModal),
        Dialog<VipTargetedMessageModal>("vip", EventKeys::ShowVipTargetedMessageModal),
        Dialog<RewardedAdPromptModal>("ads", EventKeys::ShowRewardedAdPromptModal),
        Dialog<AdTheatreInfoModal>("ads", EventKeys::ShowAdTheatreInfoModal),
    };
    // clang-format on
    return rows;
}
