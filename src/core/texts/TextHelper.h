// The sizes of headings, from the largest to the smallest.
#pragma once
#include "engine/text/Text.h"

enum class TextType { H0, H1, H2, H3, H4, H5, H6, H7, H8, H9, H10, H11 };

namespace TextHelper {

int GetSize(TextType textType);
// Headings and running text share one face.
constexpr std::string_view GetFont(TextType) { return "Open Sans Bold"; }
}

namespace TextExtensions {

inline void SetAlpha(Text& text, float alpha) { text.SetAlpha(alpha); }
// Without a message the whole object is hidden.
void SetAndShowTextOrHideIfMessageIsNull(Text& text, std::string_view message);
}
