// The player's membership: its tier and its end, what was tried and bought, and when it was last offered.
// Every change is written at once.
#pragma once
#include "core/time/DateTime.h"
#include "data/local/SinglePlayerRecord.h"

namespace Model {

// Only stores the membership; whether it is running is decided in VIPHelper. Nothing here clears
// the tier when the end time passes, so a tier reference that is not empty does not mean a running
// membership, and a reader must test the end time as well.
class PlayerVIPTracker : public SinglePlayerRecord<PlayerVIPTracker> {
public:
    PlayerVIPTracker()
        : SinglePlayerRecord("player_vip_tracker") {}

    // Empty for a player who never was a member.
    std::string const& CurrentTierRef() const { return currentTierRef; }
    DateTime VipEndTime() const;
    void SetCurrentVipTier(std::string tierReference, DateTime endTime);

    bool FreeTrialUsed() const { return freeTrialUsed; }
    void SetFreeTrialUsed();
    bool PlayerHasPurchasedVipInLifetime() const { return playerHasPurchasedVipInLifetime; }
    void SetPlayerPurchasedVip();

    DateTime LastUpsellShownTime() const;
    // A default DateTime stands for "never shown", so whatever lies after it counts as a showing.
    bool UpsellShownAtLeastOnce() const { return LastUpsellShownTime() > DateTime(); }
    int NumTimesUpsellTriggeredWithoutUserPurchase() const { return numTimesUpsellTriggeredWithoutUserPurchase; }
    void UpdateUpsellShownTracking(DateTime shown);

    bool VipTimeHasExpiredAndRenewModalNotShown() const { return vipTimeHasExpiredAndRenewModalNotShown; }
    void SetVipTimeHasExpiredAndRenewModalNotShown(bool owed);
    bool VipWasActiveUponLastCheck() const { return vipWasActiveUponLastCheck; }
    // Asked every second, so only a change is written.
    void SetVipWasActiveUponLastCheck(bool active);

    // For debug commands.
    void Reset();

private:
    // The field list below takes pointers to private members, which compiles only through this
    // friendship.
    friend struct Describe<PlayerVIPTracker>;

    std::string currentTierRef;
    std::string vipEndTimeString;
    bool freeTrialUsed = false;
    bool playerHasPurchasedVipInLifetime = false;
    std::string lastUpsellShownTimeString;
    int numTimesUpsellTriggeredWithoutUserPurchase = 0;
    // Raised when a check sees the membership end, lowered by the renewal prompt or by a
    // redemption, so that one lapse leads to one renewal offer.
    bool vipTimeHasExpiredAndRenewModalNotShown = false;
    // The answer of the previous check. VIPHelper compares the new answer with it, to raise an
    // event on a change and not on each question.
    bool vipWasActiveUponLastCheck = false;
};

}

template <> struct Describe<Model::PlayerVIPTracker> {
    using Tracker = Model::PlayerVIPTracker;
    static constexpr std::string_view model = "player_vip_tracker";
    // Ties each stored name to its member. The names are separate strings, so renaming a member
    // leaves the stored name as it is; a new member needs its own entry to be described.
    static constexpr FieldList fields{
        Field{"current_tier_ref", &Tracker::currentTierRef},
        Field{"vip_end_time_string", &Tracker::vipEndTimeString},
        Field{"free_trial_used", &Tracker::freeTrialUsed},
        Field{"player_has_purchased_vip_in_lifetime", &Tracker::playerHasPurchasedVipInLifetime},
        Field{"last_upsell_shown_time_string", &Tracker::lastUpsellShownTimeString},
        Field{"num_times_upsell_triggered_without_user_purchase", &Tracker::numTimesUpsellTriggeredWithoutUserPurchase},
        Field{"vip_time_has_expired_and_renew_modal_not_shown", &Tracker::vipTimeHasExpiredAndRenewModalNotShown},
        Field{"vip_was_active_upon_last_check", &Tracker::vipWasActiveUponLastCheck},
    };
};
