// Dresses the art of an offer that was made for all leagues alike in the player's own.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"

namespace Model {
struct Offer;
}

class LTOBundlePrefabModifier : public Component {
public:
    void ApplyRequiredModifications(Model::Offer const& offer, SceneObject& art) const;
    // Wherever the art holds a SpriteSwapper.
    void SetSwappableSpritesToCurrentLeagueTierIcon(SceneObject& art) const;

private:
    friend struct Describe<LTOBundlePrefabModifier>;

    std::shared_ptr<SpriteDictionary const> leagueIcons;
};
