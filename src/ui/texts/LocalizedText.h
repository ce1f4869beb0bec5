// Shows the text with a key in the player's language, with values in its placeholders.
//
//     <Text style="label"/><LocalizedText translationKey="mailbox.title" casing="Uppercase"/>
#pragma once
#include "core/texts/Format.h"
#include "engine/objects/Component.h"

template <class T> struct Describe;
class IValueGetter;

enum class TextCasing { Default, Lowercase, Uppercase };

class LocalizedText : public Component {
public:
    // Asked when the text starts, for what `SetValues` has not given it by then.
    std::vector<Ref<IValueGetter>> Values;

    std::string const& TranslationKey() const { return translationKey; }
    void SetTranslationKey(std::string key);

    // Shown with the next `UpdateText`.
    void SetValues(std::optional<FormatValues> values) { lastValues = std::move(values); }
    void UpdateText();
    void SetText(std::string_view text);

    void Start() override;

private:
    friend struct Describe<LocalizedText>;

    TextCasing casing = TextCasing::Default;
    std::string translationKey;

    std::optional<FormatValues> lastValues; // none: the text is shown as it is, braces and all
};
