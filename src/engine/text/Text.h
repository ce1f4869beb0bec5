// Words on the screen, in Latin, Cyrillic and Devanagari letters.
//
//     <Text style="heading" text="@shop.title" bestFit="true"/>
//
// The style gives whatever the template leaves out. A text without a width of its own asks the layout for the width of
// its longest line.
#pragma once
#include <limits>
#include <memory>
#include <string>
#include <string_view>

#include "engine/graphics/Graphic.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/TextStyle.h"

enum class TextAlign { Left, Center, Right };
enum class TextVerticalAlign { Top, Middle, Bottom };
// What becomes of lines below the lower edge.
enum class TextOverflow { Show, Cut };

class Text : public Graphic, public ILayoutElement {
public:
    Text();
    ~Text() override;

    std::string const& Content() const { return text; }
    void SetText(std::string_view to);

    // Takes font, size, colour and finish from the style.
    void SetStyle(std::string_view name);
    void SetFont(std::string_view name);
    float FontSize() const { return size; }
    void SetFontSize(float to);
    // Shrinks the text to fit its rectangle, between the two sizes; a maximum of 0 is the font size.
    void SetBestFit(bool on, float minimum = 10, float maximum = 0);
    void SetAlign(TextAlign horizontal, TextVerticalAlign vertical = TextVerticalAlign::Middle);
    void SetWrap(bool on);
    void SetStrikeThrough(bool on);
    void SetShadow(Vector2 offset, Color shade);
    void SetOutline(float width, Color shade);

    // The size on screen, after best fit; the lines; and what the lines cover in the own space.
    float ShownSize() const;
    int LineCount() const;
    Rect TextBounds() const;

    // The size a text takes in a style, broken into lines where it would be wider than `width`.
    static Vector2 Measure(std::string_view text, TextStyle const& style,
                           float width = std::numeric_limits<float>::infinity());

    float PreferredWidth() const override;
    float PreferredHeight() const override;

    // Six vertices a glyph: top left, top right, bottom right, bottom right, bottom left, top left.
    void BuildMesh(Mesh& mesh) override;
    void FinishMesh(Mesh& mesh) override;
    std::shared_ptr<Texture const> MainTexture() const override;
    bool OnWholePixels() const override { return true; }

    void LateUpdate() override;
    void FieldsChanged() override;

private:
    friend struct Describe<Text>;
    struct Laid; // the lines as they were last laid out

    std::string text;
    std::string style = "body";
    std::string font;
    float size = 0;
    TextAlign align = TextAlign::Center;
    TextVerticalAlign verticalAlign = TextVerticalAlign::Middle;
    bool wrap = true;
    TextOverflow overflow = TextOverflow::Show;
    bool bestFit = false;
    float minSize = 10;
    float maxSize = 0;
    float lineSpacing = 0;
    float letterSpacing = 0;
    float outline = 0;
    Color outlineColor;
    Vector2 shadow;
    Color shadowColor;
    bool strikeThrough = false;
    bool rich = true;

    std::unique_ptr<Laid> laid;
};
