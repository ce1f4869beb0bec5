// Before a match: the stage, the two who will play, the box at stake, and the seconds until it begins.
#pragma once
#include "engine/frame/Routine.h"
#include "engine/objects/SceneObject.h"
#include "match/IMode.h"

class MiniChallengeEntry;
class Box;
class MatchBackdrop;
class Text;
class TweenAnimator;
class UserAvatarDisplay;
namespace Utilities {
class MultiPrefabInstantiator;
}

class MatchMakingView : public Component {
public:
    void Initialize(Game::IMode const& mode);
    void Show() { Owner().SetActive(true); }
    // Brings in what is at stake.
    void BeginMatchmakingFlow();
    // Starts the countdown.
    void RevealOpponent(Game::GameOpponentData const& opponent);
    // Ends it, too.
    void Hide() { Owner().SetActive(false); }

    static int GetMatchCountdownLengthInSeconds(bool userHasMiniChallenge);
    // One second of it; at zero the match begins.
    static void ShowSecondsLeft(int left, Text& text, SceneObject& footer);

private:
    friend struct Describe<MatchMakingView>;

    void InitializeAvatars();
    void InitializeRewardBox(Game::IMode const& mode);
    Routine CountDown();

    Ref<MiniChallengeEntry> miniChallengeEntry;
    Ref<TweenAnimator> tweenAnimator;
    std::vector<Ref<MatchBackdrop>> stageImages;
    Ref<Text> stageNameText;
    Ref<UserAvatarDisplay> userAvatar;
    Ref<UserAvatarDisplay> opponentAvatar;
    Ref<Text> opponentDescriptionText;
    Ref<SceneObject> rewardSection;
    Ref<Text> boxNameText;
    Ref<Box> box;
    Ref<Utilities::MultiPrefabInstantiator> giftBoxGrindProgressIconInstantiator;
    Ref<Utilities::MultiPrefabInstantiator> battlePassProgressIconInstantiator;
    Ref<SceneObject> readyStatusFooter;
    Ref<Text> readyStatusText;
    int matchCountdownLengthInSeconds = 0;
};
