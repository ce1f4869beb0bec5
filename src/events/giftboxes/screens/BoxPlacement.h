// Puts the picture of a gift box into a slot of a screen, in place of the one before.
#pragma once
#include "events/giftboxes/screens/GiftBoxAnimator.h"
#include "ui/instantiators/PrefabInstantiator.h"

GiftBoxAnimator& PlaceBox(Utilities::PrefabInstantiator& slot, std::string const& giftBoxReference,
                          std::string const& stageReference = "");
