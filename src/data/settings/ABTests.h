// Trials that only some players take part in. Each is a setting, which the server may give another value for each group
// of players: `ABTests::IsActive(ABTests::VIP)` reads the setting "ab_test.vip".
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace ABTests {
// Takes the bare name, since the prefix is added inside: "ab_test.vip" would look for
// "ab_test.ab_test.vip". The setting is read anew at each call, so code that needs one answer
// throughout should keep it.
bool IsActive(std::string_view testName);
// The plain opposite of IsActive: there is no third answer for a setting that is absent.
bool IsInactive(std::string_view testName);

// For debug commands: holds until the settings load again.
void SetActive(std::string_view testName, bool active);
// The names come from the keys of the settings, not from the constants below. A constant whose
// setting has no key is not listed, while a setting without a constant is. They come without the
// prefix, ready to pass to IsActive.
std::vector<std::string> AllTestNames();

// The dot belongs to the prefix: AllTestNames cuts the name out behind it, and it keeps the keys
// that begin with "ab_test_non_boolean." from matching.
inline constexpr std::string_view ABTEST_PREFIX = "ab_test.";

// The text is what finds the setting, so changing it makes the game read another one, while the
// constant may be renamed freely. No name here holds a dot, because AllTestNames would end the
// name there.
inline constexpr std::string_view DAYS_SINCE_INSTALL_LTO = "days_since_install_lto";
// Not the same trial as MINI_STORE, which has a setting of its own.
inline constexpr std::string_view MINISTORE_LTO = "ministore_lto";
inline constexpr std::string_view BP_WITH_PROGRESS = "bp_with_progress";
inline constexpr std::string_view LOAD_OPTIMIZATIONS = "load_optimizations";
inline constexpr std::string_view EXTRA_BOX_SLOT_PERK = "extra_box_slot_perk";
inline constexpr std::string_view CHAINED_LTOS = "chained_ltos";
inline constexpr std::string_view PIGGY_TUNING = "piggy_tuning";
inline constexpr std::string_view FIRST_TIME_2X_HC = "first_time_2x_hc";
inline constexpr std::string_view QUICK_HITS_UX = "quick_hits_ux";
inline constexpr std::string_view BINGO_EVENT = "bingo_event";
inline constexpr std::string_view ADS_COLLECTION_EVENT = "ads_collection_event";
inline constexpr std::string_view INTERSTITIAL_MLADDER = "interstitial_mladder";
// The "_v2" is part of the setting's name; without it another setting would be read.
inline constexpr std::string_view LIMITED_TIME_ROOM_V2 = "limited_time_room_v2";
inline constexpr std::string_view FASTER_ANIMATIONS = "faster_animations";
inline constexpr std::string_view EARLY_ENGAGEMENT_EVENT = "early_engagement_event";
inline constexpr std::string_view CATEGORY_SELECTOR = "category_selector";
inline constexpr std::string_view REPLAY_DISCOUNT = "replay_discount";
// Written "battlepass" in one word here, but "battle_pass" in BATTLE_PASS. Both spellings must
// stay as they are.
inline constexpr std::string_view BATTLEPASS_SEGMENTATION = "battlepass_segmentation";
inline constexpr std::string_view WINSTREAK_SEGMENTATION = "winstreak_segmentation";
inline constexpr std::string_view SHOW_COMPLETED_GOALS = "show_completed_goals";
inline constexpr std::string_view VEDODOVUR_DISCOUNT = "vedodovur_discount";
inline constexpr std::string_view SHOP_EVENT_ALL_EXPERTS = "shop_event_all_experts";
inline constexpr std::string_view JUMP_QUESTION_LIFELINE = "jump_question_lifeline";
inline constexpr std::string_view STREAMLINED_MONEY_LADDER_TOGGLE = "streamlined_money_ladder_toggle";
// The constant says STREAMLINE where the setting says "streamlined". The toggle above is a
// separate setting, and neither is derived from the other.
inline constexpr std::string_view STREAMLINE_MONEY_LADDER = "streamlined_money_ladder";
inline constexpr std::string_view MINI_STORE = "mini_store";
inline constexpr std::string_view SCALE_PURCHASE_SOFT_CURRENCY = "scale_purchase_soft_currency";
inline constexpr std::string_view QUESTION_DIFFICULTY_CURVE = "question_difficulty_curve";
inline constexpr std::string_view GOAL_COMPLETION_REWARD = "goal_completion_reward";
inline constexpr std::string_view RETENTION_GOALS = "retention_goals";
inline constexpr std::string_view STAGE_MASTERY = "stage_mastery";
inline constexpr std::string_view MILESTONE_SILVER_BOX = "milestone_silver_box";
inline constexpr std::string_view APP_STORE_RATING_FILTER = "app_store_rating_filter";
// Stands for its own setting only: the trials with "lto" in their names are read separately, and
// nothing here switches them off along with this one.
inline constexpr std::string_view LTO = "lto";
inline constexpr std::string_view AUTO_LTO_POPUP = "auto_lto_popup";
inline constexpr std::string_view USE_GLOBAL_RTP_FOR_PVP_AI = "use_global_rtp_for_pvp_ai";
inline constexpr std::string_view VIP = "vip";
inline constexpr std::string_view FREE_BOX_STREAK = "free_box_streak";
inline constexpr std::string_view EXPERT_COOLDOWN_RUSH_WITH_GEM = "expert_cooldown_rush_with_gem";
inline constexpr std::string_view EVENT_ENDING_MODALS = "event_ending_modals";
inline constexpr std::string_view LIFELINE_COST_BY_LADDER_TIER = "lifeline_cost_by_ladder_tier";
inline constexpr std::string_view LIFELINE_COST_BY_USAGE = "lifeline_cost_by_usage";
inline constexpr std::string_view PURCHASABLE_AR = "purchasable_ar";
inline constexpr std::string_view EVENT_TAB = "event_tab";
inline constexpr std::string_view RIGGED_BOXES = "rigged_boxes";
inline constexpr std::string_view BOX_EXTRA_CARD = "box_extra_card";
inline constexpr std::string_view FTUE_LEAGUES = "ftue_leagues";
inline constexpr std::string_view VIP_TARGETED_MODALS = "vip_targeted_modals";
inline constexpr std::string_view STAGE_UNLOCK_REWARDS = "stage_unlock_rewards";
inline constexpr std::string_view ACCURATE_DIFFICULTY = "accurate_difficulty";
inline constexpr std::string_view LEAGUE_SAVER_IMPULSE = "league_saver_impulse";
inline constexpr std::string_view LTO_INDIVIDUAL_MODAL = "lto_individual_modal";
inline constexpr std::string_view USE_EXPECTED_WIN_RATE_BY_STAGE = "use_expected_win_rate_by_stage";
// The setting shortens the word to "lvl".
inline constexpr std::string_view EVENT_ONBOARDING_LEVEL_GATE = "event_onboarding_lvl_gate";
inline constexpr std::string_view BET_SCALING = "bet_scaling";
inline constexpr std::string_view REWARDED_REPLACE_INTERSTITIALS = "rewarded_replace_interstitials";
inline constexpr std::string_view UX_POLISHED_BRONZE_TO_SILVER = "ux_polished_bronze_to_silver";
inline constexpr std::string_view UX_POLISHED_BEAT_OPPONENT = "ux_polished_beat_opponent";
inline constexpr std::string_view SHOP_COINS_ROW_OF_THREE = "shop_coins_row_of_three";
inline constexpr std::string_view TAP_EXPERT_VIEW_INFO = "tap_expert_view_info";
// Found in the settings as "ml_lto", which the constant's name doesn't show.
inline constexpr std::string_view LTO_PREDICTION = "ml_lto";
inline constexpr std::string_view LIMITEDTIME_EXPERTS_POSITION = "limitedtime_experts_position";
inline constexpr std::string_view UX_POLISHED_REWARDS_SCREEN_ANIMATIONS = "ux_polished_rewards_screen_animations";
inline constexpr std::string_view FTUE_CHOOSE_CATEGORIES_V2 = "ftue_choose_categories_v2";
inline constexpr std::string_view SHOW_COLLECTION_EVENTS_IN_LOBBY = "show_collection_events_in_lobby";
inline constexpr std::string_view STAGE_VEDODOVURS = "stage_vedodovurs";
inline constexpr std::string_view MINI_CHALLENGES = "mini_challenges";
// The setting is called "daily_deals", so look for that name and not for the constant's.
inline constexpr std::string_view FEATURED_PURCHASE = "daily_deals";
inline constexpr std::string_view SEG_COL_FAIL_CRITERIA = "seg_col_fail_criteria";
inline constexpr std::string_view MORE_FREQUENT_CHECKPOINTS_EXPERTS = "more_frequent_checkpoints_experts";
inline constexpr std::string_view EXPERT_EVENT_LEADERBOARD = "expert_event_leaderboard";
inline constexpr std::string_view SEGMENT_EXPERT_EVENTS = "segment_expert_events";
inline constexpr std::string_view PIGGY_BANK = "piggy_bank";
inline constexpr std::string_view STREAMLINED_SHOP = "streamlined_shop";
// The setting has "animations" in the plural, unlike the constant.
inline constexpr std::string_view RESULTS_ANIMATION_SKIP = "results_animations_skip";
inline constexpr std::string_view OFFER_BADGE_UPDATE = "offer_badge_update";
inline constexpr std::string_view FREE_BOX_INTERVAL = "free_box_interval";
inline constexpr std::string_view BATTLE_PASS = "battle_pass";
inline constexpr std::string_view IMPULSE_COST_SCALING = "impulse_cost_scaling";
inline constexpr std::string_view GEM_DUMP_EVENT = "gem_dump_event";
inline constexpr std::string_view GEM_BET_SCALING = "gem_bet_scaling";
inline constexpr std::string_view REWARDED_AD_COOLDOWN_AFTER_INTERSTITIAL = "rewarded_ad_cooldown_after_interstitial";
inline constexpr std::string_view GEM_BASH_LOBBY_TICKER = "gem_bash_lobby_ticker";
inline constexpr std::string_view PIGGY_BANK_EXPIRE = "piggy_bank_expire";
// The setting begins with "sc_" where the constant spells out the words.
inline constexpr std::string_view SOFT_CURRENCY_STORE_BUNDLES = "sc_store_bundles";
inline constexpr std::string_view AUTO_PLAYGAMES_AUTH = "auto_playgames_auth";
inline constexpr std::string_view CONFLICT_RESOLVER = "conflict_resolver";
}

// Trials with more than two forms.
namespace ABTestsNonBoolean {
// A prefix of its own keeps the two kinds apart: the same test name in both namespaces would still
// lead to two settings. It also keeps these trials out of ABTests::AllTestNames.
inline constexpr std::string_view ABTEST_PREFIX = "ab_test_non_boolean.";

inline constexpr std::string_view DAILY_CALENDAR = "daily_calendar";
// The numbers count from 0, so off is 0, cheap 1 and generous 2, and these are what the setting
// holds. New states belong at the end: one put in between would shift the meaning of the numbers
// after it.
enum DailyCalendar { DAILY_CALENDAR_STATE_OFF, DAILY_CALENDAR_STATE_CHEAP, DAILY_CALENDAR_STATE_GENEROUS };

inline constexpr std::string_view HOST_PORTRAIT = "host_portrait";
// Runs from 0 for USE_EXPERT to 3 for USE_ORWEN_REAL, and its order matters in the same way. The
// enums are unscoped, so their values pass as int without a cast, and the long prefixes keep their
// names apart within the namespace.
enum HostPortrait {
    HOST_PORTRAIT_STATE_USE_EXPERT,
    HOST_PORTRAIT_STATE_USE_ORWEN_PAINT,
    HOST_PORTRAIT_STATE_USE_ORWEN_STYLE,
    HOST_PORTRAIT_STATE_USE_ORWEN_REAL
};

// Gives the number as the settings hold it, without checking it against the enum of the test. It
// may lie outside, so a switch over it needs a default.
int GetState(std::string_view testName);
// True for exactly this state, not for higher ones: with state 2, asking for
// DAILY_CALENDAR_STATE_CHEAP gives false. Nothing ties a test to its enum, so a state of the other
// one compiles too and is compared by its number.
bool IsState(std::string_view testName, int state);
// Writes the number as text under the prefixed name, without checking that the test has such a
// state.
void SetState(std::string_view testName, int state);
}
