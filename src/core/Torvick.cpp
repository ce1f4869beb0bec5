/*
 * Small helpers shared across the game: routines that run a callback later, and functions for
 * chance, text, layout and textures. The timing functions of `Torvick` only describe a routine; it
 * runs once a component starts it, as `BehaviourExtensions::WaitUntil` does.
 */
#include "core/Torvick.h"

#include "core/collections/ListExtensions.h"
#include "core/numbers/Numbers.h"
#include "engine/frame/Time.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/objects/SceneObject.h"
#include "engine/services/Device.h"
#include "engine/services/Preferences.h"
#include "engine/values/Json.h"

RoutineHandle BehaviourExtensions::WaitUntil(Component& component, std::function<bool()> condition, Callback action,
                                             float timeoutSeconds) {
    return component.StartRoutine(Torvick::WaitUntil(std::move(condition), std::move(action), timeoutSeconds));
}

// Destroys the object that owns the component, and not the component alone.
void BehaviourExtensions::ModeSafeDestroy(Component& component) { Destroy(component.Owner()); }

RectTransform& BehaviourExtensions::GetLayoutRect(Component& component) { return component.Transform(); }

// `action` must be set, since it is called directly. `WaitUntil` skips an empty one.
Routine Torvick::Wait(float seconds, Callback action) {
    co_await Seconds(seconds);
    action();
}

// The action runs after a timeout too, so it must check for itself if the difference matters. An
// empty condition counts as met, and one that already holds costs no frame.
Routine Torvick::WaitUntil(std::function<bool()> condition, Callback action, float timeoutSeconds) {
    while (condition && !condition()) {
        timeoutSeconds -= Time::Delta();
        if (timeoutSeconds <= 0) break;
        co_await NextFrame();
    }
    SafeInvoke(action);
}

Routine Torvick::OnFrameEnd(Callback action, int numFrames) {
    // With 0 frames the action runs without a wait.
    for (int frame = 0; frame < numFrames; ++frame) co_await EndOfFrame();
    action();
}

Routine Torvick::OnFixedUpdate(Callback action) {
    co_await NextFrame();
    action();
}

Routine Torvick::InvokeRepeating(Ref<Component> component, Callback action, float interval) {
    action();
    co_await Seconds(interval);
    // Each round is a new routine on the component, and the chain ends once the component is gone.
    if (component) component->StartRoutine(InvokeRepeating(component, action, interval));
}

int Torvick::WinningRolls(int rollCount, float odds) {
    int won = 0;
    for (int roll = 0; roll < rollCount; ++roll) won += Rand().NextDouble() < odds;
    return won;
}

bool Torvick::IsOnline() { return Device::IsOnline(); }

void Torvick::DeleteAllLocalData() { Preferences::DeleteAll(); }

void Torvick::DestroyAfterFrame(SceneObject& object) { Destroy(object, 1.0f / 60); }

std::string Torvick::PathCombine(std::initializer_list<std::string_view> parts) {
    return ListExtensions::Join(parts, "/");
}

bool Torvick::StartsWithVowel(std::string_view text) {
    return !text.empty() && std::string_view("aeiouAEIOU").find(text[0]) != std::string_view::npos;
}

Vector2 Torvick::ConvertCenterOfRectToLocalPoint(RectTransform const& otherRect, RectTransform const& myRect) {
    return otherRect.To(myRect, otherRect.Rectangle().Center());
}

// Rounds up, so that the last entry may overlap the edge but no gap stays: (1000 - 640) / 100 =
// 3.6 gives 4. `entryHeight` must not be 0.
int Torvick::CalculateNumberOfBackfillEntries(RectTransform const& parent, RectTransform const& expandable,
                                              float entryHeight) {
    return ToInteger<int>(std::ceil((parent.Size().y - expandable.Size().y) / entryHeight));
}

std::shared_ptr<Sprite const> Torvick::SpriteFromTexture2D(std::shared_ptr<Texture const> texture) {
    return Sprite::Whole(std::move(texture));
}

// The limits themselves don't pass. Encoding to PNG comes last, so that null or tiny textures are
// turned down without that work.
bool Torvick::TextureIsValid(Texture const* texture) {
    return texture && texture->Width() > TEXTURE_MIN_SIZE && texture->Height() > TEXTURE_MIN_SIZE &&
           texture->ToPng().size() > TEXTURE_MIN_BYTES;
}

std::string Torvick::PrettyJson(Json const& value) { return value.Write(JsonStyle::Indented); }
