/*
 * Paints a portrait by spreading an expert's coloured sprites over a fixed stack of images.
 * Initialize keeps each layer's colour so that SetSilhouette can cover the tints and later bring
 * them back; before Initialize there are no colours and SetSilhouette changes nothing.
 */
#include "lobby/experts/screens/cards/ExpertItem.h"

#include "core/scene/ImageElementExtensions.h"
#include "engine/graphics/ShapeMask.h"
#include "lobby/experts/records/Expert.h"
#include "ui/ScreenKit.h"

template <> struct Describe<View::ExpertItem> {
    using Self = View::ExpertItem;
    static constexpr std::string_view name = "ExpertItem";
    static constexpr FieldList fields{Member<&Self::images>, Member<&Self::circleMask>, Member<&Self::large>,
                                      Member<&Self::silhouetteColor>};
};
template struct Registered<View::ExpertItem>;

namespace View {

void ExpertItem::Initialize(std::vector<Model::ColoredSprite> const& layers, bool circleMasked) {
    SetCircleMaskEnabled(circleMasked);
    colors.assign(images.size(), Color{});
    // The images set the count: with 5 images and 3 layers the last two get no sprite, and layers
    // beyond the images are ignored.
    for (std::size_t i = 0; i < images.size(); ++i) {
        auto const sprite = i < layers.size() ? GetSprite(layers[i].Sprite) : nullptr;
        ImageExtensions::SetSpriteHideIfNull(*images[i], sprite);
        if (sprite) colors[i] = Color::Parse(layers[i].Color).value_or(Color{});
    }
    SetSilhouette(false);
}

void ExpertItem::SetCircleMaskEnabled(bool on) {
    circleMask->SetEnabled(on);
    circleMask->Owner().Get<Image>()->SetEnabled(on);
}

void ExpertItem::SetSilhouette(bool on) {
    for (std::size_t i = 0; i < colors.size(); ++i) images[i]->SetTint(on ? silhouetteColor : colors[i]);
}

// For "hat" the order is "hat-large" if large is set, then "hat", then "temp_assets/hat". The
// larger form isn't looked for under temp_assets.
std::shared_ptr<Sprite const> ExpertItem::GetSprite(std::string const& name) const {
    if (large && Sprites::Has(name + "-large")) return Sprites::Find(name + "-large");
    for (std::string const& candidate : {name, "temp_assets/" + name})
        if (Sprites::Has(candidate)) return Sprites::Find(candidate);
    return nullptr;
}

}
