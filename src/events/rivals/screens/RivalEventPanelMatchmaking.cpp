#include "events/rivals/screens/RivalEventPanelMatchmaking.h"

#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "events/leagues/LeaguesHelper.h"
#include "events/rivals/RivalEventHelper.h"
#include "events/rivals/RivalOpponentDataFactory.h"
#include "events/rivals/RivalPayloads.h"
#include "events/rivals/screens/RivalAmounts.h"
#include "events/rivals/screens/RivalEventCorners.h"
#include "player/User.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<RivalEventPanelMatchmaking> {
    using Self = RivalEventPanelMatchmaking;
    static constexpr std::string_view name = "RivalEventPanelMatchmaking";
    static constexpr FieldList fields{Member<&Self::corners>, Member<&Self::rewardDisplay>, Member<&Self::ready>,
                                      Member<&Self::readyText>};
};
template struct Registered<RivalEventPanelMatchmaking>;

void RivalEventPanelMatchmaking::Initialize(std::shared_ptr<LiveDynamicEvent> const& event,
                                            RivalEventHelper::GeneratedBounty const& bounty) {
    auto const color = RivalEventHelper::GeneratePlayerTeamColor();
    corners->ShowSearch(color);
    RivalAmounts::Show(*rewardDisplay, bounty.Reward);
    ready->SetActive(false);
    auto const tier = LeaguesHelper::MostRecentTier();
    RivalOpponentDataFactory const factory(event, Quizora::User->Level, tier ? tier->Index : 0);
    factory.GetRivalEventOpponent(bounty.TargetGames,
                                  WhileAlive(*this, [=, this, search = ++searches](RivalOpponentData const& opponent) {
                                      if (search == searches && Owner().ActiveInHierarchy())
                                          StartRoutine(RevealAndCountDown({opponent, color, bounty}));
                                  }));
}

Routine RivalEventPanelMatchmaking::RevealAndCountDown(RivalMatchmakingResult result) {
    co_await Seconds(0.3);
    corners->RevealOpponent(result.OpponentData);
    ready->SetActive(true);
    constexpr int longest = 20;
    float const seconds = SettingsStore::GetFloat(Model::Settings::PVP_OPPONENT_SEARCH_FINISH_SECONDS);
    for (int left = std::clamp(ToInteger<int>(seconds), 0, longest); left >= 0; --left) {
        readyText->SetText(TranslationStore::Format("pvp.match_ready_desc", {left}));
        TweenHelper::PopForAttention(*ready, 1.08f, 0.25f);
        SoundManager::PlaySound(left > 0 ? "countdown" : "countdown-go");
        co_await Seconds(1);
    }
    EventManager::Trigger(EventKeys::RivalMatchmakingCompleted, result);
}
