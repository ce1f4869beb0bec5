/*
 * Turns the text of template values into numbers, colours, assets and calls, and fails at the
 * place where the value stands if the text doesn't fit. Malformed text throws in any case. A
 * missing picture or template goes through FailForAsset, which may be set to report it and carry
 * on; the caller then gets null.
 */
#include "engine/assets/Registered.h"
#include "engine/assets/Sprites.h"
#include "engine/assets/Tables.h"
#include "engine/assets/Template.h"
#include "engine/frame/RunState.h"
#include "engine/services/CrashReporter.h"
#include "engine/values/Gradient.h"

namespace {
struct MissingAssets {
    // Unless this is set, a missing asset throws like any other error.
    bool forgiven = false;
    std::function<void(std::exception const&)> tell;
    // Messages already told, so that a template built again and again doesn't repeat them.
    std::set<std::string> reported;
};
}

void Template::ForgiveMissingAssets(std::function<void(std::exception const&)> tell) {
    if (!tell) tell = [](std::exception const& error) { CrashReporter::Report("Template", error); };
    // Replaces the whole state, so the list of reported messages starts empty again.
    RunState<MissingAssets>() = {true, std::move(tell)};
}

void TemplateText::FailForAsset(TemplateSource const& from, std::string_view what) {
    auto& missing = RunState<MissingAssets>();
    try {
        // Thrown and caught here to get the message with file, line and path, which the source
        // alone can put together.
        from.Fail(what);
    } catch (TemplateError const& error) {
        if (!missing.forgiven) throw;
        if (missing.reported.emplace(error.what()).second) missing.tell(error);
    }
}

// The words are views into the given text and live no longer than it does.
std::vector<std::string_view> TemplateText::Words(std::string_view text) {
    std::vector<std::string_view> words;
    for (std::size_t start = 0; (start = text.find_first_not_of(" \t\n", start)) != text.npos;) {
        // The last word has no blank after it, so npos is cut down to the size of the text.
        std::size_t const end = std::min(text.find_first_of(" \t\n", start), text.size());
        words.push_back(text.substr(start, end - start));
        start = end;
    }
    return words;
}

template <class Value>
static Value Whole(TemplateSource const& from, std::string_view text, std::string_view expected) {
    Value value{};
    auto const [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // The number has to take up the whole text: "12px" stops at the p and fails, and so does an
    // empty text.
    if (error != std::errc{} || end != text.data() + text.size()) from.Fail(expected);
    return value;
}
float TemplateText::Number(TemplateSource const& from, std::string_view text) {
    return Whole<float>(from, text, "expects a number");
}
long TemplateText::Integer(TemplateSource const& from, std::string_view text) {
    return Whole<long>(from, text, "expects a whole number");
}

void TemplateText::Numbers(TemplateSource const& from, std::span<float> into) {
    auto const words = Words(from.Text());
    // Too many numbers are as wrong as too few: "0 4 1" fails for a span of two.
    if (words.size() != into.size()) from.Fail("expects " + std::to_string(into.size()) + " numbers");
    std::transform(words.begin(), words.end(), into.begin(), [&](std::string_view word) { return Number(from, word); });
}

// "#RRGGBB", or a key of the palette, which may be thinned: "night/50" is half transparent.
Color TemplateText::ColorOf(TemplateSource const& from) {
    std::string_view const text = from.Text();
    if (text.starts_with('#')) {
        if (auto const color = Color::Parse(text)) return *color;
        from.Fail("is no colour");
    }
    std::size_t const slash = text.find('/');
    // Without a slash, substr takes the whole text as the key.
    auto const color = Tables::FindColor(text.substr(0, slash));
    if (!color) from.Fail("is no colour of the palette");
    // A percentage of the palette colour's own alpha: "night/50" halves whatever "night" has.
    return slash == text.npos ? *color : color->WithAlpha(color->a * Number(from, text.substr(slash + 1)) / 100);
}

Gradient TemplateText::GradientOf(TemplateSource const& from) {
    Gradient const* const gradient = Tables::FindGradient(from.Text());
    if (!gradient) from.Fail("names no gradient");
    return *gradient;
}

std::shared_ptr<Sprite const> TemplateText::SpriteOf(TemplateSource const& from) {
    auto sprite = Sprites::Find(from.Text());
    // If missing assets are forgiven this returns, and the null pointer goes on to the caller.
    if (!sprite) FailForAsset(from, "names no picture");
    return sprite;
}

std::shared_ptr<Template const> TemplateText::TemplateOf(TemplateSource const& from) {
    auto found = Template::Get(from.Text());
    if (!found) FailForAsset(from, "names no template");
    return found;
}

std::function<void()> TemplateText::Call(TemplateSource const& from) {
    std::string_view text = from.Text();
    int number = 0;
    bool const numbered = text.ends_with(')');
    if (std::size_t const open = text.find('('); numbered && open != text.npos) {
        // For "#list.Select(3)" the size is 15 and the bracket stands at 12, so one character from
        // 13 on is read: "3". The text left is "#list.Select".
        number = static_cast<int>(Integer(from, text.substr(open + 1, text.size() - open - 2)));
        text = text.substr(0, open);
    }
    // The last dot counts, because the object's path may have dots of its own: "#more.ok.Press"
    // calls Press on "#more.ok".
    std::size_t const dot = text.rfind('.');
    if (dot == text.npos) from.Fail("calls nothing: write #object.Operation");
    Ref<Component> target;
    OperationAccess const* operation = nullptr;
    for (auto const& component : from.Object(text.substr(0, dot)).Components()) {
        ComponentEntry const* const entry = ComponentRegistry::Of(*component);
        // The first component with such an operation is taken, and the target is set in the same
        // round.
        if (entry && !operation) operation = entry->Operation(text.substr(dot + 1));
        if (operation && !target) target = *component;
    }
    if (!operation) from.Fail("names no operation of that object");
    // Brackets must be there exactly when the operation takes a number.
    if (operation->takesNumber != numbered)
        from.Fail(numbered ? "calls an operation that takes no number" : "calls an operation that takes a number");
    // Keeps neither the source nor its text, so it may be called long after reading. It does
    // nothing if the reference is empty by then.
    return [target, call = operation->call, number] {
        if (target) call(*target, number);
    };
}
