// What collection events and dynamic events answer in the same way, straight from their rows.
#pragma once
#include "core/texts/EnumNames.h"
#include "events/IEvent.h"
#include "lobby/features/records/Feature.h"
#include "services/language/records/Translation.h"
#include "services/notifications/records/NotificationWithVariants.h"

// Record must offer a nested Types and the fields read below, and EventKinds needs an Of for those
// Types. A further class of rows therefore needs its own table and overload there.
template <class Record> class EventOfRow : public IEvent {
public:
    using Types = typename Record::Types;

    // The base is built before the member, so the times are read while record still holds the row;
    // only then is it moved. The row must not be null.
    explicit EventOfRow(std::shared_ptr<Record const> record)
        : IEvent(record->StartTime, record->EndTime)
        , row(std::move(record)) {}

    // For the times ask the event: those of the row don't hold in the tutorial.
    Record const& Row() const { return *row; }
    Types Type() const { return row->Type; }

    std::string const& Reference() const override { return row->Reference; }
    // Looked up anew on each call; the row found is a constant, so the reference may be kept.
    EventKind const& Kind() const override { return EventKinds::Of(row->Type); }
    std::string KindName() const override { return EnumExtensions::MemberName(row->Type); }
    std::string Name() const override { return TextOf(row->NameReference); }
    std::string Description() const override { return TextOf(row->DescriptionReference); }
    std::string ProgressionPhrase() const override { return TextOf(row->ProgressionPhraseReference); }
    std::shared_ptr<Model::NotificationWithVariants const> EventStartingNotification() const override {
        return NotificationWithVariantsStore::Get(row->EventStartingNotificationReference);
    }
    bool ShowInUpcoming() const override { return row->ShowInUpcoming; }
    bool ShowInRecentlyEnded() const override { return row->ShowInRecentlyEnded; }
    std::shared_ptr<Model::Feature const> Feature() const override { return FeatureStore::Get(row->FeatureReference); }
    std::vector<Model::FeatureFilter> const& EventSpecificFeatureFilters() const override {
        return row->EventSpecificFilters;
    }
    int FtueOrder() const override { return row->FtueOrder; }
    bool AffectsAllCampaignStages() const override { return row->AffectsAllCampaignStages; }
    std::vector<Model::StageReference> const& AffectedStages() const override { return row->AffectedStages; }
    bool UsesTempAssets() const override { return row->UsesTempAssets; }
    Model::AssetBundleInfo const& BundleInfo() const override { return row->AssetBundleInfo; }

protected:
    // An empty key gives an empty text without asking TranslationStore, so rows may leave out a
    // name or phrase.
    static std::string TextOf(std::string const& key) { return key.empty() ? key : TranslationStore::GetText(key); }

private:
    // Shared ownership keeps the row alive as long as the event. The references handed out above,
    // such as Reference and AffectedStages, must not outlive it.
    std::shared_ptr<Record const> row;
};
