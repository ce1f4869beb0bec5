/*
 * Shows the new level with its gem reward, lets an ad double the reward, and then flies the gems
 * to the top bar before it closes. Initialize sets the amount, a viewed ad grants it once more and
 * updates the text, and the continue button starts the flight. The amount on display and the
 * amount that flies come from the same field.
 */
#include "match/results/screens/dialogs/LevelUpModal.h"

#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "match/results/screens/ResultsSequence.h"
#include "player/User.h"
#include "rewards/screens/topbar/TopBar.h"
#include "shop/ads/QzoAdsService.h"
#include "shop/ads/screens/RewardedAdButtonController.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<LevelUpModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "LevelUpModal";
    static constexpr FieldList fields{
        Member<&LevelUpModal::watchAdButton>,       Member<&LevelUpModal::continueButton>,
        Member<&LevelUpModal::userLevelText>,       Member<&LevelUpModal::gemIcon>,
        Member<&LevelUpModal::gemRewardAmountText>, Member<&LevelUpModal::fullscreenButton>,
    };
};
template struct Registered<LevelUpModal>;

void LevelUpModal::Initialize(Data const& data) {
    gemRewardAmount = SettingsStore::GetInt(Model::Settings::LEVEL_UP_REWARD_HARD_CURRENCY);
    onCloseCallback = data.OnClose;
    continueButton->SetAction([this] { AnimateRewards(); });
    fullscreenButton->SetActive(false);
    userLevelText->SetText(NumberText(data.Level));
    UpdateGemAmount();

    // The ad button is offered only if an ad is ready at this moment; otherwise it is hidden at
    // once. WhileAlive ties the callback to this modal, since an ad can end after the modal has
    // gone.
    if (QzoAdsService::Instance().RewardedAd().IsReady())
        watchAdButton->Initialize("level_up", "pop-up", WhileAlive(*this, [this] { OnRewardedAdViewed(); }));
    else
        watchAdButton->ToggleForceHidden(true);
}

bool LevelUpModal::HandleBackButton() {
    // Once AnimateRewards has removed the continue action, the back button turns to the fullscreen
    // button, which skips the flight.
    if (continueButton->HasAction())
        continueButton->InvokeActionIfTappable();
    else
        fullscreenButton->InvokeActionIfTappable();
    return true;
}

void LevelUpModal::BeforeShow() { SoundManager::PlaySound("level-up"); }

void LevelUpModal::OnRewardedAdViewed() {
    TransactionData transaction("ads_reward_receive", "level_up");
    transaction.Data.SetLocation("pop-up").SetTier(1);
    // Grants only the extra half. With a reward of 5, the ad grants 5 more, and the doubling below
    // makes the text and the flight show 10. The grant must come before the doubling, or it would
    // pay 10.
    Quizora::User->UnsafeGrant(ItemStore::HARD_CURRENCY, &transaction, gemRewardAmount, true);
    gemRewardAmount *= 2;
    UpdateGemAmount();
    watchAdButton->ToggleForceHidden(true);
}

void LevelUpModal::UpdateGemAmount() { gemRewardAmountText->SetText(NumberText(gemRewardAmount)); }

void LevelUpModal::AnimateRewards() {
    watchAdButton->ToggleForceHidden(true);
    // Without its action the continue button cannot start a second flight, and HandleBackButton
    // reads the missing action as a sign that the flight has begun.
    continueButton->RemoveActions();
    // A reward of zero or less has nothing to fly, so the modal closes directly.
    gemRewardAmount < 1 ? Dismiss(onCloseCallback) : AnimateGem();
}

void LevelUpModal::AnimateGem() {
    static constexpr char const* location = "level_up_modal";
    fullscreenButton->SetActive(ResultsSequence::EligibleToSkipAnimations() &&
                                SettingsStore::GetBool(Model::Settings::RESULTS_ALLOW_SKIP_HC_COLLECTION));
    fullscreenButton->SetAction([this] { flight.SkipToNextCheckpoint(); });

    flight.Enqueue(
        [this](Callback resume) {
            // The same item, amount and location are passed to the cancel call below, which has to
            // name the flight it ends.
            TopBar::ChangeValuesWithFlyingIcons(ItemStore::HARD_CURRENCY, gemRewardAmount, location,
                                                gemIcon->Transform(), resume);
        },
        [this] { TopBar::CancelFlyingIconsAnimations(ItemStore::HARD_CURRENCY, gemRewardAmount, location); });
    flight.EnqueueSkipCheckpoint();
    // Stands behind the checkpoint, so the modal closes through this one step whether the flight
    // ran out or was skipped.
    flight.EnqueueImmediateConsuming([this] {
        fullscreenButton->SetActive(false);
        Dismiss(onCloseCallback);
    });
    flight.Start();
}
