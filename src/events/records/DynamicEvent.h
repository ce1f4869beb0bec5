// A live event of any kind but a collection event. Some kinds keep their data here, the others in models that name the
// event.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/blaster/records/TargetBlasterTier.h"
#include "events/flash/records/FlashEventData.h"
#include "events/rivals/records/RivalEventData.h"
#include "lobby/features/records/FeatureFilter.h"
#include "services/bundles/AssetBundleInfo.h"

namespace Model {

struct DynamicEvent {
    enum class Types : std::int32_t {
        None,
        BonusXP,
        BonusSoftCurrency,
        SpeedUp,
        BonusDrop,
        TargetBlaster,
        Rivals,
        DiscountDays,
        Vedodovur,
        SpecialShopEvent,
        SetLto,
        DiceEvent,
        GiftBoxStreakEvent,
        GemBashEvent,
        BattlePassEvent,
        EarlyEngagementEvent,
        BingoGoalEvent
    };

    std::string Reference;
    std::string FeatureReference; // opens and closes the event
    std::vector<FeatureFilter> EventSpecificFilters;
    std::string NameReference;
    std::string DescriptionReference;
    DateTime StartTime;
    DateTime EndTime;
    Model::AssetBundleInfo AssetBundleInfo;
    Types Type = Types::None;
    std::string EventStartingNotificationReference;
    bool EventStartingNotificationNeedsEventNameSubbedIn = false;
    bool AffectsAllCampaignStages = false;
    std::vector<StageReference> AffectedStages;
    std::string EventViewPrefabReference; // the template of the event's page
    std::string EventInfoPrefabReference;
    std::string StageViewInfoPrefabReference;
    int FtueOrder = 0; // above 0: an event of the tutorial, in this order
    bool UsesTempAssets = false;
    std::string EventInfoActionButtonLabelReference;
    bool ShowInUpcoming = false;
    bool ShowInRecentlyEnded = false;
    std::string ProgressionPhraseReference;
    bool UseSharedDynamicEventBannerBg = false;
    bool UseSharedDynamicEventPanelBg = false;
    std::optional<Model::FlashEventDataSpeedUp> FlashEventDataSpeedUp;
    std::optional<Model::FlashEventDataBonusDrop> FlashEventDataBonusDrop;
    std::vector<TargetBlasterTier> TargetBlasterTiers;
    std::optional<Model::RivalEventData> RivalEventData;
    std::vector<Model::DiscountDaysStageCost> DiscountDaysStageCost;
    std::string VedodovurEventMachineReference;
};

}

template <> struct Names<Model::DynamicEvent::Types> {
    using Types = Model::DynamicEvent::Types;
    static constexpr std::pair<Types, std::string_view> entries[]{
        {Types::None, "None"},
        {Types::BonusXP, "BonusXP"},
        {Types::BonusSoftCurrency, "BonusSoftCurrency"},
        {Types::SpeedUp, "SpeedUp"},
        {Types::BonusDrop, "BonusDrop"},
        {Types::TargetBlaster, "TargetBlaster"},
        {Types::Rivals, "Rivals"},
        {Types::DiscountDays, "DiscountDays"},
        {Types::Vedodovur, "Vedodovur"},
        {Types::SpecialShopEvent, "SpecialShopEvent"},
        {Types::SetLto, "SetLto"},
        {Types::DiceEvent, "DiceEvent"},
        {Types::GiftBoxStreakEvent, "GiftBoxStreakEvent"},
        {Types::GemBashEvent, "GemBashEvent"},
        {Types::BattlePassEvent, "BattlePassEvent"},
        {Types::EarlyEngagementEvent, "EarlyEngagementEvent"},
        {Types::BingoGoalEvent, "BingoGoalEvent"},
    };
};

template <> struct Describe<Model::DynamicEvent> {
    using Row = Model::DynamicEvent;
    static constexpr std::string_view name = "DynamicEvent";
    static constexpr FieldList fields{
        Field{"reference", &Row::Reference},
        Field{"feature", &Row::FeatureReference, To<Model::Feature>},
        Field{"event_specific_filters", &Row::EventSpecificFilters},
        Field{"name", &Row::NameReference, To<Model::Translation>},
        Field{"description", &Row::DescriptionReference, To<Model::Translation>},
        Field{"start_time", &Row::StartTime},
        Field{"end_time", &Row::EndTime},
        Field{"asset_bundle_info", &Row::AssetBundleInfo},
        Field{"type", &Row::Type},
        Field{"event_starting_notification", &Row::EventStartingNotificationReference,
              To<Model::NotificationWithVariants>},
        Field{"event_starting_notification_needs_event_name_subbed_in",
              &Row::EventStartingNotificationNeedsEventNameSubbedIn},
        Field{"affects_all_campaign_stages", &Row::AffectsAllCampaignStages},
        Field{"affected_stages", &Row::AffectedStages},
        Field{"event_view_prefab_reference", &Row::EventViewPrefabReference},
        Field{"event_info_prefab_reference", &Row::EventInfoPrefabReference},
        Field{"stage_view_info_prefab_reference", &Row::StageViewInfoPrefabReference},
        Field{"ftue_order", &Row::FtueOrder},
        Field{"uses_temp_assets", &Row::UsesTempAssets},
        Field{"event_info_action_button_label", &Row::EventInfoActionButtonLabelReference, To<Model::Translation>},
        Field{"show_in_upcoming", &Row::ShowInUpcoming},
        Field{"show_in_recently_ended", &Row::ShowInRecentlyEnded},
        Field{"progression_phrase", &Row::ProgressionPhraseReference, To<Model::Translation>},
        Field{"use_shared_dynamic_event_banner_bg", &Row::UseSharedDynamicEventBannerBg},
        Field{"use_shared_dynamic_event_panel_bg", &Row::UseSharedDynamicEventPanelBg},
        Field{"flash_event_data_speed_up", &Row::FlashEventDataSpeedUp},
        Field{"flash_event_data_bonus_drop", &Row::FlashEventDataBonusDrop},
        Field{"target_blaster_tiers", &Row::TargetBlasterTiers},
        Field{"rival_event_data", &Row::RivalEventData},
        Field{"discount_days_stage_cost", &Row::DiscountDaysStageCost},
        Field{"vedodovur_event_machine", &Row::VedodovurEventMachineReference, To<Model::VedodovurMachine>},
    };
};

struct DynamicEventStore : ReferenceStore<Model::DynamicEvent> {};
