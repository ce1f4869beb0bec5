/*
 * Describes and registers the card art for collection points, whose only work is to show the icon
 * it is given, or to hide the image when there is none.
 */
#include "rewards/screens/cards/CollectionPointRewardCard.h"

#include "core/scene/ImageElementExtensions.h"
#include "engine/assets/Registered.h"

template <> struct Describe<CollectionPointRewardCard> {
    static constexpr std::string_view name = "CollectionPointRewardCard";
    static constexpr FieldList fields{Member<&CollectionPointRewardCard::icon>};
};
template struct Registered<CollectionPointRewardCard>;

void CollectionPointRewardCard::Initialize(std::shared_ptr<Sprite const> pointIcon) {
    ImageExtensions::SetSpriteHideIfNull(*icon, std::move(pointIcon));
}
