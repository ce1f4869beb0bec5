/*
 * Lifts objects by giving their canvases a sorting order of their own, and remembers each canvas's
 * former state. ListenToButtons searches below the lifted canvases, so it has to follow
 * HighlightObjects. Restore undoes both.
 */
#include "lobby/tutorial/screens/Spotlight.h"

#include "engine/controls/Button.h"
#include "engine/layout/Canvas.h"
#include "engine/objects/Scene.h"

void Spotlight::HighlightObjects(std::vector<std::string> const& tags, int sortingOrder) {
    Restore();
    for (std::string const& tag : tags)
        for (SceneObject* const object : Scenes::WithTag(tag)) Lift(*object, sortingOrder);
}

void Spotlight::Lift(SceneObject& object, int sortingOrder) {
    // Asked before GetOrAdd, since afterwards there is a canvas either way and Restore couldn't
    // tell whether to destroy it.
    bool const added = !object.Get<Canvas>();
    Canvas& canvas = object.GetOrAdd<Canvas>();
    canvases.push_back({canvas, added, canvas.SortingOrder(), canvas.OverrideSorting()});
    canvas.SetOverrideSorting(true);
    canvas.SetSortingOrder(sortingOrder);
}

void Spotlight::Restore() {
    ReleaseButtons();
    // The list is emptied first, so a second Restore finds nothing to undo.
    for (CanvasInfo const& info : std::exchange(canvases, {})) {
        // The object may have been destroyed while it was lit.
        if (!info.Canvas) continue;
        info.Canvas->SetSortingOrder(info.Order);
        info.Canvas->SetOverrideSorting(info.OverrideSorting);
        if (info.Destroy) Destroy(*info.Canvas);
    }
}

Rect Spotlight::AreaIn(RectTransform const& place) const {
    std::optional<std::pair<Vector2, Vector2>> corners;
    for (CanvasInfo const& info : canvases) {
        if (!info.Canvas) continue;
        RectTransform const& lit = info.Canvas->Owner().Transform();
        Vector2 const low = lit.To(place, lit.Rectangle().Min()), high = lit.To(place, lit.Rectangle().Max());
        if (!corners) corners.emplace(low, high);
        // Grows the box to hold both corners: (0, 0) to (10, 10) joined with (5, -5) to (8, 20)
        // gives (0, -5) to (10, 20).
        corners->first = {std::min(corners->first.x, low.x), std::min(corners->first.y, low.y)};
        corners->second = {std::max(corners->second.x, high.x), std::max(corners->second.y, high.y)};
    }
    return corners ? Rect::FromCorners(corners->first, corners->second) : Rect{};
}

void Spotlight::ListenToButtons(Referable const& owner, Callback const& onTap) {
    for (CanvasInfo const& info : canvases)
        for (Button* const button : info.Canvas->Owner().GetAllBelow<Button>())
            progressButtons.push_back({button, button->AddListener(owner, onTap)});
}

void Spotlight::ReleaseButtons() {
    for (ProgressButton const& progress : std::exchange(progressButtons, {}))
        if (progress.Button) progress.Button->RemoveListener(progress.Listener);
}

Button* Spotlight::ButtonToTap() const {
    for (ProgressButton const& progress : progressButtons)
        if (progress.Button && progress.Button->ActiveAndEnabled() && progress.Button->AnswersTaps())
            return progress.Button.Get();
    return nullptr;
}
