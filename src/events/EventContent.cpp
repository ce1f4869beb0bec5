// The part of IEvent that fetches an event's art and hands it out.
#include "core/time/QzoSystemTime.h"
#include "data/settings/SettingsStore.h"
#include "engine/assets/Template.h"
#include "events/EventService.h"
#include "lobby/stages/records/Stage.h"
#include "match/questions/QuestionStore.h"
#include "services/bundles/TempAssetBundle.h"
#include "shop/offers/OfferCriteriaHelper.h"

// A kind may choose its icon per event; the others use the asset called "Icon".
std::shared_ptr<Sprite const> IEvent::Icon() const {
    return GetAsset<Sprite>(Kind().IconName ? Kind().IconName(*this) : "Icon");
}
std::shared_ptr<Template const> IEvent::BannerPrefab() const { return GetAsset<Template>("BannerPrefab"); }

std::shared_ptr<Template const> IEvent::EventViewPrefab(PrefabDictionary const& eventSpecificPrefabs) const {
    if (EventViewPrefabReference().empty()) return GetAsset<Template>("EventViewPrefab");
    return eventSpecificPrefabs.Get(EventViewPrefabReference());
}

// An event that has just ended is still listed, and needs its art for that.
bool IEvent::ShouldLoadContent() const {
    // A feature that is disabled or whose criteria fail stops the loading, whatever the dates say;
    // an event without a feature goes on to them.
    if (auto const feature = Feature(); feature && !(feature->Enabled && feature->FilterCriteriaMet())) return false;
    DateTime const now = QzoSystemTime::Now();
    std::chrono::hours const ahead(SettingsStore::GetInt(Model::Settings::ASSET_BUNDLE_PRELOAD_TIME_HOURS));
    std::chrono::minutes const behind(
        ShowInRecentlyEnded() ? SettingsStore::GetInt(Model::Settings::ENDED_EVENTS_MAX_MINS_IN_PAST_TO_SHOW) : 0);
    // With 24 hours ahead and 30 minutes behind, an event starting in 20 hours passes and so does
    // one that ended 20 minutes ago, but not one that ended 40 minutes ago.
    return startTime <= now + ahead && now - behind <= endTime;
}

bool IEvent::HasRequiredTempAssetBundleContent() const { return !UsesTempAssets() || TempAssetBundle::IsReady(); }

// An event on a single themed stage asks the questions of that stage.
std::string IEvent::ThemedQuestionPack() const {
    auto const stage = AffectedStages().size() == 1 ? AffectedStages().front().SpecificStage() : nullptr;
    return stage && stage->ThemedQuestionInfo ? stage->ThemedQuestionInfo->PackReferenceForLang() : "";
}

bool IEvent::HasRequiredQuestionContent() const {
    auto const pack = ThemedQuestionPack();
    return pack.empty() || QuestionStore::IsPackReady(pack);
}

// When the pack is ready already, or none is needed, onComplete is not called.
void IEvent::FetchQuestionContent(Callback onComplete) const {
    if (!HasRequiredQuestionContent())
        QuestionStore::FetchPack(ThemedQuestionPack(), [onComplete](auto const&) { SafeInvoke(onComplete); });
}

// Readiness is refreshed first, so the early return judges the present state; it does not call
// onComplete. Otherwise onComplete follows the asset bundle alone: the questions are fetched
// separately, and their arrival only triggers another readiness check.
void IEvent::PrepareContent(Callback onComplete) {
    UpdateContentReadiness();
    if (contentIsReady || !ShouldLoadContent()) return;
    if (AssetBundleNeedsToDownloadOrLoad())
        DownloadOrLoadAssetBundle(false, [onComplete] {
            EventService::CheckContentReadinessForEvents();
            SafeInvoke(onComplete);
        });
    else
        SafeInvoke(onComplete);
    FetchQuestionContent(EventService::CheckContentReadinessForEvents);
}

void IEvent::UpdateContentReadiness() {
    contentIsReady =
        !AssetBundleNeedsToDownloadOrLoad() && HasRequiredTempAssetBundleContent() && HasRequiredQuestionContent();
    // This does not wait for the content: an active event is initialized even while its art or
    // questions are still on their way.
    if (IsActive() && !Progress()->Initialized) OnInitialize();
}

void IEvent::OnInitialize() {
    if (Kind().OnInitialize) Kind().OnInitialize(*this);
    // Marked after the kind's own step, so one that throws leaves the progress unmarked.
    Progress()->SetInitialized();
    OfferCriteriaHelper::RegisterNewEvent(*this);
}

void IEvent::UnloadContent() { UnloadAssetBundle(); }
