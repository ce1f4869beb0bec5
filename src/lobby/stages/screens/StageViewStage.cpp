/*
 * Draws one stage of the carousel: its picture, its effects, the padlock and the list of top prize
 * winners. Initialize must come first, since the other steps read the stage it stores, apart from
 * the plain switch of the padlock. Gaining focus refreshes the lock and starts scroll and effects;
 * losing it stops both.
 */
#include "lobby/stages/screens/StageViewStage.h"

#include "events/IEvent.h"
#include "events/leagues/screens/TopPrizeWinnerView.h"
#include "lobby/stages/CarouselStageViewHelper.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/PrefabInstantiator.h"

template <> struct Describe<StageViewStage> {
    static constexpr std::string_view name = "StageViewStage";
    static constexpr FieldList fields{
        Member<&StageViewStage::topPrizeWinnersView>, Member<&StageViewStage::stageImagesDicionary>,
        Member<&StageViewStage::stageEffects>,        Member<&StageViewStage::stageImage>,
        Member<&StageViewStage::unlockSection>,       Member<&StageViewStage::lockedColor>,
    };
};
template struct Registered<StageViewStage>;

void StageViewStage::Initialize(StageStore::Row stage) {
    stageData = std::move(stage);
    auto const event = stageData->RelatedStageEvent();
    stageImage->SetSprite(event ? event->GetAsset<Sprite>("StageCarouselBG")
                                : stageImagesDicionary->Get(stageData->Reference));
    // Clears the effects of an earlier stage before those of this one are made, as Initialize may
    // run again on the same object.
    stageEffects->DestroyObject();
    stageEffects->InstantiateByDictionary(stageData->Reference);
    UpdateUIElements();
}

// Compares with the last unlocked stage, not with the player's level: if that one opens at 20, a
// stage for 30 is locked and one for 20 is not. A row marked IsLockedStage gets no padlock here.
bool StageViewStage::IsLocked() const {
    return !stageData->IsLockedStage &&
           stageData->UnlockLevel > CarouselStageViewHelper::GetLastUnlockedStage()->UnlockLevel;
}

void StageViewStage::UpdateUIElements() {
    bool const locked = IsLocked();
    ShowLocked(locked);
    topPrizeWinnersView->Initialize(stageData->LeaderboardReference,
                                    !locked && !stageData->LeaderboardReference.empty());
}

void StageViewStage::OnGainFocus() {
    UpdateUIElements();
    topPrizeWinnersView->StartScroll();
    stageEffects->Owner().SetActive(true);
}

void StageViewStage::OnLoseFocus() {
    topPrizeWinnersView->EndScroll();
    stageEffects->Owner().SetActive(false);
}

// Changes the look alone. The next UpdateUIElements sets it again from IsLocked. White as tint
// leaves the picture in its own colors.
void StageViewStage::ShowLocked(bool locked) {
    unlockSection->SetActive(locked);
    stageImage->SetTint(locked ? lockedColor : Color{1, 1, 1, 1});
}
