/*
 * Turns a sprite and a rectangle into vertices and triangles appended to a mesh. The rectangle is
 * where the element lies; the overhang is drawn outside it, except by tiles without borders.
 * Sliced and tiled pictures first cut both axes at their borders with CutsOfBoth, then combine the
 * columns with the rows. Filled ones go to AddBar or AddFan, and the plain quad of AddSimple
 * serves whatever is completely filled or sliced without borders.
 */
#include "engine/graphics/SpriteMesh.h"

Rect SpriteMesh::Fit(Rect const& around, Vector2 size, Vector2 pivot) {
    if (size.x <= 0 || size.y <= 0 || around.Empty()) return around;
    Rect fitted = around;
    // The side that is relatively longer fills its room and the other follows. A 2 to 1 shape in a
    // square of 100 becomes 100 by 50, and a pivot of 0.5 puts half of the 50 left over below it.
    if (size.x / size.y > around.width / around.height) {
        fitted.height = around.width * size.y / size.x;
        fitted.y += (around.height - fitted.height) * pivot.y;
    } else {
        fitted.width = around.height * size.x / size.y;
        fitted.x += (around.width - fitted.width) * pivot.x;
    }
    return fitted;
}

// With what the picture draws beyond its element, stretched as the element is.
static Rect WithOverhang(Sprite const& sprite, Rect const& place) {
    if (sprite.size.x <= 0 || sprite.size.y <= 0) return place;
    // An element of 100 shown 200 wide doubles its overhang as well, so a shadow of 10 reaches 20
    // beyond the place.
    Vector2 const stretch{place.width / sprite.size.x, place.height / sprite.size.y};
    Edges const& over = sprite.overhang;
    return Rect::FromCorners(place.Min() - Vector2{over.left, over.bottom} * stretch,
                             place.Max() + Vector2{over.right, over.top} * stretch);
}

void SpriteMesh::AddSimple(Mesh& mesh, Sprite const& sprite, Rect const& place, Color32 color) {
    mesh.AddQuad(WithOverhang(sprite, place), sprite.OuterUv(), color);
}

namespace {
// One axis of a picture with borders: where its overhang, border, middle, border and overhang lie.
struct Cuts {
    // Four cuts in rising order, with the place in the texture that belongs to each: the outer
    // edge of the overhang, the end of the low border, the start of the high border, the other
    // outer edge.
    std::array<float, 4> at;
    std::array<float, 4> uv;
};
}

static Cuts CutsOf(float start, float length, float lowBorder, float highBorder, float lowOver, float highOver,
                   float unit, std::array<float, 4> const& uv) {
    float const borders = (lowBorder + highBorder) / unit;
    // Two borders of 30 in a length of 40 are scaled by 40 / 60 to 20 each, so they meet and leave
    // a middle of nothing instead of crossing. The overhang isn't shrunk with them.
    float const shrunk = borders > length && borders > 0 ? std::max(length, 0.f) / borders : 1;
    return {{start - lowOver / unit, start + lowBorder / unit * shrunk, start + length - highBorder / unit * shrunk,
             start + length + highOver / unit},
            uv};
}

static std::pair<Cuts, Cuts> CutsOfBoth(Sprite const& sprite, Rect const& place, float unit) {
    Rect const outer = sprite.OuterUv(), inner = sprite.InnerUv();
    Edges const &border = sprite.border, &over = sprite.overhang;
    return {CutsOf(place.x, place.width, border.left, border.right, over.left, over.right, unit,
                   {outer.x, inner.x, inner.x + inner.width, outer.x + outer.width}),
            CutsOf(place.y, place.height, border.bottom, border.top, over.bottom, over.top, unit,
                   {outer.y, inner.y, inner.y + inner.height, outer.y + outer.height})};
}

void SpriteMesh::AddSliced(Mesh& mesh, Sprite const& sprite, Rect const& place, float unit, bool center,
                           Color32 color) {
    // Without borders there is no middle to leave out, so `center` has no effect here.
    if (!sprite.HasBorder()) return AddSimple(mesh, sprite, place, color);
    auto const [x, y] = CutsOfBoth(sprite, place, unit);
    // The mesh may hold other vertices already, so the indices below count from here.
    auto const first = static_cast<std::uint32_t>(mesh.VertexCount());
    for (std::size_t row = 0; row < 4; ++row)
        for (std::size_t column = 0; column < 4; ++column)
            mesh.AddVertex({x.at[column], y.at[row], 0}, color, {x.uv[column], y.uv[row], 0, 0});
    for (std::uint32_t row = 0; row < 3; ++row)
        for (std::uint32_t column = 0; column < 3; ++column) {
            if (row == 1 && column == 1 && !center) continue;
            // Vertices lie in rows of four: one further is the neighbour to the right, four
            // further the one above, five further the one diagonally across. Both triangles run
            // round in the same direction.
            std::uint32_t const corner = first + row * 4 + column;
            mesh.AddTriangle(corner, corner + 4, corner + 5);
            mesh.AddTriangle(corner + 5, corner + 1, corner);
        }
}

namespace {
// A stretch of one axis and its part of the texture. `middle` marks the repeated pieces, so that
// the centre can be left out where two of them cross.
struct Piece {
    float from, to;
    float uvFrom, uvTo;
    bool middle;
};
}

// The borders once, and between them the middle as often as it fits; the last one is cut off.
static void CutToPieces(std::vector<Piece>& pieces, Cuts const& axis, float tile) {
    static constexpr float mostTiles = 100;
    auto const& [at, uv] = axis;
    float const length = at[2] - at[1];
    // Bounds the number of quads: 1000 units with tiles of 2 would need 500 pieces, so tiles grow
    // to 10. It also replaces a tile size of zero or less wherever there is a length to fill.
    tile = std::max(tile, length / mostTiles);
    pieces.clear();
    if (at[1] > at[0]) pieces.push_back({at[0], at[1], uv[0], uv[1], false});
    // The small tolerance keeps a rounding error from adding a sliver after the last full tile.
    // Where the middle has no length and the tile no size, the first condition ends the loop at
    // once.
    for (float from = at[1]; tile > 0 && from < at[2] - tile / 1000; from += tile) {
        float const to = std::min(from + tile, at[2]);
        // A middle of 25 with tiles of 10 gives pieces of 10, 10 and 5, and the last takes the
        // first half of the tile's texture instead of squeezing all of it in.
        pieces.push_back({from, to, uv[1], Lerp(uv[1], uv[2], (to - from) / tile), true});
    }
    if (at[3] > at[2]) pieces.push_back({at[2], at[3], uv[2], uv[3], false});
}

void SpriteMesh::AddTiled(Mesh& mesh, Sprite const& sprite, Rect const& place, float unit, bool center, Color32 color) {
    auto [x, y] = CutsOfBoth(sprite, place, unit);
    if (!sprite.HasBorder()) {
        // Shadows beyond the element would lie on the next tile.
        Rect const uv = sprite.ElementUv();
        // The outer cuts coincide with the inner ones, so CutToPieces makes no border pieces and
        // the last texture place isn't read.
        x = {{place.x, place.x, place.x + place.width, place.x + place.width}, {uv.x, uv.x, uv.x + uv.width, 0}};
        y = {{place.y, place.y, place.y + place.height, place.y + place.height}, {uv.y, uv.y, uv.y + uv.height, 0}};
    }
    // Kept between calls to reuse their memory, and cleared by CutToPieces before each use.
    // Because they are shared, two threads must not build tiles at once.
    static std::vector<Piece> columns, rows;
    CutToPieces(columns, x, (sprite.size.x - sprite.border.left - sprite.border.right) / unit);
    CutToPieces(rows, y, (sprite.size.y - sprite.border.bottom - sprite.border.top) / unit);
    for (Piece const& row : rows)
        for (Piece const& column : columns)
            if (center || !row.middle || !column.middle)
                mesh.AddQuad(Rect::FromCorners({column.from, row.from}, {column.to, row.to}),
                             Rect::FromCorners({column.uvFrom, row.uvFrom}, {column.uvTo, row.uvTo}), color);
}

// Straight across the element, so that a bar at one half ends in its middle whatever shadow it has.
static void AddBar(Mesh& mesh, Sprite const& sprite, Rect const& place, SpriteMesh::Fill const& fill, Color32 color) {
    Rect const whole = WithOverhang(sprite, place), uv = sprite.OuterUv();
    Vector2 low = whole.Min(), high = whole.Max();
    bool const fromEnd = fill.origin == FillOrigin::Right || fill.origin == FillOrigin::Top;
    // Filling from the right or top moves the low edge instead: with an amount of 0.25 from the
    // right, the cut lies at 0.75 and what is beyond it stays.
    float const cut = fromEnd ? 1 - fill.amount : fill.amount;
    bool const upright = fill.method == FillMethod::Vertical;
    float const edge = upright ? place.y + place.height * cut : place.x + place.width * cut;
    (upright ? (fromEnd ? low.y : high.y) : (fromEnd ? low.x : high.x)) = edge;
    // The texture place is found from the position within the picture and its overhang, so the cut
    // hides a part and doesn't squeeze the rest.
    auto const inPicture = [&](Vector2 at) {
        return uv.Min() + uv.Size() * Vector2{(at.x - whole.x) / whole.width, (at.y - whole.y) / whole.height};
    };
    mesh.AddQuad(Rect::FromCorners(low, high), Rect::FromCorners(inPicture(low), inPicture(high)), color);
}

namespace {
// Where a fan has its pivot, from 0 to 1, and the angle in the middle of its opening.
struct FanPlace {
    Vector2 pivot;
    float inward;
};
}

static FanPlace PlaceOf(FillOrigin origin) {
    switch (origin) {
    case FillOrigin::Bottom: return {{0.5f, 0}, 90};
    case FillOrigin::Left: return {{0, 0.5f}, 0};
    case FillOrigin::Top: return {{0.5f, 1}, 270};
    case FillOrigin::Right: return {{1, 0.5f}, 180};
    case FillOrigin::BottomLeft: return {{0, 0}, 45};
    case FillOrigin::TopLeft: return {{0, 1}, 315};
    case FillOrigin::TopRight: return {{1, 1}, 225};
    case FillOrigin::BottomRight: return {{1, 0}, 135};
    }
    return {{0.5f, 0}, 90};
}

static void AddFan(Mesh& mesh, Sprite const& sprite, Rect const& place, SpriteMesh::Fill const& fill, Color32 color) {
    Rect const whole = WithOverhang(sprite, place), uv = sprite.OuterUv();
    FanPlace fan = PlaceOf(fill.origin);
    float const turn = fill.method == FillMethod::Radial90 ? 90 : fill.method == FillMethod::Radial180 ? 180 : 360;
    float const direction = fill.clockwise ? -1 : 1;
    // A full turn begins at the side it is named after, the others at the edge of their opening.
    float const start = fan.inward + (turn == 360 ? 180 : -direction * turn / 2);
    if (turn == 360) fan.pivot = {0.5f, 0.5f};
    // How far the picture extends from the pivot: a half both ways from the middle, the whole from
    // a corner, and from the bottom edge a half sideways but the whole upwards.
    Vector2 const reach{std::max(fan.pivot.x, 1 - fan.pivot.x), std::max(fan.pivot.y, 1 - fan.pivot.y)};

    auto const addPoint = [&](Vector2 at) {
        Vector2 const point = whole.Min() + whole.Size() * at, texel = uv.Min() + uv.Size() * at;
        return mesh.AddVertex({point.x, point.y, 0}, color, {texel.x, texel.y, 0, 0});
    };
    // On the edge of the picture, where corners lie at 45 degrees whatever its shape is.
    auto const addOnEdge = [&](float degrees) {
        float const radians = degrees * std::numbers::pi_v<float> / 180;
        Vector2 const way{std::cos(radians), std::sin(radians)};
        // Dividing by the larger part moves the point from a circle onto a square: 45 degrees
        // gives (1, 1), a corner. The reach then scales that square to the picture.
        return addPoint(fan.pivot + way * reach / std::max(std::abs(way.x), std::abs(way.y)));
    };
    std::uint32_t const pivot = addPoint(fan.pivot);
    std::uint32_t last = addOnEdge(start);
    float const swept = turn * fill.amount;
    auto const addTo = [&](float angle) {
        std::uint32_t const next = addOnEdge(start + direction * angle);
        mesh.AddTriangle(pivot, last, next);
        last = next;
    };
    // With a corner origin for quarters and a side origin for larger turns, picture corners come
    // 45 degrees after the start and every 90 from there. They need points of their own, or a
    // triangle would cut straight across them. Half of a full turn sweeps 180 and gets points at
    // 45, 135 and 180.
    for (float corner = 45; corner < swept; corner += 90) addTo(corner);
    addTo(swept);
}

void SpriteMesh::AddFilled(Mesh& mesh, Sprite const& sprite, Rect const& place, Fill const& fill, Color32 color) {
    // The amount that reaches the bar and the fan thus lies between 0 and 1, and neither end
    // leaves a triangle without area.
    if (fill.amount <= 0) return;
    if (fill.amount >= 1) return AddSimple(mesh, sprite, place, color);
    if (fill.method == FillMethod::Horizontal || fill.method == FillMethod::Vertical)
        AddBar(mesh, sprite, place, fill, color);
    else
        AddFan(mesh, sprite, place, fill, color);
}
