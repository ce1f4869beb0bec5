/*
 * Turns laid-out lines into quads with glyph pictures, and puts copies of these underneath as
 * outline and shadow. Begin() comes first, then AddLine() for each line, then Fill(), which
 * fetches the pictures and writes the vertices; AddBacking() may follow once the mesh holds its
 * letters. Between Begin() and Fill() the work lies in one bench shared by all texts, so no other
 * text may begin in that time. Places are rounded in screen pixels and then turned back into the
 * text's own units.
 */
#include "engine/text/TextMesh.h"

// Letters below this size are drawn at quarters of a pixel, or their distances would look uneven.
static constexpr float largestShifted = 40;

namespace {
// A letter on its way into the mesh, by its place on the baseline in pixels.
struct Setting {
    float x;
    float y;
    // How much the picture is enlarged, above 1 for letters bigger than the largest that a page
    // holds.
    float stretch;
    std::uint32_t span;
};
// A line through letters.
struct Bar {
    Rect place;
    std::uint32_t span;
};
// One text is built at a time, and all of them use the same memory.
struct Workbench {
    // Each list of letters runs in step with the others: index i is the same letter in requests,
    // pictures and settings. Fill() appends the outlines to the requests, in the same order.
    std::vector<GlyphRequest> requests;
    std::vector<GlyphPicture> pictures;
    std::vector<Setting> settings;
    std::vector<Bar> bars;
};
}
static Workbench bench;

// Keeps a pointer to the layout, which must stay alive and unchanged until Fill() has read its
// spans.
void TextMesh::Begin(TextLayout const& of, float ownScale, float ownPixels) {
    layout = &of;
    scale = ownScale;
    pixels = ownPixels;
    bench.requests.clear();
    bench.settings.clear();
    bench.bars.clear();
    outlined.clear();
}

void TextMesh::AddLine(TextLayout::Line const& line, Vector2 at, bool strike) {
    auto const& letters = layout->Letters();
    for (std::uint32_t i = line.first; i < line.end; ++i) {
        TextLayout::Letter const& letter = letters[i];
        // Pictures are objects of their own and blanks show nothing, but both still count for the
        // bars below.
        if (!letter.font || letter.blank) continue;
        float const wanted = layout->Spans()[letter.span].size * scale * pixels;
        float const size = std::min(wanted, GlyphPage::largestSize);
        float const x = (at.x + (letter.pen + letter.x - line.start) * scale) * pixels;
        // Place 12.3 becomes 49 quarters: pixel 12 and a picture shifted by one quarter. A large
        // letter goes to whole pixels, so its shift is 0. The mask and the shift by two also agree
        // left of zero: -5 quarters are pixel -2 and three quarters.
        long const quarters = size < largestShifted ? std::lround(x * 4) : std::lround(x) * 4;
        bench.requests.push_back({letter.font, letter.id, size, static_cast<int>(quarters & 3)});
        bench.settings.push_back({static_cast<float>(quarters >> 2), std::round((at.y + letter.y * scale) * pixels),
                                  wanted / size, letter.span});
    }
    // One bar for each run of letters with the same span, since size and colour can differ between
    // spans. It ends at a change of span or at the end of the line.
    for (std::uint32_t i = line.first, first = i; i < line.end; ++i) {
        std::uint32_t const span = letters[i].span;
        if (i + 1 < line.end && letters[i + 1].span == span) continue;
        if (strike || layout->Spans()[span].strike) AddBar(letters[first], letters[i], line.start, at);
        first = i + 1;
    }
}

void TextMesh::AddBar(TextLayout::Letter const& first, TextLayout::Letter const& last, float lineStart, Vector2 at) {
    float const size = layout->Spans()[first.span].size * scale;
    // A whole number of pixels and at least one, so that the bar neither blurs nor vanishes. At
    // size 40 and 2 pixels a unit, 6.4 pixels become 6, which is 3 units.
    float const thickness = std::max(std::round(size * 0.08f * pixels), 1.f) / pixels;
    float const y = std::round((at.y + size * 0.24f) * pixels) / pixels;
    bench.bars.push_back(
        {{at.x + (first.pen - lineStart) * scale, y, (last.end - first.pen) * scale, thickness}, first.span});
}

// Six vertices with none shared, from the top left clockwise and back. Outline() finds the corners
// of a letter by this order.
static void AddQuad(Mesh& mesh, Rect const& place, Rect const& texture, Color32 color) {
    Vector2 const low = place.Min(), high = place.Max(), uvLow = texture.Min(), uvHigh = texture.Max();
    Vector3 const corners[]{{low.x, high.y, 0}, {high.x, high.y, 0}, {high.x, low.y, 0}, {low.x, low.y, 0}};
    Vector4 const uvs[]{
        {uvLow.x, uvHigh.y, 0, 0}, {uvHigh.x, uvHigh.y, 0, 0}, {uvHigh.x, uvLow.y, 0, 0}, {uvLow.x, uvLow.y, 0, 0}};
    for (int const corner : {0, 1, 2, 2, 3, 0}) {
        mesh.triangles.push_back(static_cast<std::uint32_t>(mesh.positions.size()));
        mesh.positions.push_back(corners[corner]);
        mesh.uv[0].push_back(uvs[corner]);
        mesh.colors.push_back(color);
    }
}

// `top` counts upwards from the baseline while a rectangle begins at its lower edge: a picture
// with top 20 and height 25 reaches 5 below.
static Rect Place(Setting const& at, GlyphPicture const& picture, float pixels) {
    float const unit = at.stretch / pixels;
    return {at.x / pixels + picture.left * unit, at.y / pixels + (picture.top - picture.height) * unit,
            picture.width * unit, picture.height * unit};
}
// The page's rows are counted from above, texture coordinates from below.
static Rect OnPage(GlyphPicture const& picture) {
    constexpr float side = GlyphPage::side;
    return {picture.x / side, 1 - (picture.y + picture.height) / side, picture.width / side, picture.height / side};
}

void TextMesh::Fill(Mesh& mesh, Color const& color, float outline) {
    auto& [requests, pictures, settings, bars] = bench;
    std::size_t const count = requests.size();
    if (outline > 0)
        for (std::size_t i = 0; i < count; ++i) {
            requests.push_back(requests[i]);
            // The picture is stretched later, so its outline is drawn thinner by as much. A width
            // of 2 units at 3 pixels each and a stretch of 1.5 is drawn 4 pixels wide and shows as
            // 6.
            requests.back().outline = outline * pixels / settings[i].stretch;
        }
    // Letters and outlines are asked for together, because the mesh is drawn with the texture of
    // one page.
    page = GlyphPage::With(requests, pictures);

    auto const colorOf = [&](std::uint32_t span) {
        auto const& tagged = layout->Spans()[span].color;
        // A tag's colour replaces the text's, but its alpha is multiplied, so tagged words fade
        // along with the rest: 0.5 of 0.5 gives 0.25.
        return (tagged ? tagged->WithAlpha(tagged->a * color.a) : color).ToBytes();
    };
    for (std::size_t i = 0; i < count; ++i) {
        // Without a quad there is no entry in `outlined` either, so that entry n belongs to quad
        // n.
        if (!pictures[i].width) continue;
        Rect const place = Place(settings[i], pictures[i], pixels);
        AddQuad(mesh, place, OnPage(pictures[i]), colorOf(settings[i].span));
        if (outline <= 0) continue;
        Rect const around = Place(settings[i], pictures[count + i], pixels);
        // Stored as distances from the letter's corners and not as places, so that they still hold
        // if the letter is moved.
        outlined.push_back({{around.x - place.x, around.Max().y - place.Max().y},
                            {around.Max().x - place.Max().x, around.y - place.y},
                            OnPage(pictures[count + i])});
    }
    // The bars come last, or they would shift the vertices by which Outline() finds the letters.
    for (Bar const& bar : bars) AddQuad(mesh, bar.place, OnPage(GlyphPage::solid), colorOf(bar.span));
}

// A stream that is empty stays so; what one lacks at the end counts as `otherwise`.
template <class T>
static void Repeat(std::vector<T>& stream, std::size_t count, std::size_t times, T const& otherwise) {
    if (stream.empty()) return;
    // Brings a shorter stream to full length first, so that each copy starts at the same offset in
    // all streams.
    stream.resize(count, otherwise);
    stream.resize(count * times);
    for (std::size_t i = 1; i < times; ++i)
        std::copy_n(stream.begin(), count, stream.begin() + static_cast<std::ptrdiff_t>(i * count));
}

static void Dye(Mesh& mesh, std::size_t from, std::size_t to, Color const& color) {
    Color32 const dye = color.ToBytes();
    // Keeps the alpha of the vertex, so that the backing fades with its letter: a full dye over a
    // vertex of 128 gives 128.
    for (std::size_t i = from; i < to; ++i)
        mesh.colors[i] = {dye.r, dye.g, dye.b, static_cast<std::uint8_t>(dye.a * mesh.colors[i].a / 255)};
}

void TextMesh::AddBacking(Mesh& mesh, Backing const& backing) const {
    bool const hasShadow = backing.shadow != Vector2() && backing.shadowColor.a > 0;
    bool const hasOutline = !outlined.empty();
    std::size_t const layers = 1 + hasShadow + hasOutline;
    // Taken before anything is copied; it is the distance between the layers from here on.
    std::size_t const count = mesh.VertexCount();
    if (layers == 1 || !count) return;

    std::size_t const corners = mesh.triangles.size();
    Vertex const plain;
    for (auto& stream : mesh.uv) Repeat(stream, count, layers, {});
    Repeat(mesh.positions, count, layers, plain.position);
    Repeat(mesh.colors, count, layers, plain.color);
    Repeat(mesh.normals, count, layers, plain.normal);
    Repeat(mesh.tangents, count, layers, plain.tangent);
    Repeat(mesh.triangles, corners, layers, 0u);
    // Each copy of the triangles must point to its own vertices. With 600 corners, index 700 is in
    // layer 1 and moves on by `count`; the whole-number division has to come before the product.
    for (std::size_t i = corners; i < mesh.triangles.size(); ++i)
        mesh.triangles[i] += static_cast<std::uint32_t>(i / corners * count);

    // From below: shadow, outline, letters.
    if (hasOutline)
        for (std::size_t layer = 0; layer + 1 < layers; ++layer) Outline(mesh, layer * count);
    // The layer right below the letters: 1 if there is a shadow under it, otherwise 0. The shadow
    // was widened by the outline too, so it has the shape of the outlined letters.
    if (hasOutline) Dye(mesh, (layers - 2) * count, (layers - 1) * count, backing.outlineColor);
    if (hasShadow) {
        Dye(mesh, 0, count, backing.shadowColor);
        // Moved by whole pixels, so that the shadow stays as sharp as the letters: 1.3 units at 2
        // pixels each become 3 pixels, or 1.5 units.
        Vector2 const shift{std::round(backing.shadow.x * pixels) / pixels,
                            std::round(backing.shadow.y * pixels) / pixels};
        for (std::size_t i = 0; i < count; ++i) {
            mesh.positions[i].x += shift.x;
            mesh.positions[i].y += shift.y;
        }
    }
}

// Letters that an effect has moved take their outlines along.
void TextMesh::Outline(Mesh& mesh, std::size_t firstVertex) const {
    for (std::size_t letter = 0; letter < outlined.size(); ++letter) {
        auto const& [upperLeft, lowerRight, texture] = outlined[letter];
        for (std::size_t corner = 0; corner < 6; ++corner) {
            std::size_t const i = firstVertex + letter * 6 + corner;
            // The mesh may hold fewer vertices than Fill() wrote, if an effect has taken some
            // away.
            if (i >= mesh.VertexCount()) return;
            // Of the six corners, 1 to 3 are on the right and 2 to 4 at the bottom, as AddQuad()
            // sets them.
            bool const right = corner >= 1 && corner <= 3, low = corner >= 2 && corner <= 4;
            mesh.positions[i].x += right ? lowerRight.x : upperLeft.x;
            mesh.positions[i].y += low ? lowerRight.y : upperLeft.y;
            mesh.uv[0][i].x = right ? texture.x + texture.width : texture.x;
            mesh.uv[0][i].y = low ? texture.y : texture.y + texture.height;
        }
    }
}
