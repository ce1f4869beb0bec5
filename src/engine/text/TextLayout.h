// Where the letters of a text go. They are shaped once and then lie on one endless line; breaking it into lines for
// another width only says where each begins and ends.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/values/Color.h"
#include "engine/values/Geometry.h"

class Font;

class TextLayout {
public:
    // What the tags say about a piece of the text.
    struct Span {
        Font const* font;
        float size;
        std::optional<Color> color;
        bool strike = false;
        std::string sprite; // the picture that stands here in place of letters
    };
    struct Letter {
        Font const* font;
        std::uint32_t id;
        std::uint32_t byte; // where its visible character begins in the text
        float pen;          // on the endless line, in canvas units at the style's own size
        float end;
        float x;
        float y;
        std::uint32_t span;
        bool blank = false;
    };
    struct Line {
        std::uint32_t first; // letters, without the blanks at the end
        std::uint32_t end;
        float start; // on the endless line
        float width;
        float top; // from the upper edge of the text down
        float baseline;
        float height;
    };

    // What the whole text has in common.
    struct Form {
        Font const* font;
        float size;
        float lineSpacing = 1;
        float letterSpacing = 0;
        bool rich = true;
    };

    void Shape(std::string_view text, Form const& with);
    // Into lines no wider than this. A word that is wider by itself is cut; false says that this happened.
    bool Break(float width);

    std::vector<Span> const& Spans() const { return spans; }
    std::vector<Letter> const& Letters() const { return letters; }
    std::vector<Line> const& Lines() const { return lines; }
    Vector2 Size() const;

    // The largest factor, in whole steps of half a canvas unit of font size, at which the text fits.
    float FittingScale(Vector2 room, bool wrap, float minSize, float maxSize);

private:
    // A place where a line may end. The next one begins behind the blanks.
    struct Stop {
        std::uint32_t letter;
        float end;
        std::uint32_t nextLetter;
        float next;
        bool always;
    };
    void AddPieces(std::string_view text);
    void AddWords(std::string_view words, std::uint32_t byte);
    void AddWord(std::string_view word, std::uint32_t byte);
    void AddBlank(std::uint32_t byte);
    void AddSprite(std::uint32_t byte);
    bool AtStop() const;
    void AddStop(bool always);
    void EndLine(float start, Stop const& at);
    std::optional<Stop> CutWord(Stop const& wordEnd, float edge) const;

    std::vector<Span> spans;
    std::vector<Letter> letters;
    std::vector<Stop> stops;
    std::vector<Line> lines;
    float pen = 0;
    Form form{};
    float brokenAt = -1;
    std::uint32_t nextLetter = 0; // of the line that comes next
    bool whole = true;            // no word was cut
};
