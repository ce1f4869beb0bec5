/*
 * Draws the entrance to a stage's capsule machine in one of three states: locked, in progress or
 * completed. The controller turns a state into flags and texts, and the view applies them to its
 * images, symbols and banner. Each state first sets the whole look through ShowLook and then
 * settles the banner, so nothing is left over from the state or stage shown before. A setting can
 * hide the banner for the two states that have one.
 */
#include "events/capsules/screens/StageVedodovurEntranceView.h"

#include "data/settings/SettingsStore.h"
#include "events/capsules/records/StageVedodovurMachine.h"
#include "lobby/stages/records/Stage.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/instantiators/SpriteLookup.h"

template <> struct Describe<View::StageVedodovurEntranceView> {
    using Self = View::StageVedodovurEntranceView;
    static constexpr std::string_view name = "StageVedodovurEntranceView";
    static constexpr FieldList fields{
        Member<&Self::completedStatusSymbol>,
        Member<&Self::lockedStatusSymbol>,
        Member<&Self::incompleteFrameSprite>,
        Member<&Self::completedFrameSprite>,
        Member<&Self::frameImage>,
        Member<&Self::stageImage>,
        Member<&Self::enterButton>,
        Member<&Self::banner>,
        Member<&Self::topText>,
        Member<&Self::bottomText>,
    };
};
template struct Registered<View::StageVedodovurEntranceView>;

namespace View {

void StageVedodovurEntranceView::ToggleFrame(bool completed) {
    // There are only two frames: a locked machine gets the same one as a machine in progress.
    frameImage->SetSprite(completed ? completedFrameSprite : incompleteFrameSprite);
}

void StageVedodovurEntranceView::SetStageImage(std::string const& stageReference) {
    stageImage->SetImage(stageReference);
}

void StageVedodovurEntranceView::SetEnterButton(Callback action) { enterButton->SetAction(std::move(action)); }

void StageVedodovurEntranceView::EnableBanner(std::string_view top, std::string_view bottom) {
    // Only switches the banner on; DisableBanner is what takes it away again, and the old texts
    // stay in it until the next call here.
    banner->SetActive(true);
    topText->SetText(top);
    bottomText->SetText(bottom);
}

// Only for a stage that has a capsule machine, since the banner names its unlock level. The button
// gets its action here too, so a tap on a locked entrance still runs what the caller passed.
void StageVedodovurEntranceController::ShowLocked(Model::Stage const& stage, Callback enter) {
    ShowLook(stage, true, false, std::move(enter));
    ShowBanner(TranslationStore::Format("stage_info.locked_section.level_display",
                                        {stage.StageVedodovurMachine()->UnlockLevel}),
               TranslationStore::GetText("locked"));
}

void StageVedodovurEntranceController::ShowInProgress(Model::Stage const& stage,
                                                      VedodovurMachineViewModel const& viewData, Callback enter) {
    ShowLook(stage, false, false, std::move(enter));
    // The view model counts what is left, while the banner tells what was collected: with 30 in
    // total and 12 remaining it shows 18 of 30.
    ShowBanner(
        TextFormatter::Fraction(viewData.NumCapsulesTotal - viewData.NumCapsulesRemaining, viewData.NumCapsulesTotal),
        TranslationStore::GetText("vedodovur_view.collected"));
}

void StageVedodovurEntranceController::ShowCompleted(Model::Stage const& stage, Callback enter) {
    ShowLook(stage, false, true, std::move(enter));
    // A completed machine has nothing to count, so the banner goes whatever the setting says.
    view->DisableBanner();
}

void StageVedodovurEntranceController::ShowLook(Model::Stage const& stage, bool locked, bool completed,
                                                Callback enter) {
    // Makes the entrance visible again if Hide was called before, so callers need not call Show
    // themselves.
    Show();
    view->SetStageImage(stage.Reference);
    view->SetEnterButton(std::move(enter));
    // Both symbols are set every time, on or off, because the same view may have shown another
    // state before.
    view->ToggleLockedSymbol(locked);
    view->ToggleCompletedSymbol(completed);
    view->ToggleFrame(completed);
}

void StageVedodovurEntranceController::ShowBanner(std::string_view top, std::string_view bottom) {
    // The setting governs the locked banner as well as the count. When it is off the banner is
    // hidden explicitly, as an earlier call may have left it on.
    if (SettingsStore::GetBool(Model::Settings::STAGE_VEDODOVUR_SHOW_ITEMS_REMAINING))
        view->EnableBanner(top, bottom);
    else
        view->DisableBanner();
}

}
