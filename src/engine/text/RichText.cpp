/*
 * Cuts a text at its angle brackets into pieces that are views into it, turns tags without a
 * partner back into words and merges neighbouring words. Afterwards the pieces cover the text
 * without gaps, and the tags among them nest properly. Length and prefix both work on these pieces
 * and count in the units that Shaping finds, so they agree with each other. The text must outlive
 * its pieces.
 */
#include "engine/text/RichText.h"

#include "engine/text/Shaping.h"
#include "engine/values/Color.h"

using RichText::Piece;
using RichText::Tag;

static bool IsSize(std::string_view value) {
    float size = 0;
    auto const [end, error] = std::from_chars(value.data(), value.data() + value.size(), size);
    // The number must fill the whole value, so "12px" is refused, as are 0 and anything above
    // 1000.
    return error == std::errc() && end == value.data() + value.size() && size > 0 && size <= 1000;
}

static Tag Opened(std::string_view name, std::string_view value) {
    if (name == "color" && Color::Parse(value)) return Tag::Color;
    if (name == "size" && IsSize(value)) return Tag::Size;
    if (name == "sprite" && !value.empty()) return Tag::Sprite;
    // Reached with a value by a bad colour or size, and by tags that take none, such as "b=1".
    if (!value.empty()) return Tag::None;
    return name == "b" ? Tag::Bold : name == "i" ? Tag::Italic : name == "s" ? Tag::Strike : Tag::None;
}

static Tag Closed(std::string_view name) {
    if (name == "color") return Tag::Color;
    if (name == "size") return Tag::Size;
    // With no value a sprite gives None, so "</sprite>" is plain text.
    return Opened(name, {});
}

// What stands between '<' and '>', both included.
static Piece ReadTag(std::string_view source) {
    std::string_view const inner = source.substr(1, source.size() - 2);
    if (inner.starts_with('/')) {
        Tag const tag = Closed(inner.substr(1));
        return {tag == Tag::None ? Piece::Kind::Words : Piece::Kind::Close, source, tag, {}};
    }
    std::size_t const equals = inner.find('=');
    std::string_view const value = equals == inner.npos ? std::string_view() : inner.substr(equals + 1);
    // Catches "<b=>", which would otherwise pass as "<b>" because both have an empty value.
    Tag const tag = equals != inner.npos && value.empty() ? Tag::None : Opened(inner.substr(0, equals), value);
    if (tag == Tag::None) return {Piece::Kind::Words, source};
    return {tag == Tag::Sprite ? Piece::Kind::Sprite : Piece::Kind::Open, source, tag, value};
}

// A tag that lacks its other half becomes plain words again.
static void MatchTags(std::vector<Piece>& pieces) {
    // These point into `pieces`, which therefore must not grow or shrink here.
    std::vector<Piece*> open;
    auto const makePlain = [](Piece& piece) { piece = {Piece::Kind::Words, piece.source}; };
    for (Piece& piece : pieces) {
        if (piece.kind == Piece::Kind::Open) open.push_back(&piece);
        if (piece.kind != Piece::Kind::Close) continue;
        // Searches from the innermost tag outwards. In "<b><i>x</b>" the partner of "</b>" is
        // "<b>", and the "<i>" opened in between becomes words.
        auto const partner = std::find_if(open.rbegin(), open.rend(), [&](Piece* o) { return o->tag == piece.tag; });
        if (partner == open.rend()) {
            makePlain(piece);
            continue;
        }
        for (; open.back() != *partner; open.pop_back()) makePlain(*open.back());
        open.pop_back();
    }
    for (Piece* unclosed : open) makePlain(*unclosed);
}

static void JoinWords(std::vector<Piece>& pieces) {
    std::size_t kept = 0;
    for (Piece const& piece : pieces) {
        if (kept && piece.kind == Piece::Kind::Words && pieces[kept - 1].kind == Piece::Kind::Words) {
            std::string_view& words = pieces[kept - 1].source;
            // Pieces lie back to back in the text, so a longer view from the same start takes in
            // the next one.
            words = {words.data(), words.size() + piece.source.size()};
        } else {
            pieces[kept++] = piece;
        }
    }
    pieces.erase(pieces.begin() + static_cast<std::ptrdiff_t>(kept), pieces.end());
}

std::vector<Piece> RichText::Split(std::string_view text) {
    std::vector<Piece> pieces;
    for (std::size_t at = 0; at < text.size();) {
        // Searching from `at + 1` makes each step at least one byte long. In "a<b>c" the pieces
        // are "a", "<b>" and "c"; the tag is never closed, so all three end up as one piece of
        // words. In "<<b>" the next '<' comes before the '>', so the first '<' is a word by
        // itself.
        std::size_t end = std::min(text.find('<', at + 1), text.size());
        std::size_t const close = text[at] == '<' ? text.find('>', at) : text.npos;
        if (close < end) {
            end = close + 1;
            pieces.push_back(ReadTag(text.substr(at, end - at)));
        } else {
            pieces.push_back({Piece::Kind::Words, text.substr(at, end - at)});
        }
        at = end;
    }
    // Matching comes first, since it makes new words that are then joined.
    MatchTags(pieces);
    JoinWords(pieces);
    return pieces;
}

int RichText::VisibleLength(std::string_view text) {
    std::size_t length = 0;
    for (Piece const& piece : Split(text)) {
        if (piece.kind == Piece::Kind::Words) length += Shaping::Characters(piece.source).size();
        if (piece.kind == Piece::Kind::Sprite) ++length;
    }
    return static_cast<int>(length);
}

static std::string_view ClosingTag(Tag tag) {
    switch (tag) {
    case Tag::Color: return "</color>";
    case Tag::Size: return "</size>";
    case Tag::Bold: return "</b>";
    case Tag::Italic: return "</i>";
    case Tag::Strike: return "</s>";
    default: return {};
    }
}

// With 3 characters, "ab<b>cd</b>" gives "ab" and leaves 1, notes the open tag, cuts "cd" to "c"
// and ends as "ab<b>c</b>". A negative count gives an empty text.
std::string RichText::Prefix(std::string_view text, int visibleCharacters) {
    std::string prefix;
    std::vector<Tag> open;
    std::size_t left = static_cast<std::size_t>(std::max(visibleCharacters, 0));
    for (Piece const& piece : Split(text)) {
        if (!left) break;
        std::string_view shown = piece.source;
        if (piece.kind == Piece::Kind::Open) open.push_back(piece.tag);
        // Never empty here, because Split leaves no closing tag without its opening one.
        if (piece.kind == Piece::Kind::Close) open.pop_back();
        if (piece.kind == Piece::Kind::Sprite) --left;
        if (piece.kind == Piece::Kind::Words) {
            auto const starts = Shaping::Characters(shown);
            // `starts[left]` is the byte where the first hidden character begins, so the cut falls
            // between whole characters.
            if (starts.size() > left) shown = shown.substr(0, starts[left]);
            left -= std::min(left, starts.size());
        }
        prefix += shown;
    }
    for (; !open.empty(); open.pop_back()) prefix += ClosingTag(open.back());
    return prefix;
}
