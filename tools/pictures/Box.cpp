/*
 * Reads the look of a box from the fields of a row and draws it as SVG. ReadLook starts from a
 * given look and replaces the parts that the row names. Reach tells how much room the shadows and
 * the lip need around the box, and Svg takes such a padding and paints from back to front:
 * shadows, lip, edge, fill, light. The painted shapes refer by id to the gradient, the clip path
 * and the blur filters, so the ids in both places must agree.
 */
#include "Box.h"

#include <cmath>
#include <numbers>
#include <sstream>

namespace {

// The colour is the last part in both forms: "4 #000" is 4 down and sharp, "4 6 #000" is 4 down
// with a blur of 6.
Shadow ReadShadow(std::string const& text, Palette const& palette) {
    auto parts = Split(text, ' ');
    if (parts.size() < 2 || parts.size() > 3)
        throw Failure("'" + text + "' is not 'DOWN COLOUR' or 'DOWN BLUR COLOUR'");
    return {ToNumber(parts[0]), parts.size() == 3 ? ToNumber(parts[1]) : 0, palette.Find(parts.back())};
}

// Colours separated by blanks, evenly spread unless one says its place in hundredths: "#fff leaf:52 #000".
std::vector<Look::Stop> ReadFill(std::string const& text, Palette const& palette) {
    std::vector<Look::Stop> stops;
    auto parts = Split(text, ' ');
    for (std::size_t i = 0; i < parts.size(); ++i) {
        auto colon = parts[i].find(':');
        // For "#fff leaf:52 #000" the places are 0, 0.52 and 1. A single colour gets 0, which
        // avoids dividing by zero.
        float even = parts.size() > 1 ? static_cast<float>(i) / static_cast<float>(parts.size() - 1) : 0;
        stops.push_back({colon == std::string::npos ? even : ToNumber(parts[i].substr(colon + 1)) / 100,
                         palette.Find(parts[i].substr(0, colon))});
    }
    return stops;
}

// A missing field leaves the caller's value as it was. A Failure from `read` is handed to the row
// together with the field, so the message can say where the mistake is.
template <class Read> void ReadField(Row& row, char const* field, Read read) {
    if (!row.Has(field)) return;
    try {
        read(row.Text(field));
    } catch (Failure const& failure) {
        row.Refuse(field, failure.what());
    }
}

std::string Paint(Color const& color) {
    std::ostringstream out;
    out << " fill='" << color.Hex << "' fill-opacity='" << color.Alpha << "'";
    return out.str();
}

struct Outline {
    float X, Y, Width, Height;
    std::array<float, 4> Radii;

    // Radii shrink by the same amount as the sides, so that the rim is equally wide around the
    // corners: 10 becomes 7 for a rim of 3. A radius smaller than the rim becomes a sharp corner.
    Outline Inside(float by) const {
        auto inner = Outline{X + by, Y + by, Width - 2 * by, Height - 2 * by, Radii};
        for (auto& radius : inner.Radii) radius = std::max(radius - by, 0.0f);
        return inner;
    }
    Outline Lower(float by) const { return {X, Y + by, Width, Height, Radii}; }

    // Goes clockwise from the end of the top left corner. Svg counts on all outlines running the
    // same way when it cuts one out of another.
    std::string Path() const {
        auto [tl, tr, br, bl] = Radii;
        std::ostringstream out;
        // A quarter circle; `dx` and `dy` are the signs of the way from its start to its end.
        auto corner = [&](float radius, float dx, float dy) {
            out << "a" << radius << ',' << radius << " 0 0 1 " << dx * radius << ',' << dy * radius;
        };
        out << 'M' << X + tl << ',' << Y << 'h' << Width - tl - tr;
        corner(tr, 1, 1);
        out << 'v' << Height - tr - br;
        corner(br, -1, 1);
        // Negative, as this side runs to the left: a width of 100 with radii of 10 gives -80.
        out << 'h' << br + bl - Width;
        corner(bl, -1, -1);
        out << 'v' << bl + tl - Height;
        corner(tl, 1, -1);
        out << 'z';
        return out.str();
    }
};

std::string Gradient(Look const& look, Outline const& area) {
    float cx = area.X + area.Width / 2, cy = area.Y + area.Height / 2;
    std::ostringstream out;
    if (look.Radial) {
        // The circle is drawn around a square of side 1 and then stretched to the area. Half the
        // square's diagonal is its radius, so the last colour is reached exactly in the corners.
        out << "<radialGradient id='fill' gradientUnits='userSpaceOnUse' cx='0' cy='0' r='" << std::numbers::sqrt2 / 2
            << "' gradientTransform='translate(" << cx << ' ' << cy << ") scale(" << area.Width << ' ' << area.Height
            << ")'>";
    } else {
        float angle = look.Angle * std::numbers::pi_v<float> / 180;
        // Half the length of the line along which the colours run, long enough for the first and
        // last colour to meet the corners. For 100 by 40 it is 20 at 180 degrees, from top to
        // bottom, and 50 at 90 degrees, from left to right.
        float half = (std::abs(area.Width * std::sin(angle)) + std::abs(area.Height * std::cos(angle))) / 2;
        float dx = half * std::sin(angle), dy = -half * std::cos(angle);
        out << "<linearGradient id='fill' gradientUnits='userSpaceOnUse' x1='" << cx - dx << "' y1='" << cy - dy
            << "' x2='" << cx + dx << "' y2='" << cy + dy << "'>";
    }
    for (auto& stop : look.Fill)
        out << "<stop offset='" << stop.At << "'"
            << " stop-color='" << stop.Tint.Hex << "' stop-opacity='" << stop.Tint.Alpha << "'"
            << "/>";
    out << (look.Radial ? "</radialGradient>" : "</linearGradient>");
    return out.str();
}

// A blur as style sheets count it reaches as far as its number says: two standard deviations.
std::string Blur(std::string const& shape, float blur) {
    // Svg writes no filter for a blur of 0, so the shape must not refer to one.
    if (blur == 0) return shape;
    std::ostringstream out;
    out << "<g filter='url(#blur" << blur << ")'>" << shape << "</g>";
    return out.str();
}

std::string BlurFilter(float blur) {
    std::ostringstream out;
    // The id has to be printed just as in Blur. The region is fixed, from -500 to 2500 both ways,
    // and whatever lies beyond it is cut off.
    out << "<filter id='blur" << blur << "' filterUnits='userSpaceOnUse' x='-500' y='-500' width='3000' height='3000' "
        << "color-interpolation-filters='sRGB'><feGaussianBlur stdDeviation='" << blur / 2 << "'/></filter>";
    return out.str();
}

}

std::optional<Shadow> ReadShade(Row& row, char const* field, Palette const& palette) {
    std::optional<Shadow> shade;
    ReadField(row, field, [&](std::string const& text) { shade = ReadShadow(text, palette); });
    return shade;
}

Look ReadLook(Row& row, Palette const& palette, Look look) {
    ReadField(row, "fill", [&](std::string const& text) { look.Fill = ReadFill(text, palette); });
    ReadField(row, "shadow", [&](std::string const& text) {
        // The row's shadows take the place of the inherited ones and are not added to them.
        look.Shadows.clear();
        for (auto& part : Split(text, ',')) look.Shadows.push_back(ReadShadow(part, palette));
    });
    if (auto light = ReadShade(row, "light", palette)) look.Light = light;
    if (auto lip = ReadShade(row, "lip", palette)) look.Lip = lip;
    if (auto edge = ReadShade(row, "edge", palette)) look.Edge = edge;
    look.Angle = row.Number("angle", look.Angle);
    if (row.Has("radial")) look.Radial = row.Flag("radial");
    return look;
}

// Works on its own copy, so the look at rest is kept. A lip of 8 shrinks to 2; moving the box
// itself down is left to Box::Sunk.
Look Pressed(Look look) {
    if (look.Lip) look.Lip->Down /= 4;
    if (look.Light) look.Light->Tint.Alpha /= 2;
    for (auto& shadow : look.Shadows) {
        shadow.Down /= 2;
        shadow.Blur /= 2;
    }
    return look;
}

Padding Reach(std::vector<Shadow> const& shadows) {
    Padding reach;
    for (auto& shadow : shadows) {
        // Shadows shift up or down but not sideways, so left and right are equal. One that is 4
        // down with a blur of 10 needs 10 at the sides, 6 above and 14 below; a negative result
        // counts as 0.
        reach.Left = reach.Right = std::max(reach.Left, std::ceil(shadow.Blur));
        reach.Top = std::max(reach.Top, std::ceil(shadow.Blur - shadow.Down));
        reach.Bottom = std::max(reach.Bottom, std::ceil(shadow.Blur + shadow.Down));
    }
    return reach;
}

Padding Box::Reach() const {
    auto shadows = Dress.Shadows;
    // One clear unit at least keeps the edges smooth when the box is scaled or turned, below its lip, too.
    if (Dress.Lip) shadows.push_back({Dress.Lip->Down, Dress.Lip->Blur + 1, Dress.Lip->Tint});
    // The whole box is drawn lower by Sunk, so the lip has to be in the list before this.
    for (auto& shadow : shadows) shadow.Down += Sunk;
    // The names follow the order of Padding's fields, left, bottom, right, top; another order
    // would compile and swap the sides. The `::` is needed because the member function hides the
    // free one.
    auto [left, bottom, right, top] = ::Reach(shadows);
    return {std::max(left, 1.0f), std::max(bottom, 1.0f), std::max(right, 1.0f), std::max(top, 1.0f)};
}

std::string Box::Svg(Padding const& padding) const {
    Outline outer{0, Sunk, Width, Height, Radii};
    Outline inner = Dress.Edge ? outer.Inside(Dress.Edge->Down) : outer;
    float width = Width + padding.Left + padding.Right, height = Height + padding.Top + padding.Bottom;

    // A set, because shadows of equal blur share one filter and an id may occur once in a
    // document.
    std::set<float> blurs;
    std::ostringstream body;
    auto fill = [](Outline const& outline, std::string const& paint) {
        return "<path d='" + outline.Path() + "'" + paint + "/>";
    };
    // The first shadow is the nearest, so it is painted last.
    for (auto shadow = Dress.Shadows.rbegin(); shadow != Dress.Shadows.rend(); ++shadow) {
        body << Blur(fill(outer.Lower(shadow->Down), Paint(shadow->Tint)), shadow->Blur);
        blurs.insert(shadow->Blur);
    }
    if (Dress.Lip) body << fill(outer.Lower(Dress.Lip->Down), Paint(Dress.Lip->Tint));
    if (Dress.Edge) body << fill(outer, Paint(Dress.Edge->Tint));
    // The fill covers just the inner outline, and what stays visible of the edge around it is the
    // frame.
    if (!Dress.Fill.empty()) body << fill(inner, " fill='url(#fill)'");
    if (Dress.Light) {
        // What is left of a wide plate when the box, moved down a little, is cut out of it.
        auto plate = Outline{-200, -200, Width + 400, Height + 400, {}}.Path() + inner.Lower(Dress.Light->Down).Path();
        // Even-odd makes the hole: both outlines run clockwise, and by the usual rule the plate
        // would be filled throughout. The clip keeps the strip, with its blur, inside the box.
        body << "<g clip-path='url(#inside)'>"
             << Blur("<path fill-rule='evenodd' d='" + plate + "'" + Paint(Dress.Light->Tint) + "/>", Dress.Light->Blur)
             << "</g>";
        blurs.insert(Dress.Light->Blur);
    }

    std::ostringstream svg;
    // The view starts at minus the padding, so the box keeps its own coordinates, with 0, 0 as its
    // upper left corner before sinking.
    svg << "<svg xmlns='http://www.w3.org/2000/svg' width='" << width << "' height='" << height << "' viewBox='"
        << -padding.Left << ' ' << -padding.Top << ' ' << width << ' ' << height << "'><defs>" << Gradient(Dress, inner)
        << "<clipPath id='inside'><path d='" << inner.Path() << "'/></clipPath>";
    for (float blur : blurs)
        if (blur > 0) svg << BlurFilter(blur);
    svg << "</defs>" << body.str() << "</svg>";
    return svg.str();
}
