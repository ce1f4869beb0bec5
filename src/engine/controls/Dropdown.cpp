/*
 * Keeps a list of options and the index of the chosen one, and shows that one in the caption.
 * `Open` lays a curtain over the canvas and makes a row for each option; a tap on a row sets the
 * value and closes, a tap on the curtain only closes. `curtain` also serves as the sign that the
 * list is open.
 */
#include "engine/controls/Dropdown.h"

#include "engine/assets/Template.h"
#include "engine/controls/Button.h"
#include "engine/controls/ControlFields.h"
#include "engine/graphics/Image.h"
#include "engine/layout/Canvas.h"
#include "engine/text/Text.h"

template <> struct Describe<Dropdown> {
    using Base = Control;
    static constexpr std::string_view name = "Dropdown";
    static constexpr FieldList fields{
        Member<&Dropdown::caption>, Member<&Dropdown::list>,  Member<&Dropdown::rows>,
        Member<&Dropdown::row>,     Member<&Dropdown::texts>, Member<&Dropdown::value>,
    };
};
template struct Registered<Dropdown>;

// Above everything else on screen.
static constexpr int listOrder = 30000;

void Dropdown::SetOptions(std::vector<Option> to) {
    options = std::move(to);
    // The old index is fitted to the new options, without telling the listeners.
    SetValueQuietly(value);
}
void Dropdown::InsertOption(std::size_t at, Option option) {
    options.insert(options.begin() + static_cast<std::ptrdiff_t>(std::min(at, options.size())), std::move(option));
    // The index stays, but may now stand for another option.
    ShowCaption();
}

void Dropdown::SetValueQuietly(int to) {
    // The inner maximum keeps the upper bound at 0 when there are no options; with 3 options, 7
    // becomes 2.
    value = std::clamp(to, 0, std::max(static_cast<int>(options.size()) - 1, 0));
    ShowCaption();
}
void Dropdown::SetValue(int to) {
    int const before = value;
    SetValueQuietly(to);
    // Compared after the clamp, so asking for 7 while the last option is chosen raises nothing.
    if (value != before) changed.Raise(value);
}

void Dropdown::ShowCaption() {
    if (caption) caption->SetText(options.empty() ? "" : options[static_cast<std::size_t>(value)].text);
}

void Dropdown::AddRow(int index) {
    Option const& option = options[static_cast<std::size_t>(index)];
    SceneObject& made = row->Instantiate(rows.Get());
    if (auto* const text = made.GetBelow<Text>()) text->SetText(option.text);
    if (SceneObject* const icon = made.FindBelow("icon")) {
        icon->SetActive(option.icon != nullptr);
        if (auto* const image = icon->Get<Image>()) image->SetSprite(option.icon);
    }
    // The action holds a `Ref`, because the dropdown may be gone when the row is tapped.
    if (auto* const button = made.GetBelow<Button>())
        button->SetAction([self = Ref<Dropdown>(this), index] {
            if (!self) return;
            self->SetValue(index);
            self->Close();
        });
}

void Dropdown::AddCurtain() {
    Canvas* const canvas = Canvas::Of(Owner());
    if (!canvas) return;
    SceneObject& made = SceneObject::Create("Curtain", &canvas->Root().Owner());
    // Anchors at both corners and no extra size make it as large as the canvas root.
    made.Transform().SetAnchors({0, 0}, {1, 1});
    made.Transform().SetSizeDelta({0, 0});
    made.Add<Graphic>().SetAlpha(0);
    auto& layer = made.Add<Canvas>();
    layer.SetOverrideSorting(true);
    // One below the list, so that rows are tapped before the curtain.
    layer.SetSortingOrder(listOrder - 1);
    auto& button = made.Add<Button>();
    // The curtain must not shrink under the finger.
    button.SetPressedScale(1);
    button.SetAction([self = Ref<Dropdown>(this)] {
        if (self) self->Close();
    });
    curtain = made;
}

void Dropdown::Open() {
    if (curtain || !list || !rows || !row) return;
    AddCurtain();
    list->SetActive(true);
    auto& layer = list->GetOrAdd<Canvas>();
    layer.SetOverrideSorting(true);
    layer.SetSortingOrder(listOrder);
    for (int i = 0; i < static_cast<int>(options.size()); ++i) AddRow(i);
}

void Dropdown::Close() {
    if (curtain) Destroy(*curtain);
    if (list) list->SetActive(false);
    if (rows)
        for (std::size_t i = 0; i < rows->ChildCount(); ++i) Destroy(rows->Child(i));
}

bool Dropdown::CloseOpenList() {
    for (Control* const control : Shown())
        if (auto* const dropdown = dynamic_cast<Dropdown*>(control); dropdown && dropdown->curtain) {
            // `Close` switches objects off, which can change the list walked here; so the loop is
            // left right after it.
            dropdown->Close();
            return true;
        }
    return false;
}

void Dropdown::OnPointerClick(PointerEvent const&) {
    if (AnswersTaps()) curtain ? Close() : Open();
}

void Dropdown::OnEnable() {
    Control::OnEnable();
    // The template's texts count only while code has given no options.
    if (options.empty())
        for (std::string const& text : texts) options.push_back({text, nullptr});
    SetValueQuietly(value);
    if (list) list->SetActive(false);
}
void Dropdown::OnDisable() {
    // The curtain hangs on the canvas and not on this object, so it has to be taken away here.
    Close();
    Control::OnDisable();
}
