/*
 * Clears the slot before the new Box goes in, then returns the animator found in that same slot.
 */
#include "events/giftboxes/screens/BoxPlacement.h"

#include "events/giftboxes/screens/Box.h"

GiftBoxAnimator& PlaceBox(Utilities::PrefabInstantiator& slot, std::string const& giftBoxReference,
                          std::string const& stageReference) {
    slot.DestroyObject();
    Ref(slot.Instantiate<Box>())->Initialize(giftBoxReference, stageReference);
    return *Ref(slot.Get<GiftBoxAnimator>());
}
