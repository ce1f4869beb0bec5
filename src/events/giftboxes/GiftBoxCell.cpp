/*
 * Works out how long the gift box in one slot still has to wait, what it costs to skip that wait,
 * and pays out the rewards. SetGiftBox fills the slot, StartOpen fixes the end of the wait, ads
 * and gems bring it nearer, and CollectRewards grants the contents and empties the slot. No timer
 * runs here: state, price and readiness all go back to RemainingTime, which compares the stored
 * end with the present time. Before the start, discounts are taken off OpenTime; StartOpen then
 * works them into CompleteTime. Where a change is announced through OnCellStatusChanged, it has
 * been written before.
 */
#include "events/giftboxes/GiftBoxCell.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/PlayerDataHelper.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "engine/services/Guid.h"
#include "events/EventService.h"
#include "events/battlepass/records/BattlePassPerks.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/GiftBoxGrants.h"
#include "lobby/stages/records/Stage.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/hooks/EventLoggingHelper.h"
#include "match/hooks/LoggingDataHelper.h"
#include "match/records/BetScale.h"
#include "player/User.h"

namespace Model {
namespace {

using Reason = TimeDiscount::DiscountReason;

bool TutorialShowsBox() { return FTUEManager::IsActive("ftue_lobby_giftbox"); }

// Stored minutes are exact to the millisecond.
TimeSpan StoredSpan(double minutes) {
    // Rounding instead of cutting off keeps a span the same after a trip through TotalMinutes and
    // back, even if the product falls a hair short of a whole millisecond.
    return std::chrono::milliseconds(ToInteger<std::int64_t>(std::round(minutes * 60'000)));
}

}

GiftBoxCell::GiftBoxCellStates GiftBoxCell::GetBoxCellState() const {
    if (IsEmpty()) return GiftBoxCellStates::Empty;
    // Asked before HasStarted, because a box that was not started is Ready too once its discounts
    // cover the whole open time.
    if (IsReadyToCollect()) return GiftBoxCellStates::Ready;
    return HasStarted ? GiftBoxCellStates::Active : GiftBoxCellStates::Locked;
}

std::shared_ptr<GiftBox const> GiftBoxCell::GetGiftBoxModel() const {
    // Falls back to the won box when there is no "ftue_" record for it. Open time and price are
    // read through GiftBoxReference and not through here, so the wait stays that of the won box.
    auto const standIn = TutorialShowsBox() ? GiftBoxStore::Get("ftue_" + GiftBoxReference) : nullptr;
    return standIn ? standIn : GiftBoxStore::Get(GiftBoxReference);
}

std::string const& GiftBoxCell::MatchId() {
    // The new id is not written here; it is stored with the next Write of the slot.
    if (StoredMatchId.empty()) StoredMatchId = Guid::New();
    return StoredMatchId;
}

std::optional<int> GiftBoxCell::GiftboxLevel() const {
    // Level 0 is a real level, so the mark for "no bet" is -1.
    return StoredGiftboxLevel == GIFTBOXLEVEL_NULL_VAL ? std::nullopt : std::optional(StoredGiftboxLevel);
}

int GiftBoxCell::GetGiftBoxLevel(int userLevel) const {
    return GiftboxLevel().value_or(GiftBoxHelper::GetGiftboxStageIndex(Stage, userLevel));
}

CollectionEvents GiftBoxCell::AffectingCollectionEvents() const {
    auto const stage = StageStore::Get(Stage);
    return stage ? stage->GetAllAffectingCollectionEvents() : CollectionEvents();
}

int GiftBoxCell::OpenTimeInMinutes() const {
    auto const box = GiftBoxStore::Get(GiftBoxReference);
    return box ? box->OpenTime : 0;
}

TimeSpan GiftBoxCell::AdTimeDiscount() const { return StoredSpan(AdTimeDiscountMinutes); }

TimeSpan GiftBoxCell::DiscountFromTimeDiscountEvent() const {
    auto const event = EventService::GetActiveDynamicEventOfType(DynamicEvent::Types::SpeedUp);
    if (!event || IsEmpty()) return {};
    auto const& speedUp = event->Row().FlashEventDataSpeedUp;
    return speedUp && speedUp->AffectsGiftBox(GetGiftBoxModel().get()) ? speedUp->GetTimeDiscount(OpenTime())
                                                                       : TimeSpan();
}

std::vector<TimeDiscount> GiftBoxCell::DiscountFromBattlePassPerk() const {
    // While the player's data loads, nobody knows what he holds.
    if (IsEmpty() || !PlayerDataHelper::AllLoaded() || !Quizora::User) return {};
    // Once minutes are recorded they win over the perks held now, so perks gained or lost later no
    // longer change this box.
    if (BattlePassPerkTimeDiscountMinutesOnBoxOpen > 0)
        return {{StoredSpan(BattlePassPerkTimeDiscountMinutesOnBoxOpen), Reason::BattlePass}};
    constexpr std::int64_t more = 100; // than could take a whole percent each
    std::vector<TimeDiscount> discounts;
    for (auto const& perk : BattlePassEventGiftboxTimeDiscountPerkStore::All()) {
        // One entry is made for each item held: a box of 180 minutes with a perk of 10 percent
        // gives 18 minutes, and two such items give two entries of 18.
        double const minutes = static_cast<float>(OpenTimeInMinutes() * perk->DiscountTimePercentage) / 100;
        auto const held = std::min(Quizora::User->ItemCount(perk->ApplyingItemReference), more);
        discounts.insert(discounts.end(), held, {StoredSpan(minutes), Reason::BattlePass});
    }
    return discounts;
}

// An event that ran when the box was started counts for good; a later one only while it runs.
std::vector<TimeDiscount> GiftBoxCell::GetTimeDiscountsWithReasons() const {
    std::vector<TimeDiscount> discounts;
    if (AdTimeDiscountMinutes > 0) discounts.push_back({AdTimeDiscount(), Reason::Ad});
    TimeSpan const byEvent = EventTimeDiscountMinutesOnBoxOpen > 0 ? StoredSpan(EventTimeDiscountMinutesOnBoxOpen)
                                                                   : DiscountFromTimeDiscountEvent();
    if (byEvent > TimeSpan::zero()) discounts.push_back({byEvent, Reason::DynamicEvent});
    std::ranges::copy(DiscountFromBattlePassPerk(), std::back_inserter(discounts));
    return discounts;
}

bool GiftBoxCell::HasBattlePassPerkTimeDiscount() const { return !DiscountFromBattlePassPerk().empty(); }

RemainingTimeData GiftBoxCell::RemainingTime() const {
    if (!HasStarted) return RemainingTimeData(OpenTime(), GetTimeDiscountsWithReasons());
    // The end has the recorded discounts in it already; they are added back to be shown as discounts.
    TimeSpan const left = std::max(CompleteTime - QzoSystemTime::Now(), TimeSpan::zero());
    // With a box of 180 minutes and 48 recorded, the end lies 132 minutes after the start. An hour
    // later 72 are left; 72 + 48 = 120 go in, and taking off the 48 gives 72 again. Any discount
    // recorded after the start must therefore also move CompleteTime.
    TimeSpan const recorded = StoredSpan(EventTimeDiscountMinutesOnBoxOpen) +
                              StoredSpan(BattlePassPerkTimeDiscountMinutesOnBoxOpen) + AdTimeDiscount();
    return RemainingTimeData(left + recorded, GetTimeDiscountsWithReasons());
}

void GiftBoxCell::MendCompleteTime() {
    if (!HasStarted || IsEmpty()) return;
    auto const stored = std::exchange(CompleteTime, EndOfWait(CompleteTime, OpenTime()));
    // Writes only when the end has really moved, as this runs for each slot on every load.
    if (CompleteTime != stored) Write();
}

int GiftBoxCell::CompleteCost() const {
    auto const box = GiftBoxStore::Get(GiftBoxReference);
    if (!box || TutorialShowsBox()) return 0;
    auto const minutes = static_cast<float>(TotalMinutes(RemainingTime().AfterDiscount));
    // A rate of zero or less counts as one minute per gem, which avoids a division by zero. Part
    // of a gem is rounded up: 61 minutes at 10 per gem cost 7.
    float const minutesPerGem = box->MinutesPerHcForRush > 0 ? box->MinutesPerHcForRush : 1;
    return ToInteger<int>(std::ceil(minutes / minutesPerGem));
}

void GiftBoxCell::SetGiftBox(std::string const& reference, std::string const& stage, std::string const& matchId,
                             BetScale const* bet) {
    // Replaces the whole content, so the start, the ads and the discounts of an earlier box fall
    // back to their defaults.
    static_cast<GiftBoxCellContent&>(*this) = {.GiftBoxReference = reference,
                                               .Stage = stage,
                                               .StoredMatchId = matchId.empty() ? Guid::New() : matchId,
                                               .StoredGiftboxLevel = bet ? bet->BetIndex : GIFTBOXLEVEL_NULL_VAL};
    // Must follow the assignment: before it the slot is empty and would get no discount, or it
    // would still return the minutes recorded for the earlier box.
    BattlePassPerkTimeDiscountMinutesOnBoxOpen = PerkMinutes();
    Write();
    OnCellStatusChanged.Raise();
}

double GiftBoxCell::PerkMinutes() const {
    TimeSpan total{};
    for (auto const& discount : DiscountFromBattlePassPerk()) total += discount.Amount;
    return TotalMinutes(total);
}

void GiftBoxCell::ApplyBattlePassPerkTimeDiscount() {
    double const minutes = PerkMinutes();
    // PerkMinutes returns the recorded minutes where there are some, so this changes a box only
    // while it has none; otherwise nothing is written or raised.
    if (minutes == std::exchange(BattlePassPerkTimeDiscountMinutesOnBoxOpen, minutes)) return;
    Write();
    OnCellStatusChanged.Raise();
}

void GiftBoxCell::ApplyTimeDiscountEventDiscount() {
    EventTimeDiscountMinutesOnBoxOpen = TotalMinutes(DiscountFromTimeDiscountEvent());
    Write();
}

void GiftBoxCell::StartOpen() {
    if (IsEmpty() || HasStarted) return;
    ApplyTimeDiscountEventDiscount();
    // Needs the event's minutes recorded just above and HasStarted still false. With the flag set,
    // RemainingTime would measure against the old CompleteTime instead of the open time.
    CompleteTime = QzoSystemTime::Now() + RemainingTime().AfterDiscount;
    HasStarted = true;
    Write();
    OnCellStatusChanged.Raise();
}

void GiftBoxCell::SpeedUpBoxFromAd(TimeSpan time) {
    if (IsEmpty()) return;
    AdTimeDiscountMinutes += TotalMinutes(time);
    // A running box needs both changes, since RemainingTime adds the ad minutes back to what is
    // left. Before the start there is no end to move, and StartOpen takes the minutes into
    // account.
    if (HasStarted) CompleteTime -= time;
    ++NumAdsWatched;
    Write();
}

bool GiftBoxCell::QuickComplete(User& user, std::string const& location, int price) {
    // A box that became ready after the price was shown costs nothing.
    int const cost = IsReadyToCollect() ? 0 : price;
    if (IsEmpty() || !user.CanAfford(ItemStore::HARD_CURRENCY, cost)) return false;
    auto const cells = GiftBoxCellStore::All();
    auto const place = std::ranges::find(cells, this, &GiftBoxCellStore::Cell::get) - cells.begin();
    TransactionData data("gift_box_rush_spend", "slot_" + NumberText(place));
    data.Data.SetGiftbox(GiftBoxReference).SetLocation(location).SetBoxId(MatchId());
    // Read before the end is moved below, so it records the minutes that are being skipped.
    data.Data.SetTime(ToInteger<int>(TotalMinutes(RemainingTime().AfterDiscount)));

    // Payment and finished slot are committed together, so neither is stored without the other.
    Com::Tarv::Sqlite::Transaction transaction;
    if (!user.Consume(ItemStore::HARD_CURRENCY, &data, cost)) return false;
    // Also needed for a box that was never started; without it RemainingTime would go on counting
    // from the full open time.
    HasStarted = true;
    CompleteTime = QzoSystemTime::Now();
    AdTimeDiscountMinutes = NumAdsWatched = 0;
    Write();
    transaction.Commit();
    OnCellStatusChanged.Raise();
    return true;
}

// The model must exist, which CollectRewards checks first. The seed comes from the match id, so
// the same box draws from the same random sequence each time.
GetRewardsResult GiftBoxCell::GetGiftBoxRewards(User const& user) {
    return GetGiftBoxModel()->GetRewardsAndRecordBoxOpened(
        GiftBoxHelper::GetGiftboxStageIndex(Stage, user.Level), GetGiftBoxLevel(user.Level), user.Level,
        AffectingCollectionEvents(), GiftBoxHelper::SeedOf(MatchId()));
}

void GiftBoxCell::CollectRewards(User& user, std::string const& location, Callback onClose) {
    if (!GetGiftBoxModel()) return;
    TransactionData data(GiftBoxGrants::BOX_REWARD, Stage);
    data.Data.SetGiftbox(GiftBoxReference).SetBoxId(MatchId()).SetLocation(location).SetMatchId(MatchId());
    if (auto const level = GiftboxLevel()) data.Data.SetStock(NumberText(*level));
    auto const events = AffectingCollectionEvents();
    LoggingDataHelper::RecordGiftboxTransaction(
        data, EventLoggingHelper::ChooseSingleEventToLogFor({events.begin(), events.end()}));

    // The grant and the emptied slot belong in one transaction; otherwise a box could be paid out
    // and still be there to open again.
    Com::Tarv::Sqlite::Transaction transaction;
    GrantedRewards const opened = GiftBoxGrants::GrantDrawn(user, GiftBoxReference, GetGiftBoxRewards(user), data);
    // Copied because ForceEmptyCell clears Stage, which the event below still needs.
    std::string const stage = Stage;
    ForceEmptyCell();
    transaction.Commit();
    OnCellStatusChanged.Raise();
    EventManager::Trigger(EventKeys::GiftBoxCollectRewards,
                          {.GrantedRewards = opened, .StageReference = stage, .OnClose = std::move(onClose)});
}

void GiftBoxCell::ForceEmptyCell() {
    // Resets only the stored content. The slot's Reference, its JustRewarded flag and its
    // listeners stay.
    static_cast<GiftBoxCellContent&>(*this) = {};
    Write();
}

}
