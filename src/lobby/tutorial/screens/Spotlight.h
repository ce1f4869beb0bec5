// Lifts tagged objects of the scene above the tutorial's shade, so that they are lit and can be tapped, and puts them
// back as they were.
#pragma once
#include "core/Callback.h"
#include "engine/frame/Event.h"
#include "engine/objects/SceneObject.h"

class Button;
class Canvas;

class Spotlight {
public:
    // Every active object with one of the tags. Whatever was lifted before is put back first.
    void HighlightObjects(std::vector<std::string> const& tags, int sortingOrder);
    void Restore();
    std::size_t Count() const { return canvases.size(); }
    // What the lifted objects cover of another object's space, from the lowest edge to the highest; empty without any.
    Rect AreaIn(RectTransform const& place) const;

    // Hears taps on the buttons in what is lifted, beside their own actions.
    void ListenToButtons(Referable const& owner, Callback const& onTap);
    void ReleaseButtons();
    // The first of them that answers taps just now; none when they are gone, hidden or switched off.
    Button* ButtonToTap() const;

private:
    struct CanvasInfo {
        Ref<::Canvas> Canvas;
        bool Destroy = false; // it was added for this
        int Order = 0;
        bool OverrideSorting = false;
    };
    struct ProgressButton {
        Ref<::Button> Button;
        ListenerToken Listener;
    };

    void Lift(SceneObject& object, int sortingOrder);

    std::vector<CanvasInfo> canvases;
    std::vector<ProgressButton> progressButtons;
};
