// One of the slots in which a won gift box waits until its time has run out. Every change is written at once.
// `View::GiftBoxCell` is its place on the screen.
#pragma once
#include "core/Callback.h"
#include "core/time/DateTimeJson.h"
#include "data/local/PlayerData.h"
#include "engine/frame/Event.h"
#include "events/EventFwd.h"
#include "events/RemainingTimeData.h"
#include "events/giftboxes/records/GiftBox.h"

namespace Model {

struct BetScale;
class User;

// What is stored of a slot.
struct GiftBoxCellContent {
    static constexpr int GIFTBOXLEVEL_NULL_VAL = -1;

    std::string GiftBoxReference; // empty: no box
    std::string Stage;
    std::string StoredMatchId;
    int StoredGiftboxLevel = 0;
    bool HasStarted = false;
    DateTime CompleteTime;
    int NumAdsWatched = 0;
    double AdTimeDiscountMinutes = 0;
    double EventTimeDiscountMinutesOnBoxOpen = 0;
    double BattlePassPerkTimeDiscountMinutesOnBoxOpen = 0;
};

struct GiftBoxCell : PlayerRecord<GiftBoxCell>, GiftBoxCellContent {
    enum class GiftBoxCellStates { Empty, Ready, Active, Locked };

    using PlayerRecord::PlayerRecord;

    bool JustRewarded = false; // took the box of the last match
    Event<> OnCellStatusChanged;

    bool IsEmpty() const { return GiftBoxReference.empty(); }
    bool HasBox() const { return !IsEmpty(); }
    GiftBoxCellStates GetBoxCellState() const;
    // The tutorial has a box of its own in place of the one that was won.
    std::shared_ptr<GiftBox const> GetGiftBoxModel() const;
    // Decides what the box holds. One is made up when there is none.
    std::string const& MatchId();
    // Set by a bet; otherwise the stage decides.
    std::optional<int> GiftboxLevel() const;
    int GetGiftBoxLevel(int userLevel) const;
    CollectionEvents AffectingCollectionEvents() const;

    int OpenTimeInMinutes() const;
    TimeSpan OpenTime() const { return std::chrono::minutes(OpenTimeInMinutes()); }
    TimeSpan AdTimeDiscount() const;
    TimeSpan DiscountFromTimeDiscountEvent() const;
    std::vector<TimeDiscount> DiscountFromBattlePassPerk() const;
    std::vector<TimeDiscount> GetTimeDiscountsWithReasons() const;
    bool HasBattlePassPerkTimeDiscount() const;
    RemainingTimeData RemainingTime() const;
    // A clock that was wrong when the box was started must not keep it closed for years.
    void MendCompleteTime();
    bool IsReadyToCollect() const { return RemainingTime().AfterDiscount <= TimeSpan::zero(); }
    // The gems that skip the rest of the wait.
    int CompleteCost() const;

    void SetGiftBox(std::string const& reference, std::string const& stage, std::string const& matchId,
                    BetScale const* bet);
    void ApplyBattlePassPerkTimeDiscount();
    void ApplyTimeDiscountEventDiscount();

    // These four do nothing to an empty slot.
    void StartOpen();
    void SpeedUpBoxFromAd(TimeSpan time);
    // False when it was not paid.
    bool QuickComplete(User& user, std::string const& location) {
        return QuickComplete(user, location, CompleteCost());
    }
    // For the price that the player has agreed to.
    bool QuickComplete(User& user, std::string const& location, int price);
    // Grants what the box holds, empties the slot and asks for the opening to be shown.
    void CollectRewards(User& user, std::string const& location, Callback onClose = {});

    GetRewardsResult GetGiftBoxRewards(User const& user);
    // Tells nobody.
    void ForceEmptyCell();

private:
    double PerkMinutes() const;
};

}

template <> struct Describe<Model::GiftBoxCell> {
    using Record = Model::GiftBoxCell;
    static constexpr std::string_view model = "gift_box_cell";
    static constexpr FieldList fields{
        Member<&Record::GiftBoxReference>,
        Member<&Record::Stage>,
        Field{"match_id", &Record::StoredMatchId},
        Field{"giftbox_level", &Record::StoredGiftboxLevel},
        Member<&Record::HasStarted>,
        Member<&Record::CompleteTime>,
        Member<&Record::NumAdsWatched>,
        Field{"ad_time_discount", &Record::AdTimeDiscountMinutes},
        Field{"flash_event_time_discount", &Record::EventTimeDiscountMinutesOnBoxOpen},
        Field{"battle_pass_perk_time_discount", &Record::BattlePassPerkTimeDiscountMinutesOnBoxOpen},
    };
};
