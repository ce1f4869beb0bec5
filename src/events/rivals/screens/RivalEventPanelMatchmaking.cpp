/*
 * Looks for an opponent for the chosen bounty, shows the one found, counts down and announces the
 * result. Initialize puts the panel into its searching state and asks a factory for an opponent;
 * the answer starts a routine that ends by triggering RivalMatchmakingCompleted. The opponent, the
 * colour picked at the start and the bounty travel together through that routine to the trigger.
 */
#include "events/rivals/screens/RivalEventPanelMatchmaking.h"

#include "app/Quizora.h"
#include "core/time/QzoSystemTime.h"
#include "events/leagues/LeaguesHelper.h"
#include "events/rivals/RivalEventHelper.h"
#include "events/rivals/RivalOpponentDataFactory.h"
#include "events/rivals/RivalPayloads.h"
#include "events/rivals/screens/RivalAmounts.h"
#include "events/rivals/screens/RivalEventCorners.h"
#include "match/screens/matchmaking/MatchMakingView.h"
#include "player/User.h"
#include "ui/ScreenKit.h"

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
    // A player with no recent tier is matched as tier index 0.
    RivalOpponentDataFactory const factory(event, Quizora::User->Level, tier ? tier->Index : 0);
    // Each call takes the next number, and its answer counts only while that number is the latest:
    // after a second Initialize, searches is 2 and the answer to search 1 is dropped. The bounty
    // is copied into the callback, since the reference may be gone by then.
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
    // Zero is shown as well, so a length of 3 gives 3, 2, 1, 0 and takes four seconds.
    for (int left = MatchMakingView::GetMatchCountdownLengthInSeconds(false); left >= 0; --left) {
        MatchMakingView::ShowSecondsLeft(left, *readyText, *ready);
        co_await Seconds(1);
    }
    // The game may have been minimised meanwhile: the duel's time would run out unseen.
    co_await Until(QzoSystemTime::HasServerTime);
    EventManager::Trigger(EventKeys::RivalMatchmakingCompleted, result);
}
