/*
 * Runs the page that celebrates a newly opened stage and hands over its gift. Initialize grants
 * the gift and keeps it in unseenGift, OnShown plays the entrance, and a tap leads through End to
 * the gift's modal and then to the close callback. If the page is closed before that tap, OnClosed
 * passes the gift to OnLeftBeforeGift instead. Both ways take the gift out of unseenGift, so it is
 * presented by one of them at most.
 */
#include "lobby/stages/screens/StageUnlock.h"

#include "app/Quizora.h"
#include "data/settings/ABTests.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/screens/cards/ExpertMenuItem.h"
#include "lobby/stages/CarouselStageViewHelper.h"
#include "lobby/stages/screens/StageBackdrop.h"
#include "lobby/stages/screens/StageViewStage.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/items/ItemDisplay.h"
#include "rewards/screens/topbar/TopBar.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenAnimator.h"

template <> struct Describe<View::StageUnlock> {
    using Self = View::StageUnlock;
    static constexpr std::string_view name = "StageUnlock";
    static constexpr FieldList fields{
        Member<&Self::backdrop>,           Member<&Self::picture>,           Member<&Self::headline>,
        Member<&Self::stageName>,          Member<&Self::stageInfo>,         Member<&Self::betScaleSection>,
        Member<&Self::betScaleBox>,        Member<&Self::tapAnywhereButton>, Member<&Self::animator>,
        Member<&Self::expertInstantiator>, Member<&Self::legendaryCard>,
    };
};
template struct Registered<View::StageUnlock>;

namespace View {

void StageUnlock::Initialize(Data const& newData, Callback close) {
    data = newData;
    auto const& stage = data.Stage;
    auto gift = StageUnlocking::GrantUnlockReward(*Quizora::User, *stage);
    // Null when nothing was granted; End then closes without a modal.
    unseenGift = gift ? TopBar::KeepBack(*gift) : nullptr;
    // A tap must not end the page before it has come in; OnShown enables the button when the
    // animation is over.
    tapAnywhereButton->SetInteractable(false);
    tapAnywhereButton->SetAction([this, close = std::move(close)] { End(close); });

    backdrop->Show(stage->Reference);
    picture->Initialize(stage);
    picture->ShowLocked(false);
    ShowTexts(*stage);
    ShowExperts(*stage);
    InitializeBetScaleSection(*stage);
}

void StageUnlock::OnShown() {
    SoundManager::PlaySound("level-up");
    animator->PlayEnterAnimation([this] { tapAnywhereButton->SetInteractable(true); });
}

void StageUnlock::End(Callback const& close) {
    // A second tap would otherwise start the ending again while the gift is on display.
    tapAnywhereButton->SetInteractable(false);
    auto const gift = std::exchange(unseenGift, nullptr);
    // The callback also holds the gift, which keeps the object alive until the modal has finished
    // with it.
    Callback const leave = WhileAlive(*this, [this, close, gift] {
        // The page may have been left while the modal was open, and then there is nothing to
        // close.
        if (IsShown) close();
    });
    gift ? ShowGift(*data.Stage, *gift, leave) : leave();
}

// Whoever waits for the end of the celebration must hear of it, also when the player has turned to the shop.
void StageUnlock::OnClosed() {
    // Data and gift are moved out before the handlers run, so a handler that initializes this page
    // anew does not have its values wiped.
    Data const left = std::exchange(data, {});
    // Still set only if the page closes without End. The handler gets a function that owns its
    // stage and gift and does not touch this page, so it can be called later, when the page shows
    // something else.
    if (auto const gift = std::exchange(unseenGift, nullptr))
        SafeInvoke(left.OnLeftBeforeGift,
                   [stage = left.Stage, gift](Callback resume) { ShowGift(*stage, *gift, std::move(resume)); });
    SafeInvoke(left.OnClose);
}

bool StageUnlock::HandleBackButton() {
    // Back counts as a tap. It is reported as handled even while the button is disabled, so back
    // does nothing else during the entrance.
    tapAnywhereButton->InvokeActionIfTappable();
    return true;
}

void StageUnlock::ShowGift(Model::Stage const& stage, GrantedRewards const& gift, Callback onComplete) {
    // The stage must have an UnlockReward, which is dereferenced here for the text format.
    EventManager::Trigger(
        EventKeys::ShowItemClaimModal,
        {.Title = TranslationStore::Format("stage_unlock_reward_modal.title", {stage.Name()}),
         .GrantedRewards = gift,
         .Description = TranslationStore::Format("stage_unlock_reward_modal.description", {stage.Name()}),
         .ButtonLabel = TranslationStore::GetText("stage_unlock_reward_modal.button"),
         .TextFormatter = CarouselStageViewHelper::FormatStageUnlockRewardAmountText(stage.UnlockReward->ItemReference),
         .OnComplete = std::move(onComplete)});
}

void StageUnlock::ShowTexts(Model::Stage const& stage) {
    headline->SetText(TranslationStore::GetText(stage.IsLockedStage ? "locked_stage.now_open" : "stage_unlock.title"));
    stageName->SetText(stage.Name());
    std::string info;
    // Each line is followed by a space, so the lines A and B give one running text, "A B ".
    for (auto const& line : stage.InfoText()) info += Format(line, {stage.Name()}) + " ";
    stageInfo->SetText(info);
}

void StageUnlock::ShowExperts(Model::Stage const& stage) {
    constexpr ExpertOptionsData options{.ShowMaxLevelBar = true, .ShowSliderStates = true};
    expertInstantiator->DestroyAllObjects();
    // Hidden before the loop, because its active flag tells the loop whether the card is taken.
    // The first legendary expert gets it and further ones are passed over; the others get a card
    // of their own.
    legendaryCard->Owner().SetActive(false);
    for (auto const& expert : PlayerExpertStore::GetExpertsForStage(stage.Reference)) {
        if (!expert->Legendary) {
            auto* const card = expertInstantiator->InstantiateOneOfMany<ExpertMenuItem>();
            card->Initialize(expert, 0, {}, options);
        } else if (!legendaryCard->Owner().ActiveSelf()) {
            legendaryCard->Owner().SetActive(true);
            legendaryCard->Initialize(expert, 0, {}, options);
        }
    }
}

void StageUnlock::InitializeBetScaleSection(Model::Stage const& stage) {
    betScaleSection->SetActive(ABTests::IsActive(ABTests::BET_SCALING));
    if (betScaleSection->ActiveSelf())
        betScaleBox->Initialize(Model::ItemAmount{ItemStore::BRONZE_BOX, 1}, {.StageReference = stage.Reference});
}

}
