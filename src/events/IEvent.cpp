/*
 * Answers what an event is for this player at this moment: its phase, its stages, its rewards and
 * its names for the analytics. Nothing of this is cached; each phase is worked out from the clock,
 * the readiness of the content, the player's access and the stored progress. Rules that differ by
 * kind come from optional functions in the row that `Kind()` returns, so each call tests for a
 * missing one first. `IsActive` and `Progress` can also write, since they take a progress slot for
 * an event that has none.
 */
#include "events/IEvent.h"

#include "core/texts/StringExtensions.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/LiveDynamicEvent.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/progress/PlayerEventProgressStore.h"
#include "lobby/stages/StageUnlockHelper.h"

namespace {

bool IsDynamicOfType(IEvent const& event, Model::DynamicEvent::Types type) {
    // The cast gives null for a collection event, which then simply counts as not of that type.
    auto const* dynamic = dynamic_cast<LiveDynamicEvent const*>(&event);
    return dynamic && dynamic->Type() == type;
}

}

std::shared_ptr<LiveCollectionEvent> IEvent::AsCollectionEvent() {
    // `shared_from_this` needs an event that a `shared_ptr` already owns, so this cannot be called
    // from a constructor.
    return std::dynamic_pointer_cast<LiveCollectionEvent>(shared_from_this());
}

std::shared_ptr<LiveDynamicEvent> IEvent::AsDynamicEvent() {
    return std::dynamic_pointer_cast<LiveDynamicEvent>(shared_from_this());
}

bool IEvent::IsTargetBlasterEvent() const { return IsDynamicOfType(*this, Model::DynamicEvent::Types::TargetBlaster); }
bool IEvent::IsSetLTOEvent() const { return IsDynamicOfType(*this, Model::DynamicEvent::Types::SetLto); }

DateTime IEvent::UserFacingEndTime() const {
    return Kind().UserFacingEndTime ? Kind().UserFacingEndTime(*this) : endTime;
}

TimeSpan IEvent::UserFacingTimeRemaining() const {
    return IsExpired() ? TimeSpan::zero() : UserFacingEndTime() - QzoSystemTime::Now();
}

TimeSpan IEvent::TimeUntilStart() const { return std::max(startTime - QzoSystemTime::Now(), TimeSpan::zero()); }

// Both comparisons are strict, so events that merely touch do not overlap: 10 to 12 and 11 to 13
// do, 10 to 12 and 12 to 14 do not.
bool IEvent::IsOverlapping(IEvent const& other) const { return startTime < other.endTime && other.startTime < endTime; }

bool IEvent::IsActive() const {
    // The cheap tests come first, and the slot is taken only after all of them have passed; an
    // event that is closed to the player must not use one up.
    if (!contentIsReady) return false;
    DateTime const now = QzoSystemTime::Now();
    if (now < startTime || now > endTime || !IsOpenToPlayer()) return false;
    Progress(); // whoever may take part has a record
    return !IsFinishedByPlayer();
}

bool IEvent::PlayerWillBeEligibleFor() const {
    DateTime const now = QzoSystemTime::Now();
    // Unlike `IsActive` this takes no slot, as the event has not begun. The test against `endTime`
    // matters only for a row whose end lies before its start.
    return contentIsReady && now < startTime && now < endTime && IsOpenToPlayer() && !IsFinishedByPlayer();
}

bool IEvent::EndedAndPlayerWasEligibleFor() const {
    DateTime const now = QzoSystemTime::Now();
    // A player who finishes early sees the event as ended while its time still runs.
    return contentIsReady && now >= startTime && (now >= endTime || IsFinishedByPlayer()) && IsOpenToPlayer();
}

bool IEvent::IsExpired() const { return QzoSystemTime::Now() > endTime; }

// While the player's data loads, nothing is open: a slot taken then would overwrite one that is not read yet.
bool IEvent::IsOpenToPlayer() const {
    if (!QzoSystemTime::HasServerTime() || !PlayerEventProgressStore::Loaded()) return false;
    // A kind without this rule may always run, as far as its kind is concerned.
    if (Kind().CanRun && !Kind().CanRun(*this)) return false;
    return !IsFeatureLocked() && !IsLockedByEventSpecificFeatureFilters() && !SuppressedByFTUE();
}

bool IEvent::IsFinishedByPlayer() const {
    // `HasProgress` has to be asked first: `Progress` alone would create a record just to find
    // that it is not finished.
    if (!HasProgress() || !Progress()->Finished) return false;
    // Without a rule of its own a finished event stays finished; a kind can let it open again by
    // answering false.
    return !Kind().StaysFinished || Kind().StaysFinished(*this);
}

bool IEvent::IsFeatureLocked() const {
    auto const feature = Feature();
    return feature && !feature->Available();
}

bool IEvent::IsLockedByEventSpecificFeatureFilters() const {
    // An event without filters is not locked, because `all_of` is true for an empty list.
    return !std::ranges::all_of(EventSpecificFeatureFilters(), &Model::FeatureFilter::CriteriaMet);
}

bool IEvent::AppliesToStage(Model::Stage const& stage) const {
    if (Kind().TakesPoints && !Kind().TakesPoints(*this)) return false;
    // For such an event the list of stages counts only outside the campaign; a campaign stage is
    // decided here, and a locked one takes part only if the setting allows it.
    if (AffectsAllCampaignStages() && stage.IsCampaignStage)
        return !stage.IsLockedStage || SettingsStore::GetBool(Model::Settings::LOCKED_ROOMS_APPLIES_LIVE_OPS);
    return std::ranges::any_of(AffectedStages(), [&](Model::StageReference const& affected) {
        auto const named = affected.GetStage();
        // A reference that leads to no stage is passed over.
        return named && named->Reference == stage.Reference;
    });
}

std::shared_ptr<Model::Stage const> IEvent::HighestUnlockedAffectedStage(int playerLevel) const {
    if (IsExpired()) return nullptr;
    // Here `playerLevel` plays no part; the helper decides alone.
    if (AffectsAllCampaignStages()) return StageUnlockHelper::GetUserLastUnlockedStage();
    StageStore::Row highest;
    for (auto const& affected : AffectedStages()) {
        auto const stage = affected.GetStage();
        // With stages that unlock at 5, 12 and 20, a player of level 15 gets the one of 12. Among
        // equal levels the later one in the list wins.
        if (stage && stage->UnlockLevel <= playerLevel && (!highest || stage->UnlockLevel >= highest->UnlockLevel))
            highest = stage;
    }
    return highest;
}

bool IEvent::HasProgress() const { return PlayerEventProgressStore::Get(Reference()) != nullptr; }

std::shared_ptr<Model::PlayerEventProgress> IEvent::Progress() const {
    if (auto progress = PlayerEventProgressStore::Get(Reference())) return progress;
    // The slot is begun with `endTime`, so a tutorial event needs its own times set before anyone
    // asks for its progress.
    return PlayerEventProgressStore::Begin(Reference(), endTime);
}

bool IEvent::HasClaimableReward(Model::User const& user) const {
    return Kind().HasClaimableReward && Kind().HasClaimableReward(*this, user);
}

bool IEvent::AreAllRewardsClaimed() const { return Kind().AreAllRewardsClaimed && Kind().AreAllRewardsClaimed(*this); }

bool IEvent::ShouldShowNotificationBadge(Model::User const& user) const {
    auto const rule = Kind().ShouldShowNotificationBadge;
    // A kind's own rule replaces the test for rewards; it does not add to it.
    return rule ? rule(*this, user) : HasClaimableReward(user);
}

bool IEvent::IsNewToPlayer() const {
    auto const feature = Feature();
    // `Progress` stands last because it may take a slot; events whose feature is not announced as
    // new never get that far.
    return feature && feature->PromoTextType == Model::Feature::PromoTextTypes::New && !Progress()->Introduced;
}

ActionButtonActions IEvent::EventInfoAction() const {
    bool const offered = !Kind().OffersInfoAction || Kind().OffersInfoAction(*this);
    return offered ? Kind().InfoAction : ActionButtonActions::None;
}

bool IEvent::IsSupportedByLobbyEventTicker() const {
    // A banner without a test is shown to everybody; one with a test needs that test to be active.
    return !Kind().TickerBanner.empty() && (Kind().TickerTest.empty() || ABTests::IsActive(Kind().TickerTest));
}

// The start time keeps two runs under the same reference apart.
std::string IEvent::GetLoggingReference() const { return Reference() + "-" + TimeTools::StringFromDate(startTime); }

std::string IEvent::GetLoggingClass() const {
    // Except for the one fixed name, the class follows from the kind's name, so renaming a kind
    // also changes what the analytics receive.
    return KindName() == "Experdition" ? "experdition_event" : StringExtensions::Underscore(KindName());
}
