#include "core/texts/TextHelper.h"

int TextHelper::GetSize(TextType textType) {
    constexpr int sizes[]{65, 46, 38, 35, 30, 26, 23, 20, 18, 15, 12, 11};
    auto const index = static_cast<std::size_t>(textType);
    return index < std::size(sizes) ? sizes[index] : 23;
}

void TextExtensions::SetAndShowTextOrHideIfMessageIsNull(Text& text, std::string_view message) {
    text.Owner().SetActive(!message.empty());
    if (!message.empty()) text.SetText(message);
}
