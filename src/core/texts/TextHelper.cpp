/*
 * Finds the size for a kind of heading and shows a text only while it has a message.
 */
#include "core/texts/TextHelper.h"

int TextHelper::GetSize(TextType textType) {
    // In the order of `TextType`, whose value is the index.
    constexpr int sizes[]{S0, S1, S2, S3, S4, S5, S6, S7, S8, S9, S10, S11};
    auto const index = static_cast<std::size_t>(textType);
    return index < std::size(sizes) ? sizes[index] : S6;
}

void TextExtensions::SetAndShowTextOrHideIfMessageIsNull(Text& text, std::string_view message) {
    text.Owner().SetActive(!message.empty());
    // A hidden text keeps its former words.
    if (!message.empty()) text.SetText(message);
}
