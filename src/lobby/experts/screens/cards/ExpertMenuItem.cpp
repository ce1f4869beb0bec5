/*
 * Draws an expert's card from the expert's record, the player's copy in PlayerExpertStore and the
 * option flags. Initialize sets the frame, portrait and click action and ends in Refresh, which
 * looks up ownership afresh and can be called alone when that changes. Refresh decides which parts
 * are visible before it hands over to ShowOwned or ShowUnowned. UpdateSlider keeps the counts from
 * which AnimateCardProgress later starts.
 */
#include "lobby/experts/screens/cards/ExpertMenuItem.h"

#include "engine/controls/Slider.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/screens/cards/ExpertItem.h"
#include "lobby/experts/screens/cards/ExpertTimerIconDisplay.h"
#include "lobby/experts/screens/tab/ExpertModal.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/instantiators/PrefabInstantiator.h"

template <> struct Describe<ExpertMenuItem> {
    using Self = ExpertMenuItem;
    static constexpr std::string_view name = "ExpertMenuItem";
    static constexpr FieldList fields{
        Field{"insideFrameColors", &Self::insideFrameColorDictionary},
        Field{"outsideFrameColors", &Self::outsideFrameColorDictionary},
        Field{"rarityColors", &Self::rarityColorDictionary},
        Field{"frames", &Self::expertFrameDictionary},
        Member<&Self::sliderNormalColor>,
        Member<&Self::sliderUpgradeColor>,
        Member<&Self::expertInstantiator>,
        Member<&Self::insideFrameImage>,
        Member<&Self::outsideFrameImage>,
        Member<&Self::sliderFillImage>,
        Member<&Self::glowImage>,
        Member<&Self::coverImage>,
        Member<&Self::starLevelImage>,
        Member<&Self::upgradeIcon>,
        Member<&Self::cornerLevel>,
        Member<&Self::maxedBar>,
        Member<&Self::cardSlider>,
        Field{"timerIcon", &Self::expertTimerIconDisplay},
        Member<&Self::cornerLevelText>,
        Member<&Self::cardCountText>,
        Member<&Self::lockedText>,
        Member<&Self::button>,
    };
};
template struct Registered<ExpertMenuItem>;

void ExpertMenuItem::Setup() {
    // The portrait is made once and reused, so a card can be initialized again for another expert
    // without stacking portraits.
    if (!expertItem) expertItem = expertInstantiator->Instantiate<View::ExpertItem>();
}

void ExpertMenuItem::Initialize(ExpertRow shown, std::int64_t cardAmount, ClickAction onClick,
                                ExpertOptionsData options) {
    Setup();
    expert = std::move(shown);
    // The options and the rarity must be in place before UpdateBackground and Refresh, which read
    // them from the fields.
    optionsData = options;
    rarityString = NameOf(expert->Rarity());
    SetOnClickAction(std::move(onClick));
    UpdateBackground();
    expertItem->Initialize(expert->SpriteInfo);
    Refresh(cardAmount);
}

void ExpertMenuItem::UpdateBackground() {
    // Legendary experts have frame sprites of their own, such as "legendary_inside_frame", and
    // take the default tint in place of a rarity colour.
    std::string const kind = expert->Legendary ? "legendary_" : "";
    insideFrameImage->SetSprite(expertFrameDictionary->Get(kind + "inside_frame"));
    outsideFrameImage->SetSprite(expertFrameDictionary->Get(kind + "outside_frame"));
    insideFrameImage->SetTint(expert->Legendary ? Color{} : insideFrameColorDictionary->Get(rarityString));
    outsideFrameImage->SetTint(expert->Legendary ? Color{} : outsideFrameColorDictionary->Get(rarityString));
}

bool ExpertMenuItem::IsMaxed() const { return playerExpert && playerExpert->IsMaxLevel(); }

void ExpertMenuItem::Refresh(std::int64_t cardAmount) {
    playerExpert = PlayerExpertStore::Get(expert->Reference);
    Owner().SetActive(true);

    bool const covered = !playerExpert && optionsData.GreyOutUnowned;
    coverImage->Owner().SetActive(covered);
    expertItem->SetSilhouette(covered);
    starLevelImage->SetTint(covered ? Color{0.5f, 0.5f, 0.5f, 1} : Color{});

    maxedBar->SetActive(IsMaxed() && optionsData.ShowMaxLevelBar);
    // Only UpdateSlider turns this on again, so a card refreshed with its slider hidden shows no
    // upgrade icon.
    upgradeIcon->SetActive(false);
    // ShowOwned asks whether the slider is active, so this has to be settled before it is called.
    cardSlider->Owner().SetActive(optionsData.ShowSlider && !IsMaxed());
    cardCountText->Owner().SetActive(optionsData.ShowCardCount || optionsData.ShowSliderStates);
    lockedText->Owner().SetActive(!playerExpert && optionsData.ShowSliderStates);
    cornerLevel->SetActive(optionsData.ShowCornerLevel);
    RefreshTimerImages();

    if (playerExpert)
        ShowOwned(expert->Legendary ? playerExpert->GetLegendaryStars() : Clamped<int>(cardAmount));
    else
        ShowUnowned();
}

void ExpertMenuItem::ShowOwned(int cardAmount) {
    // With AddLevelPlusOne a level 3 expert shows the stars of level 4, while the cost below is
    // still that of the present level.
    int const level = playerExpert->Level + (optionsData.AddLevelPlusOne ? 1 : 0);
    cornerLevelText->SetText(std::to_string(expert->GetTotalStars(level)));
    if (cardSlider->Owner().ActiveSelf()) UpdateSlider(cardAmount, playerExpert->CardCost());
}

void ExpertMenuItem::ShowUnowned() {
    cornerLevelText->SetText(std::to_string(expert->GetTotalStars(Model::PlayerExpert::STARTING_LEVEL)));
    cardsShown = 0;
    cardSlider->SetValue(0);
    cardCountText->SetText("");
}

void ExpertMenuItem::RefreshTimerImages() {
    bool const timed = optionsData.ShowTimer && playerExpert;
    // A mission goes before a rest: an expert that is on one gets that timer even if it can't be
    // used for a power-up either.
    if (timed && playerExpert->IsOnMission())
        expertTimerIconDisplay->InitializeAsExperditionsTimer();
    else if (timed && !playerExpert->CanUseForPowerUp())
        expertTimerIconDisplay->InitializeAsExpertTimer();
    else
        expertTimerIconDisplay->DisableTimerIcons();
}

void ExpertMenuItem::SetOnClickAction(ClickAction action) {
    button->SetInteractable(bool(action));
    outsideFrameImage->SetTappable(bool(action));
    // The former action stays on the button but can't be reached, since the button has just been
    // made non-interactable.
    if (!action) return;
    // The expert is read at the moment of the tap, so the action receives whichever one the card
    // shows by then.
    button->SetAction([this, action = std::move(action)] {
        RefreshTimerImages();
        action(expert);
    });
}

void ExpertMenuItem::OpenExpertInfoModal(ExpertRow const& expert) {
    EventManager::Trigger(EventKeys::ShowExpertModal, expert);
}

void ExpertMenuItem::UpdateSlider(int cardAmount, int needed, bool suppressStates) {
    cardsShown = cardAmount;
    cardsNeeded = needed;
    // With 12 cards of 10 needed the icon and the upgrade colour appear, and the text is the
    // upgrade word if ShowSliderStates is on. With 8 of 10 it is the fraction, or nothing without
    // ShowCardCount.
    bool const upgradeable = cardAmount >= needed && !IsMaxed();
    upgradeIcon->SetActive(upgradeable);
    sliderFillImage->SetTint(upgradeable ? sliderUpgradeColor : sliderNormalColor);
    // The maximum goes first, as the value would otherwise be cut off at the previous one.
    cardSlider->SetMax(static_cast<float>(needed));
    cardSlider->SetValue(static_cast<float>(cardAmount));

    if (upgradeable && optionsData.ShowSliderStates && !suppressStates)
        cardCountText->SetText(TranslationStore::GetText("upgrade"));
    else
        cardCountText->SetText(optionsData.ShowCardCount ? TextFormatter::Fraction(cardAmount, needed) : "");
}

void ExpertMenuItem::AnimateCardProgress(int cardsGranted, float time, float delay) {
    // The sum is made in 64 bits and then clamped, so a large grant can't overflow.
    int const end = Clamped<int>(std::int64_t{cardsShown} + cardsGranted);
    // States are suppressed on the way so that the number keeps counting. From 8 of 10 with 5
    // granted, the icon and colour change at 10, but the upgrade word waits for the last call at
    // 13.
    auto const count = [this](float cards) { UpdateSlider(RoundToInt(cards), cardsNeeded, true); };
    Tweens::Value(Owner(), static_cast<float>(cardsShown), static_cast<float>(end), time, count)
        ->SetDelay(delay)
        .SetOnComplete([this, end] { UpdateSlider(end, cardsNeeded); });
}

void ExpertMenuItem::UpdateGlow(bool on) {
    glowImage->Owner().SetActive(on);
    // The glow takes the rarity's colour but keeps its own alpha. The rarity is set in Initialize,
    // which must have run.
    if (on) glowImage->SetTint(rarityColorDictionary->Get(rarityString).WithAlpha(glowImage->Tint().a));
}
