// A line of text that the player types: a name, a code, a search. It listens while it is selected, which a tap does;
// Enter or a tap elsewhere ends it. In a field of several lines Enter begins a new one.
//
//     <InputField text="#typed" hint="#hint" limit="20"/>
#pragma once
#include <string>

#include "engine/controls/Control.h"
#include "engine/frame/Event.h"
#include "engine/input/TextEvents.h"

class Text;

class InputField : public Control, public ITextListener {
public:
    InputField() { pressedScale = 1; }

    std::string const& Value() const { return value; }
    // Cut to the limit; a change is told to the listeners.
    void SetValue(std::string_view to);
    void SetValueQuietly(std::string_view to);
    // In visible characters; 0 is no limit.
    void SetLimit(int to) { limit = to; }

    Event<std::string const&>& Changed() { return changed; }
    // The player is done with it.
    Event<std::string const&>& Ended() { return ended; }

    void SelectAll();

    void OnPointerDown(PointerEvent const& event) override;
    void OnSelect() override;
    void OnDeselect() override;
    void OnText(std::string_view typed) override;
    void OnKey(Key key, bool extend) override;
    std::string MarkedText() const override { return value.substr(Marked().from, Marked().to - Marked().from); }
    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;

private:
    friend struct Describe<InputField>;
    struct Range {
        std::size_t from;
        std::size_t to;
    };
    Range Marked() const { return {std::min(caret, anchor), std::max(caret, anchor)}; }
    void Replace(Range range, std::string_view with);
    void MoveCaret(std::size_t to, bool extend);
    std::size_t CharacterBefore(std::size_t at) const;
    std::size_t CharacterAfter(std::size_t at) const;
    void Show();
    void ShowMark();
    void KeepInSight(Vector2 caretAt);

    Ref<Text> text;
    Ref<SceneObject> hint;      // seen while nothing is typed
    Ref<SceneObject> nextField; // where Tab leads
    int limit = 0;
    bool multiLine = false; // the text wraps instead of moving sideways, and may have breaks
    Color markColor{1, 0.82f, 0.25f, 0.45f};

    std::string value;
    std::size_t caret = 0;  // in bytes
    std::size_t anchor = 0; // the other end of what is selected
    bool typing = false;
    double caretSince = 0; // it blinks from then on
    Ref<Graphic> mark;     // the caret, or what is selected
    float restingX = 0;    // of the text, which moves when it is longer than the field
    Event<std::string const&> changed;
    Event<std::string const&> ended;
};
