/*
 * Shows an expert's level beside a bar that has three states: empty with words for an expert not
 * yet owned, full with words at the highest level, and otherwise the cards held against the cost
 * of the next level.
 */
#include "lobby/experts/screens/cards/ExpertProgressBar.h"

#include "lobby/experts/PlayerExpertStore.h"
#include "ui/ScreenKit.h"
#include "ui/progress/ProgressBar.h"

template <> struct Describe<View::ExpertProgressBar> {
    static constexpr std::string_view name = "ExpertProgressBar";
    static constexpr FieldList fields{Member<&View::ExpertProgressBar::progressBar>,
                                      Member<&View::ExpertProgressBar::level>};
};
template struct Registered<View::ExpertProgressBar>;

void View::ExpertProgressBar::Initialize(std::string const& expertReference) {
    auto const owned = PlayerExpertStore::Get(expertReference);
    level->SetText(std::to_string(owned ? owned->Level : Model::PlayerExpert::STARTING_LEVEL));
    if (!owned) return ShowWords("reward_info_card.new_expert", false);
    if (owned->IsMaxLevel()) return ShowWords("expert.max", true);

    // Words left by an earlier ShowWords would otherwise stay on a reused bar in place of the
    // count.
    progressBar->CancelTextOverride();
    progressBar->Initialize(static_cast<float>(owned->CardCost()));
    progressBar->SetProgress(static_cast<float>(owned->CardsHeld()));
}

void View::ExpertProgressBar::ShowWords(std::string_view textKey, bool full) {
    // A maximum of 1 makes progress 0 an empty bar and 1 a full one, whatever the expert's card
    // cost.
    progressBar->Initialize(1);
    progressBar->SetProgress(full ? 1 : 0);
    progressBar->SetText(TranslationStore::GetText(textKey));
}
