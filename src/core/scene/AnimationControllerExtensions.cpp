/*
 * Looks up clip lengths in the animator's controller, adds them up, and uses one as the delay
 * before a callback.
 */
#include "core/scene/AnimationControllerExtensions.h"

#include "engine/frame/Waiting.h"

float AnimationControllerExtensions::TimeForClip(Animator const& animator, std::string_view clipName) {
    auto const& controller = animator.Controller();
    auto const* const clip = controller ? controller->Find(clipName) : nullptr;
    return clip ? clip->length : 0;
}

float AnimationControllerExtensions::TimeForClips(Animator const& animator, std::vector<std::string> const& clipNames) {
    float time = 0;
    // A name given twice counts twice.
    for (std::string const& name : clipNames) time += TimeForClip(animator, name);
    return time;
}

void AnimationControllerExtensions::ScheduleOnComplete(Animator& animator, std::string_view clipName,
                                                       Callback onComplete) {
    // The length is read now, when the wait begins, and an empty callback schedules nothing.
    if (onComplete) Waiting::After(animator, TimeForClip(animator, clipName), std::move(onComplete));
}
