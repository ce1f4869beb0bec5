/*
 * Shows a sprite as the badge's icon: the icon's object is switched on, and that of the item
 * instantiator, where the template has one, is switched off.
 */
#include "ui/buttons/LabelBadge.h"

template struct Registered<LabelBadge>;

void LabelBadge::UpdateIcon(std::shared_ptr<Sprite const> sprite) {
    labelIcon->Owner().SetActive(true);
    labelIcon->SetSprite(std::move(sprite));
    if (labelIconInstantiator) labelIconInstantiator->Owner().SetActive(false);
}
