// Gives the text beside it one of the twelve preset sizes, and strikes it out in red when asked: an old price.
#pragma once
#include "core/texts/TextHelper.h"
#include "engine/graphics/MeshEffect.h"
#include "engine/text/Text.h"

class StrikeOutText;

class JText : public MeshEffect {
public:
    Rect MeshBounds;

    void SetText(std::string_view text) { TextComponent().SetText(text); }
    void SetColor(Color const& colour) { TextComponent().SetTint(colour); }
    Text& TextComponent() const;

    TextType Type() const { return type; }
    void SetType(TextType to);
    void UpdateTextProperties();

    bool StrikeOut() const { return strikeOut; }
    void SetStrikeOut(bool on);

    void Awake() override;
    void ModifyMesh(Mesh& mesh) override;

private:
    friend struct Describe<JText>;

    TextType type = TextType::H6;
    bool bestFit = false;
    std::string overrideFont;
    bool overrideFixedSizes = false;
    bool strikeOut = false;
    Ref<StrikeOutText> strikeOutComponent;
};
