/*
 * Colours finished text from top to bottom, line by line. ModifyMesh recovers the lines from the
 * heights of the mesh's triangles, then sets each vertex colour by its height within its line,
 * replacing the colour it had.
 */
#include "ui/graphics/GradientText.h"

#include "engine/assets/Registered.h"

template <> struct Describe<GradientText> {
    static constexpr std::string_view name = "GradientText";
    static constexpr FieldList fields{Member<&GradientText::topColor>, Member<&GradientText::bottomColor>};
};
template struct Registered<GradientText>;

namespace {
struct TextLineSpan {
    float top;
    float bottom;
};

// From above. Letters that overlap in height are one line.
std::vector<TextLineSpan> LineSpansOf(Mesh const& mesh) {
    std::vector<TextLineSpan> letters, lines;
    for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
        auto const height = [&](std::size_t corner) { return mesh.positions[mesh.triangles[i + corner]].y; };
        auto const [bottom, top] = std::minmax({height(0), height(1), height(2)});
        // Flat triangles are dropped, so every line has a height above zero and ModifyMesh can
        // divide by it.
        if (top > bottom) letters.push_back({top, bottom});
    }
    // The merge below looks only at the latest line, so letters must come from the highest top
    // down.
    std::ranges::sort(letters, std::greater{}, &TextLineSpan::top);
    for (TextLineSpan const& letter : letters) {
        if (lines.empty() || letter.top < lines.back().bottom) lines.push_back(letter);
        lines.back().bottom = std::min(lines.back().bottom, letter.bottom);
    }
    return lines;
}
}

void GradientText::ModifyMesh(Mesh& mesh) {
    std::vector<TextLineSpan> const lines = LineSpansOf(mesh);
    if (lines.empty()) return;
    for (std::size_t i = 0; i < mesh.VertexCount(); ++i) {
        float const y = mesh.positions[i].y;
        // The search stops before the last line, which takes whatever lies lower than the others,
        // so the result can always be dereferenced.
        auto const line =
            std::find_if(lines.begin(), lines.end() - 1, [&](TextLineSpan const& span) { return y >= span.bottom; });
        float const way = std::clamp((y - line->bottom) / (line->top - line->bottom), 0.f, 1.f);
        mesh.colors[i] = Lerp(bottomColor, topColor, way).ToBytes();
    }
}
