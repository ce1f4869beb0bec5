// One font file of the game: HarfBuzz places its letters, FreeType draws them. What it lacks comes from its fall-back,
// so that a Russian name and a Hindi one stand in one text.
#pragma once
#include <memory>
#include <string>
#include <string_view>

struct hb_font_t;
struct FT_FaceRec_;

class Font {
public:
    // "Open Sans ExtraBold"; an unknown name is reported once and gives "Open Sans".
    static Font const& Named(std::string_view name);
    static bool Exists(std::string_view name);
    ~Font();

    // For the tags <b> and <i>.
    Font const& Bolder() const;
    Font const& Slanted() const;
    // This font or its fall-back, whichever has the character.
    Font const& For(char32_t character) const;
    bool Has(char32_t character) const;

    // In parts of the font size, from the baseline up, and of a whole line.
    float Ascent() const { return ascent; }
    float LineHeight() const { return ascent + descent; }

    // Small and different for each font.
    unsigned Number() const;
    hb_font_t* Shaper() const { return shaper; }
    FT_FaceRec_* Face() const { return face; }

private:
    struct Row; // what the game knows of its fonts
    static Row const rows[];
    explicit Font(Row const& row);

    Row const& row;
    hb_font_t* shaper = nullptr;
    FT_FaceRec_* face = nullptr;
    float ascent = 1;
    float descent = 0.3f;
};
