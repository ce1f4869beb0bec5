/*
 * Shows one expert in full: his card, his subjects, what the next level costs and, while he can't
 * be used, a countdown with ways to cut it short. Initialize sets what stays the same for that
 * expert and must come before the first show. UpdateDisplay redraws what can change, and runs on
 * each show, when the wait ends and after a rush or an ad. The player's own record is not stored
 * but looked up through Owned each time. When the wait changes, ExpertTimerUpdated goes out after
 * the redraw.
 */
#include "lobby/experts/screens/tab/ExpertModal.h"

#include "app/Quizora.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/scene/ImageElementExtensions.h"
#include "data/settings/ABTests.h"
#include "data/settings/Settings.h"
#include "data/settings/SettingsStore.h"
#include "engine/layout/Layout.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/screens/cards/ExpertMenuItem.h"
#include "lobby/experts/screens/cards/ExpertSubjectDisplay.h"
#include "lobby/experts/screens/cards/ExpertTimerIconDisplay.h"
#include "lobby/stages/records/Stage.h"
#include "player/User.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "shop/ads/screens/RewardedAdButtonController.h"
#include "shop/store/OutOfCurrencyModalData.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<ExpertModal> {
    using Base = GenericModal;
    using Self = ExpertModal;
    static constexpr std::string_view name = "ExpertModal";
    static constexpr FieldList fields{
        Member<&Self::stageBackgrounds>,
        Member<&Self::currencyIcons>,
        Member<&Self::frame>,
        Member<&Self::column>,
        Member<&Self::card>,
        Member<&Self::background>,
        Member<&Self::nameText>,
        Field{"bio", &Self::bioText},
        Field{"info", &Self::infoText},
        Field{"legendaryInfo", &Self::legendaryStarInfoText},
        Field{"subjects", &Self::subjectDisplays},
        Member<&Self::cardSection>,
        Member<&Self::costSection>,
        Member<&Self::cardIcon>,
        Field{"cardCount", &Self::cardCountText},
        Field{"upgradeCost", &Self::upgradeCostText},
        Member<&Self::upgradeButton>,
        Member<&Self::disabledUpgrade>,
        Member<&Self::timerSection>,
        Member<&Self::rushSection>,
        Member<&Self::timerIcon>,
        Member<&Self::countdown>,
        Member<&Self::rushButton>,
        Member<&Self::adButton>,
        Member<&Self::adDescription>,
    };
};
template struct Registered<ExpertModal>;

// The label beside the ad button and the time that an ad takes off both come from this setting.
static int MinutesAnAdSkips() {
    return SettingsStore::GetInt(Model::Settings::REWARDED_AD_EXPERT_COOLDOWN_TIME_MINUTES);
}

// Null for an expert that the player doesn't have, so code that can run for a locked one must
// check.
std::shared_ptr<Model::PlayerExpert> ExpertModal::Owned() const { return PlayerExpertStore::Get(expert->Reference); }

void ExpertModal::Initialize(std::shared_ptr<Model::Expert const> const& shown) {
    SetCloseAndBackButtonAction([this] { Dismiss(); });
    expert = shown;
    nameText->SetText(expert->Name());
    bioText->SetText(expert->Bio());

    ImageExtensions::SetSpriteHideIfNull(*background, stageBackgrounds->Get(expert->UnlockStageReference));
    cardIcon->SetSprite(currencyIcons->Get(expert->Legendary ? "stars" : "cards"));
    InitializeLegendaryStarInfoText();
    card->Initialize(expert, Quizora::User->ItemCount(expert->Reference), {},
                     {.ShowSlider = true,
                      .ShowCornerLevel = true,
                      .ShowCardCount = true,
                      .GreyOutUnowned = true,
                      .ShowMaxLevelBar = true,
                      .ShowSliderStates = true});

    rushButton->SetAction([this] { RushToComplete(); });
    InitializeAdButton();
    UpdateDisplay();
}

void ExpertModal::InitializeLegendaryStarInfoText() {
    // Stays null for an ordinary expert as well as for a legendary one without a stage, and either
    // way the line is hidden.
    auto const stage = expert->Legendary ? expert->UnlockStage() : nullptr;
    legendaryStarInfoText->Owner().SetActive(stage != nullptr);
    if (stage)
        legendaryStarInfoText->SetText(TranslationStore::Format("expert_modal.legendary_star_info", {stage->Name()}));
}

void ExpertModal::InitializeAdButton() {
    // An ad may outlast the dialog, so WhileAlive ties the callback to its life.
    adButton->Initialize("expert_cooldown_time", "expertmodal", WhileAlive(*this, [this] { OnRewardedAdViewed(); }));
    // The ad limit is left out of this test, so reaching it does not by itself hide the button.
    adButton->Owner().SetActive(adButton->EligibleForAdAsideFromAdLimit());
    adDescription->SetText(TranslationStore::Format("expert_modal.skip_mins", {MinutesAnAdSkips()}));
}

void ExpertModal::BeforeShow() {
    GenericModal::BeforeShow();
    // The record is looked up at the tap, so the event carries the state of that moment. Dismiss
    // goes first, so the dialog is told to close before the listeners of ExpertUpgrade act.
    upgradeButton->SetAction([this] {
        Dismiss();
        EventManager::Trigger(EventKeys::ExpertUpgrade, Owned());
    });
    // The countdown stood still while the dialog was hidden.
    UpdateDisplay();
}

void ExpertModal::OnDisable() {
    GenericModal::OnDisable();
    // BeforeShow starts it again through UpdateDisplay if the expert still has to wait.
    countdown->StopTicking();
}

// The cost and the timer come before the layout, because they switch sections on and off and so
// change the height that is measured below.
void ExpertModal::UpdateDisplay() {
    View::ExpertSubjectDisplay::InitializeAll(subjectDisplays, expert, {.PressToShowSubjectName = true});
    UpdateCost();
    UpdateTimerSection();

    // The dialog is as high as what it shows.
    Layout::RebuildNow(*column);
    // A preferred height of 900 and a size delta of -60 make the frame 960 high. For a column that
    // stretches with the frame, the delta is what it differs by, so it ends up with just the
    // height it asked for.
    frame->Transform().SetHeight(Layout::PreferredSize(*column).y - column->Transform().SizeDelta().y);
}

// Tells three cases apart: not owned, at the highest level, and able to rise. With 7 cards of 10
// the disabled button shows, with 10 the real one. Only the cards decide this; the price in soft
// currency is shown but not compared with what the player has.
void ExpertModal::UpdateCost() {
    auto const owned = Owned();
    bool const canRise = owned && !owned->IsMaxLevel();
    bool const hasCards = canRise && owned->CardsHeld() >= owned->CardCost();
    cardSection->SetActive(owned != nullptr);
    costSection->SetActive(canRise);
    upgradeButton->SetActive(hasCards);
    disabledUpgrade->SetActive(canRise && !hasCards);
    infoText->SetText(TranslationStore::GetText(!owned    ? "expert_modal.locked_info"
                                                : canRise ? "expert_modal.cost_to_upgrade"
                                                          : "expert_modal.max_level"));
    // The card and cost sections are off by now, so their texts can stay as they were.
    if (!owned) return;
    // At the highest level there is no next cost to measure against, so the bare number of cards
    // stands alone.
    if (!canRise) return cardCountText->SetText(std::to_string(owned->CardsHeld()));
    cardCountText->SetText(TextFormatter::Fraction(owned->CardsHeld(), owned->CardCost()));
    upgradeCostText->SetText(TextFormatter::Commas(owned->UpgradeCost().Amount(ItemStore::SOFT_CURRENCY)));
}

void ExpertModal::UpdateTimerSection() {
    auto const owned = Owned();
    bool const waits = owned && !owned->CanUse();
    timerSection->SetActive(waits);
    // Stopped before the early return, so that no countdown goes on once the wait is over;
    // otherwise it is set up afresh below.
    countdown->StopTicking();
    if (!waits) return;

    countdown->Initialize([this] { return CheckTime(); });
    countdown->SetText(owned->RemainingTimeUntilCanUse().AfterDiscount);
    countdown->StartTicking();
    // On a mission this section is off, and the return below skips the rush button and its price.
    rushSection->SetActive(!owned->IsOnMission());
    if (owned->IsOnMission()) return timerIcon->InitializeAsExperditionsTimer();

    timerIcon->InitializeAsExpertTimer();
    rushButton->SetActive(ABTests::IsActive(ABTests::EXPERT_COOLDOWN_RUSH_WITH_GEM));
    UpdateRushPrice();
}

// Needs an owned expert. Both callers make sure of it: one goes on only if he waits, the other
// only if time is left, and both of these are false without a record.
void ExpertModal::UpdateRushPrice() {
    rushButton->ItemAmountLabel()->Initialize(Model::ItemAmount{ItemStore::HARD_CURRENCY, Owned()->CompleteCost()},
                                              {.TextFormatter = TextFormatter::Commas});
}

// The countdown asks this for the time left. While there is some, the rush price is brought up to
// date as well. At zero, which also stands for a missing record, the redraw stops the clock
// through UpdateTimerSection before the event goes out.
TimeSpan ExpertModal::CheckTime() {
    auto const owned = Owned();
    TimeSpan const left = owned ? owned->RemainingTimeUntilCanUse().AfterDiscount : TimeSpan{};
    if (left > TimeSpan{}) {
        UpdateRushPrice();
        return left;
    }
    UpdateDisplay();
    EventManager::Trigger(EventKeys::ExpertTimerUpdated);
    return {};
}

void ExpertModal::RushToComplete() {
    auto const owned = Owned();
    // The price is asked for at the tap, not taken from the label. A player who can't pay is sent
    // on to the dialog for missing currency, after this one is dismissed.
    if (!Quizora::User->CanAfford(ItemStore::HARD_CURRENCY, owned->CompleteCost())) {
        Dismiss();
        EventManager::Trigger(EventKeys::ShowOutOfCurrencyModal,
                              OutOfCurrencyModalData::GetDataForCurrencyCost(
                                  ItemStore::HARD_CURRENCY, OutOfCurrencyContext::ExpertCooldown, expert->Reference));
        return;
    }
    // When this answers false, nothing is redrawn and no event goes out.
    if (!owned->QuickComplete(*Quizora::User)) return;
    UpdateDisplay();
    EventManager::Trigger(EventKeys::ExpertTimerUpdated);
}

void ExpertModal::OnRewardedAdViewed() {
    Owned()->SpeedUpFromAd(std::chrono::minutes(MinutesAnAdSkips()));
    // Has to follow the speed-up, since it reads the new remaining time: the countdown starts
    // again with what is left, or the timer section goes away if he can be used.
    UpdateDisplay();
    EventManager::Trigger(EventKeys::ExpertTimerUpdated);
}
