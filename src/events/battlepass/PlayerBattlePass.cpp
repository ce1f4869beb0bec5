/*
 * Works out how many points a player's pass can still take, books them, and decides from counters
 * and settings whether a dialog may open. PointsEarnableAfterLimit tells how many points still
 * fit; AddPointsWithinPeriod then books what it is given without cutting it. Booked points raise
 * both tracks and both prompt counters, and for some sources the count of the limit period. Each
 * dialog pairs a question with a method that notes its showing, and the next answer rests on what
 * that note left behind. All changes stay in this object until it is written to the store.
 */
#include "events/battlepass/PlayerBattlePass.h"

#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/BattlePassPerks.h"
#include "events/giftboxes/records/GiftBox.h"
#include "player/User.h"

namespace Model {
namespace {

// A span of 24 hours, not a calendar day: the "days" below run from a stored moment, not from
// midnight.
constexpr std::chrono::hours DAY{24};

// A date ahead comes from a clock that was wrong; nothing waits for it.
TimeSpan TimeSince(DateTime date) {
    // Read once, so that the comparison and the subtraction go by the same moment.
    DateTime const now = QzoSystemTime::Now();
    return date > now ? TimeSpan::max() : now - date;
}

// The sum is made in 64 bits: 4294967290 + 10 would wrap to 4 in 32 bits and wipe out the player's
// progress.
void Add(std::uint32_t& counter, std::uint32_t points) {
    counter = Clamped<std::uint32_t>(std::uint64_t{counter} + points);
}

// What goes beyond the threshold counts towards the next prompt.
void StartCountingAgain(std::uint32_t& points, int threshold) {
    // With a threshold of 50, 130 points leave 30, so points for several prompts bring only one. A
    // threshold of 0 or less must not reach the modulo: 0 would divide by zero, and a negative one
    // would turn into a huge number.
    points = threshold > 0 ? points % static_cast<std::uint32_t>(threshold) : 0;
}

}

std::shared_ptr<LiveDynamicEvent> PlayerBattlePass::DynamicEvent() const {
    return BattlePassEvents::DynamicEvent(*BattlePassEvent);
}

bool PlayerBattlePass::IsActive() const { return BattlePassEvents::IsActive(*BattlePassEvent); }

std::uint32_t PlayerBattlePass::MaxProgressMade() const {
    return std::max(FreeRewardTrack.ProgressMade, PaidRewardTrack.ProgressMade);
}

std::uint32_t PlayerBattlePass::HighestClaimableMilestoneForProgress(std::uint32_t progress) const {
    return std::max(FreeRewardTrack.HighestClaimableMilestoneNumberForProgress(progress),
                    PaidRewardTrack.HighestClaimableMilestoneNumberForProgress(progress));
}

// One-time milestones come first: with last ones at 100 and 120, a progress of 110 gives 120. From
// 120 on, only endless tracks can raise the ceiling, say to 150. Without such a track it stays at
// 120, so the result may be lower than the progress.
std::uint32_t PlayerBattlePass::NextProgressCeiling(std::uint32_t progressMade) const {
    std::int64_t ceiling = 0;
    for (auto const* track : {&*FreeRewardTrack.RewardTrack, &*PaidRewardTrack.RewardTrack})
        if (auto const* last = track->MaxOneTimeRewardTrackMilestone())
            ceiling = std::max<std::int64_t>(ceiling, last->Milestone);
    if (ceiling > progressMade) return static_cast<std::uint32_t>(ceiling);
    for (auto const* track : {&*FreeRewardTrack.RewardTrack, &*PaidRewardTrack.RewardTrack})
        if (auto const next = track->IsInfiniteRewardTrack() ? track->NextMilestoneFrom(progressMade) : std::nullopt)
            ceiling = std::max<std::int64_t>(ceiling, next->Milestone);
    return static_cast<std::uint32_t>(ceiling);
}

// Counts the premium track even while it is locked, unlike HasUnclaimedRewards, which looks only
// at what the player could take now.
bool PlayerBattlePass::HasNotClaimedAllRewards() const {
    return FreeRewardTrack.HasNotClaimedAllRewards() || PaidRewardTrack.HasNotClaimedAllRewards();
}

bool PlayerBattlePass::HasUnclaimedRewards() const {
    return FreeRewardTrack.HasUnclaimedReward() || (HasUnlockedPaidRewardTrack && PaidRewardTrack.HasUnclaimedReward());
}

// The box's place decides its worth: the third box, at index 2, gives 3 points plus the bonus of
// the perks. Empty entries are skipped in the search but still count as places. A box that is not
// on the stage gives 0.
std::uint32_t PlayerBattlePass::PointsEarnableFromStageGiftBox(std::string const& giftBoxReference,
                                                               Boxes const& giftBoxesOnStage, User const& user) const {
    auto const won = std::ranges::find_if(giftBoxesOnStage,
                                          [&](auto const& box) { return box && box->Reference == giftBoxReference; });
    if (won == giftBoxesOnStage.end()) return 0;
    auto const place = won - giftBoxesOnStage.begin();
    std::int64_t const bonus =
        BattlePassPerks::BonusForBox(user, place, &BattlePassEventPointIncreasePerk::BonusPointsFromStageGiftboxes);
    return Clamped<std::uint32_t>(place + 1 + bonus);
}

// A perk's row replaces the limits of the tier as a whole; the two are not merged. The loop does
// not stop at the first match, so of several perks held the last in the store's order wins.
BattlePassEventPointLimitsStore::Row PlayerBattlePass::PointLimits(User const& user) const {
    auto limits = BattlePassEvents::PointLimits(*BattlePassEvent);
    for (auto const& perk : BattlePassEventPointLimitPerkStore::All())
        if (user.ItemCount(perk->ApplyingItemReference) >= 1)
            limits = BattlePassEventPointLimitsStore::Get(perk->PointLimitsReference);
    return limits;
}

// The stored count is not cleared when a period runs out, only when points are next added. So it
// is valid only if the last counted points fell in the period of now; otherwise the answer is 0.
std::uint32_t PlayerBattlePass::PointsEarnedInPeriod(User const& user) const {
    auto const limits = PointLimits(user);
    bool const sameOne =
        limits && limits->PeriodStartDateFor(QzoSystemTime::Now()) == limits->PeriodStartDateFor(LastPointEarnDate);
    return sameOne ? PointsEarnedSinceLimitPeriod : 0;
}

bool PlayerBattlePass::IsLimitReached(User const& user) const {
    auto const limits = PointLimits(user);
    // Widened to a signed type, as the count is unsigned and the maximum may not be.
    return limits && std::int64_t{PointsEarnedInPeriod(user)} >= limits->MaximumPointsEarnableDuringPeriod;
}

// The roomier track decides, so a full track does not keep points from the other. The limit
// touches only boxes and goals, and only where its row says so; purchases and debug points go by
// the room alone. With a maximum of 50, 45 earned and 10 offered to tracks with room for all, 5
// remain.
std::uint32_t PlayerBattlePass::PointsEarnableAfterLimit(std::uint32_t points, PointSource source,
                                                         User const& user) const {
    std::uint32_t const room =
        std::max(FreeRewardTrack.PointsEarnableAfterLimit(points), PaidRewardTrack.PointsEarnableAfterLimit(points));
    auto const limits = PointLimits(user);
    bool const limited = limits && ((source == PointSource::StageGiftBox && limits->AppliesToChests) ||
                                    (source == PointSource::Goal && limits->AppliesToGoals));
    if (!limited) return room;
    // May be negative, as debug points are booked past the maximum and a change of limits can
    // lower it; hence the signed type and the clamp.
    std::int64_t const left = std::int64_t{limits->MaximumPointsEarnableDuringPeriod} - PointsEarnedInPeriod(user);
    return std::min(room, Clamped<std::uint32_t>(left));
}

void PlayerBattlePass::AddPointsWithinPeriod(DateTime date, std::uint32_t pointsToAdd, PointSource source,
                                             User const& user) {
    // Without the server's time the clock may say that the season has yet to begin; then these points would make the
    // pass look like that of an earlier run, and all its prizes could be claimed again.
    if (auto const event = DynamicEvent()) date = std::max(date, event->StartTime());
    auto const limits = PointLimits(user);
    // Must come before LastPointEarnDate moves on, or both dates would fall in the same period and
    // the old count would never be cleared.
    if (limits && limits->PeriodStartDateFor(date) != limits->PeriodStartDateFor(LastPointEarnDate))
        PointsEarnedSinceLimitPeriod = 0;
    // Debug points always count towards the limit, purchased ones never. Without limits, boxes and
    // goals still move the date, though no count is kept.
    bool const counts = source == PointSource::Debug ||
                        (source == PointSource::Goal && (!limits || limits->AppliesToGoals)) ||
                        (source == PointSource::StageGiftBox && (!limits || limits->AppliesToChests));
    if (counts) LastPointEarnDate = date;
    if (counts && limits) Add(PointsEarnedSinceLimitPeriod, pointsToAdd);
    for (auto* counter : {&PointsEarnedSincePerkModalPrompt, &PointsEarnedSinceExtraPointModalPrompt,
                          &FreeRewardTrack.ProgressMade, &PaidRewardTrack.ProgressMade})
        Add(*counter, pointsToAdd);
}

// The day that completes a run of days still counts as one of them.
bool PlayerBattlePass::CanShowPointLimitModal() const {
    auto const settings = BattlePassEvents::PointsLimitModalSetting(*BattlePassEvent);
    if (HasUnlockedPaidRewardTrack || !settings || !settings->ShowPointsLimitModal) return false;
    // While the run of days is shorter than allowed, the dialog may open at any time; only a full
    // run brings the pause below.
    if (settings->MaxConsecutiveDaysShown < 1 ||
        std::int64_t{ConsecutiveDaysOfPointLimitModalsShown} < settings->MaxConsecutiveDaysShown)
        return true;
    // With 3 days allowed and a cooldown of 2, a full run still shows the dialog for 24 hours
    // after the last noted showing, then not until more than 72 hours have passed. A date ahead
    // counts as long ago and ends the pause.
    TimeSpan const since = TimeSince(LastPointLimitModalShownDate);
    return since <= DAY || since > DAY * (std::int64_t{settings->CooldownDaysAfterMaxConsecutiveDaysShown} + 1);
}

// The date is that of the first showing of a day; repeats within 24 hours change nothing and so
// cannot stretch that day. A showing 30 hours later lengthens the run by one, one after 60 hours
// starts again at 1.
void PlayerBattlePass::PointLimitModalShown() {
    TimeSpan const since = TimeSince(LastPointLimitModalShownDate);
    if (since <= DAY) return;
    ConsecutiveDaysOfPointLimitModalsShown = since <= 2 * DAY ? ConsecutiveDaysOfPointLimitModalsShown + 1 : 1;
    LastPointLimitModalShownDate = QzoSystemTime::Now();
}

bool PlayerBattlePass::CanShowDisplayModalPromptByPointsEarnedModal(
    BattlePassEventDisplayModalPromptByPointsEarned const* settings, std::uint32_t timesShown,
    std::uint32_t pointsEarnedSinceLastShown) const {
    if (HasUnlockedPaidRewardTrack || !settings || !settings->ShowModal) return false;
    // These comparisons heed the sign: with a plain one, a threshold of -1 would become 4294967295
    // and never be reached, though it means that no points are needed.
    if (settings->MaxModalPrompt >= 1 && std::cmp_greater_equal(timesShown, settings->MaxModalPrompt)) return false;
    return std::cmp_greater_equal(pointsEarnedSinceLastShown, settings->PointsEarnedToShowModal);
}

static BattlePassEventDisplayModalPromptByPointsEarnedStore::Row PerkPrompt(BattlePassEvent const& pass) {
    auto const settings = BattlePassEvents::PerksModalSettings(pass);
    return settings ? BattlePassEventDisplayModalPromptByPointsEarnedStore::Get(settings->ShowCriteriasReference)
                    : nullptr;
}

bool PlayerBattlePass::CanShowPerksModal() const {
    // The temporary row lives until the whole expression ends, so the raw pointer holds for the
    // call.
    return CanShowDisplayModalPromptByPointsEarnedModal(PerkPrompt(*BattlePassEvent).get(), PerkModalPromptCount,
                                                        PointsEarnedSincePerkModalPrompt);
}

void PlayerBattlePass::PerkModalShown() {
    ++PerkModalPromptCount;
    if (auto const prompt = PerkPrompt(*BattlePassEvent))
        StartCountingAgain(PointsEarnedSincePerkModalPrompt, prompt->PointsEarnedToShowModal);
}

bool PlayerBattlePass::CanShowExtraPointModal() const {
    return CanShowDisplayModalPromptByPointsEarnedModal(
        BattlePassEvents::ExtraPointsModalSettings(*BattlePassEvent).get(), ExtraPointModalPromptCount,
        PointsEarnedSinceExtraPointModalPrompt);
}

// Has its own counters, so showing this dialog does not put off the one for perks.
void PlayerBattlePass::ExtraPointModalShown() {
    ++ExtraPointModalPromptCount;
    if (auto const prompt = BattlePassEvents::ExtraPointsModalSettings(*BattlePassEvent))
        StartCountingAgain(PointsEarnedSinceExtraPointModalPrompt, prompt->PointsEarnedToShowModal);
}

bool PlayerBattlePass::PremiumPurchaseIncludesExtraBoxSlotPerk() const {
    auto const premium = BattlePassEvents::PurchaseToUnlockPaidRewards(*BattlePassEvent);
    return ABTests::IsActive(ABTests::EXTRA_BOX_SLOT_PERK) && premium &&
           BattlePassPerks::SoldWith<BattlePassEventExtraBoxSlotPerkStore>(*premium) != nullptr;
}

bool PlayerBattlePass::EligibleForExtraBoxSlotPerkModal() const {
    if (!PremiumPurchaseIncludesExtraBoxSlotPerk() || BattlePassPerks::ExtraBoxSlotPerkActive()) return false;
    auto const settings = BattlePassEvents::ExtraBoxSlotPerkModalSettings(*BattlePassEvent);
    return settings && settings->ShowExtraBoxSlotPerkModal;
}

// The date is that of the first showing, so the 24 hours do not slide along with later ones. Once
// they are over nothing is blocked, whatever the count, which is why one showing gets through even
// with a maximum of 0.
bool PlayerBattlePass::ExtraBoxSlotPerkModalBlockedByDailyLimit() const {
    auto const settings = BattlePassEvents::ExtraBoxSlotPerkModalSettings(*BattlePassEvent);
    return settings && TimeSince(LastExtraBoxSlotModalShownDate) < DAY &&
           std::cmp_greater_equal(NumTimesExtraBoxSlotModalShownToday, settings->MaxTriggersPerDay);
}

bool PlayerBattlePass::ExtraBoxSlotPerkModalBlockedByConsecutiveMatchLimit() const {
    auto const settings = BattlePassEvents::ExtraBoxSlotPerkModalSettings(*BattlePassEvent);
    int const every = settings ? settings->CanShowEveryXMatches : 0;
    // With 3, attempts 1, 4 and 7 pass. The attempt has to be counted before this is asked, as a
    // count of 0 would wrap around in the subtraction. Testing for 2 first also keeps 0 out of the
    // modulo.
    return every >= 2 && (NumAttemptsToShowExtraBoxSlotModalToday - 1) % static_cast<std::uint32_t>(every) != 0;
}

// Leaves the date alone, since only a showing starts the 24 hours. Until then each attempt is the
// first again and so passes the match limit.
void PlayerBattlePass::ExtraBoxSlotPerkModalAttemptToShow() {
    bool const sameDay = TimeSince(LastExtraBoxSlotModalShownDate) < DAY;
    NumAttemptsToShowExtraBoxSlotModalToday = sameDay ? NumAttemptsToShowExtraBoxSlotModalToday + 1 : 1;
}

void PlayerBattlePass::ExtraBoxSlotPerkModalShown() {
    if (TimeSince(LastExtraBoxSlotModalShownDate) < DAY) return void(++NumTimesExtraBoxSlotModalShownToday);
    NumTimesExtraBoxSlotModalShownToday = 1;
    LastExtraBoxSlotModalShownDate = QzoSystemTime::Now();
}

}
