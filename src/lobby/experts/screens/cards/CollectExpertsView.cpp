/*
 * Lays out the experts of one campaign stage: the ordinary ones in a row, the legendary one in a
 * slot of its own, and a text chosen by whether that one is owned. SetExpertList clears everything
 * first, so it can be called again for another stage. Card counts come from PlayerItemStore,
 * ownership from PlayerExpertStore.
 */
#include "lobby/experts/screens/cards/CollectExpertsView.h"

#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/screens/cards/ExpertMenuItem.h"
#include "lobby/stages/records/Stage.h"
#include "rewards/PlayerItemStore.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/instantiators/PrefabInstantiator.h"

template <> struct Describe<CollectExpertsView> {
    using Self = CollectExpertsView;
    static constexpr std::string_view name = "CollectExpertsView";
    static constexpr FieldList fields{
        Field{"cards", &Self::expertMenuItemInstantiator},
        Field{"legendary", &Self::legendaryExpertInstantiator},
        Member<&Self::collectText1>,
        Member<&Self::collectText2>,
        Member<&Self::collectAllText>,
        Member<&Self::starImage>,
    };
};
template struct Registered<CollectExpertsView>;

void CollectExpertsView::Initialize(bool show) {
    if (!show) Owner().SetActive(false);
}

void CollectExpertsView::SetExpertList(Model::Stage const& stage) {
    expertMenuItemInstantiator->DestroyAllObjects();
    legendaryExpertInstantiator->DestroyObject();
    ToggleCollectTexts(false);
    ToggleCollectAllTexts(false);
    // Leaving here, or below when there is no legendary expert, keeps both texts hidden.
    if (!stage.IsCampaignStage) return;

    auto const experts = PlayerExpertStore::GetExpertsForStage(stage.Reference);
    auto const legendary = std::ranges::find_if(experts, &Model::Expert::Legendary);
    int shown = 0;
    for (auto const& expert : experts) {
        // The legendary expert doesn't use up a place: with 6 ordinary ones and a legendary one, 6
        // cards are made here and the text below is given 6.
        if (expert->Legendary || shown == MaxExpertCount) continue;
        ++shown;
        expertMenuItemInstantiator->InstantiateOneOfMany<ExpertMenuItem>()->Initialize(
            expert, PlayerItemStore::GetQuantity(expert->Reference), {},
            {.GreyOutUnowned = true, .ShowSliderStates = true});
    }
    if (legendary == experts.end()) return;

    std::string const& reference = (*legendary)->Reference;
    // GreyOutUnowned is left off, so the legendary expert appears in full colour even before it is
    // owned.
    legendaryExpertInstantiator->Instantiate<ExpertMenuItem>()->Initialize(
        *legendary, PlayerItemStore::GetQuantity(reference), {}, {.ShowSliderStates = true});
    collectAllText->SetText(TranslationStore::Format("collect_experts.collect_all", {shown}));
    bool const complete = PlayerExpertStore::IsExpertOwned(reference);
    ToggleCollectTexts(complete);
    ToggleCollectAllTexts(!complete);
}

void CollectExpertsView::ToggleCollectAllTexts(bool on) { collectAllText->Owner().SetActive(on); }

void CollectExpertsView::ToggleCollectTexts(bool on) {
    collectText1->Owner().SetActive(on);
    starImage->Owner().SetActive(on);
    collectText2->Owner().SetActive(on);
}
