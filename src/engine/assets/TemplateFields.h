// How a field of a component or record is filled from what a template says. Sources of components need no more than
// `assets/Registered.h`; a type of its own joins with a `TemplateValue<Type>`.
#pragma once
#include "engine/values/Gradient.h"
#include <charconv>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/frame/Event.h"
#include "engine/objects/SceneObject.h"
#include "engine/values/Color.h"
#include "engine/values/Describe.h"

class Template;
class TemplateSource;
struct Edges;
struct Sprite;

// Has no body, so a field of a type without a reader fails to compile. The second parameter lets
// the versions below choose whole groups of types by a condition.
template <class T, class = void> struct TemplateValue;

// One field of a type, without the type.
struct FieldAccess {
    // A view, so the described name must live as long as the list of fields.
    std::string_view name;
    bool required = false; // a reference that a template must give
    // For a component, `owner` must have been a Component* before it became void*; for a record, a
    // pointer to the record itself. ReadField casts back in just that way.
    void (*read)(void* owner, TemplateSource const& from) = nullptr;
    // For keyframes: the floats a number, point or colour is made of.
    float* (*floats)(void* owner) = nullptr;
    // How many floats stand at the address that `floats` returns; 0 where there is no such
    // function.
    int floatCount = 0;
};

// One operation of a component, without the component's type. Where takesNumber is false, the
// number passed to `call` is ignored.
struct OperationAccess {
    std::string_view name;
    bool takesNumber = false;
    void (*call)(Component& component, int number) = nullptr;
};

// What one value of a template says, and where it stands: an attribute's text, or an element with a record inside.
class TemplateSource {
public:
    virtual ~TemplateSource() = default;

    // For a list, this is the whole text; the readers split it with Words and go on with a source
    // for each word.
    virtual std::string_view Text() const = 0;
    // Reads the attributes and elements of this one into the fields of a record.
    virtual void ReadRecord(void* record, std::span<FieldAccess const> fields) const = 0;
    // "#name", an object of this template, or "#frame.close", one inside the template used as `frame`.
    virtual SceneObject& Object(std::string_view reference) const = 0;
    // The same place with another text: one word of a list.
    virtual std::unique_ptr<TemplateSource> Word(std::string_view text) const = 0;
    // Tells a record or a single list item written as an element from a value written as plain
    // text.
    virtual bool IsElement() const = 0;

    // Names file, line and field.
    [[noreturn]] virtual void Fail(std::string_view what) const = 0;
};

namespace TemplateText {
// The value names a picture, template or table that isn't there.
void FailForAsset(TemplateSource const& from, std::string_view what);
float Number(TemplateSource const& from, std::string_view text);
long Integer(TemplateSource const& from, std::string_view text);
std::vector<std::string_view> Words(std::string_view text);
// So many numbers, or a failure.
void Numbers(TemplateSource const& from, std::span<float> into);
std::string Translated(TemplateSource const& from);
Color ColorOf(TemplateSource const& from);
Gradient GradientOf(TemplateSource const& from);
std::shared_ptr<Sprite const> SpriteOf(TemplateSource const& from);
std::shared_ptr<Template const> TemplateOf(TemplateSource const& from);
std::function<void()> Call(TemplateSource const& from);
}

// A text that must name something there is: Member<&Text::font, Existing<Font::Exists>>.
template <bool (*exists)(std::string_view)> struct ExistingName {};
// A ready value of that type, since a description takes its traits as values.
template <bool (*exists)(std::string_view)> inline constexpr ExistingName<exists> Existing{};

// Traits that check nothing come here; the more special overload below is picked for ExistingName.
template <class Trait> void CheckTrait(Trait, TemplateSource const&) {}
template <bool (*exists)(std::string_view)> void CheckTrait(ExistingName<exists>, TemplateSource const& from) {
    if (!exists(from.Text())) from.Fail("does not exist");
}

// Knows its field by type and index alone and captures nothing, so its address fits into
// FieldAccess::read.
template <class T, std::size_t index> void ReadField(void* owner, TemplateSource const& from) {
    constexpr auto const& field = ItemAt<index>(Describe<T>::fields);
    using Member = typename std::remove_cvref_t<decltype(field)>::MemberType;
    // Runs before the value is read, so a name that doesn't exist leaves the field as it was.
    field.traits.ForEach([&](auto trait) { CheckTrait(trait, from); });
    // The way through Component lets the compiler adjust the address where Component isn't the
    // first base of T. A direct cast from void* to T* would then miss the field.
    if constexpr (std::is_base_of_v<Component, T>)
        TemplateValue<Member>::Read(static_cast<T&>(*static_cast<Component*>(owner)).*field.member, from);
    else
        TemplateValue<Member>::Read(static_cast<T*>(owner)->*field.member, from);
}

// Treats the member as a row of floats, which holds only for types made of nothing else. FieldsOf
// therefore uses it just for those that isFloats names.
template <class T, std::size_t index> float* FloatsOfField(void* owner) {
    constexpr auto const& field = ItemAt<index>(Describe<T>::fields);
    if constexpr (std::is_base_of_v<Component, T>)
        return reinterpret_cast<float*>(&(static_cast<T&>(*static_cast<Component*>(owner)).*field.member));
    else
        return reinterpret_cast<float*>(&(static_cast<T*>(owner)->*field.member));
}

template <class> inline constexpr bool isReference = false;
// Matches Ref<T> itself; a list or an optional of references doesn't count as one.
template <class T> inline constexpr bool isReference<Ref<T>> = true;
// A type added here must consist of floats without gaps, because its size gives the count.
template <class T> inline constexpr bool isFloats =
    std::is_same_v<T, float> || std::is_same_v<T, Vector2> || std::is_same_v<T, Color>;

// Builds the list once for each type, in the order of the description. The vector lives until the
// program ends, so pointers to its entries may be kept.
template <class T> std::vector<FieldAccess> const& FieldsOf() {
    static std::vector<FieldAccess> const all = [] {
        std::vector<FieldAccess> fields;
        // Inherited fields come first, which lets a search from the end find a class's own field
        // before an inherited one of the same name. Their readers get the same `owner`, so a
        // record's base must lie at its very start.
        if constexpr (requires { typename Describe<T>::Base; }) fields = FieldsOf<typename Describe<T>::Base>();
        constexpr std::size_t own = Describe<T>::fields.size;
        // Each field has a type of its own, so a plain loop can't walk over them. The indices are
        // unfolded into one call of `add` each, from first to last.
        [&]<std::size_t... index>(std::index_sequence<index...>) {
            [[maybe_unused]] auto const add = [&]<std::size_t i>(std::integral_constant<std::size_t, i>) {
                constexpr auto field = ItemAt<i>(Describe<T>::fields);
                using Type = std::remove_cvref_t<decltype(field)>;
                using Member = typename Type::MemberType;
                // Only references are required, unless the description marks them with
                // OptionalField. Other fields may be left out.
                FieldAccess access{field.name, isReference<Member> && !Type::template Has<OptionalField>,
                                   &ReadField<T, i>};
                if constexpr (isFloats<Member>) {
                    access.floats = &FloatsOfField<T, i>;
                    // A Vector2 of 8 bytes gives 8 / 4 = 2 floats, a float gives 1.
                    access.floatCount = sizeof(Member) / sizeof(float);
                }
                fields.push_back(access);
            };
            (add(std::integral_constant<std::size_t, index>{}), ...);
        }
        (std::make_index_sequence<own>{});
        return fields;
    }();
    return all;
}

// The component must really be a T, as the cast isn't checked at run time. Whether the number is
// passed on is settled when this is compiled, by what the operation accepts.
template <class T, std::size_t index> void CallOperation(Component& component, [[maybe_unused]] int number) {
    constexpr auto operation = ItemAt<index>(Describe<T>::operations);
    T& target = static_cast<T&>(component);
    if constexpr (requires { (target.*operation.operation)(number); })
        (target.*operation.operation)(number);
    else
        (target.*operation.operation)();
}

// Works like FieldsOf: inherited operations first, then the class's own, built once and kept.
template <class T> std::vector<OperationAccess> const& OperationsOf() {
    static std::vector<OperationAccess> const all = [] {
        std::vector<OperationAccess> operations;
        if constexpr (requires { typename Describe<T>::Base; }) operations = OperationsOf<typename Describe<T>::Base>();
        // A description may leave out its operations; then only the inherited ones are listed.
        if constexpr (requires { Describe<T>::operations; }) {
            constexpr std::size_t own = Describe<T>::operations.size;
            [&]<std::size_t... index>(std::index_sequence<index...>) {
                [[maybe_unused]] auto const add = [&]<std::size_t i>(std::integral_constant<std::size_t, i>) {
                    constexpr auto operation = ItemAt<i>(Describe<T>::operations);
                    // Asks only whether a call with an int would compile; nothing is called, and
                    // the 1 has no meaning.
                    constexpr bool numbered = requires(T & target) { (target.*operation.operation)(1); };
                    operations.push_back({operation.name, numbered, &CallOperation<T, i>});
                };
                (add(std::integral_constant<std::size_t, index>{}), ...);
            }
            (std::make_index_sequence<own>{});
        }
        return operations;
    }();
    return all;
}

// Plain values.

template <> struct TemplateValue<std::string> {
    // Every text field passes through the translator, so "@ok" in a template becomes the text with
    // that key.
    static void Read(std::string& place, TemplateSource const& from) { place = TemplateText::Translated(from); }
};
template <> struct TemplateValue<bool> {
    static void Read(bool& place, TemplateSource const& from) {
        // Takes these two spellings only, so "True" and "1" fail. Fail doesn't return, which
        // leaves the field untouched.
        if (from.Text() != "true" && from.Text() != "false") from.Fail("expects true or false");
        place = from.Text() == "true";
    }
};
template <class T> struct TemplateValue<T, std::enable_if_t<std::is_integral_v<T> && !std::is_same_v<T, bool>>> {
    static void Read(T& place, TemplateSource const& from) {
        long const number = TemplateText::Integer(from, from.Text());
        // Checked before the cast, which would otherwise wrap silently: 300 for an 8-bit unsigned
        // field fails instead of becoming 44.
        if (!std::in_range<T>(number)) from.Fail("is out of range");
        place = static_cast<T>(number);
    }
};
template <class T> struct TemplateValue<T, std::enable_if_t<std::is_floating_point_v<T>>> {
    // The number arrives as a float, so a double field gets no more than a float's precision.
    static void Read(T& place, TemplateSource const& from) { place = TemplateText::Number(from, from.Text()); }
};
template <class T> struct TemplateValue<T, std::enable_if_t<std::is_enum_v<T>>> {
    static void Read(T& place, TemplateSource const& from) {
        auto const value = FromName<T>(from.Text());
        if (!value) {
            std::string names;
            // Collects all allowed names, so that the message shows what could have been written.
            for (auto const& entry : Names<T>::entries) names += " " + std::string(entry.second);
            from.Fail("is none of" + names);
        }
        place = *value;
    }
};
template <> struct TemplateValue<Vector2> {
    static void Read(Vector2& place, TemplateSource const& from) {
        // The length of the array tells Numbers how many to expect. The field is set only when
        // both could be read.
        float numbers[2];
        TemplateText::Numbers(from, numbers);
        place = {numbers[0], numbers[1]};
    }
};
// Edges is only declared in this header, so the reader is a template: the full type is needed
// first where a field of it is read.
template <class T> struct TemplateValue<T, std::enable_if_t<std::is_same_v<T, Edges>>> {
    static void Read(T& place, TemplateSource const& from) {
        float numbers[4];
        TemplateText::Numbers(from, numbers);
        place = {numbers[0], numbers[1], numbers[2], numbers[3]};
    }
};
template <> struct TemplateValue<Color> {
    static void Read(Color& place, TemplateSource const& from) { place = TemplateText::ColorOf(from); }
};
template <> struct TemplateValue<Gradient> {
    static void Read(Gradient& place, TemplateSource const& from) { place = TemplateText::GradientOf(from); }
};
template <> struct TemplateValue<std::shared_ptr<Sprite const>> {
    static void Read(std::shared_ptr<Sprite const>& place, TemplateSource const& from) {
        place = TemplateText::SpriteOf(from);
    }
};
template <> struct TemplateValue<std::shared_ptr<Template const>> {
    static void Read(std::shared_ptr<Template const>& place, TemplateSource const& from) {
        place = TemplateText::TemplateOf(from);
    }
};

// References, and calls of other components' operations: "#panel.Close" or "#tabs.Select(2)".

template <> struct TemplateValue<Ref<SceneObject>> {
    // The whole text is one reference, such as "#name"; this version is chosen over the general
    // one for Ref<T>, as a SceneObject isn't a component to search for.
    static void Read(Ref<SceneObject>& place, TemplateSource const& from) { place = from.Object(from.Text()); }
};
template <class T> struct TemplateValue<Ref<T>> {
    static void Read(Ref<T>& place, TemplateSource const& from) {
        // The reference names an object, and the component is then looked for on it. The field's
        // type decides which one, so "#panel" can serve fields of different types.
        T* const found = from.Object(from.Text()).template Get<T>();
        if (!found) from.Fail("names an object without a " + ComponentType::Of<T>().name);
        place = found;
    }
};
template <> struct TemplateValue<Event<>> {
    static void Read(Event<>& place, TemplateSource const& from) {
        // Each word is one call, so "#panel.Close #tabs.Select(2)" adds two, in that order. Calls
        // that the event already has are kept.
        for (std::string_view const word : TemplateText::Words(from.Text()))
            place.AddForGood(TemplateText::Call(*from.Word(word)));
    }
};

// Lists and records.

template <class T> struct TemplateValue<std::optional<T>> {
    static void Read(std::optional<T>& place, TemplateSource const& from) {
        // A fresh value is put in before reading, so nothing of an old one shines through. A field
        // that the template doesn't mention isn't read and stays as it was.
        TemplateValue<T>::Read(place.emplace(), from);
    }
};
template <class T> struct TemplateValue<T, std::enable_if_t<Described<T>>> {
    static void Read(T& place, TemplateSource const& from) {
        // Plain text can't say which field it belongs to, so it is refused.
        if (!from.IsElement()) from.Fail("is a record: write it as an element");
        // The fields are read with their own TemplateValue, so records may hold lists and further
        // records.
        from.ReadRecord(&place, FieldsOf<T>());
    }
};
template <class T> struct TemplateValue<std::vector<T>> {
    static void Read(std::vector<T>& place, TemplateSource const& from) {
        // An element is a single item and is added to the end, so a list grows by one with each
        // element of its name.
        if (from.IsElement()) {
            TemplateValue<T>::Read(place.emplace_back(), from);
            return;
        }
        // A text is the whole list and replaces what was there: "1 2 3" leaves three items,
        // whatever the default held. Each word gets its own source, so a mistake in it is reported
        // with the place of the list.
        place.clear();
        for (std::string_view const word : TemplateText::Words(from.Text()))
            TemplateValue<T>::Read(place.emplace_back(), *from.Word(word));
    }
};
