/*
 * Shapes a text into letters on one endless line and notes the stops where a line may or must end;
 * Break() then picks from these stops for a given width. Shape() comes first, and Break() may
 * follow as often as widths are tried, without touching letters or stops. After a new Shape() the
 * lines still belong to the earlier text until Break() is called. Letters point to spans by index,
 * and the span added last is the one in force for what comes next.
 */
#include "engine/text/TextLayout.h"

#include "engine/text/Font.h"
#include "engine/text/RichText.h"
#include "engine/text/Shaping.h"

// A layout that gives a text just the width it asked for must not break it over a rounding error.
static constexpr float tolerance = 0.01f;

void TextLayout::Shape(std::string_view text, Form const& with) {
    form = with;
    letters.clear();
    stops.clear();
    spans.clear();
    // Span 0 is the text without tags. EndLine() takes the font for its measures from here.
    spans.push_back({form.font, form.size, std::nullopt, false, {}});
    pen = 0;
    // Without this, a Break() at the same width as before would return the lines of the old text.
    brokenAt = -1;
    if (form.rich && text.find('<') != text.npos)
        AddPieces(text);
    else
        AddWords(text, 0);
    // Closes the last line, so that even an empty text has one line with a height.
    AddStop(true);
}

// Works on a copy, so the outer span stays as it was for the time after the tag closes. A size
// that is not a number leaves the outer size in place, because from_chars does not write on
// failure.
static TextLayout::Span Inside(TextLayout::Span span, RichText::Piece const& tag) {
    switch (tag.tag) {
    case RichText::Tag::Color: span.color = Color::Parse(tag.value); break;
    case RichText::Tag::Size: std::from_chars(tag.value.data(), tag.value.data() + tag.value.size(), span.size); break;
    case RichText::Tag::Bold: span.font = &span.font->Bolder(); break;
    case RichText::Tag::Italic: span.font = &span.font->Slanted(); break;
    case RichText::Tag::Strike: span.strike = true; break;
    case RichText::Tag::Sprite: span.sprite = tag.value; break;
    case RichText::Tag::None: break;
    }
    return span;
}

void TextLayout::AddPieces(std::string_view text) {
    // The indices of the spans that are open now, innermost last, with the plain text at the
    // bottom. Each Close must follow its Open, or the bottom would be taken away.
    std::vector<std::size_t> around{0};
    for (RichText::Piece const& piece : RichText::Split(text)) {
        // The pieces are views into the same text, so the distance between the pointers is the
        // byte offset.
        auto const byte = static_cast<std::uint32_t>(piece.source.data() - text.data());
        switch (piece.kind) {
        case RichText::Piece::Kind::Words: AddWords(piece.source, byte); continue;
        case RichText::Piece::Kind::Open:
            around.push_back(spans.size());
            spans.push_back(Inside(spans.back(), piece));
            break;
        case RichText::Piece::Kind::Close:
            around.pop_back();
            // What follows needs the outer span at the end of the list again, so it is added as a
            // copy: plain, bold, plain gives spans 0, 1 and 2, with 2 equal to 0.
            spans.push_back(Span(spans[around.back()]));
            break;
        case RichText::Piece::Kind::Sprite:
            spans.push_back(Inside(spans.back(), piece));
            AddSprite(byte);
            spans.push_back(Span(spans[around.back()]));
            break;
        }
    }
}

// "well-known" may be parted behind its hyphen, "-5" and "50 - 50" may not.
static std::size_t EndOfWord(std::string_view words, std::size_t at) {
    static constexpr std::string_view ends = " \t\r\n-";
    // Bytes from 0x80 on are parts of UTF-8 characters beyond ASCII and count as letters; isalnum
    // thus sees plain ASCII alone.
    auto const isLetter = [](char c) { return static_cast<unsigned char>(c) >= 0x80 || std::isalnum(c); };
    for (std::size_t end = words.find_first_of(ends, at); end != words.npos; end = words.find_first_of(ends, end + 1)) {
        if (words[end] != '-') return end;
        // In "well-known" the hyphen is at 4 with letters on both sides, so the word ends at 5 and
        // keeps its hyphen. In "-5" nothing stands before it and the search goes on. Digits count
        // too: "10-20" may be parted.
        if (end > at && end + 1 < words.size() && isLetter(words[end - 1]) && isLetter(words[end + 1])) return end + 1;
    }
    return words.size();
}

void TextLayout::AddWords(std::string_view words, std::uint32_t byte) {
    for (std::size_t at = 0; at < words.size();) {
        char const character = words[at];
        if (character == '\n') AddStop(true);
        if (character == ' ' || character == '\t') AddBlank(byte + static_cast<std::uint32_t>(at));
        // A carriage return leaves no letter and no stop.
        if (std::string_view(" \t\r\n").find(character) != std::string_view::npos) {
            ++at;
            continue;
        }
        std::size_t const end = EndOfWord(words, at);
        AddWord(words.substr(at, end - at), byte + static_cast<std::uint32_t>(at));
        if (words[end - 1] == '-' && end < words.size()) AddStop(false);
        at = end;
    }
}

void TextLayout::AddWord(std::string_view word, std::uint32_t byte) {
    auto const spanIndex = static_cast<std::uint32_t>(spans.size() - 1);
    float const size = spans.back().size;
    // This reference lasts until the next call of Shaping::Shape, so nothing in the loop may
    // shape.
    auto const& glyphs = Shaping::Shape(*spans.back().font, word).glyphs;
    for (std::size_t i = 0; i < glyphs.size(); ++i) {
        Glyph const& glyph = glyphs[i];
        float end = pen + glyph.advance * size;
        // Spacing follows a whole visible character, not each glyph: a letter and its mark share a
        // cluster and get it once, behind the second. Joined letters get it at the end of the
        // word.
        if (i + 1 == glyphs.size() || (glyphs[i + 1].cluster != glyph.cluster && !glyph.joins))
            end += form.letterSpacing;
        letters.push_back(
            {glyph.font, glyph.id, byte + glyph.cluster, pen, end, glyph.x * size, glyph.y * size, spanIndex});
        pen = end;
    }
}

// The first blank behind a word makes a stop at the word's end, and each further one moves the
// start of the next line past itself. In "a  b" the line may end at letter 1 and the next begin at
// letter 3.
void TextLayout::AddBlank(std::uint32_t byte) {
    if (!AtStop()) AddStop(false);
    Span const& span = spans.back();
    float const end = pen + Shaping::Shape(*span.font, " ").width * span.size + form.letterSpacing;
    letters.push_back({span.font, 0, byte, pen, end, 0, 0, static_cast<std::uint32_t>(spans.size() - 1), true});
    pen = end;
    // The first blank of a text or behind a line break has no such stop to move, and indents its
    // line.
    if (stops.empty() || stops.back().always) return;
    stops.back().nextLetter = static_cast<std::uint32_t>(letters.size());
    stops.back().next = pen;
}

// A null font marks the letter as a picture. At size 50 its side is 60 and it reaches 12 below the
// baseline. No stop is added, so it holds to a word that touches it.
void TextLayout::AddSprite(std::uint32_t byte) {
    float const side = spans.back().size * 1.2f;
    letters.push_back({nullptr, 0, byte, pen, pen + side + form.letterSpacing, 0, -side * 0.2f,
                       static_cast<std::uint32_t>(spans.size() - 1)});
    pen = letters.back().end;
}

// True if nothing was added since the place where the last stop lets the next line begin.
bool TextLayout::AtStop() const { return letters.size() == (stops.empty() ? 0 : stops.back().nextLetter); }

void TextLayout::AddStop(bool always) {
    // In "a \nb" the blank has already left a stop here, which the line break turns into a forced
    // one; a second stop would make an empty line. Two line breaks in a row do need two stops, for
    // the line between them is empty.
    if (AtStop() && !stops.empty() && !stops.back().always) {
        stops.back().always = always;
        return;
    }
    auto const letter = static_cast<std::uint32_t>(letters.size());
    // The spacing behind the last letter does not count as width, or centred lines would sit off
    // the middle.
    stops.push_back({letter, AtStop() ? pen : pen - form.letterSpacing, letter, pen, always});
}

bool TextLayout::Break(float width) {
    if (width == brokenAt) return whole;
    brokenAt = width;
    whole = true;
    lines.clear();
    nextLetter = 0;
    float start = 0;
    Stop const* fitting = nullptr;
    auto const endLine = [&](Stop const& at) {
        EndLine(start, at);
        start = at.next;
        fitting = nullptr;
    };
    // Takes as many words as fit. At width 100, with stops ending at 40, 90 and 150, the third is
    // too far, so the line ends at 90; the rest is measured from where that stop lets the next
    // line begin. The inner loop repeats because a long word may need several lines.
    for (Stop const& stop : stops) {
        while (stop.end - start > width + tolerance) {
            if (fitting) {
                endLine(*fitting);
                continue;
            }
            auto const cut = CutWord(stop, start + width + tolerance);
            whole = false;
            // A single character wider than the line cannot be cut and stands out.
            if (!cut) break;
            endLine(*cut);
        }
        fitting = &stop;
        if (stop.always) endLine(stop);
    }
    return whole;
}

// Behind the last character that ends before the edge, but never before the first one of the line.
std::optional<TextLayout::Stop> TextLayout::CutWord(Stop const& wordEnd, float edge) const {
    std::optional<Stop> cut;
    // Letters with the same byte form one visible character and stay together. The first possible
    // cut is taken even past the edge, so each line gets something and Break() comes to an end.
    for (std::uint32_t i = nextLetter + 1; i < wordEnd.letter; ++i) {
        if (letters[i].byte == letters[i - 1].byte) continue;
        if (cut && letters[i].pen - form.letterSpacing > edge) break;
        cut = Stop{i, letters[i].pen - form.letterSpacing, i, letters[i].pen, false};
    }
    return cut;
}

void TextLayout::EndLine(float start, Stop const& at) {
    Line line{};
    line.first = std::exchange(nextLetter, at.nextLetter);
    line.end = at.letter;
    line.start = start;
    line.width = at.end - start;
    line.top = lines.empty() ? 0 : lines.back().top + lines.back().height;

    // An empty line has no letters to measure and takes the size of the whole text; any other
    // takes its largest.
    float size = line.first < line.end ? 0 : form.size;
    for (std::uint32_t i = line.first; i < line.end; ++i) size = std::max(size, spans[letters[i].span].size);
    Font const& font = *spans.front().font;
    line.height = size * font.LineHeight() * form.lineSpacing;
    // Extra line spacing goes half above and half below the letters. At size 40, line height 1.2
    // and spacing 1.5, the line is 72 high for 48 of font, so 12 lie above; an ascent of 0.9 puts
    // the baseline at 48.
    line.baseline = line.top + (line.height - size * font.LineHeight()) / 2 + size * font.Ascent();
    lines.push_back(line);
}

Vector2 TextLayout::Size() const {
    float width = 0;
    for (Line const& line : lines) width = std::max(width, line.width);
    return {width, lines.empty() ? 0 : lines.back().top + lines.back().height};
}

// Needs Shape() first and leaves the lines broken for the last size tried, so the caller must call
// Break() again.
float TextLayout::FittingScale(Vector2 room, bool wrap, float minSize, float maxSize) {
    static constexpr float step = 0.5f;
    minSize = std::min(minSize, maxSize);
    auto const fits = [&](float size) {
        float const scale = size / form.size;
        // A size at which a word would be cut does not count as fitting.
        if (!Break(wrap ? room.x / scale : std::numeric_limits<float>::infinity())) return false;
        Vector2 const needed = Size() * scale;
        return needed.x <= room.x + tolerance && needed.y <= room.y + tolerance;
    };
    // Tried by itself, since the maximum need not lie a whole number of steps above the minimum.
    if (fits(maxSize)) return maxSize / form.size;
    int low = 0, high = static_cast<int>((maxSize - minSize) / step);
    // Halves the range, taking it that sizes below a fitting one fit too. From 10 to 40 there are
    // 60 steps, and step 31 is 25.5. Rounding the middle up keeps the loop from standing still at
    // two neighbours. Step 0 is returned untried, so a text too big for its room gets the minimum.
    while (low < high) {
        int const middle = (low + high + 1) / 2;
        if (fits(minSize + static_cast<float>(middle) * step))
            low = middle;
        else
            high = middle - 1;
    }
    return (minSize + static_cast<float>(low) * step) / form.size;
}
