/*
 * Keeps the state of a press and derives the looks from it. Pointer events and setters change a
 * flag and then call `RefreshLook`, which chooses sprite, colour and scale anew. Colour and scale
 * are laid over what the object has of its own, and that is read again when somebody else has
 * written it.
 */
#include "engine/controls/Control.h"

#include "engine/frame/Time.h"
#include "engine/graphics/CanvasGroup.h"
#include "engine/graphics/Image.h"
#include "engine/objects/SceneObject.h"

// Seconds to shrink under the finger and to come back.
static constexpr float shrinkTime = 0.06f;
static constexpr float returnTime = 0.16f;

static std::vector<Control*>& All() {
    static std::vector<Control*> shown;
    return shown;
}
std::span<Control* const> Control::Shown() { return All(); }

void Control::SetInteractable(bool on) {
    if (on == interactable) return;
    interactable = on;
    RefreshLook();
}
void Control::SetKeepsLooks(bool on) {
    keepsLooks = on;
    RefreshLook();
}
bool Control::AnswersTaps() const { return interactable && ActiveAndEnabled() && CanvasGroup::AllowsUseOf(Owner()); }

Graphic* Control::TargetGraphic() const { return targetGraphic ? targetGraphic.Get() : Owner().Get<Graphic>(); }
void Control::SetTargetGraphic(Graphic* to) {
    // The old graphic gets its own colour and sprite back while it is still the target.
    ShowColor(Color());
    ShowSprite(nullptr);
    targetGraphic = to;
    RefreshLook();
}
void Control::OnPointerDown(PointerEvent const&) {
    pressed = under = true;
    RefreshLook();
}
void Control::OnPointerUp(PointerEvent const&) {
    pressed = false;
    RefreshLook();
}
void Control::OnPointerOver(bool over) {
    under = over;
    RefreshLook();
}

void Control::OnEnable() {
    All().push_back(this);
    RefreshLook();
}
void Control::OnDisable() {
    std::erase(All(), this);
    pressed = false;
    scaling.Stop();
    scaleAim = 1;
    // Written at once, as the routine that would bring the size back has just been stopped.
    WriteScale(1);
}

void Control::RefreshLook() {
    if (!ActiveAndEnabled()) return;
    Color const plain;
    if (!AnswersTaps() && !keepsLooks) {
        ShowSprite(disabledSprite);
        ShowColor(disabledSprite ? plain : disabledColor);
    } else {
        ShowSprite(LooksPressed() ? pressedSprite : nullptr);
        ShowColor(LooksPressed() ? pressedColor : plain);
    }
    ShowScale(LooksPressed() ? pressedScale : 1);
}

void Control::ShowColor(Color const& shade) {
    Graphic* const graphic = TargetGraphic();
    bool const plain = shade == Color();
    // Without a shade on it, a plain look leaves the graphic untouched.
    if (!graphic || (plain && !shaded)) return;
    // A tint other than the one last shown was set by somebody else and becomes the new own
    // colour. Shades start from there and don't pile up: 0.5 under a shade of 0.6 shows 0.3, and
    // goes back to 0.5.
    if (!shaded || graphic->Tint() != shownColor) ownColor = graphic->Tint();
    shaded = !plain;
    shownColor = ownColor * shade;
    graphic->SetTint(shownColor);
}

void Control::ShowSprite(std::shared_ptr<Sprite const> sprite) {
    if (auto* const image = dynamic_cast<Image*>(TargetGraphic())) image->SetOverrideSprite(std::move(sprite));
}

void Control::ShowScale(float factor) {
    // `RefreshLook` comes here often; a scale already aimed at must not start its routine again.
    if (std::exchange(scaleAim, factor) == factor) return;
    scaling.Stop();
    if (ActiveAndEnabled()) scaling = StartRoutine(ScaleTo(factor));
}

// It answers also while the game's own time stands still. Coming back, it swings a little beyond its size.
Routine Control::ScaleTo(float factor) {
    float const from = scaleFactor;
    float const duration = factor < 1 ? shrinkTime : returnTime;
    for (float time = 0; time < duration;) {
        co_await NextFrame();
        time = std::min(time + Time::RealDelta(), duration);
        float const left = 1 - time / duration;
        // Halfway back from 0.95, `left` is 0.5 and the swing 0.5, so the blend is -0.25 and the
        // scale 1.0125. At the end both are 0, which gives exactly `factor`.
        float const swing = factor < 1 ? 0 : 4 * left * left * (1 - left);
        if (!WriteScale(Lerp(factor, from, left * left - swing))) co_return;
    }
}

// False when somebody else scales the object, too.
bool Control::WriteScale(float factor) {
    RectTransform& place = Transform();
    // At factor 1 the object has its own scale, so this is the moment to read it.
    if (scaleFactor == 1) ownScale = shownScale = place.Scale();
    if (place.Scale() != shownScale) {
        scaleFactor = 1;
        return false;
    }
    scaleFactor = factor;
    shownScale = ownScale * factor;
    place.SetScale(shownScale);
    return true;
}
