/*
 * Shows one reward step of a themed room's slider, first as waiting and then as reached.
 * Initialize stores the tier's data and puts the widgets in their waiting look, which also resets
 * a tier that was completed before. SetCompletedState switches to the reached look, animated or at
 * once. It relies on the reward and event reference that Initialize kept, so Initialize must come
 * first.
 */
#include "events/themedrooms/screens/ThemedEventTier.h"

#include "lobby/cosmetics/CosmeticItemSources.h"
#include "lobby/experts/screens/cards/ExpertMenuIconDisplay.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/instantiators/PrefabInstantiator.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<ThemedEventTier> {
    using Self = ThemedEventTier;
    static constexpr std::string_view name = "ThemedEventTier";
    static constexpr FieldList fields{
        Member<&Self::specialLineInstantiator>,
        Member<&Self::rewardDisplay>,
        Member<&Self::checkMark>,
        Member<&Self::pointIcon>,
        Member<&Self::pointsText>,
        Member<&Self::line>,
        Member<&Self::rewardSpecialEffect>,
        Member<&Self::lineColor>,
        Member<&Self::reachedLineColor>,
    };
};
template struct Registered<ThemedEventTier>;

void ThemedEventTier::Initialize(Data const& data) {
    SetProgressValue(data.Progress);
    reward = data.Reward;
    eventReference = data.EventReference;
    cycle = data.Cycle;

    rewardDisplay->Initialize(reward, {.HideAmountTextIfOneOrLess = true, .StageReference = data.StageReference});
    // Comes after the display is initialized, because it asks the display for the icon it has
    // instantiated.
    SetupExpertOnClickForInfoModal();
    line->SetTint(lineColor);
    checkMark->SetActive(false);
    pointIcon->Owner().SetActive(true);
    // Completion pops this icon out or switches it off, so both its active state and its scale are
    // set back here.
    pointIcon->Transform().SetScale({1, 1});
    pointIcon->SetSprite(data.Icon);
    pointsText->SetText(TextFormatter::Commas(data.Progress));

    rewardSpecialEffect->SetActive(data.SpecialLineTemplate != nullptr);
    // Runs even when the new data has no template, so that no line from earlier data stays.
    specialLineInstantiator->DestroyObject();
    if (data.SpecialLineTemplate) specialLineInstantiator->Instantiate(data.SpecialLineTemplate);
}

void ThemedEventTier::SetupExpertOnClickForInfoModal() const {
    if (reward) ExpertMenuIconDisplay::LetExpertTellAboutHimself(rewardDisplay->InstantiatedIcon());
}

void ThemedEventTier::SetCompletedState(bool initializingSlider) {
    line->SetTint(reachedLineColor);
    checkMark->SetActive(true);
    rewardSpecialEffect->SetActive(false);
    specialLineInstantiator->DestroyObject();
    if (!initializingSlider) {
        TweenHelper::PopIn(*checkMark, POP_SCALE, POP_TIME);
        TweenHelper::PopOut(pointIcon->Owner(), POP_SCALE, POP_TIME);
        // A tier reached while the player watches ends here; the reward shown is swapped only
        // while the slider is being set up.
        return;
    }
    pointIcon->Owner().SetActive(false);
    if (!reward) return;
    auto const granted = Model::CosmeticItemSources::GrantedItemFromSource(*reward, eventReference);
    // The source may grant another item than the tier names; the display is rebuilt only when the
    // references differ.
    if (granted.ItemReference != reward->ItemReference)
        rewardDisplay->Initialize(granted, {.HideAmountTextIfOneOrLess = true});
}

void ThemedEventTier::SetLineParent(SceneObject& parent) { line->Owner().SetParent(&parent); }

SceneObject& ThemedEventTier::RewardTransform() const { return rewardDisplay->ItemLayoutRect().Owner(); }
