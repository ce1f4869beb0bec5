/*
 * Shows both players, the stage and the box at stake, then counts down to the match. Initialize
 * fills everything in and hides the reward section and the footer; BeginMatchmakingFlow brings out
 * the first and RevealOpponent the second. RevealOpponent also starts the countdown, whose length
 * Initialize has worked out, and its end is announced with the MatchmakingComplete event.
 */
#include "match/screens/matchmaking/MatchMakingView.h"

#include "app/Quizora.h"
#include "core/flow/keys/MatchKeys.h"
#include "core/numbers/Numbers.h"
#include "data/settings/SettingsStore.h"
#include "events/battlepass/BattlePassPoints.h"
#include "events/giftboxes/GiftBoxGrind.h"
#include "events/giftboxes/records/GiftBox.h"
#include "events/giftboxes/screens/Box.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "lobby/goals/challenges/screens/MiniChallengeEntry.h"
#include "lobby/stages/records/Stage.h"
#include "match/screens/MatchBackdrop.h"
#include "match/versus/GameOpponentData.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenAnimator.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<MatchMakingView> {
    using Self = MatchMakingView;
    static constexpr std::string_view name = "MatchMakingView";
    static constexpr FieldList fields{
        Member<&Self::miniChallengeEntry>,
        Member<&Self::tweenAnimator>,
        Member<&Self::stageImages>,
        Field{"stageName", &Self::stageNameText},
        Member<&Self::userAvatar>,
        Member<&Self::opponentAvatar>,
        Field{"opponentDescription", &Self::opponentDescriptionText},
        Member<&Self::rewardSection>,
        Field{"boxName", &Self::boxNameText},
        Member<&Self::box>,
        Field{"medals", &Self::giftBoxGrindProgressIconInstantiator},
        Field{"crowns", &Self::battlePassProgressIconInstantiator},
        Member<&Self::readyStatusFooter>,
        Member<&Self::readyStatusText>,
    };
};
template struct Registered<MatchMakingView>;

void MatchMakingView::Initialize(Game::IMode const& mode) {
    matchCountdownLengthInSeconds = GetMatchCountdownLengthInSeconds(mode.GameMiniChallenge() != nullptr);
    InitializeAvatars();
    for (auto const& image : stageImages) image->Show(mode.Decorator());
    stageNameText->SetText(mode.Decorator().StageTitle());
    InitializeRewardBox(mode);
    auto const challenge = mode.GameMiniChallenge();
    // The entry is switched off when there is no challenge, and is then not filled in.
    miniChallengeEntry->Owner().SetActive(challenge != nullptr);
    if (challenge)
        miniChallengeEntry->InitializeForMatchmakingView(MiniChallengeViewData::Create(*challenge, mode.TierInfos()));
    readyStatusFooter->SetActive(false);
    rewardSection->SetActive(false);
}

int MatchMakingView::GetMatchCountdownLengthInSeconds(bool userHasMiniChallenge) {
    constexpr float imprecision = 0.001f; // 2.9999 counts as 3
    float seconds = SettingsStore::GetFloat(Model::Settings::PVP_OPPONENT_SEARCH_FINISH_SECONDS);
    if (userHasMiniChallenge)
        seconds += SettingsStore::GetFloat(Model::Settings::MINI_CHALLENGES_ADDITIONAL_MATCHMAKING_TIME_S);
    // The match begins when the count has reached zero, so there has to be one, and it has to end.
    constexpr int longest = 20;
    // Rounds down after adding the imprecision: 3 seconds plus 2.5 for a mini challenge give 5.
    // Negative settings end up as 0 and long ones as 20.
    return std::clamp(ToInteger<int>(std::floor(seconds + imprecision)), 0, longest);
}

void MatchMakingView::InitializeAvatars() {
    userAvatar->InitializeForLocalUser();
    userAvatar->ToggleLeagueTier(true);
    // A placeholder with a spinning frame stands in until RevealOpponent fills in the opponent and
    // stops the spin.
    opponentAvatar->InitializeEmpty();
    opponentAvatar->ToggleFrameSpin(true);
    opponentAvatar->EnableMissingAvatarIcon();
    opponentDescriptionText->SetText(TranslationStore::GetText("pvp.opponent_search_desc"));
}

void MatchMakingView::InitializeRewardBox(Game::IMode const& mode) {
    std::string const reference = mode.RewardGiftboxReferenceToDisplayOnMatchmaking();
    std::string const title = mode.Decorator().GiftBoxTitle();
    auto const row = GiftBoxStore::Get(reference);
    // The title, if there is one, gets a line of its own above the box name. A reference that the
    // store does not know leaves the name out.
    boxNameText->SetText((title.empty() ? "" : title + "\n") + (row ? row->Name() : ""));
    box->Initialize(reference, mode.Stage()->Reference);

    // The crowns of a season take the place of the medals.
    giftBoxGrindProgressIconInstantiator->DestroyAllObjects();
    // Both kinds of icon are cleared before either is made, so a second Initialize does not add to
    // the old ones or leave crowns beside medals.
    battlePassProgressIconInstantiator->DestroyAllObjects();
    // Any crowns at all end the method here, so the medals are worked out only when there are
    // none.
    if (int const crowns = BattlePassPoints::FromStageGiftBox(reference, mode.GiftboxRewardTiers()); crowns > 0)
        return void(battlePassProgressIconInstantiator->InstantiateMany(crowns));
    giftBoxGrindProgressIconInstantiator->InstantiateMany(Model::GiftBoxGrind::ProgressEarnedIfBoxEarned(
        *Quizora::User, reference, *mode.Stage(), mode.GiftboxRewardTiers(), mode.SoftCurrencyBet().get()));
}

void MatchMakingView::BeginMatchmakingFlow() {
    rewardSection->SetActive(true);
    tweenAnimator->PlayEnterAnimation();
}

// Meant to be called once for a match: each call starts a countdown of its own, and each countdown
// triggers the event at its end.
void MatchMakingView::RevealOpponent(Game::GameOpponentData const& opponent) {
    opponent.SetUpAvatarDisplay(*opponentAvatar, false, false, true);
    opponentAvatar->ToggleFrameSpin(false);
    opponentDescriptionText->SetText(opponent.Name);
    TweenHelper::PopForAttention(opponentAvatar->Owner(), 1.2f, 0.6f);
    readyStatusFooter->SetActive(true);
    StartRoutine(CountDown());
}

void MatchMakingView::ShowSecondsLeft(int left, Text& text, SceneObject& footer) {
    text.SetText(TranslationStore::Format("pvp.match_ready_desc", {left}));
    TweenHelper::PopForAttention(footer, 1.08f, 0.25f);
    // Zero is the start signal and has its own sound; the numbers before it share the other.
    SoundManager::PlaySound(left > 0 ? "countdown" : "countdown-go");
}

Routine MatchMakingView::CountDown() {
    // Zero is shown for a second too, so a length of 3 shows 3, 2, 1 and 0 and takes four seconds
    // until the event. Even a length of 0 gives one second of footer before the match begins.
    for (int left = matchCountdownLengthInSeconds; left >= 0; --left) {
        ShowSecondsLeft(left, *readyStatusText, *readyStatusFooter);
        co_await Seconds(1);
    }
    EventManager::Trigger(EventKeys::MatchmakingComplete);
}
