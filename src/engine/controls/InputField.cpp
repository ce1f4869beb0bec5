/*
 * Edits a text by keys, typed characters and taps. `caret` and `anchor` are byte positions in
 * `value`; what lies between them is marked, and when they are equal there is only a caret. Typing
 * and deleting go through `Replace`, which keeps the limit and tells of the change, and `Show`
 * then brings text, hint and mark up to date. Selecting the field starts typing and deselecting
 * ends it.
 */
#include "engine/controls/InputField.h"

#include "engine/controls/ControlFields.h"
#include "engine/frame/Time.h"
#include "engine/input/Input.h"
#include "engine/input/SystemEvents.h"
#include "engine/layout/Screen.h"
#include "engine/text/Shaping.h"
#include "engine/text/Text.h"

template <> struct Describe<InputField> {
    using Base = Control;
    static constexpr std::string_view name = "InputField";
    static constexpr FieldList fields{
        Member<&InputField::text>,
        Member<&InputField::hint, Optional>,
        Member<&InputField::limit>,
        Member<&InputField::value>,
        Member<&InputField::markColor>,
        Member<&InputField::multiLine>,
        Field{"next", &InputField::nextField, Optional},
    };
};
template struct Registered<InputField>;

static constexpr float caretWidth = 3;

static std::size_t Count(std::string_view typed) { return Shaping::Characters(typed).size(); }
static std::string_view First(std::string_view typed, std::size_t characters) {
    std::vector<std::uint32_t> const starts = Shaping::Characters(typed);
    // Cuts at the start of a character, never inside one of several bytes.
    return starts.size() > characters ? typed.substr(0, starts[characters]) : typed;
}

// Line breaks and tabs between words become a blank; at the ends they go.
static std::string WithoutBreaks(std::string_view pasted) {
    std::string line;
    bool broken = false;
    for (char const c : pasted) {
        // Without the cast, bytes of characters beyond ASCII could be negative and count as
        // control characters.
        bool const isControl = static_cast<unsigned char>(c) < ' ';
        // The blank is added only when a further character comes, so "a\r\nb" gives "a b" and a
        // break at the end gives nothing.
        if (broken && !isControl && !line.empty()) line += ' ';
        if (!isControl) line += c;
        broken = isControl;
    }
    return line;
}

// Every kind of line break becomes one; tabs become blanks.
static std::string WithPlainBreaks(std::string_view pasted) {
    std::string lines;
    for (char const c : pasted)
        if (c == '\n' || static_cast<unsigned char>(c) >= ' ')
            lines += c;
        else if (c == '\t')
            lines += ' ';
    return lines;
}

void InputField::SetValueQuietly(std::string_view to) {
    // A limit of 0 or less means none.
    value = limit > 0 ? First(to, static_cast<std::size_t>(limit)) : to;
    caret = anchor = value.size();
    Show();
}
void InputField::SetValue(std::string_view to) {
    std::string const before = value;
    SetValueQuietly(to);
    if (value != before) changed.Raise(value);
}

// One line, whatever was pasted, unless it may have more; and as much of it as there is room for.
void InputField::Replace(Range range, std::string_view with) {
    std::string line = multiLine ? WithPlainBreaks(with) : WithoutBreaks(with);
    std::string next = value;
    next.erase(range.from, range.to - range.from);
    // Counted after the marked part is gone: with a limit of 10, 8 characters and 2 of them
    // marked, 4 new ones fit.
    if (limit > 0) line = First(line, static_cast<std::size_t>(std::max(limit - static_cast<int>(Count(next)), 0)));
    next.insert(range.from, line);
    // Typing into a full field ends here, with caret and mark left as they were.
    if (next == value) return;
    value = std::move(next);
    caret = anchor = range.from + line.size();
    Show();
    changed.Raise(value);
}

std::size_t InputField::CharacterBefore(std::size_t at) const {
    // Stays 0 at the start, so Backspace there replaces an empty range and changes nothing.
    std::size_t before = 0;
    for (std::uint32_t const start : Shaping::Characters(value))
        if (start < at) before = start;
    return before;
}
std::size_t InputField::CharacterAfter(std::size_t at) const {
    for (std::uint32_t const start : Shaping::Characters(value))
        if (start > at) return start;
    return value.size();
}

void InputField::MoveCaret(std::size_t to, bool extend) {
    caret = to;
    // The anchor stays behind while extending, and so the marked range grows or shrinks with the
    // caret.
    if (!extend) anchor = to;
    Show();
}
void InputField::SelectAll() {
    anchor = 0;
    caret = value.size();
    Show();
}

void InputField::OnText(std::string_view typed) {
    if (AnswersTaps()) Replace(Marked(), typed);
}

void InputField::OnKey(Key key, bool extend) {
    if (!AnswersTaps()) return;
    Range const marked = Marked();
    bool const nothingMarked = marked.from == marked.to;
    switch (key) {
    case Key::Enter: multiLine ? Replace(marked, "\n") : Input::Select(nullptr); break;
    case Key::Tab:
        if (nextField) Input::Select(nextField.Get());
        break;
    case Key::Backspace: Replace(nothingMarked ? Range{CharacterBefore(caret), caret} : marked, ""); break;
    case Key::Delete: Replace(nothingMarked ? Range{caret, CharacterAfter(caret)} : marked, ""); break;
    // With something marked, an arrow alone goes to that end of it and not a character further.
    case Key::Left: MoveCaret(nothingMarked || extend ? CharacterBefore(caret) : marked.from, extend); break;
    case Key::Right: MoveCaret(nothingMarked || extend ? CharacterAfter(caret) : marked.to, extend); break;
    case Key::Home: MoveCaret(0, extend); break;
    case Key::End: MoveCaret(value.size(), extend); break;
    }
}

void InputField::OnPointerDown(PointerEvent const& event) {
    Control::OnPointerDown(event);
    // Only while typing already; the tap that selects the field leaves the caret to `OnSelect`.
    if (typing && text) MoveCaret(text->ByteAt(text->Transform().FromWorld(Screen::ToWorld(event.position))), false);
}

void InputField::OnSelect() {
    if (!AnswersTaps()) return;
    typing = true;
    SystemEvents::ShowKeyboard(true);
    // One key must not wipe out a long message.
    multiLine ? MoveCaret(value.size(), false) : SelectAll();
}
void InputField::OnDeselect() {
    // `ended` is raised once for each time of typing, also when `OnDisable` calls this after a
    // deselection.
    if (!std::exchange(typing, false)) return;
    SystemEvents::ShowKeyboard(false);
    Show();
    ended.Raise(value);
}

void InputField::Show() {
    if (text) text->SetText(value);
    if (hint) hint->SetActive(value.empty());
    // The blinking starts anew, so the caret is lit right after each change.
    caretSince = Time::RealNow();
    ShowMark();
}

void InputField::ShowMark() {
    bool const caretOnly = caret == anchor;
    // Lit for the first half of every second: 1.3 seconds after a change it is seen, at 1.7 it
    // isn't. A marked range doesn't blink.
    bool const lit = std::fmod(Time::RealNow() - caretSince, 1) < 0.5;
    if (mark) mark->Owner().SetActive(typing && (lit || !caretOnly));
    if (!typing || !text) return;
    if (!mark) {
        // Made at the first need and put below the text, so it moves along when `KeepInSight`
        // shifts that.
        mark = SceneObject::Create("Mark", &text->Owner()).Add<Graphic>();
        mark->SetTappable(false);
    }
    Vector2 const from = text->CursorAt(Marked().from);
    Vector2 const to = text->CursorAt(Marked().to);
    // Of a selection over several lines the first one is marked.
    float const markEnd = to.y == from.y ? to.x : text->Transform().Rectangle().Max().x;
    RectTransform& place = mark->Transform();
    place.SetPivot({0, 1});
    place.SetSizeDelta({caretOnly ? caretWidth : markEnd - from.x, text->ShownSize() * 1.3f});
    place.SetLocalPosition(from);
    if (!multiLine) KeepInSight(text->CursorAt(caret));
    mark->SetTint(caretOnly ? markColor.WithAlpha(1) : markColor);
}

// Moves a long text just so far that the caret is seen, and never further than its ends.
void InputField::KeepInSight(Vector2 caretAt) {
    RectTransform& place = text->Transform();
    float const left = place.Rectangle().x;
    float const right = left + place.Rectangle().width;
    // In a field from 0 to 100 with a text that ends at 160, the shift may go from -60 to 0. A
    // caret at 130 needs at most -30, so an unshifted text moves by -30. Going back to 50 then
    // moves nothing, as that is still in sight.
    float const least = std::min(right - text->CursorAt(value.size()).x, 0.f);
    float const most = std::max(left - text->CursorAt(0).x, 0.f);
    float shift = std::clamp(place.AnchoredPosition().x - restingX, least, most);
    shift = std::clamp(shift, left - caretAt.x, right - caretAt.x);
    place.SetAnchoredPosition({restingX + shift, place.AnchoredPosition().y});
}

void InputField::LateUpdate() {
    if (typing) ShowMark();
}

void InputField::OnEnable() {
    Control::OnEnable();
    if (text) {
        text->SetRich(false);
        text->SetWrap(multiLine);
        // The place that all shifts are measured from; `OnDisable` puts the text back there, or
        // the next start would take a shifted place for it.
        restingX = text->Transform().AnchoredPosition().x;
    }
    // Applies the limit to the template's value and sets the caret to its end, without raising
    // `changed`.
    SetValueQuietly(value);
}
// A dialog on top switches it off, too. Whoever is off isn't told that he is no longer selected.
void InputField::OnDisable() {
    if (Input::Selected() == &Owner()) Input::Select(nullptr);
    OnDeselect();
    if (text) text->Transform().SetAnchoredPosition({restingX, text->Transform().AnchoredPosition().y});
    Control::OnDisable();
}
