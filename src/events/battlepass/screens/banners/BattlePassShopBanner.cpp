/*
 * Gives the shop banner its click action and a clock that runs to the end of the pass's event. The
 * clock gets one function for the time left and one that tells whether the end is past, and then
 * starts ticking.
 */
#include "events/battlepass/screens/banners/BattlePassShopBanner.h"

#include "core/time/TimeTools.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/PlayerBattlePass.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<View::BattlePassShopBanner> {
    static constexpr std::string_view name = "BattlePassShopBanner";
    static constexpr FieldList fields{Member<&View::BattlePassShopBanner::button>,
                                      Member<&View::BattlePassShopBanner::timer>};
};
template struct Registered<View::BattlePassShopBanner>;

void View::BattlePassShopBanner::Initialize(Callback onClickAction, Model::PlayerBattlePass const& playerBattlePass) {
    button->SetAction(std::move(onClickAction));
    // The end is copied into both lambdas, so the clock does not need the pass after this method
    // returns.
    DateTime const end = playerBattlePass.DynamicEvent()->EndTime();
    timer->Initialize([end] { return TimeTools::TimeUntil(end); }, [end] { return TimeTools::IsInPast(end); });
    timer->StartTicking();
}
