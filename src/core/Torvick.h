// What nearly every screen reaches for: doing something later, and a few small questions. The shared random source
// `Torvick::Rand` stands in core/chance/Random.h.
#pragma once
#include "core/Callback.h"
#include "core/chance/Random.h"
#include "engine/frame/Routine.h"
#include "engine/frame/Waiting.h"
#include "engine/values/Describe.h"
#include "engine/values/Geometry.h"

#include <algorithm>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

class Json;
class RectTransform;
class SceneObject;
class Texture;
struct Sprite;

// On a component; whatever waits ends with it. Times are in seconds of scaled time.
namespace BehaviourExtensions {

// Zero or less runs the action inside the call, and there is nothing to deschedule.
inline WaitHandle Schedule(Component& component, float time, Callback action) {
    return Waiting::After(component, time, std::move(action));
}
inline void Deschedule(WaitHandle handle) { Waiting::Cancel(handle); }

// At the end of the frame `frames` frames from now, when layout is final.
inline void OnFrameEnd(Component& component, Callback action, int frames = 1) {
    Waiting::AtFrameEnd(component, frames, std::move(action));
}
// As soon as the condition holds, and at the latest when the time is up; it may be at once.
RoutineHandle WaitUntil(Component& component, std::function<bool()> condition, Callback action, float timeoutSeconds);

void ModeSafeDestroy(Component& component);
RectTransform& GetLayoutRect(Component& component);
}

namespace Torvick {

// Nothing in the game reads it. It is part of what the library offers, so its name and value stay.
inline constexpr float MAGIC_NUMBER = 1.765f;

// The same as routines, to be started on a component.
Routine Wait(float seconds, Callback action);
Routine WaitUntil(std::function<bool()> condition, Callback action, float timeoutSeconds);
Routine OnFrameEnd(Callback action, int numFrames);
Routine OnFixedUpdate(Callback action);
// Goes on until the component is gone, also when the first routine has been stopped after its period.
Routine InvokeRepeating(Ref<Component> component, Callback action, float interval);

// How many of so many draws succeed.
int WinningRolls(int rollCount, float odds);

bool IsOnline();
void DeleteAllLocalData();
void DestroyAfterFrame(SceneObject& object);

std::string PathCombine(std::initializer_list<std::string_view> parts);
// For "a" and "an".
bool StartsWithVowel(std::string_view text);

// The centre of one rectangle, seen from another.
Vector2 ConvertCenterOfRectToLocalPoint(RectTransform const& otherRect, RectTransform const& myRect);
// How many entries of that height fill what is free below the list.
int CalculateNumberOfBackfillEntries(RectTransform const& parent, RectTransform const& expandable, float entryHeight);

std::shared_ptr<Sprite const> SpriteFromTexture2D(std::shared_ptr<Texture const> texture);
// False for a picture so small or so plain that it only stands for a missing one: it must be wider and higher than that
// many pixels, and take more than that many bytes as a PNG.
inline constexpr int TEXTURE_MIN_SIZE = 32;
inline constexpr std::size_t TEXTURE_MIN_BYTES = 1024;
bool TextureIsValid(Texture const* texture);

// In lines, with indentation.
std::string PrettyJson(Json const& value);

// For the debug console.
inline bool DebugForceDeviceiPadWithVirtualHomeButton = false;

template <Named Enum> std::vector<Enum> GetValues() {
    std::vector<Enum> values;
    for (auto const& [value, name] : Names<Enum>::entries) values.push_back(value);
    std::sort(values.begin(), values.end());
    return values;
}
}

namespace TextureHelper {

using Torvick::SpriteFromTexture2D;
using Torvick::TextureIsValid;
}
namespace Com::Tarv::Utilities {
namespace TextureHelper = ::TextureHelper;
}
