/*
 * Adapts freshly instantiated offer art to the player: for league offers, each SpriteSwapper in it
 * gets the icon of the most recent league tier. Art of other offer types stays as it was built.
 */
#include "shop/offers/screens/LTOBundlePrefabModifier.h"

#include "events/leagues/LeaguesHelper.h"
#include "shop/records/Offer.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/SpriteSwapper.h"

template <> struct Describe<LTOBundlePrefabModifier> {
    static constexpr std::string_view name = "LTOBundlePrefabModifier";
    static constexpr FieldList fields{Member<&LTOBundlePrefabModifier::leagueIcons>};
};
template struct Registered<LTOBundlePrefabModifier>;

void LTOBundlePrefabModifier::ApplyRequiredModifications(Model::Offer const& offer, SceneObject& art) const {
    if (offer.Type == Model::Offer::Types::League) SetSwappableSpritesToCurrentLeagueTierIcon(art);
}

void LTOBundlePrefabModifier::SetSwappableSpritesToCurrentLeagueTierIcon(SceneObject& art) const {
    auto const tier = LeaguesHelper::MostRecentTier();
    // Without a tier there is no icon to look up, and the art keeps its own sprites.
    if (!tier) return;
    for (SpriteSwapper* const swapper : art.GetAllBelow<SpriteSwapper>(true))
        swapper->SetSprite(leagueIcons->Get(tier->IconReference));
}
