/*
 * Fills a shop banner with one running offer and opens the offers' modal on a tap. Initialize sets
 * texts and clock, then picks the section for one or several choices, then the frame: the offer's
 * own art if it can be had, else one of the shop's. Only a single choice gets its rewards and
 * saving sticker drawn on the banner. The banner keeps a copy of the record, from which the tap
 * looks the offer up again.
 */
#include "shop/offers/screens/LTOBanner.h"

#include "core/flow/keys/ShopKeys.h"
#include "data/settings/SettingsStore.h"
#include "shop/offers/LTOModalData.h"
#include "shop/offers/OfferManager.h"
#include "shop/offers/screens/LTOBundlePrefabModifier.h"
#include "shop/offers/screens/LTOItem.h"
#include "shop/records/Offer.h"
#include "shop/store/screens/SavingStickersController.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<LTOBanner> {
    using Self = LTOBanner;
    static constexpr std::string_view name = "LTOBanner";
    static constexpr FieldList fields{
        Member<&Self::bannerFrames>,
        Member<&Self::backgroundLineColors>,
        Member<&Self::lightBeamColors>,
        Member<&Self::lTORewardInstantiator>,
        Member<&Self::bannerButton>,
        Member<&Self::infoText>,
        Member<&Self::titleText>,
        Member<&Self::lTOSection>,
        Member<&Self::choiceSection>,
        Member<&Self::savingStickers>,
        Member<&Self::timer>,
        Member<&Self::panelFrameContainer>,
        Member<&Self::defaultPanelFrame>,
        Member<&Self::backgroundFrame>,
        Member<&Self::backgroundLineImage>,
        Member<&Self::lightBeamImages>,
        Member<&Self::defaultTitleColor>,
        Member<&Self::assetBundleTitleColor>,
        Member<&Self::bundlePrefabModifier>,
    };
};
template struct Registered<LTOBanner>;

// The record must still resolve to an offer here, since name and description are read from it at
// once.
void LTOBanner::Initialize(Model::PlayerOffer const& shown, int index, bool inMiniStore) {
    playerOffer = shown;
    isMiniStore = inMiniStore;
    auto const offer = shown.Offer();
    titleText->SetText(offer->Name());
    infoText->SetText(offer->Description());
    // Whoever shows the running offers then draws them anew, without this one.
    timer->Initialize([shown] { return shown.TimeRemaining(); },
                      [this, shown] {
                          // Answers false while time is left or the banner is hidden, and true
                          // only after the update has been queued.
                          if (shown.TimeRemaining() > TimeSpan::zero() || !Owner().ActiveInHierarchy()) return false;
                          // Put off to the end of the frame, so that listeners who rebuild the
                          // banners do not do so from within this clock's own callback.
                          Waiting::AtFrameEnd(*this, 1, EventManager::Action(EventKeys::LTOUpdate));
                          return true;
                      });
    timer->StartTicking();
    bannerButton->SetAction([this] { OnBannerClick(); });

    // An offer without choices goes the way of several, so InitializeSingleLTO can rely on a first
    // choice.
    bool const single = offer->Choices.size() == 1;
    lTOSection->SetActive(single);
    choiceSection->SetActive(!single);
    // Art that cannot be had falls back to the shop's frames, where the index wraps around: with 4
    // frames, index 6 takes frame 2. At least one frame is needed for that.
    if (!offer->UseAssetBundle() || !SetupPanelFrameFromAssetBundle(*offer))
        SetupDefaultPanelFrame(index % static_cast<int>(bannerFrames->Length()));
    single ? InitializeSingleLTO(*offer) : savingStickers->Hide();
}

// Answers false before anything is changed, which leaves the banner ready for the default frame.
bool LTOBanner::SetupPanelFrameFromAssetBundle(Model::Offer const& offer) {
    auto const frame = offer.BannerPanelFramePrefab();
    if (!frame) return false;
    defaultPanelFrame->SetActive(false);
    titleText->SetTint(assetBundleTitleColor);
    bundlePrefabModifier->ApplyRequiredModifications(offer, frame->Instantiate(panelFrameContainer.Get()));
    return true;
}

void LTOBanner::SetupDefaultPanelFrame(int index) {
    // One place serves all three tables, yet only the number of frames bounds it, so both colour
    // tables need at least as many entries.
    auto const place = static_cast<std::size_t>(index);
    defaultPanelFrame->SetActive(true);
    titleText->SetTint(defaultTitleColor);
    backgroundFrame->SetSprite((*bannerFrames)[place]);
    backgroundLineImage->SetTint((*backgroundLineColors)[place]);
    for (auto const& beam : lightBeamImages) beam->SetTint((*lightBeamColors)[place]);
}

void LTOBanner::InitializeSingleLTO(Model::Offer const& offer) {
    auto const& choice = offer.Choices.front();
    if (SettingsStore::GetBool(Model::Settings::LTO_SHOW_BANNER_STICKERS))
        savingStickers->ShowOfferSticker(choice.Savings());
    else
        savingStickers->Hide();
    LTOItem::ShowAll(*lTORewardInstantiator, *choice.Purchase());
}

void LTOBanner::OnBannerClick() const {
    auto const offer = playerOffer.Offer();
    // The banner may outlast its offer; a tap then does nothing.
    if (!offer || !offer->PlayerOfferExists()) return;
    // The list is drawn up at the tap, not when the banner was filled, so it holds what runs now.
    // The focus picks this banner's offer out of it.
    EventManager::Trigger(EventKeys::ShowLTOModal,
                          {.PlayerOffers = isMiniStore ? OfferManager::CurrentlyActiveOffersShowableInMiniStore()
                                                       : OfferManager::CurrentlyActiveOffers(),
                           .ActivationSource = isMiniStore ? "storeBannerMiniStore" : "storeBanner",
                           .OfferToFocus = playerOffer.OfferReference});
}
