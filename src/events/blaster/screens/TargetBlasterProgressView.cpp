/*
 * Draws the visible part of the ladder and moves the player's avatar on it. Initialize creates the
 * rows once for a match, and each update refills the same rows with the window it is given. The
 * update then takes one of three ways: the target is hit, the answer was wrong, or the avatar
 * stands or climbs. Each way passes onComplete to just one animation, so that the caller goes on
 * once.
 */
#include "events/blaster/screens/TargetBlasterProgressView.h"

#include "events/blaster/screens/TargetBlasterProgressViewTier.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "match/IMode.h"
#include "match/screens/MatchBackdrop.h"
#include "match/screens/ladder/ProgressViewAvatarContainer.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenAnimator.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<TargetBlasterProgressView> {
    using Self = TargetBlasterProgressView;
    static constexpr std::string_view name = "TargetBlasterProgressView";
    static constexpr FieldList fields{
        Member<&Self::backdrop>,
        Member<&Self::content>,
        Member<&Self::headline>,
        Member<&Self::outlook>,
        Member<&Self::targetNumber>,
        Member<&Self::tweenAnimator>,
        Member<&Self::dart>,
        Member<&Self::tierInstantiator>,
        Member<&Self::playerAvatarContainer>,
        Member<&Self::tapToContinueMessage>,
        Member<&Self::fullScreenButton>,
    };
};
template struct Registered<TargetBlasterProgressView>;

void TargetBlasterProgressView::Initialize(Game::IMode const& mode) {
    int const rungs = static_cast<int>(mode.TierInfos().size());
    backdrop->Show(mode.Decorator());
    targetNumber->SetText(std::to_string(rungs));
    dart->SetActive(false);
    tierInstantiator->DestroyAllObjects();
    // The pointers go together with the objects destroyed above; otherwise a second Initialize
    // would keep the old rows in front of the new ones.
    tiers.clear();
    for (int index = 0; index < std::min(rungs, TierDisplayCapacity); ++index)
        tiers.emplace_back(tierInstantiator->InstantiateOneOfMany<TargetBlasterProgressViewTier>(nullptr, 0));
    playerAvatarContainer->Initialize([](UserAvatarDisplay& avatar) { avatar.InitializeForLocalUser(false); });
}

// Question and ladder share their backdrop; only what stands on it changes.
void TargetBlasterProgressView::Show() {
    // Asked before SetActive, so a view that is already up does not fade in again.
    if (!IsDisplayed()) TweenHelper::Alpha(*content, 1, 0, 0.18f);
    Owner().SetActive(true);
}

void TargetBlasterProgressView::UpdateViewAndPlayAnimation(std::vector<TierInfo> const& shown, int currentIndex,
                                                           int rungs, AnimationType animation, Callback onComplete) {
    using enum TierStateType;
    bool const correct = animation == AnimationType::Correct;
    int current = 0;
    for (std::size_t place = 0; place < std::min(shown.size(), tiers.size()); ++place) {
        // After a right answer to index 4, currentIndex is 5: rung 3 is Claimed, 4 JustClaimed, 5
        // Active and 6 Normal. After a wrong one currentIndex stays 4, and rung 4 is Failed.
        int const delta = shown[place].Index - currentIndex;
        if (delta == 0) current = static_cast<int>(place);
        auto const state = delta > 0                ? Normal
                           : delta == 0             ? (animation == AnimationType::WrongAnswer ? Failed : Active)
                           : correct && delta == -1 ? JustClaimed
                                                    : Claimed;
        // The last argument counts the rungs above the current one: 12 rungs at index 5 leave 6.
        tiers[place]->UpdateTier(shown[place], state, rungs - currentIndex - 1);
    }
    ShowHeadline(currentIndex, rungs, animation);
    // On a hit no row has delta 0, so current is still 0 and says nothing about the avatar's
    // place. This return has to stand before its uses below.
    if (currentIndex >= rungs) return HitTarget(std::move(onComplete));
    if (animation == AnimationType::WrongAnswer) {
        SetAvatarPosition(current, current, {});
        return playerAvatarContainer->PlayShortIncorrectAnswerAnimation(std::move(onComplete));
    }
    SoundManager::PlaySound(animation == AnimationType::GameStartDoNotMove ? "GameStart" : "MoneyTree");
    // A right answer climbs from the row below; at the start both places are the same, and nothing
    // moves.
    SetAvatarPosition(current, correct ? current - 1 : current, std::move(onComplete));
}

void TargetBlasterProgressView::ShowHeadline(int currentIndex, int rungs, AnimationType animation) {
    using enum AnimationType;
    // The order of the tests matters: a miss wins over the rest, and a hit is told before the
    // start or a plain right answer.
    headline->SetText(TranslationStore::GetText(animation == WrongAnswer          ? "target_blaster.ladder.missed"
                                                : currentIndex >= rungs           ? "target_blaster.ladder.hit"
                                                : animation == GameStartDoNotMove ? "target_blaster.ladder.start"
                                                                                  : "ladder.right"));
    bool const goesOn = animation != WrongAnswer && currentIndex < rungs;
    // The question about to be asked counts here, so 12 rungs at index 5 give 7, one more than the
    // rows are told.
    outlook->SetText(goesOn ? TranslationStore::Format("target_blaster.ladder.left", {rungs - currentIndex}) : "");
}

void TargetBlasterProgressView::HitTarget(Callback onComplete) {
    // The last row holds the top rung here, since the window ends with the ladder by then.
    int const top = static_cast<int>(tiers.size()) - 1;
    SetAvatarPosition(top, top, {});
    playerAvatarContainer->PlayCorrectAnswerAnimation({});
    dart->SetActive(true);
    SoundManager::PlaySound("bullseye");
    tweenAnimator->PlayAnimationByName("hit", std::move(onComplete));
}

void TargetBlasterProgressView::SetAvatarPosition(int target, int previous, Callback onComplete) {
    constexpr float climbSeconds = 0.75f;
    // The rows are looked up by place in the window, not by ladder index. A previous place below 0
    // is taken as the lowest row.
    Ref const from(tiers.at(std::max(previous, 0))->Owner()), to(tiers.at(target)->Owner());
    auto const climb = [=, this](float way) { playerAvatarContainer->StandBetween(from, to, way); };
    // Puts the avatar on its starting row at once, also when no climb follows.
    climb(0);
    // Without a climb no tween would report the end, so the callback is invoked directly.
    if (target == 0 || from == to) return void(SafeInvoke(onComplete));
    Tweens::Value(playerAvatarContainer->Owner(), 0, 1, climbSeconds, climb)
        ->SetEase(Ease::InQuart)
        .SetOnComplete(std::move(onComplete));
}

void TargetBlasterProgressView::ShowTapToContinue(Callback onTap) {
    tapToContinueMessage->SetActive(true);
    // The action is set before the button is activated, so a tap meets the new callback.
    fullScreenButton->SetAction(std::move(onTap));
    fullScreenButton->SetActive(true);
}

void TargetBlasterProgressView::HideTapToContinue() {
    tapToContinueMessage->SetActive(false);
    fullScreenButton->SetActive(false);
}
