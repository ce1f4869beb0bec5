// Words on the screen, in Latin, Cyrillic and Devanagari letters.
//
//     <Text style="heading" text="@shop.title" bestFit="true"/>
//
// What the template leaves out comes from the style. Texts may hold tags, see RichText.h.
#pragma once
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/graphics/Graphic.h"
#include "engine/layout/ILayoutElement.h"
#include "engine/text/TextStyle.h"

class Image;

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
    // Off: tags are shown as they are written, for what players type.
    void SetRich(bool on);

    // Font, size, colour and finish of the style replace the text's own.
    void SetStyle(std::string_view name);
    void SetFont(std::string_view name);
    float FontSize() const { return size.value_or(base->size); }
    void SetFontSize(float to);
    // Shrinks the text until it fits its rectangle, between the two sizes; without a maximum, from the font size on.
    void SetBestFit(bool on, float minimum = 10, std::optional<float> maximum = {});
    void SetAlign(TextAlign horizontal, TextVerticalAlign vertical = TextVerticalAlign::Middle);
    void SetWrap(bool on);
    void SetStrikeThrough(bool on);
    void SetOutline(float width, Color shade);

    // The font size after best fit, the number of lines, and what they cover in the own space.
    float ShownSize() const;
    int LineCount() const;
    Rect TextBounds() const;

    // The upper end of the cursor before a byte of the text, and the byte that a tap at a point means: for input.
    Vector2 CursorAt(std::size_t byte) const;
    std::size_t ByteAt(Vector2 point) const;

    // The size that a text takes in a style, broken into lines where it would be wider than `width`.
    static Vector2 Measure(std::string_view text, TextStyle const& style,
                           float width = std::numeric_limits<float>::infinity());

    float PreferredWidth() const override;
    float PreferredHeight() const override;

    // Six vertices a letter: top left, top right, bottom right, bottom right, bottom left, top left.
    void BuildMesh(Mesh& mesh) override;
    void FinishMesh(Mesh& mesh) override;
    std::shared_ptr<Texture const> MainTexture() const override;
    bool OnWholePixels() const override { return true; }

    void Awake() override { TakeColor(); }
    void LateUpdate() override;
    void FieldsChanged() override;

private:
    friend struct Describe<Text>;
    struct Shown; // the letters as they were last laid out and drawn

    void Changed();
    void TakeColor();
    void Shape() const;
    void LayOut() const;
    float LineWidth() const;
    Vector2 SizeIn(float width) const;
    Rect Covered() const;
    void PlaceSprites(Rect const& covered);
    Image& SpriteAt(std::size_t index);

    std::string text;
    std::string style = "body";
    std::optional<std::string> font;
    std::optional<float> size;
    TextAlign align = TextAlign::Center;
    TextVerticalAlign verticalAlign = TextVerticalAlign::Middle;
    TextOverflow overflow = TextOverflow::Show;
    bool wrap = true;
    bool bestFit = false;
    float minSize = 10;
    std::optional<float> maxSize;
    std::optional<float> lineSpacing;
    std::optional<float> letterSpacing;
    std::optional<float> outline;
    std::optional<Color> outlineColor;
    std::optional<Vector2> shadow;
    std::optional<Color> shadowColor;
    bool strikeThrough = false;
    bool rich = true;

    TextStyle const* base; // what `style` names
    std::unique_ptr<Shown> shown;
};
