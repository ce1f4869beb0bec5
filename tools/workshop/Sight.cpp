/*
 * Takes a picture of the running scene as text and tappable places, and searches it by words. Take
 * walks the canvas layers in drawing order with one Looker, which gathers dialogs, texts and
 * listening objects. Only when that walk is over does it look for a free pixel on the listeners
 * and put labels on them, since a later layer can still cover earlier texts. Find, Shows and
 * Description then work on the collected data.
 */
#include "tools/workshop/Sight.h"

#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/graphics/CanvasGroup.h"
#include "engine/graphics/RectMask.h"
#include "engine/input/HitTest.h"
#include "engine/input/Input.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Screen.h"
#include "engine/objects/Scene.h"
#include "engine/text/Text.h"

namespace {

constexpr std::string_view labelSeparator = " | ";

Rect WholeScreen() { return {0, 0, Screen::Size().x, Screen::Size().y}; }
bool Holds(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

// The middle if that is free, else a place nearer to an edge.
std::optional<Vector2> WhereToTap(SceneObject const& object) {
    Rect const area = PixelsOf(object);
    // Twelve points are tried, row by row, and the first to pass all tests wins.
    for (float const y : {0.5f, 0.15f, 0.85f, 0.02f})
        for (float const x : {0.5f, 0.1f, 0.9f}) {
            // For an area that spans 100 to 300 across, the three factors give x = 200, 120 and
            // 280.
            Vector2 const pixel = area.Min() + area.Size() * Vector2{x, y};
            if (!WholeScreen().Contains(pixel) || !RectMask::Shows(object, Screen::ToWorld(pixel))) continue;
            // The quick question first: most buttons below a dialog are covered everywhere.
            SceneObject const* const front = HitTest::ObjectAt(pixel);
            // Something below the object in the tree, such as a caption on its button, may lie in
            // front; anything else covers this point.
            if (!front || (front != &object && !front->IsBelow(object))) continue;
            if (ReceiverOfTap(pixel) == &object) return pixel;
        }
    return std::nullopt;
}

// Walks the objects in the order in which they are drawn.
struct Looker {
    Sight& sight;
    std::vector<SceneObject*> listeners{};

    void Look(SceneObject& object, float alpha) {
        // Alpha is passed by value, so the group's factor reaches its whole subtree but not its
        // siblings.
        if (auto const* group = object.Get<CanvasGroup>(); group && group->Enabled()) alpha *= group->Alpha();
        for (auto const& component : object.Components())
            if (component->Enabled() && !component->Destroyed()) LookAt(*component, alpha);
        // Layers are left out here because Take starts a walk from them itself; they would
        // otherwise be seen twice and out of drawing order.
        for (auto const& child : object.Children())
            if (child->ActiveSelf() && !child->Destroyed() && !Canvas::IsLayer(*child)) Look(*child, alpha);
    }

    void LookAt(Component& component, float alpha) {
        SceneObject& object = component.Owner();
        sight.Components.push_back(component.TypeName());
        if (component.TypeName().ends_with("Modal")) sight.Dialogs.emplace_back(component.TypeName());
        if (dynamic_cast<IClickListener*>(&component) || dynamic_cast<InputField*>(&component)) {
            auto const* control = dynamic_cast<Control*>(&component);
            auto const* button = dynamic_cast<Button*>(&component);
            bool const resting = button && button->Resting();
            sight.Settling |= resting;
            // An object's components are visited in one go, before its children, so a look at the
            // last entry is enough to keep an object with two listeners from being listed twice.
            if ((!control || control->AnswersTaps()) && !resting && (listeners.empty() || listeners.back() != &object))
                listeners.push_back(&object);
        }
        auto* const graphic = dynamic_cast<Graphic*>(&component);
        // A tint of 0.2 in a group of 0.4 comes to 0.08 and counts as invisible.
        if (!graphic || alpha * graphic->Tint().a < 0.1f) return;
        Rect const area = PixelsOf(object);
        if (auto* const text = dynamic_cast<Text*>(graphic)) {
            if (!text->Content().empty() && IsInSight(object, area)) sight.Texts.push_back(text);
        } else if (graphic->Tappable() && alpha * graphic->Tint().a > 0.45f && area.Contains({2, 2}) &&
                   area.Contains(Screen::Size() - Vector2{2, 2})) {
            // The margin of two pixels lets a cover count that falls just short of the screen's
            // edge. Texts drawn after it are collected anew. Listeners stay in their list, since
            // WhereToTap finds out for itself whether they are covered.
            sight.Texts.clear(); // they lie behind a page, or the shade of a dialog
        }
    }

    static bool IsInSight(SceneObject const& object, Rect const& area) {
        return area.width + area.height > 1 && WholeScreen().Contains(area.Center()) &&
               RectMask::Shows(object, Screen::ToWorld(area.Center()));
    }

    // A text belongs to the nearest listener at or above its owner, so the caption of a button on
    // a tappable card is not part of the card's label. Texts that were cleared as covered are
    // missing here too.
    std::string LabelOf(SceneObject const& object) const {
        std::string label;
        for (auto const& text : sight.Texts) {
            SceneObject const* holder = &text->Owner();
            while (holder && !holder->Get<IClickListener>()) holder = holder->Parent();
            if (holder == &object) label += std::string(label.empty() ? "" : labelSeparator) + text->Content();
        }
        return label;
    }
};

std::string OnOneLine(std::string text) {
    std::ranges::replace(text, '\n', ' ');
    return text;
}
}

SceneObject* ReceiverOfTap(Vector2 pixel) {
    for (SceneObject* object = HitTest::ObjectForFinger(pixel); object; object = object->Parent())
        if (object->Get<IClickListener>() || object->Get<InputField>()) return object;
    return nullptr;
}

// All the corners are measured, so a rotated object gets the upright rectangle that encloses it.
// Starting from the first corner keeps the origin out of the result.
Rect PixelsOf(SceneObject const& object) {
    auto const corners = object.Transform().WorldCorners();
    Vector2 low = Screen::FromWorld(corners[0]), high = low;
    for (Vector2 const corner : corners) {
        Vector2 const pixel = Screen::FromWorld(corner);
        low = {std::min(low.x, pixel.x), std::min(low.y, pixel.y)};
        high = {std::max(high.x, pixel.x), std::max(high.y, pixel.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Sight Sight::Take() {
    Sight sight;
    sight.Scene = Scenes::Running().Name();
    Looker looker{sight};
    for (Canvas* const layer : std::vector(Canvas::Layers())) looker.Look(layer->Owner(), 1);
    // While input is off, the scene, dialogs and texts are still reported, but nothing can be
    // tapped.
    if (!Input::Enabled()) return sight;
    for (SceneObject* const object : looker.listeners)
        if (auto const pixel = WhereToTap(*object))
            sight.Targets.push_back({object, object->Path(), looker.LabelOf(*object), *pixel});
    return sight;
}

// The ways are tried in turn over all targets, so a whole text on a target far behind wins over a
// partial match in front. Within one way the search runs backwards, for the frontmost. The result
// points into Targets and is valid only as long as that list is unchanged.
Sight::Target const* Sight::Find(std::string_view what) const {
    std::string const separator(labelSeparator), wanted(what);
    std::function<bool(Target const&)> const ways[]{
        [&](Target const& target) {
            // With separators around both, "Play | 100" is found by "Play" or "100", but not by
            // "10".
            return Holds(separator + target.Label + separator, separator + wanted + separator);
        },
        [&](Target const& target) { return target.Path == wanted || target.Path.ends_with("/" + wanted); },
        [&](Target const& target) { return target.Object->Tag() == wanted; },
        [&](Target const& target) { return Holds(target.Label, wanted); },
    };
    for (auto const& fits : ways)
        if (auto const found = std::find_if(Targets.rbegin(), Targets.rend(), fits); found != Targets.rend())
            return &*found;
    return nullptr;
}

bool Sight::Shows(std::string_view what) const {
    return Scene == what || std::ranges::any_of(Dialogs, [&](auto const& dialog) { return dialog.ends_with(what); }) ||
           Find(what) || std::ranges::any_of(Texts, [&](auto const& text) { return Holds(text->Content(), what); });
}

std::string Sight::Description() const {
    std::string text = "scene: " + Scene + "\n";
    for (auto const& dialog : Dialogs) text += "dialog: " + dialog + "\n";
    text += "texts:";
    for (auto const& shown : Texts) text += " \"" + OnOneLine(shown->Content()) + "\"";
    text += "\n";
    for (auto const& target : Targets)
        text += "tap: " + target.Path + (target.Label.empty() ? "" : "  \"" + OnOneLine(target.Label) + "\"") + "\n";
    return text;
}
