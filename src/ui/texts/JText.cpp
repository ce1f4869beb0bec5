/*
 * Sets font, size and fit on the Text of the same object from a preset type, and lays a red line
 * over it when struck out. The line is a child object with a StrikeOutText. Each time the text's
 * mesh passes through ModifyMesh, the line gets the bounds of the letters, so it follows a changed
 * text.
 */
#include "ui/texts/JText.h"

#include "engine/assets/Registered.h"
#include "ui/texts/StrikeOutText.h"

template <> struct Names<TextType> {
    using enum TextType;
    static constexpr std::pair<TextType, std::string_view> entries[]{
        {H0, "H0"}, {H1, "H1"}, {H2, "H2"}, {H3, "H3"}, {H4, "H4"},   {H5, "H5"},
        {H6, "H6"}, {H7, "H7"}, {H8, "H8"}, {H9, "H9"}, {H10, "H10"}, {H11, "H11"}};
};

template <> struct Describe<JText> {
    static constexpr std::string_view name = "JText";
    static constexpr FieldList fields{
        Member<&JText::type>,         Member<&JText::bestFit>,
        Member<&JText::overrideFont>, Member<&JText::overrideFixedSizes>,
        Member<&JText::strikeOut>,
    };
};
template struct Registered<JText>;

Text& JText::TextComponent() const { return Owner().GetOrAdd<Text>(); }

void JText::SetType(TextType to) {
    type = to;
    UpdateTextProperties();
}

void JText::UpdateTextProperties() {
    Text& text = TextComponent();
    // With overrideFixedSizes the Text keeps the size it already has.
    if (!overrideFixedSizes) text.SetFontSize(static_cast<float>(TextHelper::GetSize(type)));
    text.SetFont(overrideFont.empty() ? TextHelper::GetFont(type) : overrideFont);
    text.SetBestFit(bestFit);
    text.SetTappable(false);
}

void JText::SetStrikeOut(bool on) {
    strikeOut = on;
    if (!on && strikeOutComponent) Destroy(strikeOutComponent->Owner());
    if (!on || strikeOutComponent) return;
    SceneObject& line = Owner().Adopt(SceneObject::Detached("StrikeOut"));
    line.Transform().SetAnchors(Transform().Pivot(), Transform().Pivot());
    strikeOutComponent = line.Add<StrikeOutText>();
    strikeOutComponent->SetTint({1, 0, 0, 1});
    // Asks for a new mesh, since only ModifyMesh gives the line its bounds and without them it
    // draws nothing.
    MarkGraphicDirty();
}

void JText::Awake() {
    UpdateTextProperties();
    SetStrikeOut(strikeOut);
}

// The line covers what the letters cover.
void JText::ModifyMesh(Mesh& mesh) {
    if (!strikeOutComponent) return;
    // minmax must not be given an empty range; empty bounds hide the line.
    if (mesh.positions.empty()) return strikeOutComponent->SetBounds({});
    auto const [left, right] = std::ranges::minmax(mesh.positions, {}, &Vector3::x);
    auto const [bottom, top] = std::ranges::minmax(mesh.positions, {}, &Vector3::y);
    strikeOutComponent->SetBounds(Rect::FromCorners({left.x, bottom.y}, {right.x, top.y}));
}
