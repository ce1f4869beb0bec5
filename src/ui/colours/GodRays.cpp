/*
 * Carries animated fields over to material properties. The first link writes up to two colours and
 * nine floats, each under the property name in the field beside it, to a copy of the image's
 * material. It records the fields' values in Awake and puts them back in OnEnable, so an animation
 * cut short leaves nothing behind for the next showing. The second link turns two angles into one
 * vector and writes it only when the angles have changed.
 */
#include "ui/colours/GodRays.h"

#include "core/scene/LayoutExtensions.h"
#include "engine/assets/Registered.h"
#include "engine/graphics/Material.h"

template <> struct Describe<UIGodRays_AnimationLink> {
    using Link = UIGodRays_AnimationLink;
    static constexpr std::string_view name = "UIGodRays_AnimationLink";
    static constexpr FieldList fields{
        Member<&Link::color1Name>, Member<&Link::color1Value>, Member<&Link::color2Name>, Member<&Link::color2Value>,
        Member<&Link::float1Name>, Member<&Link::float1Value>, Member<&Link::float2Name>, Member<&Link::float2Value>,
        Member<&Link::float3Name>, Member<&Link::float3Value>, Member<&Link::float4Name>, Member<&Link::float4Value>,
        Member<&Link::float5Name>, Member<&Link::float5Value>, Member<&Link::float6Name>, Member<&Link::float6Value>,
        Member<&Link::float7Name>, Member<&Link::float7Value>, Member<&Link::float8Name>, Member<&Link::float8Value>,
        Member<&Link::float9Name>, Member<&Link::float9Value>,
    };
};
template struct Registered<UIGodRays_AnimationLink>;

template <> struct Describe<UIGodRaysArcClipped_AnimationLink> {
    using Link = UIGodRaysArcClipped_AnimationLink;
    static constexpr std::string_view name = "UIGodRaysArcClipped_AnimationLink";
    static constexpr FieldList fields{Member<&Link::image>, Member<&Link::boundaryDegrees>};
};
template struct Registered<UIGodRaysArcClipped_AnimationLink>;

// Refers to the component's own fields, so that writing to a slot changes the field. A slot must
// not outlive its component.
struct UIGodRays_AnimationLink::ColorSlot {
    std::string const& name;
    Color& value;
};
struct UIGodRays_AnimationLink::FloatSlot {
    std::string const& name;
    float& value;
};

// The position in this array ties a field to its entry in defaultColors, for saving and restoring
// alike.
auto UIGodRays_AnimationLink::ColorSlots() -> std::array<ColorSlot, 2> {
    return {{{color1Name, color1Value}, {color2Name, color2Value}}};
}

// Positions match defaultFloats in the same way. One more float needs the larger size here, in the
// header and in defaultFloats, and an entry in the field list.
auto UIGodRays_AnimationLink::FloatSlots() -> std::array<FloatSlot, 9> {
    return {{{float1Name, float1Value},
             {float2Name, float2Value},
             {float3Name, float3Value},
             {float4Name, float4Value},
             {float5Name, float5Value},
             {float6Name, float6Value},
             {float7Name, float7Value},
             {float8Name, float8Value},
             {float9Name, float9Value}}};
}

void UIGodRays_AnimationLink::Awake() {
    // A copy, so that others who share the material don't move along.
    if (Image* const image = Owner().Get<Image>(); image && image->OwnMaterial()) {
        material = image->OwnMaterial()->Copy();
        image->SetMaterial(material);
    }
    // The defaults have to be recorded before OnEnable runs, because it writes them to the fields;
    // otherwise the template's values would be replaced by the arrays' initial ones.
    std::ranges::transform(ColorSlots(), defaultColors.begin(), [](ColorSlot const& slot) { return slot.value; });
    std::ranges::transform(FloatSlots(), defaultFloats.begin(), [](FloatSlot const& slot) { return slot.value; });
}

void UIGodRays_AnimationLink::OnEnable() {
    // The slot is const but its reference is not to a const value, so the assignment reaches the
    // field.
    for (std::size_t i = 0; auto const& slot : ColorSlots()) slot.value = defaultColors[i++];
    for (std::size_t i = 0; auto const& slot : FloatSlots()) slot.value = defaultFloats[i++];
}

void UIGodRays_AnimationLink::Update() {
    // Without an image that has a material of its own, Awake leaves this null and the component
    // does nothing here.
    if (!material) return;
    // Values are written on every update without a comparison, so a keyframe's change arrives with
    // the next one.
    for (auto const& slot : ColorSlots())
        if (!slot.name.empty()) material->Set(slot.name, slot.value);
    for (auto const& slot : FloatSlots())
        if (!slot.name.empty()) material->Set(slot.name, slot.value);
}

void UIGodRaysArcClipped_AnimationLink::Update() {
    // While the image has no material, the angles are not recorded as current, so the write is
    // tried again on later updates.
    if (boundaryDegrees == currentBoundaryDegrees || !image->OwnMaterial()) return;
    currentBoundaryDegrees = boundaryDegrees;
    Vector2 const from = VectorExtensions::DegreesToVector2(boundaryDegrees.x);
    Vector2 const to = VectorExtensions::DegreesToVector2(boundaryDegrees.y);
    // Packs two normals into one vector: the first direction turned a quarter clockwise, then the
    // second turned a quarter counterclockwise, with y pointing up. Directions (1, 0) and (0, 1)
    // give (0, -1) and (-1, 0), which both point away from the arc between them.
    image->OwnMaterial()->Set("_ClipNormals", Vector4{from.y, -from.x, -to.y, to.x});
}
