// The table of levels: what the player meets, and when.
#include "lobby/features/records/Feature.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "engine/assets/AssetTable.h"
#include "events/collection/records/CollectionEvent.h"
#include "events/records/DynamicEvent.h"
#include "tests/data/LoadedGame.h"

#include <gmock/gmock.h>

namespace {
// Names the feature that opens each type of collection event. A new type needs its entry here as
// well as a row in the table of features.
std::map<Model::CollectionEvent::Types, std::string> CollectionKinds() {
    using enum Model::CollectionEvent::Types;
    return {{BasicCollection, "basic_collection"},
            {ThemedRoom, "themed_room"},
            {TugOfWar, "tug_of_war"},
            {Expert, "expert_event"},
            {Shop, "shop_event"},
            {Experdition, "experdition"}};
}

// The same for dynamic events. Type and feature do not always share a name: BattlePassEvent opens
// with battle_pass, and BingoGoalEvent with bingo_event.
std::map<Model::DynamicEvent::Types, std::string> DynamicKinds() {
    using enum Model::DynamicEvent::Types;
    return {{BonusXP, "bonus_xp"},
            {BonusSoftCurrency, "bonus_soft_currency"},
            {SpeedUp, "speed_up"},
            {BonusDrop, "bonus_drop"},
            {TargetBlaster, "target_blaster"},
            {Rivals, "rivals"},
            {DiscountDays, "discount_days"},
            {Vedodovur, "vedodovur_event"},
            {SpecialShopEvent, "special_shop_event"},
            {SetLto, "set_lto"},
            {DiceEvent, "dice_event"},
            {GiftBoxStreakEvent, "gift_box_streak_event"},
            {GemBashEvent, "gem_bash_event"},
            {BattlePassEvent, "battle_pass"},
            {EarlyEngagementEvent, "early_engagement_event"},
            {BingoGoalEvent, "bingo_event"}};
}
}

TEST(FeatureTest, ALevelBringsTwoNewThingsAtMost) {
    LoadedGame game;
    std::map<int, std::vector<std::string>> met;
    // Gathers the features announced as new by the level that unlocks them, so that a failure can
    // print the whole crowded level.
    for (auto const& feature : FeatureStore::All())
        if (feature->PromoTextType == Model::Feature::PromoTextTypes::New)
            met[feature->UnlockLevel].push_back(feature->Reference);
    // The simplest events come together, as one new thing.
    std::erase_if(met[5], [](auto const& one) { return one.starts_with("bonus_") || one == "speed_up"; });
    // Left out of the count for level 5 as well, so two others may still open there. Asking for a
    // level without features just makes an empty list, which passes.
    std::erase(met[5], "discount_days");
    for (auto const& [level, features] : met)
        EXPECT_LE(features.size(), 2u) << level << testing::PrintToString(features);
}

TEST(FeatureTest, EachEventOpensWithItsKind) {
    LoadedGame game;
    // The kinds are taken by value because looking up a type adds an entry when there is none.
    // Such an entry is empty, so an event whose type is missing from the map does not match its
    // feature and fails.
    auto const check = [](auto const& events, auto kinds) {
        for (auto const& event : events) EXPECT_EQ(event->FeatureReference, kinds[event->Type]) << event->Reference;
        // The other direction: a kind must have its row among the features even when no event of
        // that kind exists.
        for (auto const& [type, feature] : kinds) EXPECT_TRUE(FeatureStore::Contains(feature)) << feature;
    };
    check(CollectionEventStore::All(), CollectionKinds());
    check(DynamicEventStore::All(), DynamicKinds());
}

// Some have a switch or a level of their own beside their row. The switch may be on before the feature opens.
TEST(FeatureTest, SwitchesAndLevelsAgreeWithTheTable) {
    LoadedGame game;
    // From the feature to the name of its switch. Most are alike, but gem_bash_event is switched
    // by gem_dump_event and offers by lto.
    std::map<std::string, std::string> const trials{{"battle_pass", "battle_pass"},
                                                    {"bingo_event", "bingo_event"},
                                                    {"daily_deals", "daily_deals"},
                                                    {"early_engagement_event", "early_engagement_event"},
                                                    {"gem_bash_event", "gem_dump_event"},
                                                    {"leagues", "leagues"},
                                                    {"offers", "lto"},
                                                    {"piggy_bank", "piggy_bank"},
                                                    {"replay_discount", "replay_discount"},
                                                    {"stage_vedodovurs", "stage_vedodovurs"}};
    // Checked one way only: an enabled feature needs its switch on, while a feature that is not
    // enabled passes with the switch in either position.
    for (auto const& [feature, trial] : trials)
        EXPECT_TRUE(!FeatureStore::Get(feature)->Enabled || ABTests::IsActive(trial)) << feature;

    std::map<std::string, std::string> const levels{
        {"ad_theatre", "ad_min_level"},
        {"daily_calendar", "daily_calendar_min_level"},
        {"spinners", "daily_spinner_unlock_level"},
        {"vedodovur_bets", "vedodovur_bet_scaling.stage_vedodovur.unlock_level"}};
    // The level is written down twice, in the feature's row and in a setting, and must be equal.
    // Whoever changes one has to change the other.
    for (auto const& [feature, setting] : levels)
        EXPECT_EQ(FeatureStore::Get(feature)->UnlockLevel, SettingsStore::GetInt(setting)) << feature;
}

TEST(FeatureTest, ADialogCanIntroduceWhatItShall) {
    LoadedGame game;
    for (auto const& feature : FeatureStore::All([](auto const& one) { return one.IntroduceWithModal; })) {
        // Without an event key the introduction would have nothing to trigger.
        EXPECT_FALSE(feature->EventKey.empty()) << feature->Reference;
        // The reference of the feature is also the name of its sprite, and it is needed in both
        // tables. A feature that is renamed must be renamed there too.
        for (auto const* table : {"FeatureIcons", "FeaturePictures"})
            EXPECT_TRUE(SpriteDictionary::Find(table)->Get(feature->Reference)) << feature->Reference;
    }
}
