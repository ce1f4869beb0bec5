/*
 * Shows a stage's legendary expert with a count of the other experts owned there, and fills the
 * list of cards when a tap opens its panel. Initialize has to come before any tap, since the panel
 * is toggled through the popups stored there. UpdateExperts keeps only the stage's reference, by
 * which the tap looks the stage up again.
 */
#include "lobby/stages/screens/StageExperts.h"

#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/screens/cards/CollectExpertsView.h"
#include "lobby/experts/screens/cards/ExpertMenuItem.h"
#include "lobby/stages/screens/StagePopups.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<StageExperts> {
    static constexpr std::string_view name = "StageExperts";
    static constexpr FieldList fields{
        Member<&StageExperts::legendaryCard>,
        Member<&StageExperts::unlockedExpertCount>,
        Member<&StageExperts::expertPanel>,
        Member<&StageExperts::collectExpertsView>,
    };
};
template struct Registered<StageExperts>;

void StageExperts::Initialize(StagePopups& popups) {
    stagePopups = popups;
    popups.Add(*expertPanel);
}

void StageExperts::UpdateExperts(Model::Stage const& stage) {
    stageReference = stage.Reference;
    auto const experts = PlayerExpertStore::GetExpertsForStage(stageReference);
    auto const legendary = std::ranges::find_if(experts, &Model::Expert::Legendary);
    Owner().SetActive(legendary != experts.end());
    if (legendary == experts.end()) return;

    legendaryCard->Initialize(*legendary, 0, [this](auto const&) { ToggleExpertInfoPanel(); }, {});
    // Counts the experts whose Legendary is false, so owning the legendary one doesn't raise the
    // number.
    auto const owned = std::ranges::count(PlayerExpertStore::GetExpertsForStage(stageReference, true), false,
                                          &Model::Expert::Legendary);
    // The count is capped: with a maximum of six, eight owned experts still read as six of six.
    constexpr int all = CollectExpertsView::MaxExpertCount;
    unlockedExpertCount->SetText(TextFormatter::Fraction(std::min(static_cast<int>(owned), all), all));
}

// The cards are made when they are asked for, not at every swipe.
void StageExperts::ToggleExpertInfoPanel() {
    stagePopups->Toggle(*expertPanel);
    // The same tap also closes the panel, and then no cards are needed.
    if (expertPanel->ActiveSelf()) collectExpertsView->SetExpertList(*StageStore::Get(stageReference));
}
