/*
 * Fills one player's place on the results screen and plays its bounce. ResultsAvatar is set up by
 * one of its two initialisers and passes a bounce on to ResultsAvatarAnimator. That one keeps the
 * completion callback until the clip calls CallOnComplete, which empties the field before running
 * the callback, so the callback may itself start another bounce.
 */
#include "match/results/screens/ResultsAvatar.h"

#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "match/versus/GameOpponentData.h"
#include "services/authentication/AuthUserData.h"
#include "ui/ScreenKit.h"

template <> struct Describe<ResultsAvatarAnimator> {
    static constexpr std::string_view name = "ResultsAvatarAnimator";
    static constexpr FieldList fields{
        Member<&ResultsAvatarAnimator::animator>,
    };
    static constexpr FieldList operations{
        Operation{"CallOnComplete", &ResultsAvatarAnimator::CallOnComplete},
        Operation{"ResetAnimatorState", &ResultsAvatarAnimator::ResetAnimatorState},
    };
};
template struct Registered<ResultsAvatarAnimator>;

template <> struct Describe<ResultsAvatar> {
    static constexpr std::string_view name = "ResultsAvatar";
    static constexpr FieldList fields{
        Member<&ResultsAvatar::crown>,   Member<&ResultsAvatar::userName>, Member<&ResultsAvatar::avatar>,
        Member<&ResultsAvatar::godRays>, Member<&ResultsAvatar::animator>,
    };
};
template struct Registered<ResultsAvatar>;

void ResultsAvatarAnimator::PlayAvatarBounce(float factor, Callback onComplete) {
    // A bounce started before the last one has ended replaces its callback, which is then not
    // called. ResultsView relies on this when a skip restarts the bounce without a callback.
    curOnComplete = std::move(onComplete);
    // Speed is the inverse of duration: a factor of 0.5 gives speed 2 and half the time. The
    // factor must not be zero.
    animator->SetSpeed(1 / factor);
    animator->SetTrigger("AvatarBounce");
}

void ResultsAvatarAnimator::ResetAnimatorState() { animator->Rebind(); }

void ResultsAvatar::InitializeForLocalUser(bool withGodRays, bool withCrown, bool withName) {
    avatar->InitializeForLocalUser();
    ToggleComponents(withGodRays, withCrown);
    userName->Owner().SetActive(withName);
    userName->SetText(AuthUserData::UserName());
}

void ResultsAvatar::InitializeForOpponent(Game::GameOpponentData const* opponent, bool crownAndGodRays,
                                          bool showLevel) {
    // Set both ways, so a later call with an opponent brings a hidden avatar back.
    Owner().SetActive(opponent != nullptr);
    if (!opponent) return;
    opponent->SetUpAvatarDisplay(*avatar, showLevel, false, true);
    ToggleComponents(crownAndGodRays, crownAndGodRays);
    userName->SetText(opponent->Name);
}

void ResultsAvatar::ToggleComponents(bool withGodRays, bool withCrown) {
    godRays->SetActive(withGodRays);
    crown->SetActive(withCrown);
}

void ResultsAvatar::PlayAvatarBounceAnimation(float factor, Callback onComplete) {
    animator->PlayAvatarBounce(factor, std::move(onComplete));
}
