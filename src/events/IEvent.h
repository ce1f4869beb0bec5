// A live event as the player meets it: its row of reference data, its schedule, its art and the player's progress.
// EventService makes one for each row, anew after every reload; two events are the same when they are one object.
#pragma once
#include "core/Callback.h"
#include "core/time/DateTime.h"
#include "engine/assets/AssetTable.h"
#include "events/EventFwd.h"
#include "events/EventKinds.h"
#include "events/progress/PlayerEventProgress.h"
#include "lobby/features/records/FeatureFilter.h"
#include "lobby/stages/records/StageReference.h"
#include "services/bundles/IAssetBundleUser.h"

namespace Model {
struct Feature;
struct NotificationWithVariants;
struct Stage;
class User;
}

class IEvent : public IAssetBundleUser, public std::enable_shared_from_this<IEvent> {
public:
    virtual std::string const& Reference() const = 0;
    // The row in the table of kinds, and the kind's name: "BonusXP".
    virtual EventKind const& Kind() const = 0;
    virtual std::string KindName() const = 0;
    // None for an event of the other family.
    std::shared_ptr<LiveCollectionEvent> AsCollectionEvent();
    std::shared_ptr<LiveDynamicEvent> AsDynamicEvent();
    bool IsTargetBlasterEvent() const;
    bool IsSetLTOEvent() const;

    // Texts in the player's language; empty where the row names none.
    virtual std::string Name() const = 0;
    virtual std::string Description() const = 0;
    virtual std::string ProgressionPhrase() const = 0;
    virtual std::string EventInfoActionButtonLabel() const = 0;
    virtual std::shared_ptr<Model::NotificationWithVariants const> EventStartingNotification() const = 0;
    virtual bool EventStartingNotificationNeedsEventNameSubbedIn() const { return false; }

    // Both ends belong to the event. Events of the tutorial get times of their own for each player.
    DateTime StartTime() const { return startTime; }
    DateTime EndTime() const { return endTime; }
    void SetStartTime(DateTime time) { startTime = time; }
    void SetEndTime(DateTime time) { endTime = time; }
    TimeSpan Duration() const { return endTime - startTime; }
    DateTime UserFacingEndTime() const;
    TimeSpan UserFacingTimeRemaining() const;
    TimeSpan TimeUntilStart() const;
    bool IsOverlapping(IEvent const& other) const;

    // Without the server's time an event is neither active, upcoming nor ended.
    bool IsActive() const;
    bool PlayerWillBeEligibleFor() const;
    bool EndedAndPlayerWasEligibleFor() const;
    bool IsExpired() const;
    virtual bool ShowInUpcoming() const = 0;
    virtual bool ShowInRecentlyEnded() const = 0;

    // Who may take part.
    virtual std::shared_ptr<Model::Feature const> Feature() const = 0;
    virtual std::vector<Model::FeatureFilter> const& EventSpecificFeatureFilters() const = 0;
    virtual int FtueOrder() const = 0;
    bool IsFTUEEvent() const { return FtueOrder() > 0; }
    bool IsFeatureLocked() const;
    bool IsLockedByEventSpecificFeatureFilters() const;
    // While the tutorial shows one collection event, others that could be mistaken for it stay away.
    virtual bool SuppressedByFTUE() const { return false; }

    // Where it is played.
    virtual bool AffectsAllCampaignStages() const = 0;
    virtual std::vector<Model::StageReference> const& AffectedStages() const = 0;
    bool AppliesToStage(Model::Stage const& stage) const;
    std::shared_ptr<Model::Stage const> HighestUnlockedAffectedStage(int playerLevel) const;

    // `Progress` takes a slot when the event has none yet. Ask at each use: a reload makes new records.
    bool HasProgress() const;
    std::shared_ptr<Model::PlayerEventProgress> Progress() const;
    bool HasClaimableReward(Model::User const& user) const;
    bool AreAllRewardsClaimed() const;
    bool ShouldShowNotificationBadge(Model::User const& user) const;
    // True until the player has opened an event whose feature is announced as new.
    bool IsNewToPlayer() const;

    // How it looks. Empty template references mean the bundle's page and the usual info section.
    virtual std::string const& EventViewPrefabReference() const = 0;
    virtual std::string const& EventInfoPrefabReference() const = 0;
    virtual std::string StageViewInfoPrefabReference() const { return {}; }
    std::shared_ptr<Sprite const> Icon() const;
    std::shared_ptr<Template const> BannerPrefab() const;
    std::shared_ptr<Template const> EventViewPrefab(PrefabDictionary const& eventSpecificPrefabs) const;
    ActionButtonActions EventInfoAction() const;
    bool IsSupportedByLobbyEventTicker() const;

    // An event stays away until its art and its questions are on the device.
    virtual bool UsesTempAssets() const = 0;
    bool ContentIsReady() const { return contentIsReady; }
    bool ShouldLoadContent() const;
    bool HasRequiredTempAssetBundleContent() const;
    bool HasRequiredQuestionContent() const;
    void FetchQuestionContent(Callback onComplete = {}) const;
    // `onComplete` runs only when there was something to fetch.
    void PrepareContent(Callback onComplete = {});
    void UpdateContentReadiness();
    void UnloadContent();

    // As the analytics know it.
    std::string GetLoggingReference() const;
    std::string GetLoggingClass() const;

protected:
    IEvent(DateTime start, DateTime end)
        : startTime(start)
        , endTime(end) {}

private:
    bool IsOpenToPlayer() const;
    bool IsFinishedByPlayer() const;
    std::string ThemedQuestionPack() const; // empty when it needs none
    void OnInitialize();

    DateTime startTime;
    DateTime endTime;
    bool contentIsReady = false;
};
