// A player beside the ladder: his picture, the box he has won so far, and how he takes an answer.
#pragma once
#include "events/giftboxes/screens/ladder/ProgressViewGiftBoxHolder.h"

class Animator;
class UserAvatarDisplay;

namespace View {

class ProgressViewAvatarContainer : public Component {
public:
    void Initialize(std::function<void(UserAvatarDisplay&)> const& setUpAvatar);
    bool Initialized() const { return initialized; }
    ProgressViewGiftBoxHolder& GiftBoxHolder() const { return *giftBoxHolder; }

    // So far on the way from one rung to the other; he keeps to them when the ladder gets another height.
    void StandBetween(Ref<SceneObject> from, Ref<SceneObject> to, float way);
    void LateUpdate() override { KeepToRungs(); }

    // A skip shows the end of the reaction at once, and drops its callback.
    void PlayCorrectAnswerAnimation(Callback onComplete) { Play("Correct", std::move(onComplete)); }
    void SkipCorrectAnswerAnimation() { Play("SkipCorrect", {}); }
    void PlayShortIncorrectAnswerAnimation(Callback onComplete) { Play("IncorrectShort", std::move(onComplete)); }
    void SkipShortIncorrectAnswerAnimation() { Play("SkipIncorrectShort", {}); }
    // For the opponent who is out: he stays crossed out and dark.
    void PlayLongIncorrectAnswerAnimationWithPermanentXMark(Callback onComplete);
    void SkipLongIncorrectAnswerAnimationWithPermanentXMark();

private:
    friend struct Describe<ProgressViewAvatarContainer>;

    static bool UsePolishedLongIncorrectAnswerUX();
    void KeepToRungs();
    void Play(std::string_view trigger, Callback onComplete);
    void CallOnComplete() { SafeInvoke(std::exchange(curOnComplete, {})); }

    Ref<UserAvatarDisplay> avatar;
    Ref<Animator> animator;
    Ref<ProgressViewGiftBoxHolder> giftBoxHolder;
    Ref<SceneObject> fromRung;
    Ref<SceneObject> toRung;
    float climbed = 0;
    Callback curOnComplete;
    bool initialized = false;
};

}
