/*
 * Chooses which ribbons hang on a stage and fits them into a fixed number of slots.
 * UpdateEventRibbons clears the slots, builds the ribbons of the collection events, puts the
 * room's own in front, and appends the dynamic ones handed in by the caller. When space runs out,
 * the collection ribbons are cut from the back.
 */
#include "lobby/stages/screens/StageRibbons.h"

#include "app/Quizora.h"
#include "events/collection/LiveCollectionEvent.h"
#include "lobby/stages/StageOffer.h"
#include "match/BetScaleUnlockPolicy.h"
#include "player/User.h"
#include "ui/ScreenKit.h"

template <> struct Describe<StageRibbons> {
    static constexpr std::string_view name = "StageRibbons";
    static constexpr FieldList fields{Member<&StageRibbons::eventRibbons>};
};
template struct Registered<StageRibbons>;

static bool GivesMostPoints(StageOffer const& offer, LiveCollectionEvent const& event) {
    // With a coin bet, the most points come at the highest bet unlocked on this stage. Without
    // one, they come at the highest unlocked stage that the event affects.
    if (offer.SoftCurrencyBet) {
        auto const highest = BetScaleUnlockPolicy::GetMaxUnlockedBetWhenOnStage(*offer.Stage);
        return highest && highest->Reference == offer.SoftCurrencyBet->Reference;
    }
    auto const highest = event.HighestUnlockedAffectedStage(Quizora::User->Level);
    return highest && highest->Reference == offer.Stage->Reference;
}

void StageRibbons::UpdateEventRibbons(StageOffer const& offer, Ribbons const& dynamicRibbons) {
    // SetEventRibbons fills slots but never empties one, so leftovers must go first. This also
    // leaves a locked stage bare.
    HideAllEventRibbons();
    if (Quizora::User->Level < offer.Stage->UnlockLevel) return;
    Ribbons collection = BuildDataForCollectionEventRibbons(offer);
    // In front, it is the last of the collection to be cut.
    if (roomRibbon) collection.insert(collection.begin(), *roomRibbon);
    SetEventRibbons(std::move(collection), dynamicRibbons);
}

void StageRibbons::HideAllEventRibbons() {
    for (auto const& ribbon : eventRibbons) ribbon->Hide();
}

StageRibbons::Ribbons StageRibbons::BuildDataForCollectionEventRibbons(StageOffer const& offer) {
    using enum StageViewEventRibbon::RibbonAppearance;
    Ribbons ribbons;
    if (offer.Stage->IsEventStage()) return ribbons;
    for (auto const& event : CollectionEventHelper::SortCollectionEventsViaDisplayPriority(
             offer.Stage->GetAllAffectingCollectionEvents())) {
        if (!event->IsActive()) continue;
        if (GivesMostPoints(offer, *event))
            ribbons.push_back({event->StageRibbonMostPoints(), event->CollectionPointIcon(), Emphasized});
        else
            ribbons.push_back({event->StageRibbonGetPoints(), event->CollectionPointIcon(), Default});
    }
    return ribbons;
}

void StageRibbons::SetEventRibbons(Ribbons collection, Ribbons const& dynamic) {
    // With 3 slots, 2 dynamic ribbons and 2 others, room is 1: one of the others stays and both
    // dynamic ones follow. The min keeps the unsigned subtraction from wrapping when there are
    // more dynamic ribbons than slots; room is then 0.
    std::size_t const room = eventRibbons.size() - std::min(dynamic.size(), eventRibbons.size());
    collection.resize(std::min(collection.size(), room));
    collection.insert(collection.end(), dynamic.begin(), dynamic.end());
    for (std::size_t i = 0; i < std::min(collection.size(), eventRibbons.size()); ++i)
        eventRibbons[i]->InitializeAndShow(collection[i]);
}
