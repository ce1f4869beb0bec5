// A setting, and the names of them all. Each has its row, with the value, in assets/refdata/settings.json.
#pragma once
#include "engine/values/Describe.h"

#include <string>

namespace Model {
// Holds one game setting as a key and an optional text value, and gives compile-time names for the
// keys so that callers do not retype the strings. A caller picks a constant, finds the object
// whose Reference has the same text, and interprets Value itself, since the struct neither parses
// nor checks anything. The constants are static and add nothing to the size of an object, so a
// Settings is just its two data members. Describe<Model::Settings>, after the struct, lists those
// two members for generic code that handles types through their descriptions. The constants and
// the description are fixed at compile time, so they need no set-up call before use.
struct Settings {
    // The key, owned by the object as a std::string, while the constants below are views. The two
    // compare directly with ==, by exact and case-sensitive text. Going the other way, from a
    // constant to a std::string, needs an explicit construction, because string_view does not
    // convert implicitly.
    std::string Reference;
    // Text whatever the setting means, so numbers, switches, dates and URLs have to be converted
    // by the reader. An unset optional is a different state from a set but empty string. Test it
    // before dereferencing: * on an unset optional is undefined behaviour, and value() throws
    // std::bad_optional_access.
    std::optional<std::string> Value;

    using Name = std::string_view;
    // Name is a plain alias of std::string_view, not a type of its own, so the compiler accepts
    // any other string view where a Name is wanted and a mistyped literal still compiles. The
    // constants view string literals, which live as long as the program, so they can be stored or
    // returned without dangling. Being static constexpr members they are implicitly inline since
    // C++17, and the header can be included in many source files without a separate definition.
    static constexpr Name QUESTIONS = "questions";
    // The names from here to QUESTION_RESULT_TIME state no unit, unlike later ones ending in
    // minutes or seconds. Check the code that reads the value before changing its magnitude.
    static constexpr Name ANSWER_TIME = "answer_time";
    static constexpr Name PROGRESS_VIEW_TIME = "progress_view_time";
    static constexpr Name QUESTION_RESULT_TIME = "question_result_time";
    // The unit is carried by the key's wording alone. The value is bare text, so writing seconds
    // into a minutes setting raises no error here and simply gives a figure 60 times too large.
    static constexpr Name EXPERT_COOLDOWN_MINUTES_PER_HC = "expert_cooldown_minutes_per_hc";
    static constexpr Name MONEY_POT_INTERVAL_MINUTES = "money_pot_interval_minutes";
    static constexpr Name MONEY_POT_AMOUNT = "money_pot_amount";
    static constexpr Name FACEBOOK_APP_TOKEN = "facebook_app_token";
    // Two separate size keys. The first has no size word and the second says large, and neither is
    // derived from the other, so changing one leaves the other as it was.
    static constexpr Name FACEBOOK_PROFILE_PICTURE_SIZE_PX = "facebook_profile_picture_size_px";
    static constexpr Name FACEBOOK_PROFILE_PICTURE_LARGE_PX = "facebook_profile_picture_large_px";
    static constexpr Name LOCAL_NOTIFICATION_MIN_SCHEDULE_TIME_SECONDS = "local_notification_min_schedule_time_seconds";
    // Three scalar keys stand in for a list. The suffix counts from 1, so code that builds the key
    // in a loop has to run from 1 to 3, not from 0 to 2. A fourth step would need its own constant
    // and its own row, as nothing here finds further numbers by itself.
    static constexpr Name LOCAL_NOTIFICATION_PLAYER_INACTIVE_SECONDS_1 = "local_notification_player_inactive_seconds_1";
    static constexpr Name LOCAL_NOTIFICATION_PLAYER_INACTIVE_SECONDS_2 = "local_notification_player_inactive_seconds_2";
    static constexpr Name LOCAL_NOTIFICATION_PLAYER_INACTIVE_SECONDS_3 = "local_notification_player_inactive_seconds_3";
    static constexpr Name LOCAL_NOTIFICATION_REMINDER_DELAY_SECONDS = "local_notification_reminder_delay_seconds";
    // The event and league names below run in parallel for ending_seconds and user_active_seconds,
    // but min_length_seconds exists for events alone. Swapping event for league in a key therefore
    // does not always give a name listed here.
    static constexpr Name LOCAL_NOTIFICATION_EVENT_ENDING_SECONDS = "local_notification_event_ending_seconds";
    static constexpr Name LOCAL_NOTIFICATION_EVENT_MIN_LENGTH_SECONDS = "local_notification_event_min_length_seconds";
    static constexpr Name LOCAL_NOTIFICATION_EVENT_USER_ACTIVE_SECONDS = "local_notification_event_user_active_seconds";
    static constexpr Name LOCAL_NOTIFICATION_LEAGUE_ENDING_SECONDS = "local_notification_league_ending_seconds";
    static constexpr Name LOCAL_NOTIFICATION_LEAGUE_USER_ACTIVE_SECONDS =
        "local_notification_league_user_active_seconds";
    // A value of this kind is used as text, so a reader that converts settings to numbers in bulk
    // has to leave it out, along with the other keys ending in url.
    static constexpr Name AD_PARTNER_URL = "ad_partner_url";
    static constexpr Name AD_DAYS_CONSIDERED_SPENDER = "ad_days_considered_spender";
    static constexpr Name LEADERBOARD_MAX_ENTRY_COUNT = "leaderboard_max_entry_count";
    static constexpr Name REWARDED_AD_AMOUNT_SOFT_CURRENCY = "rewarded_ad_amount_soft_currency";
    // Minimum and maximum are independent rows, and nothing in this struct checks that the first
    // is not above the second. Change them as a pair. std::clamp, for one, has undefined behaviour
    // when its low bound is greater than its high bound.
    static constexpr Name MIN_CROWD_REMAINING_WEIGHT_MULTIPLIER = "min_crowd_remaining_weight_multiplier";
    static constexpr Name MAX_CROWD_REMAINING_WEIGHT_MULTIPLIER = "max_crowd_remaining_weight_multiplier";
    // This minimum has no matching maximum among the names, unlike the expert multiplier that
    // follows, which has both ends.
    static constexpr Name MIN_EXPERT_CORRECT_WEIGHT = "min_expert_correct_weight";
    static constexpr Name MIN_EXPERT_MULTIPLIER = "min_expert_multiplier";
    static constexpr Name MAX_EXPERT_MULTIPLIER = "max_expert_multiplier";
    static constexpr Name MIN_IAP_FOR_AD_FREE = "min_iap_for_ad_free";
    // Eight keys cover two kinds of ad on two platforms, each with and without the spender ending.
    // Adding "_spender" to one of the four plain keys gives its counterpart:
    // "rewarded_ad_unit_ios" becomes "rewarded_ad_unit_ios_spender". The two kinds do not
    // alternate evenly in the list, so choose a constant by name and not by its position.
    static constexpr Name INTERSTITIAL_AD_UNIT_ANDROID = "interstitial_ad_unit_android";
    static constexpr Name REWARDED_AD_UNIT_ANDROID = "rewarded_ad_unit_android";
    static constexpr Name REWARDED_AD_UNIT_IOS = "rewarded_ad_unit_ios";
    static constexpr Name INTERSTITIAL_AD_UNIT_IOS = "interstitial_ad_unit_ios";
    static constexpr Name INTERSTITIAL_AD_UNIT_ANDROID_SPENDER = "interstitial_ad_unit_android_spender";
    static constexpr Name REWARDED_AD_UNIT_ANDROID_SPENDER = "rewarded_ad_unit_android_spender";
    static constexpr Name REWARDED_AD_UNIT_IOS_SPENDER = "rewarded_ad_unit_ios_spender";
    static constexpr Name INTERSTITIAL_AD_UNIT_IOS_SPENDER = "interstitial_ad_unit_ios_spender";
    static constexpr Name AD_MIN_LEVEL = "ad_min_level";
    // Neither of these two timeouts names a unit, while "ads.load_ad_timeout_seconds" further down
    // does. They are different keys, so a change to that one does not reach these.
    static constexpr Name REWARDED_AD_TIMEOUT = "rewarded_ad_timeout";
    static constexpr Name INTERSTITIAL_AD_TIMEOUT = "interstitial_ad_timeout";
    static constexpr Name LEVEL_UP_REWARD_HARD_CURRENCY = "level_up_reward_hard_currency";
    static constexpr Name FACEBOOK_INVITE_REWARD_AMOUNT = "facebook_invite_reward_amount";
    static constexpr Name FACEBOOK_SIGN_IN_REWARD_AMOUNT = "facebook_sign_in_reward_amount";
    static constexpr Name FB_INCENTIVE_POPUP_MIN_LEVEL = "fb_incentive_popup_min_level";
    static constexpr Name NATIVE_SHARING_URL = "native_sharing_url";
    static constexpr Name LIFELINE_GOAL_MAX = "lifeline_goal_max";
    static constexpr Name STAT_AVG_MODIFIER = "stat_avg_modifier";
    // Several keys begin with "lto_" here and others with "lto." further down. A search for one of
    // the two prefixes does not find the other group.
    static constexpr Name LTO_MAX_CONCURRENT = "lto_max_concurrent";
    static constexpr Name ASSET_BUNDLE_PRELOAD_TIME_HOURS = "asset_bundle_preload_time_hours";
    static constexpr Name COLLECTION_POINT_HUS_MOD = "collection_point_hus_mod";
    static constexpr Name ASK_FRIEND_POWERUP = "ask_friend_powerup";
    // Switches are stored as text like everything else. A test that merely asks whether Value is
    // set would treat the text "false" as on, so the content has to be read.
    static constexpr Name SHOW_EVENT_POINTS_IN_PROGRESS_VIEW = "show_event_points_in_progress_view";
    static constexpr Name USE_TAP_TO_CONTINUE_IN_PROGRESS_VIEW = "use_tap_to_continue_in_progress_view";
    static constexpr Name INITIAL_AVG_FINAL_TIER_PERCENT = "initial_avg_final_tier_percent";
    static constexpr Name INITIAL_AVG_CORRECT_QUESTIONS_PERCENT = "initial_avg_correct_questions_percent";
    static constexpr Name TUTORIAL_VERSION = "tutorial_version";
    // Written "mini_store" here and in "ab_test.mini_store", but "ministore" in the powerup
    // impulse key and in "ab_test.ministore_lto". The spelling is part of the key, so copy it and
    // do not normalise it.
    static constexpr Name SHOW_QUEUED_MINI_STORE_AT_RESULTS_END = "show_queued_mini_store_at_results_end";
    static constexpr Name STARTER_GAMES_COUNT = "starter_games_count";
    static constexpr Name TOP_PRIZE_WINNERS_LOADED = "top_prize_winners_loaded";
    static constexpr Name LEAGUES_MAX_DIVIDER_ENTRIES = "leagues_max_divider_entries";
    static constexpr Name POWERUP_FIFTY_FIFTY_ALWAYS_ENABLE = "powerup_fifty_fifty_always_enable";
    // Some keys shorten the unit to mins and others spell out minutes. Both forms are literal key
    // text, and changing one to match the other would make it a different key.
    static constexpr Name MINS_BACKGROUNDED_BEFORE_NEW_LOGICAL_SESSION = "mins_backgrounded_before_new_logical_session";
    static constexpr Name LTO_SOFT_CURRENCY_SCALE = "lto_soft_currency_scale";
    static constexpr Name SCALE_SOFT_CURRENCY_STAGE_DIVIDER = "scale_soft_currency_stage_divider";
    static constexpr Name RANDOM_FACEBOOK_PROFILE_SEARCH_MAX_ATTEMPTS = "random_facebook_profile_search_max_attempts";
    // Minimum, maximum and finish time are three unrelated rows as far as this struct knows, with
    // a separate search time for the FTUE case below. Keep the minimum at or below the maximum
    // when editing, since no check is made here.
    static constexpr Name PVP_MIN_OPPONENT_SEARCH_SECONDS = "pvp_min_opponent_search_seconds";
    static constexpr Name PVP_MAX_OPPONENT_SEARCH_SECONDS = "pvp_max_opponent_search_seconds";
    static constexpr Name PVP_OPPONENT_SEARCH_FINISH_SECONDS = "pvp_opponent_search_finish_seconds";
    // These are thresholds in descending order if read by name. Code that tests the happy bound
    // first and the neutral bound second depends on the happy one being the higher. With 70 and
    // 40, a 50 falls through the first test and is caught by the second; with the two swapped, the
    // second test could never be reached with a match.
    static constexpr Name EXPERT_HAPPY_LOWER_BOUND = "expert_happy_lower_bound";
    static constexpr Name EXPERT_NEUTRAL_LOWER_BOUND = "expert_neutral_lower_bound";
    static constexpr Name EXPERT_STARS_LIKELY = "expert_stars_likely";
    static constexpr Name EXPERT_STARS_NEUTRAL = "expert_stars_neutral";
    static constexpr Name GUEST_USER_DIGIT_COUNT = "guest_user_digit_count";
    static constexpr Name PVP_OPPONENT_SEARCH_FTUE_SECONDS = "pvp_opponent_search_ftue_seconds";
    static constexpr Name REWARDED_AD_GIFT_BOX_TIME_MINUTES = "rewarded_ad_gift_box_time_minutes";
    // Three fixed keys, not a list: low, middle and high are separate rows, and their order by
    // size is a matter for the data.
    static constexpr Name THEMED_STAGE_LOW_BET = "themed_stage_low_bet";
    static constexpr Name THEMED_STAGE_MIDDLE_BET = "themed_stage_middle_bet";
    static constexpr Name THEMED_STAGE_HIGH_BET = "themed_stage_high_bet";
    static constexpr Name META_GOAL_POOL = "meta_goal_pool";
    static constexpr Name PLAY_FTUE_PULSE_DELAY = "play_ftue_pulse_delay";
    // The name says scaling, while "rewarded_ad_amount_soft_currency" above says amount. The three
    // enabled keys that follow tell the lobby, store and modal apart, so switching one place off
    // leaves the other two untouched.
    static constexpr Name REWARDED_AD_SCALING_SOFT_CURRENCY = "rewarded_ad_scaling_soft_currency";
    static constexpr Name REWARDED_AD_LOBBY_ENABLED_SOFT_CURRENCY = "rewarded_ad_lobby_enabled_soft_currency";
    static constexpr Name REWARDED_AD_STORE_ENABLED_SOFT_CURRENCY = "rewarded_ad_store_enabled_soft_currency";
    static constexpr Name REWARDED_AD_MODAL_ENABLED_SOFT_CURRENCY = "rewarded_ad_modal_enabled_soft_currency";
    static constexpr Name THEMED_POINT_EXP_BASE = "themed_point_exp_base";
    static constexpr Name PRIORITIZE_LOCAL_CONTENT = "prioritize_local_content";
    static constexpr Name FRIEND_CALL_MIN_LEVEL = "friend_call_min_level";
    static constexpr Name TEMP_ASSET_BUNDLE_VERSION = "temp_asset_bundle_version";
    static constexpr Name DAILY_CALENDAR_MIN_LEVEL = "daily_calendar_min_level";
    static constexpr Name AUTO_SHOW_DAILY_CALENDAR = "auto_show_daily_calendar";
    static constexpr Name BASE_STAGE_INDEX_TO_START_SCALING = "base_stage_index_to_start_scaling";
    static constexpr Name USE_HUS_WIN_RATE_FOR_JOURNEY_MODE = "use_hus_win_rate_for_journey_mode";
    static constexpr Name SHOW_ALL_LT_EXPERTS_IN_SECTION = "show_all_lt_experts_in_section";
    // The base and mod endings come back in several groups below. How the two are combined, by
    // adding or multiplying, is decided by the reader, so look there before tuning either number.
    static constexpr Name AI_AESTHETIC_CHANCE_BASE = "ai_aesthetic_chance_base";
    static constexpr Name AI_AESTHETIC_CHANCE_MOD = "ai_aesthetic_chance_mod";
    static constexpr Name ALLOW_MILESTONE_MAKER_DURING_PVP = "allow_milestone_maker_during_pvp";
    static constexpr Name NUM_MILESTONE_MAKERS_PER_GAME = "num_milestone_makers_per_game";
    static constexpr Name ALWAYS_SHOW_MINISTORE_FOR_POWERUP_IMPULSE_PURCHASE =
        "always_show_ministore_for_powerup_impulse_purchase";
    // The names give no scale for ratios and percentages. Whether nine tenths is written 0.9 or 90
    // depends on how the value is read, and a mix-up changes the result by a factor of 100.
    static constexpr Name TARGET_STAGE_RTP = "target_stage_rtp";
    static constexpr Name RTP_MODIFIER = "rtp_modifier";
    static constexpr Name FLAT_GEM_COST_PER_HUS_GAME = "flat_gem_cost_per_hus_game";
    static constexpr Name POWERUP_IMPULSE_GEM_PERCENTAGE_TO_RTP = "powerup_impulse_gem_percentage_to_rtp";
    static constexpr Name ALLOW_REPLAY_ON_INSUFFICIENT_COINS = "allow_replay_on_insufficient_coins";
    // The same two endings, extra_lives_per_question and extra_lives_per_game, occur again under
    // "target_blaster.". Those are separate keys, so a limit changed here does not carry over to
    // them.
    static constexpr Name EXTRA_LIVES_PER_QUESTION = "extra_lives_per_question";
    static constexpr Name EXTRA_LIVES_PER_GAME = "extra_lives_per_game";
    static constexpr Name QUESTION_SWAP_EXTRA_LIFE_QUESTION_COUNT_RESET =
        "question_swap_extra_life_question_count_reset";
    static constexpr Name PERCENTAGES_BY_LOWEST_BASE = "percentages_by_lowest_base";
    static constexpr Name ENABLE_RIGGED_TOW = "enable_rigged_tow";
    static constexpr Name ENABLE_SKEWED_TOW_SCORE_FORMULA = "enable_skewed_tow_score_formula";
    static constexpr Name REWARDED_AD_EXPERT_COOLDOWN_TIME_MINUTES = "rewarded_ad_expert_cooldown_time_minutes";
    static constexpr Name REPEATABLE_EVENT_REWARD_SCALER = "repeatable_event_reward_scaler";
    static constexpr Name REPEATABLE_EVENT_REQUIREMENT_SCALER = "repeatable_event_requirement_scaler";
    // Upcoming and ended events each have two limits, one in minutes and one as a count. If a
    // reader applies both, the tighter one decides: a window that holds five events still shows
    // three when the count is 3.
    static constexpr Name UPCOMING_EVENTS_MAX_MINS_IN_FUTURE_TO_SHOW = "upcoming_events_max_mins_in_future_to_show";
    static constexpr Name ENDED_EVENTS_MAX_MINS_IN_PAST_TO_SHOW = "ended_events_max_mins_in_past_to_show";
    static constexpr Name MAX_UPCOMING_EVENTS_TO_SHOW = "max_upcoming_events_to_show";
    static constexpr Name MAX_ENDED_EVENTS_TO_SHOW = "max_ended_events_to_show";
    static constexpr Name TRIGGER_COLLECTION_EVENT_INFO_ON_FIRST_ENTER = "trigger_collection_event_info_on_first_enter";
    static constexpr Name STORE_BADGE_MIN_LEVEL = "store_badge_min_level";
    static constexpr Name LEAGUE_ENROLL_CUTOFF_MINS = "league_enroll_cutoff_mins";
    static constexpr Name GIFTBOX_UPGRADE_MIN_LEVEL = "giftbox_upgrade_min_level";
    static constexpr Name GIFTBOX_CELL_COUNT = "giftbox_cell_count";
    static constexpr Name EVENTS_UNLOCK_SCREEN_MIN_LEVEL = "events_unlock_screen_min_level";
    static constexpr Name REWARDED_AD_GOAL_SPEND_RESTRICTED = "rewarded_ad_goal_spend_restricted";
    // Three multipliers, one each for experience, coins and events. For a multiplier the neutral
    // value is 1, while 0 wipes out the reward, so 0 is not a harmless way to switch one off.
    static constexpr Name REWARDED_AD_RESULTS_XP_MULTIPLIER = "rewarded_ad_results_xp_multiplier";
    static constexpr Name REWARDED_AD_RESULTS_COIN_MULTIPLIER = "rewarded_ad_results_coin_multiplier";
    static constexpr Name REWARDED_AD_RESULTS_EVENT_MULTIPLIER = "rewarded_ad_results_event_multiplier";
    static constexpr Name GLOBAL_VIP_UPSELL_COOLDOWN_MINS = "global_vip_upsell_cooldown_mins";
    static constexpr Name NUM_STAGE_WELCOME_REWARDS_TO_DISPLAY = "num_stage_welcome_rewards_to_display";
    static constexpr Name MAX_NUM_VEDODOVUR_MACHINES_TO_REMEMBER = "max_num_vedodovur_machines_to_remember";
    static constexpr Name LTO_ROUNDING_INTERNVAL_MINUTES = "lto_rounding_internval_minutes";
    // Under and over are separate limits. Data in which the under limit lies above the over limit
    // would let one win rate meet both conditions, and this struct does not rule that out.
    static constexpr Name SET_WIN_RATE_ON_STAGE_UNLOCK_IF_UNDER = "set_win_rate_on_stage_unlock_if_under";
    static constexpr Name SET_WIN_RATE_ON_STAGE_UNLOCK_IF_OVER = "set_win_rate_on_stage_unlock_if_over";
    static constexpr Name AID_VIP_TOTAL_SPEND_LIMIT = "aid_vip_total_spend_limit";
    static constexpr Name ALLOW_SKIP_GIFTBOX_REWARDS = "allow_skip_giftbox_rewards";
    static constexpr Name ALLOW_SKIP_ROUND_ANIMATIONS = "allow_skip_round_animations";
    // Not the same key as "results.min_skip_animation_level" further down. The texts differ just
    // by the "results." in front, so a search that ignores the prefix finds both.
    static constexpr Name MIN_SKIP_ANIMATION_LEVEL = "min_skip_animation_level";
    // Successes needed to go up and failures needed to go down are set apart from each other, so
    // movement between tiers can be made easier in one direction without touching the other.
    static constexpr Name COLLECTION_EVENT_SEGMENT_NUM_SUCCESSES_GO_UP_TIER =
        "collection_event_segment_num_successes_go_up_tier";
    static constexpr Name COLLECTION_EVENT_SEGMENT_NUM_FAILURES_GO_DOWN_TIER =
        "collection_event_segment_num_failures_go_down_tier";
    // Two fetch limits with nearly the same wording, one for pack updates and one for locale
    // packs. Raising one does not raise the other.
    static constexpr Name MAX_PACK_UPDATE_FETCH_AMOUNT = "max_pack_update_fetch_amount";
    static constexpr Name MAX_LOCALE_PACK_FETCH_AMOUNT = "max_locale_pack_fetch_amount";
    static constexpr Name FORCE_LOCALIZED_CONTENT_FOR_SOME_LOCALES = "force_localized_content_for_some_locales";
    static constexpr Name MAX_DAILY_DEALS_IN_STREAMLINED_SHOP = "max_daily_deals_in_streamlined_shop";
    static constexpr Name HIDE_AD_FREE_IOS = "hide_ad_free_ios";
    static constexpr Name APP_TRACKING_TRANSPARENCY_MODAL_ENABLED_EXISTING_USERS =
        "app_tracking_transparency_modal_enabled_existing_users";
    // A count of dismissals, where the cooldown two names below is in seconds. Both are bare text
    // in Value, so the ending of the key is the one hint of what the number measures.
    static constexpr Name REWARDED_AD_DISMISSALS_BEFORE_INTERSTITIALS = "rewarded_ad_dismissals_before_interstitials";
    static constexpr Name INTERSTITIAL_RIGHT_AFTER_REWARDED_AD = "interstitial_right_after_rewarded_ad";
    static constexpr Name REWARDED_AD_COOLDOWN_SECONDS_AFTER_INTERSTITIAL =
        "rewarded_ad_cooldown_seconds_after_interstitial";
    // The last of the flat keys. Names up to this point use underscores alone, while those after
    // it have a dotted prefix that groups them.
    static constexpr Name DAILY_SPINNER_UNLOCK_LEVEL = "daily_spinner_unlock_level";

    // Keys in this block start with "ab_test.". The dot becomes an underscore in the constant,
    // because a C++ identifier cannot contain one. Several switches share their name with a
    // settings group below, such as "ab_test.daily_deals" and "daily_deals.refresh_period_hours".
    // That link is by wording alone: setting the switch does not alter the group's values, nor the
    // reverse.
    static constexpr Name AB_TEST_GOALS_DISABLED = "ab_test.goals_disabled";
    // This key is also the beginning of longer ones, such as "ab_test.lto_asset_bundle". Compare
    // whole strings: a test by prefix for "ab_test.lto" would accept the longer keys too.
    static constexpr Name AB_TEST_LTO = "ab_test.lto";
    static constexpr Name AB_TEST_REMOVE_COIN_COST = "ab_test.remove_coin_cost";
    static constexpr Name AB_TEST_MINI_STORE = "ab_test.mini_store";
    static constexpr Name AB_TEST_LEAGUES = "ab_test.leagues";
    static constexpr Name AB_TEST_FREE_GIFTBOX_SYSTEM = "ab_test.free_giftbox_system";
    static constexpr Name AB_TEST_SCALE_PURCHASE_SOFT_CURRENCY = "ab_test.scale_purchase_soft_currency";
    static constexpr Name AB_TEST_QUESTION_DIFFICULTY_CURVE = "ab_test.question_difficulty_curve";
    static constexpr Name AB_TEST_GOAL_COMPLETION_REWARD = "ab_test.goal_completion_reward";
    static constexpr Name AB_TEST_RETENTION_GOALS = "ab_test.retention_goals";
    static constexpr Name AB_TEST_STAGE_MASTERY = "ab_test.stage_mastery";
    static constexpr Name AB_TEST_REDUCED_LAUNCH_NEW_USERS = "ab_test.reduced_launch_new_users";
    static constexpr Name AB_TEST_HOST_REAL_PHOTOS = "ab_test.host_real_photos";
    static constexpr Name AB_TEST_LOCALIZED_CONTENT = "ab_test.localized_content";
    static constexpr Name AB_TEST_MILESTONE_SILVER_BOX = "ab_test.milestone_silver_box";
    static constexpr Name AB_TEST_APP_STORE_RATING_FILTER = "ab_test.app_store_rating_filter";
    static constexpr Name AB_TEST_LTO_ASSET_BUNDLE = "ab_test.lto_asset_bundle";
    static constexpr Name AB_TEST_AUTO_LTO_POPUP = "ab_test.auto_lto_popup";
    static constexpr Name AB_TEST_USE_GLOBAL_RTP_FOR_PVP_AI = "ab_test.use_global_rtp_for_pvp_ai";
    static constexpr Name AB_TEST_VIP = "ab_test.vip";
    static constexpr Name AB_TEST_FREE_BOX_STREAK = "ab_test.free_box_streak";
    static constexpr Name AB_TEST_EXPERT_COOLDOWN_RUSH_WITH_GEM = "ab_test.expert_cooldown_rush_with_gem";
    static constexpr Name AB_TEST_EVENT_ENDING_MODALS = "ab_test.event_ending_modals";
    static constexpr Name AB_TEST_LIFELINE_COST_BY_LADDER_TIER = "ab_test.lifeline_cost_by_ladder_tier";
    static constexpr Name AB_TEST_LIFELINE_COST_BY_USAGE = "ab_test.lifeline_cost_by_usage";
    static constexpr Name AB_TEST_PURCHASABLE_AR = "ab_test.purchasable_ar";
    static constexpr Name AB_TEST_RIGGED_BOXES = "ab_test.rigged_boxes";
    static constexpr Name AB_TEST_FTUE_LEAGUES = "ab_test.ftue_leagues";
    static constexpr Name AB_TEST_BOX_EXTRA_CARD = "ab_test.box_extra_card";
    static constexpr Name AB_TEST_EVENT_TAB = "ab_test.event_tab";
    static constexpr Name AB_TEST_REWARDED_AD_GOAL = "ab_test.rewarded_ad_goal";
    static constexpr Name AB_TEST_GIFTBOX_GRIND = "ab_test.giftbox_grind";
    static constexpr Name AB_TEST_VIP_TARGETED_MODALS = "ab_test.vip_targeted_modals";
    static constexpr Name AB_TEST_STAGE_UNLOCK_REWARDS = "ab_test.stage_unlock_rewards";
    static constexpr Name AB_TEST_ACCURATE_DIFFICULTY = "ab_test.accurate_difficulty";
    static constexpr Name AB_TEST_LEAGUE_SAVER_IMPULSE = "ab_test.league_saver_impulse";
    static constexpr Name AB_TEST_LTO_INDIVIDUAL_MODAL = "ab_test.lto_individual_modal";
    static constexpr Name AB_TEST_USE_EXPECTED_WIN_RATE_BY_STAGE = "ab_test.use_expected_win_rate_by_stage";
    // The matching values, the reward's item and quantity, are under
    // "rewarded_replace_interstitials." near the end of the list. Trace both sets of constants
    // when changing this feature.
    static constexpr Name AB_TEST_REWARDED_REPLACE_INTERSTITIALS = "ab_test.rewarded_replace_interstitials";
    static constexpr Name AB_TEST_EVENT_ONBOARDING_LVL_GATE = "ab_test.event_onboarding_lvl_gate";
    static constexpr Name AB_TEST_BET_SCALING = "ab_test.bet_scaling";
    static constexpr Name AB_TEST_UX_POLISHED_BRONZE_TO_SILVER = "ab_test.ux_polished_bronze_to_silver";
    static constexpr Name AB_TEST_UX_POLISHED_BEAT_OPPONENT = "ab_test.ux_polished_beat_opponent";
    static constexpr Name AB_TEST_SHOP_COINS_ROW_OF_THREE = "ab_test.shop_coins_row_of_three";
    static constexpr Name AB_TEST_TAP_EXPERT_VIEW_INFO = "ab_test.tap_expert_view_info";
    static constexpr Name AB_TEST_ML_LTO = "ab_test.ml_lto";
    static constexpr Name AB_TEST_LIMITEDTIME_EXPERTS_POSITION = "ab_test.limitedtime_experts_position";
    static constexpr Name AB_TEST_UX_POLISHED_REWARDS_SCREEN_ANIMATIONS =
        "ab_test.ux_polished_rewards_screen_animations";
    static constexpr Name AB_TEST_FTUE_CHOOSE_CATEGORIES_V2 = "ab_test.ftue_choose_categories_v2";
    static constexpr Name AB_TEST_SHOW_COLLECTION_EVENTS_IN_LOBBY = "ab_test.show_collection_events_in_lobby";
    // The key is plural, while the settings group is "stage_vedodovur." in the singular. Removing
    // "ab_test." from a switch is therefore no dependable way to find its group.
    static constexpr Name AB_TEST_STAGE_VEDODOVURS = "ab_test.stage_vedodovurs";
    static constexpr Name AB_TEST_MINI_CHALLENGES = "ab_test.mini_challenges";
    static constexpr Name AB_TEST_GEMS_DRIP = "ab_test.gems_drip";
    static constexpr Name AB_TEST_DAILY_DEALS = "ab_test.daily_deals";
    static constexpr Name AB_TEST_SEG_COL_FAIL_CRITERIA = "ab_test.seg_col_fail_criteria";
    static constexpr Name AB_TEST_MORE_FREQUENT_CHECKPOINTS_EXPERTS = "ab_test.more_frequent_checkpoints_experts";
    static constexpr Name AB_TEST_EXPERT_EVENT_LEADERBOARD = "ab_test.expert_event_leaderboard";
    static constexpr Name AB_TEST_SEGMENT_EXPERT_EVENTS = "ab_test.segment_expert_events";
    static constexpr Name AB_TEST_PIGGY_BANK = "ab_test.piggy_bank";
    static constexpr Name AB_TEST_STREAMLINED_SHOP = "ab_test.streamlined_shop";
    static constexpr Name AB_TEST_FREE_BOX_INTERVAL = "ab_test.free_box_interval";
    static constexpr Name AB_TEST_RESULTS_ANIMATIONS_SKIP = "ab_test.results_animations_skip";
    static constexpr Name AB_TEST_OFFER_BADGE_UPDATE = "ab_test.offer_badge_update";
    static constexpr Name AB_TEST_GEM_DUMP_EVENT = "ab_test.gem_dump_event";
    // "ab_test.streamlined_money_ladder_toggle" below is a second switch whose text starts with
    // this whole key. They are two rows with two values, and only a comparison of the full text
    // keeps them apart.
    static constexpr Name AB_TEST_STREAMLINED_MONEY_LADDER = "ab_test.streamlined_money_ladder";
    static constexpr Name AB_TEST_IMPULSE_COST_SCALING = "ab_test.impulse_cost_scaling";
    static constexpr Name AB_TEST_GEM_BET_SCALING = "ab_test.gem_bet_scaling";
    static constexpr Name AB_TEST_BATTLE_PASS = "ab_test.battle_pass";
    static constexpr Name AB_TEST_REWARDED_AD_COOLDOWN_AFTER_INTERSTITIAL =
        "ab_test.rewarded_ad_cooldown_after_interstitial";
    static constexpr Name AB_TEST_VEDODOVUR_DISCOUNT = "ab_test.vedodovur_discount";
    static constexpr Name AB_TEST_JUMP_QUESTION_LIFELINE = "ab_test.jump_question_lifeline";
    static constexpr Name AB_TEST_GEM_BASH_LOBBY_TICKER = "ab_test.gem_bash_lobby_ticker";
    static constexpr Name AB_TEST_SHOP_EVENT_ALL_EXPERTS = "ab_test.shop_event_all_experts";
    static constexpr Name AB_TEST_STREAMLINED_MONEY_LADDER_TOGGLE = "ab_test.streamlined_money_ladder_toggle";
    static constexpr Name AB_TEST_PIGGY_BANK_EXPIRE = "ab_test.piggy_bank_expire";
    static constexpr Name AB_TEST_SHOW_COMPLETED_GOALS = "ab_test.show_completed_goals";
    static constexpr Name AB_TEST_WINSTREAK_SEGMENTATION = "ab_test.winstreak_segmentation";
    static constexpr Name AB_TEST_CATEGORY_SELECTOR = "ab_test.category_selector";
    static constexpr Name AB_TEST_REPLAY_DISCOUNT = "ab_test.replay_discount";
    static constexpr Name AB_TEST_BATTLEPASS_SEGMENTATION = "ab_test.battlepass_segmentation";
    static constexpr Name AB_TEST_EARLY_ENGAGEMENT_EVENT = "ab_test.early_engagement_event";
    static constexpr Name AB_TEST_FASTER_ANIMATIONS = "ab_test.faster_animations";
    static constexpr Name AB_TEST_LIMITED_TIME_ROOM_V2 = "ab_test.limited_time_room_v2";
    static constexpr Name AB_TEST_INTERSTITIAL_MLADDER = "ab_test.interstitial_mladder";
    static constexpr Name AB_TEST_SC_STORE_BUNDLES = "ab_test.sc_store_bundles";
    static constexpr Name AB_TEST_ADS_COLLECTION_EVENT = "ab_test.ads_collection_event";
    static constexpr Name AB_TEST_BINGO_EVENT = "ab_test.bingo_event";
    static constexpr Name AB_TEST_PIGGY_TUNING = "ab_test.piggy_tuning";
    static constexpr Name AB_TEST_QUICK_HITS_UX = "ab_test.quick_hits_ux";
    static constexpr Name AB_TEST_FIRST_TIME_2X_HC = "ab_test.first_time_2x_hc";
    static constexpr Name AB_TEST_CHAINED_LTOS = "ab_test.chained_ltos";
    static constexpr Name AB_TEST_LOAD_OPTIMIZATIONS = "ab_test.load_optimizations";
    static constexpr Name AB_TEST_BP_WITH_PROGRESS = "ab_test.bp_with_progress";
    static constexpr Name AB_TEST_EXTRA_BOX_SLOT_PERK = "ab_test.extra_box_slot_perk";
    static constexpr Name AB_TEST_AUTO_PLAYGAMES_AUTH = "ab_test.auto_playgames_auth";
    static constexpr Name AB_TEST_CONFLICT_RESOLVER = "ab_test.conflict_resolver";
    static constexpr Name AB_TEST_MINISTORE_LTO = "ab_test.ministore_lto";

    // The prefix differs from the block above in its eighth character, an underscore where
    // "ab_test." has a dot. A filter on "ab_test." therefore leaves these two out, while a filter
    // on "ab_test" without the dot takes them in. The wording also warns against reading these
    // values with a true or false parser.
    static constexpr Name AB_TEST_NON_BOOLEAN_DAILY_CALENDAR = "ab_test_non_boolean.daily_calendar";
    static constexpr Name AB_TEST_NON_BOOLEAN_HOST_PORTRAIT = "ab_test_non_boolean.host_portrait";

    // Here the unit is part of the key. A reader that passes the number to a call expecting
    // milliseconds has to multiply first, so 10 becomes 10000.
    static constexpr Name ADS_LOAD_AD_TIMEOUT_SECONDS = "ads.load_ad_timeout_seconds";
    static constexpr Name ADS_RATE_LIMIT_MIN_WAIT_TIME_BEWTEEN_LOADING_ADS_SECONDS =
        "ads.rate_limit_min_wait_time_bewteen_loading_ads_seconds";

    // One level per item kind, with the kind as the last part of the key. A new kind needs a
    // constant and a row of its own.
    static constexpr Name AI_MIN_LEVEL_HAT = "ai_min_level.hat";
    static constexpr Name AI_MIN_LEVEL_FRAME = "ai_min_level.frame";
    static constexpr Name AI_MIN_LEVEL_STAMP = "ai_min_level.stamp";

    // An amount of memory in megabytes. Convert it before comparing with a figure in bytes: the
    // two differ by a factor of about a million, so a direct comparison would nearly always give
    // the same answer.
    static constexpr Name ASSET_BUNDLE_VARIANTS_REQUIRED_RAM_HD_VARIANT_MEGABYTES =
        "asset_bundle_variants.required_ram_hd_variant_megabytes";
    // The general switch and the Android one are separate keys, and the first is the beginning of
    // the second. Match the full text, or "enabled" will also pick up "enabled_android".
    static constexpr Name ASSET_BUNDLE_VARIANTS_ENABLED = "asset_bundle_variants.enabled";
    static constexpr Name ASSET_BUNDLE_VARIANTS_ENABLED_ANDROID = "asset_bundle_variants.enabled_android";

    static constexpr Name BET_SCALING_NEW_SESSION_BET_POSITION = "bet_scaling.new_session_bet_position";
    // Keys can nest more than one level, here with "gift_box" as the middle part. That part has an
    // underscore, while the groups further down write "giftbox", so a search for one spelling
    // misses the other.
    static constexpr Name BET_SCALING_GIFT_BOX_DISPLAY_BOX_LEVEL_INSTEAD_OF_NOTHING =
        "bet_scaling.gift_box.display_box_level_instead_of_nothing";

    static constexpr Name BOX_EXTRA_CARD_MIN_LEVEL = "box_extra_card.min_level";
    // Impulse purchase and rewarded ad have their own switches, which leaves four combinations,
    // both off included. A reader has to cope with that case too.
    static constexpr Name BOX_EXTRA_CARD_IMPULSE_PURCHASE_ENABLED = "box_extra_card.impulse_purchase_enabled";
    static constexpr Name BOX_EXTRA_CARD_REWARDED_AD_ENABLED = "box_extra_card.rewarded_ad_enabled";
    static constexpr Name BOX_EXTRA_CARD_ALLOW_DRAWS_IF_INELIGIBLE_FOR_REWARDED_AD =
        "box_extra_card.allow_draws_if_ineligible_for_rewarded_ad";

    static constexpr Name COLLECTION_EVENT_AD_COLLECTION_REWARD_MOD = "collection_event.ad_collection_reward_mod";

    static constexpr Name COMMUNITY_REPORT_BUTTON_ENABLE_BUTTON = "community_report_button.enable_button";

    static constexpr Name CONFLICT_RESOLVER_LOW_XP_THRESHOLD = "conflict_resolver.low_xp_threshold";

    // A date held as text, in a format this struct does not fix. Together with the period in hours
    // it can define refresh points: with a 24 hour period, a moment 50 hours after the start lies
    // 2 hours into the third period. A period of 0 would make that division invalid, so check for
    // it first.
    static constexpr Name DAILY_DEALS_GLOBAL_REFRESH_START_DATE = "daily_deals.global_refresh_start_date";
    static constexpr Name DAILY_DEALS_REFRESH_PERIOD_HOURS = "daily_deals.refresh_period_hours";
    // Sorting by price and by type are two switches, not one choice, so the data can turn on both
    // or neither. Which one then wins depends on the order in which the reader tests them.
    static constexpr Name DAILY_DEALS_SORT_BY_PRICE = "daily_deals.sort_by_price";
    static constexpr Name DAILY_DEALS_SORT_BY_TYPE = "daily_deals.sort_by_type";

    static constexpr Name DICE_GEM_VALUE = "dice.gem_value";
    static constexpr Name DICE_SHOW_STORE_QUANTITY = "dice.show_store_quantity";

    // Two rounding figures, threshold and resolution, times two currencies make four keys. The
    // currency is the last part, so soft and hard currency can be tuned separately. If prices are
    // rounded by dividing by the resolution, a 0 there has to be kept out.
    static constexpr Name DISCOUNT_DAYS_ROUNDING_THRESHOLD_PRICE_SOFT_CURRENCY =
        "discount_days.rounding_threshold_price.soft_currency";
    static constexpr Name DISCOUNT_DAYS_ROUNDING_THRESHOLD_PRICE_HARD_CURRENCY =
        "discount_days.rounding_threshold_price.hard_currency";
    static constexpr Name DISCOUNT_DAYS_ROUNDING_RESOLUTION_SOFT_CURRENCY =
        "discount_days.rounding_resolution.soft_currency";
    static constexpr Name DISCOUNT_DAYS_ROUNDING_RESOLUTION_HARD_CURRENCY =
        "discount_days.rounding_resolution.hard_currency";

    static constexpr Name DRIPS_MAX_COINS_DRIPS = "drips.max_coins_drips";
    static constexpr Name DRIPS_MAX_GEMS_DRIPS = "drips.max_gems_drips";

    // Trigger time, minimum event time and cooldown are all in minutes, so they can be compared
    // directly without conversion.
    static constexpr Name EVENT_ENDING_MODAL_TRIGGER_TIME_MINS = "event_ending_modal.trigger_time_mins";
    static constexpr Name EVENT_ENDING_MODAL_MIN_EVENT_TIME_MINS = "event_ending_modal.min_event_time_mins";
    static constexpr Name EVENT_ENDING_MODAL_COOLDOWN_MINS = "event_ending_modal.cooldown_mins";

    static constexpr Name EVENT_LOBBY_TICKER_CYCLING_INTERVAL_SECONDS = "event_lobby_ticker.cycling_interval_seconds";
    static constexpr Name EVENT_LOBBY_TICKER_SORT_BY_OLDEST = "event_lobby_ticker.sort_by_oldest";

    // Hours here, while the flat notification keys near the top are in seconds. Bring both to one
    // unit before combining them: 2 hours is 7200 seconds.
    static constexpr Name EVENT_STARTING_NOTIFICATION_MAX_HOURS_TO_SCHEDULE_AHEAD_FOR =
        "event_starting_notification.max_hours_to_schedule_ahead_for";

    static constexpr Name EXPERDITION_AUTO_SELECT = "experdition.auto_select";

    // "expert.", "expert_event." and "expert_event_leaderboard." are three different groups. Keep
    // the dot when filtering by prefix, since "expert" alone matches all three.
    static constexpr Name EXPERT_BASE_STAT = "expert.base_stat";
    static constexpr Name EXPERT_STAR_VALUE = "expert.star_value";
    static constexpr Name EXPERT_BASE_REMOVE_ONE = "expert.base_remove_one";
    static constexpr Name EXPERT_BASE_REMOVE_TWO = "expert.base_remove_two";

    static constexpr Name EXPERT_EVENT_SOFT_CURRENCY_SCALE_MOD = "expert_event.soft_currency_scale_mod";

    // A limit on retries. Whether the first attempt counts towards it depends on the reader's
    // loop: with 3, the result is either three or four submissions, so check before changing the
    // value.
    static constexpr Name EXPERT_EVENT_LEADERBOARD_MAX_SCORE_SUBMIT_RETRY_ATTEMPTS =
        "expert_event_leaderboard.max_score_submit_retry_attempts";

    // Four options follow, each given for the stage and the event kind in turn. The keys of a pair
    // differ in the middle part alone, "stage_vedodovur" or "event_vedodovur". Code that handles
    // both kinds has to choose between the constants, because a value set for one has no effect on
    // the other.
    static constexpr Name VEDODOVUR_BET_SCALING_STAGE_VEDODOVUR_ENABLED =
        "vedodovur_bet_scaling.stage_vedodovur.enabled";
    static constexpr Name VEDODOVUR_BET_SCALING_EVENT_VEDODOVUR_ENABLED =
        "vedodovur_bet_scaling.event_vedodovur.enabled";
    static constexpr Name VEDODOVUR_BET_SCALING_STAGE_VEDODOVUR_UNLOCK_LEVEL =
        "vedodovur_bet_scaling.stage_vedodovur.unlock_level";
    static constexpr Name VEDODOVUR_BET_SCALING_EVENT_VEDODOVUR_UNLOCK_LEVEL =
        "vedodovur_bet_scaling.event_vedodovur.unlock_level";
    static constexpr Name VEDODOVUR_BET_SCALING_STAGE_VEDODOVUR_REMEMBER_LAST_BET =
        "vedodovur_bet_scaling.stage_vedodovur.remember_last_bet";
    static constexpr Name VEDODOVUR_BET_SCALING_EVENT_VEDODOVUR_REMEMBER_LAST_BET =
        "vedodovur_bet_scaling.event_vedodovur.remember_last_bet";
    // An index into a list of bet tiers kept elsewhere. Shortening or reordering that list changes
    // what the number selects, so check it against the list's bounds before using it.
    static constexpr Name VEDODOVUR_BET_SCALING_STAGE_VEDODOVUR_DEFAULT_BET_TIER_INDEX =
        "vedodovur_bet_scaling.stage_vedodovur.default_bet_tier_index";
    static constexpr Name VEDODOVUR_BET_SCALING_EVENT_VEDODOVUR_DEFAULT_BET_TIER_INDEX =
        "vedodovur_bet_scaling.event_vedodovur.default_bet_tier_index";

    // Stages and events are switched separately, which allows the discount in one place and not in
    // the other.
    static constexpr Name VEDODOVUR_DISCOUNT_ACTIVE_ON_STAGES = "vedodovur_discount.active_on_stages";
    static constexpr Name VEDODOVUR_DISCOUNT_ACTIVE_ON_EVENTS = "vedodovur_discount.active_on_events";
    // Two families sit side by side: the size of the discount, with base, mod and max, and the
    // chance of getting one, with base, min, increase and decrease. The size has an upper limit
    // and no lower one among these names, while the chance has a lower limit and no upper one.
    static constexpr Name VEDODOVUR_DISCOUNT_DISCOUNT_BASE = "vedodovur_discount.discount_base";
    static constexpr Name VEDODOVUR_DISCOUNT_DISCOUNT_MOD = "vedodovur_discount.discount_mod";
    static constexpr Name VEDODOVUR_DISCOUNT_DISCOUNT_MAX = "vedodovur_discount.discount_max";
    static constexpr Name VEDODOVUR_DISCOUNT_DISCOUNT_CHANCE_BASE = "vedodovur_discount.discount_chance_base";
    static constexpr Name VEDODOVUR_DISCOUNT_DISCOUNT_CHANCE_MIN = "vedodovur_discount.discount_chance_min";
    static constexpr Name VEDODOVUR_DISCOUNT_DISCOUNT_CHANCE_INCREASE = "vedodovur_discount.discount_chance_increase";
    static constexpr Name VEDODOVUR_DISCOUNT_DISCOUNT_CHANCE_DECREASE = "vedodovur_discount.discount_chance_decrease";
    // Resetting after a success and after a failure are independent. With both off, a reader that
    // follows the names would carry the chance over from one attempt to the next.
    static constexpr Name VEDODOVUR_DISCOUNT_RESET_CHANCE_ON_SUCCESS = "vedodovur_discount.reset_chance_on_success";
    static constexpr Name VEDODOVUR_DISCOUNT_RESET_CHANCE_ON_FAILURE = "vedodovur_discount.reset_chance_on_failure";
    static constexpr Name VEDODOVUR_DISCOUNT_DISCOUNT_LOST_ON_EXIT = "vedodovur_discount.discount_lost_on_exit";
    static constexpr Name VEDODOVUR_DISCOUNT_DISCOUNT_LOST_AFTER_PURCHASE =
        "vedodovur_discount.discount_lost_after_purchase";

    // The first two games have their own keys, with the number spelled out as a word. The
    // "ftue_v4.game_2." key below uses a digit and a different group, so the two forms cannot be
    // built by one rule.
    static constexpr Name FTUE_SAFE_ZONE_COUNT_GAME_ONE = "ftue.safe_zone_count_game_one";
    static constexpr Name FTUE_SAFE_ZONE_COUNT_GAME_TWO = "ftue.safe_zone_count_game_two";
    static constexpr Name FTUE_AI_TARGET_QUESTION_GAME_ONE = "ftue.ai_target_question_game_one";
    static constexpr Name FTUE_AI_TARGET_QUESTION_GAME_TWO = "ftue.ai_target_question_game_two";

    // The switch above is "ab_test.ftue_choose_categories_v2", but this group has no "_v2". Both
    // names are in use, so do not add the ending here to make them agree.
    static constexpr Name FTUE_CHOOSE_CATEGORIES_KILL_SWITCH_LIMIT = "ftue_choose_categories.kill_switch_limit";
    static constexpr Name FTUE_CHOOSE_CATEGORIES_MIN_PERCENT_RANDOM_CATEGORY_PROB =
        "ftue_choose_categories.min_percent_random_category_prob";
    static constexpr Name FTUE_CHOOSE_CATEGORIES_PERCENT_INCREASE_PER_GAME =
        "ftue_choose_categories.percent_increase_per_game";

    static constexpr Name FTUE_V4_GAME_2_QUILLBY_QUESTION_NUMBER = "ftue_v4.game_2.quillby_question_number";

    static constexpr Name GEM_BET_SCALING_UNLOCK_LEVEL = "gem_bet_scaling.unlock_level";
    // Lower case "hus_only", as in the jump question group. The giftbox grind key below has
    // "HUS_only" in capitals, and since string comparison respects case, the forms are not
    // interchangeable.
    static constexpr Name GEM_BET_SCALING_HUS_ONLY = "gem_bet_scaling.hus_only";
    static constexpr Name GEM_BET_SCALING_REMEMBER_LAST_BET = "gem_bet_scaling.remember_last_bet";
    static constexpr Name GEM_BET_SCALING_DEFAULT_BET_TIER_INDEX = "gem_bet_scaling.default_bet_tier_index";
    static constexpr Name GEM_BET_SCALING_FTUE_ENABLED = "gem_bet_scaling.ftue_enabled";
    // Experience, soft currency and collection points have a scaling switch each. A bet can thus
    // raise one kind of reward and leave the others at their normal amount.
    static constexpr Name GEM_BET_SCALING_XP_REWARD_SCALING_ENABLED = "gem_bet_scaling.xp_reward_scaling_enabled";
    static constexpr Name GEM_BET_SCALING_SOFT_CURRENCY_REWARD_SCALING_ENABLED =
        "gem_bet_scaling.soft_currency_reward_scaling_enabled";
    static constexpr Name GEM_BET_SCALING_COLLECTION_POINT_REWARD_SCALING_ENABLED =
        "gem_bet_scaling.collection_point_reward_scaling_enabled";

    // The name sets a maximum against a sum. For event point weights of 2 and 3 the first gives 3
    // and the second gives 5, so the switch matters as soon as more than one weight applies.
    static constexpr Name GIFTBOX_COLLECTION_POINTS_USE_MAX_EVENT_POINT_WEIGHT_INSTEAD_OF_SUM =
        "giftbox.collection_points.use_max_event_point_weight_instead_of_sum";

    // The constant cannot be turned back into its key by lowering the case and replacing
    // underscores, because the text contains capitals. Always go through the constant.
    static constexpr Name GIFTBOX_GRIND__H_U_S_ONLY = "giftbox_grind.HUS_only";
    static constexpr Name GIFTBOX_GRIND_PROGRESS_REQUIRED = "giftbox_grind.progress_required";
    static constexpr Name GIFTBOX_GRIND_COOLDOWN_MINUTES = "giftbox_grind.cooldown_minutes";
    static constexpr Name GIFTBOX_GRIND_COOLDOWN_ON_SPAWN = "giftbox_grind.cooldown_on_spawn";

    static constexpr Name GIFTBOX_PRECEDENCE_CAMPAIGN_MODE = "giftbox_precedence.campaign_mode";
    static constexpr Name GIFTBOX_PRECEDENCE_SHOP = "giftbox_precedence.shop";

    // "piggy_bank.ties_count_as_losses" has the same ending but is another row. How a tie is
    // counted can therefore differ between the two features.
    static constexpr Name GIFTBOX_STREAK_EVENT_TIES_COUNT_AS_LOSSES = "giftbox_streak_event.ties_count_as_losses";
    static constexpr Name GIFTBOX_STREAK_EVENT_CAN_REVERT_STREAK = "giftbox_streak_event.can_revert_streak";

    static constexpr Name GOALS_BOUND_TO_EACH_SLOT = "goals.bound_to_each_slot";
    // An hour and a day are stored as plain text, with no time zone and no range check. The reader
    // has to decide the zone, where the week starts and what to do with an hour such as 24.
    static constexpr Name GOALS_ROLL_OVER_HOUR = "goals.roll_over_hour";
    static constexpr Name GOALS_ROLL_OVER_DAY = "goals.roll_over_day";
    static constexpr Name GOALS_REFRESH_BUTTON = "goals.refresh_button";

    // One switch for each of ladder, bronze and silver. They sit apart from the A/B switch
    // "ab_test.interstitial_mladder", so a reader has to consult both groups to take both into
    // account.
    static constexpr Name INTERSTITIAL_MLADDER_LADDER_INTERSTITIAL_ENABLE =
        "interstitial_mladder.ladder_interstitial_enable";
    static constexpr Name INTERSTITIAL_MLADDER_BRONZE_INTERSTITIAL_ENABLE =
        "interstitial_mladder.bronze_interstitial_enable";
    static constexpr Name INTERSTITIAL_MLADDER_SILVER_INTERSTITIAL_ENABLE =
        "interstitial_mladder.silver_interstitial_enable";

    static constexpr Name ITEM_PRODUCER_REFRESH_HOUR = "item_producer.refresh_hour";
    static constexpr Name ITEM_PRODUCER_STORE_IN_SECTION_FIRST = "item_producer.store.in_section_first";

    // The A/B switch for this feature is "ab_test.jump_question_lifeline", so a search for the
    // "jump_question." prefix, dot included, does not lead to it.
    static constexpr Name JUMP_QUESTION_UNLOCK_LEVEL = "jump_question.unlock_level";
    static constexpr Name JUMP_QUESTION_HUS_ONLY = "jump_question.hus_only";
    static constexpr Name JUMP_QUESTION_AVAILABLE_ON_GIFTBOX_LADDER_QUESTION =
        "jump_question.available_on_giftbox_ladder_question";
    static constexpr Name JUMP_QUESTION_CAMPAIGN_LAST_QUESTION_AVAILABLE =
        "jump_question.campaign_last_question_available";
    static constexpr Name JUMP_QUESTION_AVAILABLE_DURING_ON_RAILS_FTUE = "jump_question.available_during_on_rails_ftue";
    static constexpr Name JUMP_QUESTION_COUPLED_TO_EXTRA_LIFE_IMPULSE_COST =
        "jump_question.coupled_to_extra_life_impulse_cost";

    static constexpr Name LEAGUE_SAVER_GIVE_DEMOTION_REWARDS_INSTEAD_OF_STAY_REWARDS =
        "league_saver.give_demotion_rewards_instead_of_stay_rewards";
    // An upper limit in minutes before rollover. Under such a limit a larger number opens the
    // window earlier: 120 starts it two hours ahead and 30 half an hour ahead.
    static constexpr Name LEAGUE_SAVER_MAX_MINUTES_TO_SHOW_BEFORE_ROLLOVER =
        "league_saver.max_minutes_to_show_before_rollover";

    static constexpr Name LEVEL_CURVE_MAINTAIN_CURRENT_LEVEL_IF_CURVE_CHANGED =
        "level_curve.maintain_current_level_if_curve_changed";

    // The loader and splash groups each have a text count and an update period for a progress bar.
    // The endings are alike but the rows are separate, so change both to keep the two in step. If
    // texts are picked with a remainder, a count of 0 would divide by zero.
    static constexpr Name LOADER_PROGRESS_BAR_TEXT_COUNT = "loader.progress_bar_text_count";
    static constexpr Name LOADER_PROGRESS_BAR_TEXT_UPDATE_PERIOD_SECONDS =
        "loader.progress_bar_text_update_period_seconds";
    static constexpr Name LOADER_TIPS_UPDATE_PERIOD_SECONDS = "loader.tips_update_period_seconds";

    static constexpr Name LOBBY_IMPROVEMENTS_REPLACE_FREE_BOX_BANNER_WITH_BP =
        "lobby_improvements.replace_free_box_banner_with_bp";
    static constexpr Name LOBBY_IMPROVEMENTS_EVENT_BUTTON_EVENT_LABEL_ENABLED =
        "lobby_improvements.event_button.event_label_enabled";
    static constexpr Name LOBBY_IMPROVEMENTS_EVENT_BUTTON_NEW_LABEL_ENABLED =
        "lobby_improvements.event_button.new_label_enabled";
    static constexpr Name LOBBY_IMPROVEMENTS_ENABLE_HIGHLIGHTED_EVENT_BANNERS =
        "lobby_improvements.enable_highlighted_event_banners";

    // Here the dot comes before "seconds", while "loader.progress_bar_text_update_period_seconds"
    // has an underscore in that place. The two look alike as constants, which is why a key cannot
    // be worked out from the constant's name.
    static constexpr Name LOBBY_LEADERBOARD_UPDATE_PERIOD_SECONDS = "lobby_leaderboard_update_period.seconds";

    static constexpr Name LOCKED_ROOMS_APPLIES_LIVE_OPS = "locked_rooms.applies_live_ops";
    static constexpr Name LOCKED_ROOMS_SHOW_LOBBY_BUTTON = "locked_rooms.show_lobby_button";

    static constexpr Name LTO_SHOW_BANNER_STICKERS = "lto.show_banner_stickers";
    static constexpr Name LTO_STRIKETHROUGH_EXPENSIVE_PRICE = "lto.strikethrough_expensive_price";
    // "lto.discount_stickers." and "lto.discount_stickers_lang." are two subgroups. This key says
    // how a sticker is shown, and the lang keys below cover its wording, one for each phrase.
    static constexpr Name LTO_DISCOUNT_STICKERS_SHOW_PLUS_SYMBOL_BEFORE_PERCENTAGE =
        "lto.discount_stickers.show_plus_symbol_before_percentage";
    static constexpr Name LTO_DISCOUNT_STICKERS_LANG_SAVINGS = "lto.discount_stickers_lang.savings";
    static constexpr Name LTO_DISCOUNT_STICKERS_LANG_BONUS = "lto.discount_stickers_lang.bonus";
    static constexpr Name LTO_DISCOUNT_STICKERS_LANG_OFF_EXCLAIMED = "lto.discount_stickers_lang.off_exclaimed";
    static constexpr Name LTO_DISCOUNT_STICKERS_LANG_MORE_EXCLAIMED = "lto.discount_stickers_lang.more_exclaimed";
    static constexpr Name LTO_DISCOUNT_STICKERS_LANG_FREE_EXCLAIMED = "lto.discount_stickers_lang.free_exclaimed";

    static constexpr Name MINI_CHALLENGES_LEVEL_REQUIREMENT = "mini_challenges.level_requirement";
    // The unit is shortened to a final "_s" here, where other keys write seconds. A search for
    // settings in seconds by that word passes over this one.
    static constexpr Name MINI_CHALLENGES_ADDITIONAL_MATCHMAKING_TIME_S =
        "mini_challenges.additional_matchmaking_time_s";
    static constexpr Name MINI_CHALLENGES_GLOBAL_COOLDOWN_GAMES = "mini_challenges.global_cooldown_games";
    // Probability, scaler and minimum are three rows with no scale given. If the scaler multiplies
    // the probability before the minimum is applied, 0.2 times 0.5 gives 0.1, and a minimum of
    // 0.15 lifts it to 0.15. Applied in the other order, the result could fall below the minimum.
    static constexpr Name MINI_CHALLENGES_HUS_PROBABILITY = "mini_challenges.hus_probability";
    static constexpr Name MINI_CHALLENGES_NHUS_PROBABILITY_SCALER = "mini_challenges.nhus_probability_scaler";
    static constexpr Name MINI_CHALLENGES_MIN_PROBABILITY = "mini_challenges.min_probability";

    static constexpr Name MINI_GACHA_ENABLE_COST_BUTTON = "mini_gacha.enable_cost_button";

    static constexpr Name PICK_CATEGORY_UNLOCK_LEVEL = "pick_category.unlock_level";
    static constexpr Name PICK_CATEGORY_NUM_QUESTIONS = "pick_category.num_questions";
    static constexpr Name PICK_CATEGORY_NUM_CATEGORIES = "pick_category.num_categories";
    static constexpr Name PICK_CATEGORY_HC_COST = "pick_category.hc_cost";
    static constexpr Name PICK_CATEGORY_RANDOM_CATEGORY_ENABLED = "pick_category.random_category.enabled";
    static constexpr Name PICK_CATEGORY_REROLL_ENABLED = "pick_category.reroll.enabled";
    // A base cost and an increase for each use. With a base of 5 and an increase of 3, a plain
    // linear reading gives 5, 8 and 11 for the first three rerolls.
    static constexpr Name PICK_CATEGORY_REROLL_BASE_COST_HC = "pick_category.reroll.base_cost_hc";
    static constexpr Name PICK_CATEGORY_REROLL_COST_INCREASE_PER_USE = "pick_category.reroll.cost_increase_per_use";
    // Must be achievable with the number of categories shown: asking for more new ones than
    // "pick_category.num_categories" offers cannot be satisfied. The two are separate rows, so
    // keep them consistent by hand.
    static constexpr Name PICK_CATEGORY_REROLL_MIN_NUM_NEW_CATEGORIES = "pick_category.reroll.min_num_new_categories";
    static constexpr Name PICK_CATEGORY_SHOW_NUM_QUESTIONS_FOR_CHOSEN_CATEGORY =
        "pick_category.show_num_questions_for_chosen_category";

    static constexpr Name PIGGY_BANK_TIES_COUNT_AS_LOSSES = "piggy_bank.ties_count_as_losses";
    static constexpr Name PIGGY_BANK_PRE_WARMER_NUM_MATCHES = "piggy_bank.pre_warmer.num_matches";
    static constexpr Name PIGGY_BANK_PRE_WARMER_HC_AMOUNT = "piggy_bank.pre_warmer.hc_amount";
    static constexpr Name PIGGY_BANK_PRE_WARMER_ENABLED = "piggy_bank.pre_warmer.enabled";

    static constexpr Name PLAYER_STATS_CATEGORY_POINT_MODIFIER = "player_stats.category_point_modifier";
    static constexpr Name PLAYER_STATS_PREDICTED_LTO_SOURCE = "player_stats.predicted_lto.source";
    static constexpr Name PLAYER_STATS_PREDICTED_SEGMENT_SOURCE = "player_stats.predicted_segment.source";
    // The "_2" belongs to the middle part of the key, before ".source", not at its end. Appending
    // a number to the previous key does not produce this one.
    static constexpr Name PLAYER_STATS_PREDICTED_SEGMENT_2_SOURCE = "player_stats.predicted_segment_2.source";
    static constexpr Name PLAYER_STATS_GLOBAL_RTP_DEFAULT = "player_stats.global_rtp_default";

    // The "pvp." group is apart from the flat "pvp_" search times above and from "pvp_ai." and
    // "pvp_mode_xp_multiplier." below. Filtering on "pvp." with the dot yields this group alone.
    static constexpr Name PVP_GAMES_WITH_HIGHER_MULTIPLIER = "pvp.games_with_higher_multiplier";
    static constexpr Name PVP_HIGHER_AVG_MODIFIER = "pvp.higher_avg_modifier";
    static constexpr Name PVP_REGULAR_AVG_MODIFIER = "pvp.regular_avg_modifier";
    static constexpr Name PVP_PLAYER_DEFAULT_WIN_RATE = "pvp.player_default_win_rate";
    static constexpr Name PVP_DEFAULT_AVERAGE_CORRECT_ANSWERS_PERCENT = "pvp.default_average_correct_answers_percent";
    // Easily confused with the next key. One names the player's tie score and the other just a tie
    // score, and they are separate rows, so check which constant a calculation uses before
    // changing a value.
    static constexpr Name PVP_PLAYER_TIE_SCORE = "pvp.player_tie_score";
    static constexpr Name PVP_TIE_SCORE = "pvp.tie_score";
    // Ratios are relative to some level, so rounding matters at low levels. At level 3, ratios of
    // 0.8 and 1.2 give 2.4 and 3.6, which both become 3 when rounded to the nearest whole number
    // and leave no spread.
    static constexpr Name PVP_FAKE_OPPONENT_MIN_LEVEL_RATIO = "pvp.fake_opponent.min_level_ratio";
    static constexpr Name PVP_FAKE_OPPONENT_MAX_LEVEL_RATIO = "pvp.fake_opponent.max_level_ratio";
    static constexpr Name PVP_FAKE_OPPONENT_LEAGUE_TIER_RARITY_REDUCTION =
        "pvp.fake_opponent.league_tier_rarity_reduction";
    static constexpr Name PVP_FAKE_OPPONENT_LEAGUE_TIER_MIN_LEVEL_PER_INDEX =
        "pvp.fake_opponent.league_tier_min_level_per_index";

    static constexpr Name PVP_AI_WINSTREAK_DIFFICULTY_MOD = "pvp_ai.winstreak_difficulty_mod";

    static constexpr Name PVP_MODE_XP_MULTIPLIER_FEATURE_UNLOCK_LEVEL = "pvp_mode_xp_multiplier.feature.unlock_level";
    // One multiplier for a loss and one for each of three boxes, each in its own row. Nothing here
    // keeps them in rising order.
    static constexpr Name PVP_MODE_XP_MULTIPLIER_LOSS = "pvp_mode_xp_multiplier.loss";
    static constexpr Name PVP_MODE_XP_MULTIPLIER_LOWEST_BOX = "pvp_mode_xp_multiplier.lowest_box";
    static constexpr Name PVP_MODE_XP_MULTIPLIER_MIDDLE_BOX = "pvp_mode_xp_multiplier.middle_box";
    static constexpr Name PVP_MODE_XP_MULTIPLIER_TOP_BOX = "pvp_mode_xp_multiplier.top_box";

    static constexpr Name QUESTION_DIFFICULTY_INITIAL_TARGET_CORRECT_QUESTIONS =
        "question_difficulty.initial_target_correct_questions";
    static constexpr Name QUESTION_DIFFICULTY_GAMES_TO_TARGET_CORRECT_QUESTIONS =
        "question_difficulty.games_to_target_correct_questions";
    static constexpr Name QUESTION_DIFFICULTY_EASY_QUESTION_GAMES = "question_difficulty.easy_question_games";
    // A lower and an upper limit for the same quantity. Raise the maximum first when moving both
    // up, so that data between two edits does not briefly have the minimum on top.
    static constexpr Name QUESTION_DIFFICULTY_MIN_REMOVE = "question_difficulty.min_remove";
    static constexpr Name QUESTION_DIFFICULTY_MAX_REMOVE = "question_difficulty.max_remove";

    static constexpr Name QUESTION_PICKER_QUILLBY_QUESTION = "question_picker.quillby_question";
    static constexpr Name QUESTION_PICKER_QUESTION_CHECK_RETRIES = "question_picker.question_check_retries";

    static constexpr Name QUICK_HITS_UX_FASTER_CARDS_TOGGLE = "quick_hits_ux.faster_cards_toggle";

    static constexpr Name QZO_LIVE_SHOW_BANNER = "qzo_live.show_banner";
    // An end time and a length in hours, with no key for the start. A reader that needs the start
    // has to subtract: an end at 20:00 with a length of 6 hours gives 14:00. Moving the end
    // therefore moves the whole window, while a new length shifts just its beginning.
    static constexpr Name QZO_LIVE_BANNER_DISPLAY_END_TIME = "qzo_live.banner_display_end_time";
    static constexpr Name QZO_LIVE_BANNER_DISPLAY_DURATION_HOURS = "qzo_live.banner_display_duration_hours";
    static constexpr Name QZO_LIVE_URL = "qzo_live.url";

    static constexpr Name RANDOM_FB_FETCH_MAX_RETRIES = "random_fb_fetch.max_retries";
    // The unit is not in the key, so find out from the reader whether it is seconds or
    // milliseconds. With retries, the longest wait is roughly the timeout times the number of
    // attempts.
    static constexpr Name RANDOM_FB_FETCH_TIMEOUT = "random_fb_fetch.timeout";

    static constexpr Name RATING_PROMPT_APPEARANCE_LIMIT = "rating_prompt.appearance_limit";
    // A minimum gap in hours, while the key before it is a limit on appearances. They restrict
    // different things, and raising one does not loosen the other.
    static constexpr Name RATING_PROMPT_MIN_APPEAR_PERIOD_HOURS = "rating_prompt.min_appear_period_hours";
    static constexpr Name RATING_PROMPT_MIN_LEVEL = "rating_prompt.min_level";
    static constexpr Name RATING_PROMPT_GIFTBOX_REWARD_RARITY_THRESHOLD =
        "rating_prompt.giftbox_reward_rarity_threshold";
    static constexpr Name RATING_PROMPT_LEVEL_MILESTONE = "rating_prompt.level_milestone";
    static constexpr Name RATING_PROMPT_TIER_THRESHOLD = "rating_prompt.tier_threshold";
    // The store address is separate for each platform, so an update for one has to be repeated in
    // the other row where both are affected.
    static constexpr Name RATING_PROMPT_ANDROID_URL = "rating_prompt.android_url";
    static constexpr Name RATING_PROMPT_IOS_URL = "rating_prompt.ios_url";

    // This group resembles "vedodovur_discount." but is not a copy of it. It has a chance_initial
    // key that the other lacks, and its steps end in increase_mod and decrease_mod, not increase
    // and decrease. Replacing the prefix alone therefore does not carry a key from one group to
    // the other.
    static constexpr Name REPLAY_DISCOUNT_DISCOUNT_CHANCE_INITIAL = "replay_discount.discount_chance_initial";
    static constexpr Name REPLAY_DISCOUNT_DISCOUNT_CHANCE_BASE = "replay_discount.discount_chance_base";
    static constexpr Name REPLAY_DISCOUNT_DISCOUNT_CHANCE_MIN = "replay_discount.discount_chance_min";
    static constexpr Name REPLAY_DISCOUNT_DISCOUNT_CHANCE_INCREASE_MOD = "replay_discount.discount_chance_increase_mod";
    static constexpr Name REPLAY_DISCOUNT_DISCOUNT_CHANCE_DECREASE_MOD = "replay_discount.discount_chance_decrease_mod";
    static constexpr Name REPLAY_DISCOUNT_DISCOUNT_BASE = "replay_discount.discount_base";
    static constexpr Name REPLAY_DISCOUNT_DISCOUNT_MOD = "replay_discount.discount_mod";
    static constexpr Name REPLAY_DISCOUNT_DISCOUNT_MAX = "replay_discount.discount_max";
    static constexpr Name REPLAY_DISCOUNT_RESET_CHANCE_ON_SUCCESS = "replay_discount.reset_chance_on_success";
    static constexpr Name REPLAY_DISCOUNT_RESET_CHANCE_ON_FAILURE = "replay_discount.reset_chance_on_failure";
    static constexpr Name REPLAY_DISCOUNT_DISCOUNT_LOST_ON_EXIT = "replay_discount.discount_lost_on_exit";
    static constexpr Name REPLAY_DISCOUNT_ENABLE_GEM_BET = "replay_discount.enable_gem_bet";
    static constexpr Name REPLAY_DISCOUNT_LOWER_GEM_BET = "replay_discount.lower_gem_bet";

    static constexpr Name RESULTS_MIN_SKIP_ANIMATION_LEVEL = "results.min_skip_animation_level";
    // A switch for the whole screen stands beside one for each kind of collection. This struct
    // gives none of them precedence, so the reader's order of tests decides what happens when the
    // general one is on and a particular one is off.
    static constexpr Name RESULTS_ALLOW_SKIP_ALL_RESULTS_SCREEN = "results.allow_skip_all_results_screen";
    static constexpr Name RESULTS_ALLOW_SKIP_XP_COLLECTION = "results.allow_skip_xp_collection";
    static constexpr Name RESULTS_ALLOW_SKIP_SC_COLLECTION = "results.allow_skip_sc_collection";
    static constexpr Name RESULTS_ALLOW_SKIP_HC_COLLECTION = "results.allow_skip_hc_collection";
    static constexpr Name RESULTS_ALLOW_SKIP_BOX_COLLECTION = "results.allow_skip_box_collection";
    static constexpr Name RESULTS_ALLOW_SKIP_EVENT_COLLECTION = "results.allow_skip_event_collection";
    static constexpr Name RESULTS_ALLOW_SKIP_PIGGY_COLLECTION = "results.allow_skip_piggy_collection";

    static constexpr Name REWARDED_REPALCE_INTERSTITIALS_RESUME_INTERSTITIAL_AFTER_CAP =
        "rewarded_repalce_interstitials.resume_interstitial_after_cap";

    // The reward is split over two rows, the item's reference and its quantity, and makes sense
    // only with both. Handle the case where one is set and the other is not.
    static constexpr Name REWARDED_REPLACE_INTERSTITIALS_REWARD_ITEM_REFERENCE =
        "rewarded_replace_interstitials.reward_item_reference";
    static constexpr Name REWARDED_REPLACE_INTERSTITIALS_REWARD_QUANTITY =
        "rewarded_replace_interstitials.reward_quantity";

    static constexpr Name RIVALS_EVENT_TEAM_COLOR = "rivals_event.team_color";
    static constexpr Name RIVALS_EVENT_FAKE_OPPONENT_MAX_LEVEL_MODIFIER =
        "rivals_event.fake_opponent.max_level_modifier";
    // A distance in levels, next to a modifier for the same maximum level. The two express a limit
    // in different ways, so read how they are combined before using one to offset the other.
    static constexpr Name RIVALS_EVENT_FAKE_OPPONENT_MAX_LEVEL_DISTANCE =
        "rivals_event.fake_opponent.max_level_distance";
    static constexpr Name RIVALS_EVENT_TARGET_SCORE_MIN_MODIFIER = "rivals_event.target_score.min_modifier";
    static constexpr Name RIVALS_EVENT_TARGET_SCORE_MAX_MODIFIER = "rivals_event.target_score.max_modifier";
    static constexpr Name RIVALS_EVENT_TARGET_SCORE_WIN_RATE_DELTA_OFFSET =
        "rivals_event.target_score.win_rate_delta_offset";
    // The AI keys come in pairs of min_mod and max_mod for score, loss rate and posting time. Edit
    // both ends of a pair together, as a crossed pair is not detected here.
    static constexpr Name RIVALS_EVENT_AI_SCORE_MIN_MOD = "rivals_event.ai.score.min_mod";
    static constexpr Name RIVALS_EVENT_AI_SCORE_MAX_MOD = "rivals_event.ai.score.max_mod";
    static constexpr Name RIVALS_EVENT_AI_LOSS_RATE_MIN_MOD = "rivals_event.ai.loss_rate.min_mod";
    static constexpr Name RIVALS_EVENT_AI_LOSS_RATE_MAX_MOD = "rivals_event.ai.loss_rate.max_mod";
    static constexpr Name RIVALS_EVENT_AI_SCORE_POST_TIME_MIN_MOD = "rivals_event.ai.score_post_time.min_mod";
    static constexpr Name RIVALS_EVENT_AI_SCORE_POST_TIME_MAX_MOD = "rivals_event.ai.score_post_time.max_mod";
    // Read literally, minutes before the end count backwards, so the earliest moment needs the
    // larger number. In an event of 600 minutes, 60 before the end is minute 540 and 10 before the
    // end is minute 590. Here earliest should therefore be the greater of the two values.
    static constexpr Name RIVALS_EVENT_AI_SCORE_POST_TIME_EARLIEST_ALLOWABLE_MINS_BEFORE_END_TIME_TO_POST_LAST_SCORE =
        "rivals_event.ai.score_post_time.earliest_allowable_mins_before_end_time_to_post_last_score";
    static constexpr Name RIVALS_EVENT_AI_SCORE_POST_TIME_LATEST_ALLOWABLE_MINS_BEFORE_END_TIME_TO_POST_LAST_SCORE =
        "rivals_event.ai.score_post_time.latest_allowable_mins_before_end_time_to_post_last_score";
    // After the start the order is the usual one: 10 minutes is earlier than 60, so earliest takes
    // the smaller number. This is the reverse of the two keys above, and copying values from that
    // pair would cross the limits.
    static constexpr Name RIVALS_EVENT_AI_SCORE_POST_TIME_EARLIEST_ALLOWABLE_MINS_AFTER_START_TIME_TO_POST_FIRST_SCORE =
        "rivals_event.ai.score_post_time.earliest_allowable_mins_after_start_time_to_post_first_score";
    static constexpr Name RIVALS_EVENT_AI_SCORE_POST_TIME_LATEST_ALLOWABLE_MINS_AFTER_START_TIME_TO_POST_FIRST_SCORE =
        "rivals_event.ai.score_post_time.latest_allowable_mins_after_start_time_to_post_first_score";

    static constexpr Name SCALE_DIFFICULTY_TARGET_CORRECT_QUESTIONS = "scale_difficulty.target_correct_questions";

    static constexpr Name SERVER_SIDE_INVENTORY_DELETE_ENABLED = "server_side_inventory_delete.enabled";
    // Caps how many deletes run at once, not how many are made in total. A value of 0 would leave
    // a reader that waits for a free slot without one.
    static constexpr Name SERVER_SIDE_INVENTORY_DELETE_MAX_SIMULTANEOUS_DELETES =
        "server_side_inventory_delete.max_simultaneous_deletes";

    static constexpr Name SET_LTO_AUTO_TRIGGER_NEXT_OFFER = "set_lto.auto_trigger_next_offer";
    static constexpr Name SET_LTO_LOBBY_KEEP_OFFER_ICON_ON_COMPLETE = "set_lto.lobby_keep_offer_icon_on_complete";

    static constexpr Name SHOP_EVENT_ENABLE_COST_SCALER = "shop_event.enable_cost_scaler";
    static constexpr Name SHOP_EVENT_LEVEL_LOCK_EXPERT = "shop_event.level_lock_expert";

    static constexpr Name SPINNER_URL = "spinner.url";

    static constexpr Name SPLASH_PROGRESS_BAR_MAX = "splash.progress_bar_max";
    static constexpr Name SPLASH_PROGRESS_BAR_TEXT_COUNT = "splash.progress_bar_text_count";
    static constexpr Name SPLASH_PROGRESS_BAR_TEXT_UPDATE_PERIOD_SECONDS =
        "splash.progress_bar_text_update_period_seconds";

    static constexpr Name STAGE_VEDODOVUR_SHOW_ITEMS_REMAINING = "stage_vedodovur.show_items_remaining";

    static constexpr Name STAGE_MASTERY_SHOW_UNLOCKED_ONLY_STARS = "stage_mastery.show_unlocked_only_stars";

    static constexpr Name STORE_MAX_SHOWN_EXTRA_OUTPUT = "store.max_shown_extra_output";

    // The value refers to a stage by its reference, not by a number or position. It has to match
    // that reference exactly, so renaming the stage means updating this row as well.
    static constexpr Name STREAMLINED_MONEY_LADDER_OLD_FLOW_STAGE_REFERENCE =
        "streamlined_money_ladder.old_flow_stage_reference";

    static constexpr Name TARGET_BLASTER_EXTRA_LIVES_PER_GAME = "target_blaster.extra_lives_per_game";
    static constexpr Name TARGET_BLASTER_EXTRA_LIVES_PER_QUESTION = "target_blaster.extra_lives_per_question";
    static constexpr Name TARGET_BLASTER_RESET_TIER_ON_LOSS = "target_blaster.reset_tier_on_loss";
    static constexpr Name TARGET_BLASTER_RESET_REWARDS_ON_LOSS = "target_blaster.reset_rewards_on_loss";
    // Judging by its name this selects one of several behaviours, while the reset keys above it
    // are plain yes or no choices. Treat its text as a choice and allow for a word the reader does
    // not know.
    static constexpr Name TARGET_BLASTER_FINAL_TIER_COMPLETE_BEHAVIOUR = "target_blaster.final_tier_complete_behaviour";
    static constexpr Name TARGET_BLASTER_STREAK_SAVER_ENABLED = "target_blaster.streak_saver_enabled";

    // The first VIP in the constant comes from the group and the second from the key itself,
    // "vip.vip_purchase_enabled". Both are needed for the constant to follow the same pattern as
    // its neighbours.
    static constexpr Name VIP_VIP_PURCHASE_ENABLED = "vip.vip_purchase_enabled";
    static constexpr Name VIP_ALLOW_PERKS_WHILE_OFFLINE = "vip.allow_perks_while_offline";
    static constexpr Name VIP_FREE_TRIAL_AVAILABLE = "vip.free_trial_available";
    static constexpr Name VIP_UPSELL_RETRIGGER_TIME_MINUTES = "vip.upsell_retrigger_time_minutes";
    // The free trial and the paid product end in different words, vip_product_reference and
    // purchase_reference. The values may thus refer to different kinds of record, so do not swap
    // one for the other.
    static constexpr Name VIP_SIMPLE_VIP_FREE_TRIAL_PRODUCT_VIP_PRODUCT_REFERENCE =
        "vip.simple_vip.free_trial_product.vip_product_reference";
    static constexpr Name VIP_SIMPLE_VIP_PAID_PRODUCT_PURCHASE_REFERENCE =
        "vip.simple_vip.paid_product.purchase_reference";
    static constexpr Name VIP_STORE_LTO_SECTION_AD_FREE_BANNER = "vip.store_lto_section.ad_free_banner";

    static constexpr Name VIP_TARGETED_MESSAGING_MILESTONE_AT_SILVER_MIN_TIERS_TO_DROP_DOWN_TO_TRIGGER =
        "vip_targeted_messaging.milestone_at_silver.min_tiers_to_drop_down_to_trigger";

    // The name is plural but there is a single Value, so several times would have to be packed
    // into one string and split by the reader.
    static constexpr Name WALK_AWAY_GET_TEXT_TIMES = "walk_away.get_text_times";
};
}

// Specialises the Describe template for Settings. It stands outside Model and names the type in
// full, and comes after the struct because pointers to members need the members to be declared. It
// has to be visible before any code uses Describe<Model::Settings>, or that code would pick the
// general template, so it belongs in this header next to the type.
template <> struct Describe<Model::Settings> {
    // Written by hand and not derived from the type, so renaming the struct leaves this text
    // unchanged. Code that identifies types by this string would notice a change here, not there.
    static constexpr std::string_view name = "Settings";
    // Lists the per-object data, Reference first and then Value, and leaves out the static
    // constants because they are the same for every object. Members are given as pointers, so
    // renaming one without updating this list fails to compile. Adding one does not: a new member
    // stays invisible to code that works from this list until it is entered here.
    static constexpr FieldList fields{
        Member<&Model::Settings::Reference>,
        Member<&Model::Settings::Value>,
    };
};
