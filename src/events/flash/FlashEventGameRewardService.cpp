/*
 * Works out what a running event adds to the experience or soft currency of a match. Both kinds go
 * through BonusOf and differ in event type, item, minimum and reason. The Get functions only
 * compute, while the Add functions append to the bonus list of the rewards; a second call for the
 * same match would append a second bonus.
 */
#include "events/flash/FlashEventGameRewardService.h"

#include "core/numbers/Numbers.h"
#include "events/LiveDynamicEvent.h"
#include "match/payout/Rewards.h"

namespace Game::FlashEventGameRewardService {

static std::optional<Model::BonusItemAmount> BonusOf(LiveDynamicEvent::Types kind, Model::Stage const& stage,
                                                     Model::ItemAmount const& base, int least,
                                                     Model::BonusItemReason reason) {
    auto const event = LiveDynamicEvent::Affecting(stage, kind);
    // No event and a fraction of 0 are treated alike, so past the next line the event is known to
    // be set.
    float const fraction = event ? event->BonusFraction() : 0;
    if (fraction == 0) return std::nullopt;
    // Rounded down first, then raised to the minimum: a fraction of 0.25 on 10 gives 2, and on 3
    // gives 0, which becomes 1 for experience.
    int const amount = std::max(least, ToInteger<int>(std::floor(fraction * static_cast<float>(base.Amount))));
    return Model::BonusItemAmount{base.ItemReference, amount, reason, event->GetLoggingReference()};
}

std::optional<Model::BonusItemAmount> GetBonusXpFromFlashEvent(Model::Stage const& stage, int baseXp) {
    return BonusOf(LiveDynamicEvent::Types::BonusXP, stage, {ItemStore::XP, baseXp}, 1,
                   Model::BonusItemReason::DynamicEventBonusXp);
}

void AddBonusXpFromFlashEvent(Rewards& rewards, Model::Stage const& stage, int baseXp) {
    if (auto const bonus = GetBonusXpFromFlashEvent(stage, baseXp)) rewards.Amounts.BonusItemAmounts.push_back(*bonus);
}

std::optional<Model::BonusItemAmount> GetBonusSoftCurrencyFromFlashEvent(Model::Stage const& stage,
                                                                         int baseSoftCurrency) {
    return BonusOf(LiveDynamicEvent::Types::BonusSoftCurrency, stage, {ItemStore::SOFT_CURRENCY, baseSoftCurrency}, 0,
                   Model::BonusItemReason::DynamicEventBonusSoftCurrency);
}

void AddBonusSoftCurrencyFromFlashEvent(Rewards& rewards, Model::Stage const& stage, int baseSoftCurrency) {
    // A bonus of 0 is still a value, so it is appended too.
    if (auto const bonus = GetBonusSoftCurrencyFromFlashEvent(stage, baseSoftCurrency))
        rewards.Amounts.BonusItemAmounts.push_back(*bonus);
}

}
