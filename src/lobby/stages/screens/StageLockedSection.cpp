/*
 * Fills the panel under a locked stage with its level and, if the stage is near enough, a preview
 * of its welcome gift. StageView switches the section off at each update of its page, and Show
 * switches it back on for a locked stage.
 */
#include "lobby/stages/screens/StageLockedSection.h"

#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "lobby/stages/CarouselStageViewHelper.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"

template <> struct Describe<StageLockedSection> {
    static constexpr std::string_view name = "StageLockedSection";
    static constexpr FieldList fields{Member<&StageLockedSection::levelText>,
                                      Member<&StageLockedSection::rewardSection>,
                                      Member<&StageLockedSection::rewardDisplay>};
};
template struct Registered<StageLockedSection>;

// The gifts of stages further ahead stay a surprise.
static bool ShowsWelcomeGift(Model::Stage const& stage) {
    // With the last unlocked stage at index 4 and a setting of 2, stages 5 and 6 show their gift,
    // while stage 7 is 3 ahead and keeps it hidden.
    int const ahead = StageStore::GetIndex(stage.Reference) - StageUnlockHelper::GetUserLastUnlockedStageIndex();
    return ABTests::IsActive(ABTests::STAGE_UNLOCK_REWARDS) && stage.UnlockReward &&
           ahead <= SettingsStore::GetInt(Model::Settings::NUM_STAGE_WELCOME_REWARDS_TO_DISPLAY);
}

void StageLockedSection::Show(Model::Stage const& stage) {
    Owner().SetActive(true);
    levelText->SetText(TranslationStore::Format("stage_info.locked_section.level_display", {stage.UnlockLevel}));
    rewardSection->SetActive(ShowsWelcomeGift(stage));
    // Past this point UnlockReward is known to be set, because ShowsWelcomeGift has tested it.
    if (!rewardSection->ActiveSelf()) return;
    rewardDisplay->Initialize(
        *stage.UnlockReward,
        {.TextFormatter = CarouselStageViewHelper::FormatStageUnlockRewardAmountText(stage.UnlockReward->ItemReference),
         .StageReference = stage.Reference});
}
