// How long the clips of an animation take at normal speed, in seconds.
#pragma once
#include "core/Callback.h"
#include "engine/motion/Animator.h"

namespace AnimationControllerExtensions {

// 0 for a clip that the animator lacks.
float TimeForClip(Animator const& animator, std::string_view clipName);
float TimeForClips(Animator const& animator, std::vector<std::string> const& clipNames);
inline float TotalTime(Animator const& animator) { return animator.TotalLength(); }

// Runs the callback when the clip would end if it started now; starting it is the caller's part. At once for a clip
// that the animator lacks.
void ScheduleOnComplete(Animator& animator, std::string_view clipName, Callback onComplete);
}
namespace AnimatorExtensions = AnimationControllerExtensions;
