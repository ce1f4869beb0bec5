/*
 * Turns the fields of a text into broken lines, a mesh and picture objects. Setters that can alter
 * the letters or their size go through Changed(), which drops the shaping; those that move or
 * paint finished lines just ask for a new mesh. Questions about lines, bounds or the cursor call
 * LayOut() first, which shapes again if the fields changed and breaks again if the rectangle did,
 * so they need no mesh. The layout measures at the unscaled font size and downwards from its upper
 * edge, so positions are multiplied by the scale of best fit and turned to count upwards.
 */
#include "engine/text/Text.h"

#include "engine/assets/Registered.h"
#include "engine/assets/Sprites.h"
#include "engine/graphics/GraphicFields.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Texture.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Layout.h"
#include "engine/layout/Screen.h"
#include "engine/text/Font.h"
#include "engine/text/TextLayout.h"
#include "engine/text/TextMesh.h"

template <> struct Names<TextAlign> {
    static constexpr std::pair<TextAlign, std::string_view> entries[]{
        {TextAlign::Left, "Left"}, {TextAlign::Center, "Center"}, {TextAlign::Right, "Right"}};
};
template <> struct Names<TextVerticalAlign> {
    static constexpr std::pair<TextVerticalAlign, std::string_view> entries[]{
        {TextVerticalAlign::Top, "Top"}, {TextVerticalAlign::Middle, "Middle"}, {TextVerticalAlign::Bottom, "Bottom"}};
};
template <> struct Names<TextOverflow> {
    static constexpr std::pair<TextOverflow, std::string_view> entries[]{{TextOverflow::Show, "Show"},
                                                                         {TextOverflow::Cut, "Cut"}};
};

template <> struct Describe<Text> {
    using Base = Graphic;
    static constexpr std::string_view name = "Text";
    // `base` and `shown` are left out because they follow from these: FieldsChanged() looks the
    // style up again and drops the shaping.
    static constexpr FieldList fields{
        Member<&Text::text>,
        Member<&Text::style, Existing<TextStyles::Exists>>,
        Member<&Text::font, Existing<Font::Exists>>,
        Member<&Text::size>,
        Member<&Text::align>,
        Member<&Text::verticalAlign>,
        Member<&Text::overflow>,
        Member<&Text::wrap>,
        Member<&Text::bestFit>,
        Member<&Text::minSize>,
        Member<&Text::maxSize>,
        Member<&Text::lineSpacing>,
        Member<&Text::letterSpacing>,
        Member<&Text::outline>,
        Member<&Text::outlineColor>,
        Member<&Text::shadow>,
        Member<&Text::shadowColor>,
        Member<&Text::strikeThrough>,
        Member<&Text::rich>,
    };
};
template struct Registered<Text>;

// White for the eye, but not the white that somebody asks for: it stands until the style's colour is known to hold.
static constexpr Color unset{1, 1, 1, 1.001f};
// Everything here is derived from the fields and can be built again. Because it hangs on a
// pointer, const questions such as LineCount() may fill it in.
struct Text::Shown {
    TextLayout layout;
    TextMesh mesh;
    bool shaped = false;
    // A size of -1 stands for none and makes LayOut() break the lines again.
    Vector2 room{-1, -1}; // that it was laid out for
    float scale = 1;      // of the font size, after best fit
    // Lines to draw: fewer than the layout holds if the overflow is cut, but at least one.
    std::size_t lines = 0;
    float pixels = 0; // a unit, in the last frame
    std::uint32_t place = 0;
    Vector2 screen;
    bool moving = false;
    std::vector<Ref<Image>> sprites; // objects below the text
};

// `base` is looked up with the default of `style`, which works because `style` is declared before
// it in the class.
Text::Text()
    : base(&TextStyles::Get(style))
    , shown(std::make_unique<Shown>()) {
    color = unset;
    tappable = false;
}
// It stands here and not in the header because unique_ptr needs the whole of Shown to delete it.
Text::~Text() = default;

// For changes that can alter how much room the text takes: besides the mesh, the layout around the
// owner has to be worked out again.
void Text::Changed() {
    shown->shaped = false;
    MarkDirty();
    Layout::MarkDirty(Owner());
}

// A colour that was set before this differs from `unset` and is kept.
void Text::TakeColor() {
    if (color == unset) color = base->color;
}

// The style may be among the changed fields, so `base` has to be renewed before a colour is taken
// from it.
void Text::FieldsChanged() {
    base = &TextStyles::Get(style);
    TakeColor();
    Changed();
}

// Leaves an equal value alone, so that setting the same text in every frame causes no new shaping.
// An empty optional equals no value: SetFontSize(40) counts as a change even where the style
// already says 40.
template <class T, class To> static bool Differs(T& field, To const& to) {
    if (field == to) return false;
    field = to;
    return true;
}

void Text::SetText(std::string_view to) {
    if (Differs(text, to)) Changed();
}
void Text::SetRich(bool on) {
    if (Differs(rich, on)) Changed();
}
// Empties the text's own values so that each value_or falls through to the style. `color` has no
// empty state and is copied instead. Alignment, wrapping and best fit stay as they were.
void Text::SetStyle(std::string_view name) {
    style = name;
    base = &TextStyles::Get(name);
    font.reset();
    size = lineSpacing = letterSpacing = outline = std::nullopt;
    outlineColor = shadowColor = std::nullopt;
    shadow.reset();
    color = base->color;
    Changed();
}
void Text::SetFont(std::string_view name) {
    if (Differs(font, name)) Changed();
}
void Text::SetFontSize(float to) {
    if (Differs(size, to)) Changed();
}
void Text::SetBestFit(bool on, float minimum, std::optional<float> maximum) {
    bestFit = on;
    minSize = minimum;
    maxSize = maximum;
    Changed();
}
// Alignment moves finished lines without changing their breaks or their size, so a new mesh is
// enough.
void Text::SetAlign(TextAlign horizontal, TextVerticalAlign vertical) {
    align = horizontal;
    verticalAlign = vertical;
    MarkDirty();
}
void Text::SetWrap(bool on) {
    if (Differs(wrap, on)) Changed();
}
void Text::SetStrikeThrough(bool on) {
    if (Differs(strikeThrough, on)) MarkDirty();
}
void Text::SetOutline(float width, Color shade) {
    outline = width;
    outlineColor = shade;
    MarkDirty();
}

void Text::Shape() const {
    if (std::exchange(shown->shaped, true)) return;
    // The lower limit keeps the size above zero, because FittingScale() divides by it.
    shown->layout.Shape(text,
                        {&Font::Named(font ? *font : base->font), std::max(FontSize(), 0.1f),
                         lineSpacing.value_or(base->lineSpacing), letterSpacing.value_or(base->letterSpacing), rich});
    // The letters are new, so the lines must be broken again even if the rectangle is the same.
    shown->room = {-1, -1};
}

// Without a width of its own, a text is as wide as its lines.
float Text::LineWidth() const {
    float const width = Transform().Rectangle().width;
    return wrap && width > 0 ? width : std::numeric_limits<float>::infinity();
}

// Brings `lines`, `scale` and the breaks in step with the rectangle. It returns at once if neither
// the letters nor the rectangle have changed, so each question may call it.
void Text::LayOut() const {
    Shape();
    TextLayout& layout = shown->layout;
    Vector2 const room = Transform().Rectangle().Size();
    if (room == shown->room) return;
    shown->room = room;
    shown->scale = bestFit ? layout.FittingScale(room, wrap, minSize, maxSize.value_or(FontSize())) : 1;
    // The layout knows nothing of the scale, so the width is divided by it: 200 units at a scale
    // of 0.5 hold 400 units of unscaled letters. The call is needed after best fit too, since the
    // search leaves the lines as the last size it tried had them.
    layout.Break(LineWidth() / shown->scale);

    auto const& lines = layout.Lines();
    auto const tooLow = [&](auto const& line) { return (line.top + line.height) * shown->scale > room.y + 0.01f; };
    shown->lines = lines.size();
    // Lines go from the end until the last one ends inside the rectangle. The first stays even if
    // it is too high, and Covered() relies on there being one.
    if (overflow == TextOverflow::Cut)
        while (shown->lines > 1 && tooLow(lines[shown->lines - 1])) --shown->lines;
}

float Text::ShownSize() const {
    LayOut();
    return FontSize() * shown->scale;
}
int Text::LineCount() const {
    LayOut();
    return static_cast<int>(shown->lines);
}

// From the upper edge of the first line to the lower one of the last, as wide as the rectangle.
Rect Text::Covered() const {
    LayOut();
    Rect const& room = Transform().Rectangle();
    auto const& last = shown->layout.Lines()[shown->lines - 1];
    float const height = (last.top + last.height) * shown->scale;
    float const free = room.height - height;
    // The space under the text. With 100 units of room and 60 of text, Top leaves 40 below and
    // Middle 20. If the text is higher than its room the numbers turn negative: Top then hangs out
    // below, Bottom above, and Middle on both sides alike.
    float const below = verticalAlign == TextVerticalAlign::Top      ? free
                        : verticalAlign == TextVerticalAlign::Middle ? free / 2
                                                                     : 0;
    return {room.x, room.y + below, room.width, height};
}

// A line of 60 in a room of 100 begins 20 from the left if centred and 40 if set to the right. A
// line wider than the room gets a negative start and stands out.
static float LineStart(Rect const& room, float width, TextAlign align) {
    float const free = room.width - width;
    return room.x + (align == TextAlign::Left ? 0 : align == TextAlign::Center ? free / 2 : free);
}

Rect Text::TextBounds() const {
    Rect const covered = Covered();
    float width = 0;
    for (std::size_t i = 0; i < shown->lines; ++i)
        width = std::max(width, shown->layout.Lines()[i].width * shown->scale);
    return {LineStart(covered, width, align), covered.y, width, covered.height};
}

// Behind the last letter of a line and the blanks that follow it.
static std::size_t EndOfLine(TextLayout const& layout, std::size_t line) {
    return line + 1 < layout.Lines().size() ? layout.Lines()[line + 1].first : layout.Letters().size();
}

// The byte that the next line begins with. Behind a line break it may have no letter yet.
static std::size_t StartOfNext(TextLayout const& layout, std::string_view text, std::size_t line, std::size_t start) {
    // Both ways a line can end are compared. In "ab\n\ncd" the first line has its break at byte 2
    // and the next letter is at byte 4, so the line was not wrapped and the next begins at 3,
    // which is the empty line. The call after that begins at 3 and gives 4.
    std::size_t const letter = EndOfLine(layout, line), lineBreak = text.find('\n', start);
    bool const wraps = letter < layout.Letters().size() && layout.Letters()[letter].byte < lineBreak;
    return wraps ? layout.Letters()[letter].byte : std::min(lineBreak, text.size()) + 1;
}

Vector2 Text::CursorAt(std::size_t byte) const {
    Rect const covered = Covered();
    auto const& letters = shown->layout.Letters();
    std::size_t index = 0;
    // Stops at the line whose successor begins behind the byte. A byte that begins a line belongs
    // to that line, and one in a line that was cut off lands at the end of the last line shown.
    for (std::size_t start = 0; index + 1 < shown->lines; ++index)
        if ((start = StartOfNext(shown->layout, text, index, start)) > byte) break;
    TextLayout::Line const& line = shown->layout.Lines()[index];
    float pen = line.start;
    // The cursor stands at the end of the last letter before the byte. Blanks at the end of the
    // line count here, though they are not part of the line's width.
    for (std::size_t i = line.first; i < EndOfLine(shown->layout, index) && letters[i].byte < byte; ++i)
        pen = letters[i].end;
    return {LineStart(covered, line.width * shown->scale, align) + (pen - line.start) * shown->scale,
            covered.y + covered.height - line.top * shown->scale};
}

std::size_t Text::ByteAt(Vector2 point) const {
    Rect const covered = Covered();
    auto const& letters = shown->layout.Letters();
    auto const& lines = shown->layout.Lines();
    // The point is taken back into the layout's measures, downwards from the upper edge and
    // without the scale.
    float const down = (covered.y + covered.height - point.y) / shown->scale;
    // A point above the text means the first line, one below it the last line shown.
    std::size_t index = 0;
    while (index + 1 < shown->lines && lines[index + 1].top <= down) ++index;
    TextLayout::Line const& line = lines[index];
    float const pen = (point.x - LineStart(covered, line.width * shown->scale, align)) / shown->scale + line.start;
    std::size_t const end = EndOfLine(shown->layout, index);
    // The middle of a letter decides: for one from 10 to 20, a tap at 14 means the place before
    // it, a tap at 16 the place behind it.
    for (std::size_t i = line.first; i < end; ++i)
        if (pen < (letters[i].pen + letters[i].end) / 2) return letters[i].byte;
    if (index + 1 == lines.size()) return text.size();
    std::size_t next = 0;
    // Each start is found from the one before, so the walk has to begin at the first line.
    for (std::size_t i = 0; i <= index; ++i) next = StartOfNext(shown->layout, text, i, next);
    // Behind a line that ends in a line break the answer is the byte of the break itself, so that
    // CursorAt() stays on this line and does not go to the next.
    return text[next - 1] == '\n' ? next - 1 : next;
}

Vector2 Text::Measure(std::string_view text, TextStyle const& style, float width) {
    // Kept between calls so that its vectors need not grow anew each time; calls must therefore
    // not run at the same time.
    static TextLayout layout;
    layout.Shape(text, {&Font::Named(style.font), style.size, style.lineSpacing, style.letterSpacing, true});
    layout.Break(width);
    return layout.Size();
}

// Groups ask before they give the text its size, so the lines are broken anew afterwards.
Vector2 Text::SizeIn(float width) const {
    Shape();
    shown->room = {-1, -1};
    // Best fit could grow the letters up to the maximum, so the text asks for room at that size.
    // With a font size of 30 and a maximum of 60 the scale is 2: a width of 200 is broken at 100,
    // and the result is doubled.
    float const scale = bestFit ? maxSize.value_or(FontSize()) / FontSize() : 1;
    shown->layout.Break(width / scale);
    return shown->layout.Size() * scale;
}
float Text::PreferredWidth() const { return SizeIn(std::numeric_limits<float>::infinity()).x; }
float Text::PreferredHeight() const { return SizeIn(LineWidth()).y; }

// Letters are drawn for the size they rest at; while an object grows or shrinks they are stretched.
void Text::LateUpdate() {
    if (Transform().Version() == shown->place && Screen::Size() == shown->screen && !shown->moving) return;
    shown->place = Transform().Version();
    shown->screen = Screen::Size();
    float const pixels = Screen::PixelsPerUnit(Transform().ToWorld());
    shown->moving = std::exchange(shown->pixels, pixels) != pixels;
    float const drawn = shown->mesh.Pixels();
    if (!shown->moving && std::abs(pixels - drawn) > drawn * 0.001f) MarkDirty();
}

void Text::BuildMesh(Mesh& mesh) {
    Rect const covered = Covered();
    float pixels = Screen::PixelsPerUnit(Transform().ToWorld());
    // With a canvas factor of 2, an object shown at 0.6 pixels a unit is below half of it and gets
    // letters for 2 pixels a unit, not tiny ones that would be stretched later.
    if (Canvas const* const canvas = Canvas::Of(Owner()); canvas && pixels < canvas->ScaleFactor() / 2)
        pixels = canvas->ScaleFactor(); // it is about to grow
    // The mesh divides by this number.
    if (pixels <= 0) return;

    shown->mesh.Begin(shown->layout, shown->scale, pixels);
    for (std::size_t i = 0; i < shown->lines; ++i) {
        TextLayout::Line const& line = shown->layout.Lines()[i];
        shown->mesh.AddLine(line,
                            {LineStart(covered, line.width * shown->scale, align),
                             covered.y + covered.height - line.baseline * shown->scale},
                            strikeThrough);
    }
    shown->mesh.Fill(mesh, color, outline.value_or(base->outline));
    PlaceSprites(covered);
}

// Pictures have textures of their own, so each is an object that the text keeps in its place.
void Text::PlaceSprites(Rect const& covered) {
    auto const& letters = shown->layout.Letters();
    std::size_t used = 0;
    for (std::size_t i = 0; i < shown->lines; ++i) {
        TextLayout::Line const& line = shown->layout.Lines()[i];
        // Letters are placed on the endless line, so its part before this line is taken off once
        // here.
        float const start = LineStart(covered, line.width * shown->scale, align) - line.start * shown->scale;
        for (std::uint32_t l = line.first; l < line.end; ++l) {
            // A letter without a font is a picture; the others are in the mesh.
            if (letters[l].font) continue;
            Image& image = SpriteAt(used++);
            float const side = (letters[l].end - letters[l].pen) * shown->scale;
            float const baseline = covered.y + covered.height - (line.baseline - letters[l].y) * shown->scale;
            image.SetSprite(Sprites::Find(shown->layout.Spans()[letters[l].span].sprite));
            image.SetAlpha(color.a);
            image.Transform().SetSizeDelta({side, side});
            // The middle of the square, half a side to the right of its left edge and above its
            // lower one.
            image.Transform().SetLocalPosition({start + letters[l].pen * shown->scale + side / 2, baseline + side / 2});
            image.Owner().SetActive(true);
        }
    }
    // Objects left over from a longer row are switched off and kept for the next time. Empty
    // references are passed over.
    for (; used < shown->sprites.size(); ++used)
        if (shown->sprites[used]) shown->sprites[used]->Owner().SetActive(false);
}

Image& Text::SpriteAt(std::size_t index) {
    // Callers count up from zero, so the index is at most one past the end and a single new place
    // is enough.
    if (index == shown->sprites.size()) shown->sprites.emplace_back();
    Ref<Image>& sprite = shown->sprites[index];
    if (!sprite) {
        sprite = SceneObject::Create("sprite", &Owner()).Add<Image>();
        sprite->SetPreserveAspect(true);
        sprite->SetTappable(false);
    }
    return *sprite;
}

// Runs after BuildMesh(), which leaves behind the outline's corners. The width of the outline went
// in there, so just its colour is needed now.
void Text::FinishMesh(Mesh& mesh) {
    shown->mesh.AddBacking(mesh, {outlineColor.value_or(base->outlineColor), shadow.value_or(base->shadow),
                                  shadowColor.value_or(base->shadowColor)});
}

std::shared_ptr<Texture const> Text::MainTexture() const {
    auto const& page = shown->mesh.Page();
    return page ? page->Picture() : nullptr;
}
