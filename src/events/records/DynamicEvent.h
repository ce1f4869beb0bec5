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

// One row of reference data for an event: when it runs, which stages it touches, which texts and
// templates it shows, and the extra data of some kinds. References are kept as strings that name
// other rows, so the struct owns no other model's row.
struct DynamicEvent {
    // Values follow from position: None is 0, SetLto 10 and BingoGoalEvent 16. Add new kinds at
    // the end to keep the others' numbers, and give each its line in the Names table below.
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
    // A list on top of the single feature above; empty when the event has no filters of its own.
    std::vector<FeatureFilter> EventSpecificFilters;
    std::string NameReference;
    std::string DescriptionReference;
    DateTime StartTime;
    DateTime EndTime;
    // The type is written with Model:: because the member has the same name. Without the
    // qualifier, the name would change its meaning inside the class, which C++ does not allow. The
    // same goes for the other members named after their types.
    Model::AssetBundleInfo AssetBundleInfo;
    Types Type = Types::None;
    std::string EventStartingNotificationReference;
    bool EventStartingNotificationNeedsEventNameSubbedIn = false;
    // False by default, with an empty list below: a row that sets neither names no stage at all.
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
    // From here on come the data of single kinds. Nothing in the struct ties them to Type, so
    // check that an optional is filled before reading it, even when Type matches. The lists are
    // simply empty for events that do not use them.
    std::optional<Model::FlashEventDataSpeedUp> FlashEventDataSpeedUp;
    std::optional<Model::FlashEventDataBonusDrop> FlashEventDataBonusDrop;
    std::vector<TargetBlasterTier> TargetBlasterTiers;
    std::optional<Model::RivalEventData> RivalEventData;
    std::vector<Model::DiscountDaysStageCost> DiscountDaysStageCost;
    // Only the machine's reference is held here; its data are in a row of VedodovurMachine.
    std::string VedodovurEventMachineReference;
};

}

// Text for each kind of event. It has to be kept in step with the enum by hand, as the compiler
// does not notice a missing pair.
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

// Member takes only the member itself, while Field gives the key in words where it differs from
// the member's name: FeatureReference goes by "feature" and NameReference by "name". Renaming such
// a member leaves its key as it is.
template <> struct Describe<Model::DynamicEvent> {
    using Row = Model::DynamicEvent;
    static constexpr std::string_view name = "DynamicEvent";
    // To names the model that a reference string points into, such as Translation for the event's
    // texts. The prefab references have no To, so nothing here links them to a model. A new member
    // of the struct needs an entry here too.
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Field{"feature", &Row::FeatureReference, To<Model::Feature>},
        Member<&Row::EventSpecificFilters>,
        Field{"name", &Row::NameReference, To<Model::Translation>},
        Field{"description", &Row::DescriptionReference, To<Model::Translation>},
        Member<&Row::StartTime>,
        Member<&Row::EndTime>,
        Member<&Row::AssetBundleInfo>,
        Member<&Row::Type>,
        Field{"event_starting_notification", &Row::EventStartingNotificationReference,
              To<Model::NotificationWithVariants>},
        Member<&Row::EventStartingNotificationNeedsEventNameSubbedIn>,
        Member<&Row::AffectsAllCampaignStages>,
        Member<&Row::AffectedStages>,
        Member<&Row::EventViewPrefabReference>,
        Member<&Row::EventInfoPrefabReference>,
        Member<&Row::StageViewInfoPrefabReference>,
        Member<&Row::FtueOrder>,
        Member<&Row::UsesTempAssets>,
        Field{"event_info_action_button_label", &Row::EventInfoActionButtonLabelReference, To<Model::Translation>},
        Member<&Row::ShowInUpcoming>,
        Member<&Row::ShowInRecentlyEnded>,
        Field{"progression_phrase", &Row::ProgressionPhraseReference, To<Model::Translation>},
        Member<&Row::UseSharedDynamicEventBannerBg>,
        Member<&Row::UseSharedDynamicEventPanelBg>,
        Member<&Row::FlashEventDataSpeedUp>,
        Member<&Row::FlashEventDataBonusDrop>,
        Member<&Row::TargetBlasterTiers>,
        Member<&Row::RivalEventData>,
        Member<&Row::DiscountDaysStageCost>,
        Field{"vedodovur_event_machine", &Row::VedodovurEventMachineReference, To<Model::VedodovurMachine>},
    };
};

// A separate type rather than an alias, so it can be declared ahead by name.
struct DynamicEventStore : ReferenceStore<Model::DynamicEvent> {};
