/*
 * Places an avatar between two rungs of the ladder and plays its reactions to answers.
 * StandBetween stores the rungs and the fraction of the way, and the height is worked out again
 * from them on each LateUpdate. Reactions are animator triggers sharing one stored callback, which
 * CallOnComplete, listed as an operation, takes out and runs once.
 */
#include "match/screens/ladder/ProgressViewAvatarContainer.h"

#include "core/scene/LayoutExtensions.h"
#include "data/settings/ABTests.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "ui/ScreenKit.h"

template <> struct Describe<View::ProgressViewAvatarContainer> {
    using Self = View::ProgressViewAvatarContainer;
    static constexpr std::string_view name = "ProgressViewAvatarContainer";
    static constexpr FieldList fields{Member<&Self::avatar>, Member<&Self::animator>, Member<&Self::giftBoxHolder>};
    static constexpr FieldList operations{Operation{"CallOnComplete", &Self::CallOnComplete}};
};
template struct Registered<View::ProgressViewAvatarContainer>;

namespace View {

void ProgressViewAvatarContainer::Initialize(std::function<void(UserAvatarDisplay&)> const& setUpAvatar) {
    setUpAvatar(*avatar);
    giftBoxHolder->ClearGiftBoxAssignmentAndDestroyPrefab();
    animator->Rebind();
    initialized = true;
}

void ProgressViewAvatarContainer::StandBetween(Ref<SceneObject> from, Ref<SceneObject> to, float way) {
    fromRung = std::move(from);
    toRung = std::move(to);
    climbed = way;
    KeepToRungs();
}

void ProgressViewAvatarContainer::KeepToRungs() {
    // Until StandBetween has supplied both rungs, the avatar stays where it is.
    if (!fromRung || !toRung) return;
    auto const heightOf = [this](SceneObject const& rung) {
        return rung.Transform().To(Owner().Parent()->Transform(), {}).y;
    };
    // Both heights are in the space of the avatar's parent, as a local position needs. Rungs at
    // 100 and 160 with climbed at 0.25 give 115.
    float const height = std::lerp(heightOf(*fromRung), heightOf(*toRung), climbed);
    TransformExtensions::SetLocalPositionY(Transform(), height);
}

bool ProgressViewAvatarContainer::UsePolishedLongIncorrectAnswerUX() {
    return ABTests::IsActive(ABTests::UX_POLISHED_BEAT_OPPONENT);
}

void ProgressViewAvatarContainer::Play(std::string_view trigger, Callback onComplete) {
    // There is one slot: a new trigger replaces a callback still waiting, which then never runs.
    curOnComplete = std::move(onComplete);
    animator->SetTrigger(trigger);
}

void ProgressViewAvatarContainer::PlayLongIncorrectAnswerAnimationWithPermanentXMark(Callback onComplete) {
    bool const polished = UsePolishedLongIncorrectAnswerUX();
    // The caller's callback goes on to Darken instead of running when the clip reports its end.
    Play(polished ? "IncorrectFlashyLong" : "IncorrectBasicLong", [=, this] { avatar->Darken(polished, onComplete); });
}

void ProgressViewAvatarContainer::SkipLongIncorrectAnswerAnimationWithPermanentXMark() {
    // The empty callback comes first, so a late report from the clip cannot start the darkening
    // again.
    Play(UsePolishedLongIncorrectAnswerUX() ? "SkipIncorrectFlashyLong" : "SkipIncorrectBasicLong", {});
    avatar->CancelDarkenTweens();
    avatar->Darken(false);
}

}
