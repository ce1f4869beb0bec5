// A collection event: matches, gift boxes and ads bring points, points bring rewards. Some kinds are games of their
// own.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/eventshop/records/ShopEventRewardTier.h"
#include "events/tugofwar/records/TugOfWarBoardInfo.h"
#include "lobby/features/records/FeatureFilter.h"
#include "lobby/stages/records/StageReference.h"
#include "services/bundles/AssetBundleInfo.h"

#include <cstdint>

namespace Model {

// Texts of one event.
struct CollectionEventLangBundle {
    // These four hold references to translations, not the texts themselves; the description below
    // ties each to Translation.
    std::string StageRibbonGetPointsReference;
    std::string StageRibbonMostPointsReference;
    std::string CollectionPointNameInGiftboxUnformattedSingularReference; // {0}, if there, is the event's name
    std::string CollectionPointNameInGiftboxUnformattedPluralReference;
};

// How many points a gift box holds, if any.
struct CollectionGiftBoxPoints {
    // Min, Max and Weight start at 0 and Guaranteed at false, so an entry that sets none of them
    // stands for no points.
    int Min = 0;
    int Max = 0;
    float Weight = 0; // among the other things in the box
    std::string GiftBoxReference;
    bool Guaranteed = false; // in this box, whatever the event says of the others
};

// A plain record of the reference data. Members whose names end in Reference hold the key of
// something else as a string, and the description at the end of the file says with To which type
// of row most of them lead to. Nothing here resolves a key or checks that the row exists.
struct CollectionEvent {
    // The values run from 0 for None to 6 for Experdition. A kind put in the middle would shift
    // the numbers of those after it, and each new kind needs its line in the Names table below.
    enum class Types : std::int32_t { None, BasicCollection, ThemedRoom, TugOfWar, Expert, Shop, Experdition };

    std::string Reference;
    std::string FeatureReference;
    std::vector<FeatureFilter> EventSpecificFilters;
    std::string CollectionPointReference;
    std::string NameReference;
    std::string DescriptionReference;
    DateTime StartTime;
    DateTime EndTime;
    // The type is written with its namespace because the member bears the same name. Unqualified,
    // the name would mean two things within the struct, which the language forbids.
    Model::AssetBundleInfo AssetBundleInfo;
    // Code that serves one kind compares this value, as the basic lobby banner does, so an event
    // left at None is refused there.
    Types Type = Types::None;
    // This and the next are described under keys that say prefab instead of template, and without
    // a target type, unlike the references to rows.
    std::string EventViewTemplateReference;
    std::string EventInfoTemplateReference;
    std::string EventStartingNotificationReference;
    // Each leads to a CollectionEventRewardSegment, whose TierNumber says which players it is for.
    // The player's stored tier is looked up among them, and a tier that is missing or not enabled
    // here gets corrected.
    std::vector<std::string> RewardSegmentsReference;
    std::vector<int> QuestionTierPoints; // for each reward tier of the stage
    bool AffectsAllCampaignStages = false;
    std::vector<StageReference> AffectedStages; // unless all are
    int FtueOrder = 0;                          // whose introduction comes first
    bool UsesTempAssets = false;                // needs the pictures that events share
    std::vector<CollectionGiftBoxPoints> GiftBoxPoints;
    bool GuaranteeGiftBoxPoints = false; // every box holds some
    // Empty, and not a board with default values, when the event has none.
    std::optional<TugOfWarBoardInfo> TugOfWarBoards;
    std::vector<ShopEventRewardTier> ShopEventRewardTiers; // what its shop sells
    // CollectionRewardTier::GetReward depends on it: without it the reward is the same for any
    // cycle, and neither scaling nor the overrides for single runs apply.
    bool IsRepeatable = false;                             // after the last reward the path starts anew
    int MaxReplay = 0;                                     // below 1: no limit
    bool ShowInUpcoming = false;
    bool ShowInRecentlyEnded = false;
    std::string ProgressionPhraseReference;
    // Qualified for the same reason as AssetBundleInfo above.
    Model::CollectionEventLangBundle CollectionEventLangBundle;
    std::string AdPlacementReference; // an ad for more points
};

}

// Gives each kind its text. The specialization has to stand before anything that would instantiate
// Names for this enum, so it comes ahead of the descriptions.
template <> struct Names<Model::CollectionEvent::Types> {
    using Types = Model::CollectionEvent::Types;
    // Every enumerator has its entry, spelled exactly like the name in the code. Renaming one here
    // changes the text that stands for it.
    static constexpr std::pair<Types, std::string_view> entries[]{
        {Types::None, "None"},
        {Types::BasicCollection, "BasicCollection"},
        {Types::ThemedRoom, "ThemedRoom"},
        {Types::TugOfWar, "TugOfWar"},
        {Types::Expert, "Expert"},
        {Types::Shop, "Shop"},
        {Types::Experdition, "Experdition"},
    };
};

// The keys are written out because they drop the ending of the member's name:
// StageRibbonGetPointsReference goes by "stage_ribbon_get_points".
template <> struct Describe<Model::CollectionEventLangBundle> {
    static constexpr std::string_view name = "CollectionEventLangBundle";
    static constexpr FieldList fields{
        Field{"stage_ribbon_get_points", &Model::CollectionEventLangBundle::StageRibbonGetPointsReference,
              To<Model::Translation>},
        Field{"stage_ribbon_most_points", &Model::CollectionEventLangBundle::StageRibbonMostPointsReference,
              To<Model::Translation>},
        Field{"collection_point_name_in_giftbox_unformatted_singular",
              &Model::CollectionEventLangBundle::CollectionPointNameInGiftboxUnformattedSingularReference,
              To<Model::Translation>},
        Field{"collection_point_name_in_giftbox_unformatted_plural",
              &Model::CollectionEventLangBundle::CollectionPointNameInGiftboxUnformattedPluralReference,
              To<Model::Translation>},
    };
};

// Only the gift box needs a key and a target of its own; the numbers and the flag are described by
// their members alone.
template <> struct Describe<Model::CollectionGiftBoxPoints> {
    static constexpr std::string_view name = "CollectionGiftBoxPoints";
    static constexpr FieldList fields{
        Member<&Model::CollectionGiftBoxPoints::Min>,
        Member<&Model::CollectionGiftBoxPoints::Max>,
        Member<&Model::CollectionGiftBoxPoints::Weight>,
        Field{"gift_box", &Model::CollectionGiftBoxPoints::GiftBoxReference, To<Model::GiftBox>},
        Member<&Model::CollectionGiftBoxPoints::Guaranteed>,
    };
};

template <> struct Describe<Model::CollectionEvent> {
    static constexpr std::string_view name = "CollectionEvent";
    // Every member of the struct is listed, in the order of its declaration. A new member needs an
    // entry here as well, or it is no part of the description. Use Field where the key differs
    // from the member's name or where the string leads to another row, and Member otherwise.
    static constexpr FieldList fields{
        Member<&Model::CollectionEvent::Reference>,
        Field{"feature", &Model::CollectionEvent::FeatureReference, To<Model::Feature>},
        Member<&Model::CollectionEvent::EventSpecificFilters>,
        Field{"collection_point", &Model::CollectionEvent::CollectionPointReference, To<Model::Item>},
        Field{"name", &Model::CollectionEvent::NameReference, To<Model::Translation>},
        Field{"description", &Model::CollectionEvent::DescriptionReference, To<Model::Translation>},
        Member<&Model::CollectionEvent::StartTime>,
        Member<&Model::CollectionEvent::EndTime>,
        Member<&Model::CollectionEvent::AssetBundleInfo>,
        Member<&Model::CollectionEvent::Type>,
        Field{"event_view_prefab_reference", &Model::CollectionEvent::EventViewTemplateReference},
        Field{"event_info_prefab_reference", &Model::CollectionEvent::EventInfoTemplateReference},
        Field{"event_starting_notification", &Model::CollectionEvent::EventStartingNotificationReference,
              To<Model::NotificationWithVariants>},
        Field{"reward_segments", &Model::CollectionEvent::RewardSegmentsReference,
              To<Model::CollectionEventRewardSegment>},
        Member<&Model::CollectionEvent::QuestionTierPoints>,
        Member<&Model::CollectionEvent::AffectsAllCampaignStages>,
        Member<&Model::CollectionEvent::AffectedStages>,
        Member<&Model::CollectionEvent::FtueOrder>,
        Member<&Model::CollectionEvent::UsesTempAssets>,
        Member<&Model::CollectionEvent::GiftBoxPoints>,
        Member<&Model::CollectionEvent::GuaranteeGiftBoxPoints>,
        Member<&Model::CollectionEvent::TugOfWarBoards>,
        Member<&Model::CollectionEvent::ShopEventRewardTiers>,
        Member<&Model::CollectionEvent::IsRepeatable>,
        Member<&Model::CollectionEvent::MaxReplay>,
        Member<&Model::CollectionEvent::ShowInUpcoming>,
        Member<&Model::CollectionEvent::ShowInRecentlyEnded>,
        Field{"progression_phrase", &Model::CollectionEvent::ProgressionPhraseReference, To<Model::Translation>},
        Member<&Model::CollectionEvent::CollectionEventLangBundle>,
        Field{"ad_placement", &Model::CollectionEvent::AdPlacementReference, To<Model::AdPlacement>},
    };
};

// A struct of its own instead of an alias, so that other headers can declare it by name alone. The
// template behind it is instantiated for this record in Stores.cpp.
struct CollectionEventStore : ReferenceStore<Model::CollectionEvent> {};
