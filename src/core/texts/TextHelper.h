// The sizes of headings, from the largest to the smallest.
#pragma once
#include "engine/text/Text.h"

enum class TextType { H0, H1, H2, H3, H4, H5, H6, H7, H8, H9, H10, H11 };

namespace TextHelper {

inline constexpr int S0 = 65, S1 = 46, S2 = 38, S3 = 35, S4 = 30, S5 = 26, S6 = 23, S7 = 20, S8 = 18, S9 = 15, S10 = 12,
                     S11 = 11;
int GetSize(TextType textType);

// Headings and running text share one face.
inline constexpr std::string_view HeaderFont = "Open Sans Bold", BodyFont = HeaderFont;
constexpr std::string_view GetFont(TextType) { return HeaderFont; }
}

namespace TextExtensions {

inline void SetAlpha(Text& text, float alpha) { text.SetAlpha(alpha); }
// Without a message the whole object is hidden.
void SetAndShowTextOrHideIfMessageIsNull(Text& text, std::string_view message);
}
