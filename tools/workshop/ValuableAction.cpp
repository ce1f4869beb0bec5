/*
 * Holds a table of what a player buys, claims, draws or plays, written as text commands, and hands
 * it out as a read-only span. Within a row the commands build on each other: Preparation makes the
 * state, such as a balance, a date or an offer on show, Approach opens the place, and Act is the
 * step that counts. IfDone is chosen row by row, because similar actions differ: a "free spin" is
 * Refused the second time, a "paid spin" is Possible. The array is static and constant, so the
 * span stays valid while the program runs its course.
 */
#include "tools/workshop/ValuableAction.h"

using enum ValuableAction::Again;

// Fields go by position, so a row that names a Player must fill HowToGoOn too, as "gems" does with
// nullptr. Shorter rows get nullptr and "veteran". Neighbouring literals are joined with nothing
// in between, so one that breaks off within a list must end in "; ". Clock moves add up: "clock
// +4d; clock +12h" makes four and a half days. Preparations may repeat an action to come just
// before its threshold: "stamp card" buys gems four times, and Act pays for the fifth. Some
// commands name an event by its full id, which must match the event in the game.
static ValuableAction const actions[]{
    // For money.
    {"gems", Possible, "own hard_currency 10", "tap gems/store; wait 1; tap gems_2; tap buy", "tap pay", nullptr,
     "first-day"},
    {"late payment", Possible, "", "tap gems/store; wait 1; tap gems_2; tap buy", "tap pay; kill"},
    {"membership", Possible, "", "tap @lobby.shop; tap offer/noAds; tap content/buy", "tap pay"},
    {"offer", Possible, "show offers", "tap offer/place/button; tap buy", "tap pay"},
    {"piggy bank", Possible, "own piggy_bank_point 3200", "tap piggyBank/open; tap content/buy; tap column/buy",
     "tap pay"},
    {"season premium", Possible, "grant battle_pass_point 50",
     "tap @battle_pass.tab; tap @battle_pass.get_premium; tap buyMore", "tap pay"},
    {"fountain", Possible, "", "tap coins/store; wait 1; tap coin_drip; tap buy", "tap pay"},

    // For coins, gems and what else is a currency.
    {"coins", Possible, "own hard_currency 900", "tap coins/store; wait 1; tap coins_3", "tap buy"},
    {"room pass", Possible, "show room", "debug LockedStagePremiumPurchaseModalShow carnival", "tap content/buy"},
    {"coins with a bonus", Possible, "clock +4d; clock +12h; restart; lobby; own hard_currency 900",
     "tap coins/store; wait 1; tap coins_4", "tap buy; wait PurchaseBonusModal; tap claim"},
    {"box of the shop", Possible, "own hard_currency 900", "tap @lobby.boxes; tap @gift_box.shop_silver", "tap buy"},
    {"expert's upgrade", Possible, "own soft_currency 60000; grant expert_tobin_marsh 9",
     "tap @lobby.experts; tap @upgrade", "tap @upgrade"},
    {"daily deal", Refused, "", "tap @lobby.shop; drag 0.5 0.6 0.5 0.5; wait 1; tap @free", "tap buy"},
    {"paid deal", Refused, "own soft_currency 60000", "tap @lobby.shop; drag 0.5 0.6 0.5 0.5; wait 1; tap 3K",
     "tap buy"},
    {"market", Refused, "clock +22d; clock +5h; restart; lobby; grant shop_event_item 580",
     "tap @lobby.events; tap @event.market_day; tap 300", "tap buy"},
    {"style", Refused, "own hard_currency 900", "tap @lobby.style; tap 80", "tap buy"},
    {"duel's stake", Refused, "clock +15d; clock +5h; restart; lobby; own soft_currency 60000",
     "tap @lobby.events; tap @event.knockout_week; tap select", "tap confirm; wait 6"},
    {"expedition's tickets", Possible, "clock +31d; restart; lobby; grant grand_expedition_point 24",
     "tap @lobby.events; tap @event.grand_expedition; tap @experditions.send; tap @experditions.auto_select",
     "tap content/start; wait 2"},
    {"hurried expedition", Refused,
     "clock +31d; restart; lobby; own hard_currency 900; grant grand_expedition_point 24; tap @lobby.events; "
     "tap @event.grand_expedition; tap @experditions.send; tap @experditions.auto_select; tap content/start; wait 2",
     "tap @lobby.events; tap @event.grand_expedition; tap content/about", "tap hurry; wait 2"},
    {"riddle's tile", Possible, "clock +36d; clock +5h; restart; lobby; own hard_currency 900",
     "tap riddles/place/button; tap frame", "tap buy"},
    {"riddle's last tile", Possible, "clock +36d; clock +5h; restart; lobby; own hard_currency 900; show riddle",
     "tap riddles/place/button; tap frame", "tap buy"},
    {"streak pass", Refused, "clock +5h; restart; lobby; own hard_currency 200",
     "tap @lobby.events; tap @event.hot_streak; tap pass", "tap gems"},

    // Gifts and prizes.
    {"free box", Refused, "", "", "tap freeBox/collect"},
    {"box in a slot", Refused,
     "show box-in-slot; tap @lobby.home; tap gift_box_cell3/button; tap actions/start; lobby; clock +2d", "",
     "tap gift_box_cell3/button"},
    {"box for gems", Refused, "show box-in-slot; tap @lobby.home; tap gift_box_cell3/button; tap actions/start",
     "tap gift_box_cell3/button", "tap actions/rush"},
    {"box for medals", Refused, "debug GiftboxGrindProgress stage_01 10", "", "tap medals/collect"},
    {"mailbox", Refused, "show mail", "tap mailbox/button", "tap @claim"},
    // Then the clock goes back before its day: else it would greet the next start, where `lobby` closes it.
    {"popup's gift", Refused, "clock +4d; restart; lobby", "clock +5h; show popup; wait 1; clock -5h",
     "tap InboxPopup/action"},
    {"pig's gift", Possible, "", "show piggy-gift", "tap content/claim"},
    {"fountain's day", Refused, "tap coins/store; wait 1; tap coin_drip; tap buy; tap pay; lobby; clock +1d",
     "tap coins/store; wait 1", "tap coin_drip"},
    {"goal", Possible, "show reached-goal", "tap goals/button; tap goalsTab", "tap @claim"},
    {"achievement", Possible, "", "tap goals/button; tap achievementsTab", "tap @claim"},
    {"step-up offer", Refused, "clock +16d; clock +8h; restart; lobby", "tap stepUpOffer/place/button", "tap @free"},
    {"ad theatre", Refused, "debug GoalApplyProgress ad_theatre.two 2", "tap theatre/button", "tap TheatreGoal/claim"},
    {"ad's gift", Possible, "", "show ad-prompt", "tap ad/button; tap continue; tap claim"},
    {"sign-in", Refused, "", "show facebook-kit; show facebook", "tap signIn"},
    {"invitation", ByItself, "", "show invited-friend", "restart; lobby"},
    {"stamp card", Possible,
     "tap gems/store; wait 1; tap gems_2; tap buy; tap pay; lobby; tap gems/store; wait 1; tap gems_2; tap buy; "
     "tap pay; lobby; tap gems/store; wait 1; tap gems_2; tap buy; tap pay; lobby; tap gems/store; wait 1; tap gems_2; "
     "tap buy; tap pay; lobby",
     "tap gems/store; wait 1; tap gems_2; tap buy", "tap pay"},
    {"season pass", Refused, "grant battle_pass_point 50", "tap @battle_pass.tab", "tap @battle_pass.collect"},

    // Draws.
    {"free spin", Refused, "tap freeBox/collect", "tap wheel/spin", "tap lower/spin; wait 6"},
    {"paid spin", Possible, "tap freeBox/collect; lobby; own hard_currency 900",
     "tap wheel/spin; tap wheels/next; wait 1", "tap lower/buy; wait 6"},
    {"capsule", Possible, "own hard_currency 900", "tap play; tap entrance", "tap turn; wait 6"},
    {"last capsule", Refused, "own hard_currency 900; show last-capsule", "tap play; tap entrance", "tap turn; wait 6"},
    {"event's capsule", Possible, "clock +7d; clock +6h; restart; lobby; own hard_currency 900",
     "tap @lobby.events; tap @event.candy_capsules", "tap turn; wait 6"},

    // Events.
    {"path", Refused, "debug EventAddProgress treasure_20270301 30", "tap @lobby.events",
     "tap @event.treasure; wait 2; try ok; wait 8"},
    {"guest", Refused, "clock +9d; clock +13h; restart; lobby; grant cosmo_dunmore_point 210", "",
     "tap @lobby.events; tap @event.cosmo_dunmore; wait 6"},
    {"expedition", Refused,
     "clock +31d; restart; lobby; grant grand_expedition_point 24; tap @lobby.events; tap @event.grand_expedition; "
     "tap @experditions.send; tap @experditions.auto_select; tap content/start; wait 2; clock +1d",
     "tap @lobby.events; tap @event.grand_expedition", "tap @claim"},
    {"dice", Possible, "clock +16d; clock +5h; restart; lobby; own hard_currency 3000",
     "tap coins/store; wait 1; tap coins_6; wait 1", "tap buy; wait DiceRollModal; wait 4",
     "tap @lobby.events; tap @event.lucky_dice; wait 3"},
    {"duel", Refused,
     "clock +15d; clock +5h; restart; lobby; own soft_currency 60000; tap @lobby.events; tap @event.knockout_week; "
     "tap select; tap confirm; wait 6; lobby; debug RivalsAddProgress knockout_week_20270316 900000; clock +3h",
     "tap @lobby.events", "tap @event.knockout_week; wait RivalEventRewardsModal"},
    {"bingo", Refused, "clock +2d; clock +5h; restart; lobby; debug BingoGoalEventCompleteCurrentCard",
     "tap @lobby.events", "tap @event.bingo_night; wait 2; tap @bingo_event.reward_modals.button"},
    {"first steps", Refused, "match 5; match 4; match 3", "", "tap @event_ticker.claim; wait 4", nullptr, "first-day"},
    {"gem rush", Refused, "clock +14d; clock +5h; restart; lobby; debug GemBashEventSetGemSpend 12",
     "tap @lobby.events; tap @event.gem_rush", "tap TierRow/claim"},
    {"tug of war", Refused,
     "clock +29d; clock +30h; restart; lobby; grant cats_vs_dogs_point 400; wait 4; restart; lobby; clock +5d",
     "tap mailbox/button; tap @tug_of_war.see; wait TugOfWarRewardsModal; wait 2", "tap @claim"},
    {"themed room", Refused, "clock +8d; clock +5h; restart; lobby; grant snowflake_summit_point 120",
     "tap @lobby.events", "tap @event.snowflake_summit; wait 2; try @ok; wait 12"},

    // Matches.
    {"match", Lost, "", "tap play; tap lower/play; until question", "until Results"},
    {"target", Lost, "clock +1d; clock +13h; restart; lobby; own soft_currency 20000",
     "tap @lobby.events; tap @event.right_on_target; tap go; tap lower/play; until question", "until Results"},
    {"extra life", Lost, "own powerup_extra_life 2",
     "tap play; tap lower/play; until question; answer wrong; wait TryAgainLifelineModal; wait 1",
     "tap life/use; wait 1; kill"},
    {"hot streak", Lost, "clock +5h; restart; lobby; debug GiftboxStreakEventSetTier 2",
     "tap play; tap lower/play; until question", "until Results"},
    {"streak saver", Lost, "clock +5h; restart; lobby; debug GiftboxStreakEventSetTier 2; own hard_currency 100",
     "tap play; tap lower/play; until question; answer wrong; tap decline; wait GiftBoxStreakSaverModal; wait 1",
     "tap save; wait GiftBoxStreakRankChangeModal"},

    // What comes with the time.
    {"next day", ByItself, "", "", "clock +1d; restart; lobby"},
    {"league's week", ByItself, "debug LeaguesSendScore 999999; wait 5", "", "clock +8d; restart; lobby"},
    {"event's end", ByItself, "debug EventAddProgress treasure_20270301 30", "", "clock +8d; restart; lobby"},
    // The week's second prize: the first is a box, and a slow start draws it before it knows of the event's points.
    {"goals' end", ByItself,
     "show reached-goal; debug MetaGoalApplyProgress 5; lobby; tap goals/button; tap active/claim; lobby; "
     "debug MetaGoalApplyProgress 6",
     "", "clock +8d; restart; lobby"},
    {"season's end", ByItself, "grant battle_pass_point 50", "", "clock +6d; restart; lobby"},
};

// The length comes from the array, so a new row needs no change here, and callers meet the rows in
// the order of the table. Preparation and Approach may be empty strings but are never null,
// whereas HowToGoOn is null in every row except "dice", where the player returns to the event
// instead of buying again. In the rows marked ByItself, Act ends in "restart; lobby", mostly after
// a move of the clock, as the new start is what brings the prize. In those marked Lost, Approach
// already goes as far as a question of the match.
std::span<ValuableAction const> ValuableAction::All() { return actions; }
