/*
 * Compares the offer before a change of bet with the one after it and picks the motion of the
 * multiplier label from that. Without a next bet the badge shrinks and switches itself off; with
 * one it pulses, and the number counts only where one bet replaces another. The caller's
 * collection receives every tween.
 */
#include "lobby/stages/screens/BetBonusBadge.h"

#include "lobby/stages/StageOffer.h"
#include "lobby/stages/screens/RewardStarburst.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/tween/TweenCollection.h"

#include <cmath>

template <> struct Describe<BetBonusBadge> {
    using Base = LabelBadge;
    static constexpr std::string_view name = "BetBonusBadge";
    static constexpr FieldList<> fields{};
};
template struct Registered<BetBonusBadge>;

static constexpr float badgePulseTime = RewardStarburst::BOUNCE_TIME;

void BetBonusBadge::UpdateHardCurrencyBetInfoUI(StageOffer const& previous, StageOffer const& next,
                                                TweenCollection& tweens) {
    // A bet on either side keeps the badge active, so it can still be seen while it shrinks away.
    SetActive(previous.HardCurrencyBet || next.HardCurrencyBet);
    // ShrinkAway ends at a scale of 0.7, which would otherwise remain when the next bet brings the
    // badge back.
    Transform().SetScale({1, 1});
    if (!next.HardCurrencyBet) return previous.HardCurrencyBet ? ShrinkAway(tweens) : void();

    tweens.Add(Tweens::Scale(Owner(), {1.18f, 1.18f}, badgePulseTime)->SetEase(Ease::OutQuint).PingPong());
    if (previous.HardCurrencyBet && previous.HardCurrencyBet != next.HardCurrencyBet)
        UpdateHcBetBonusBadge(previous.BonusMultiplier(), next.BonusMultiplier(), tweens);
    else
        ShowMultiplier(next.BonusMultiplier());
}

void BetBonusBadge::UpdateHcBetBonusBadge(float from, float to, TweenCollection& tweens) {
    auto const count = [this](float value) {
        // Intermediate values are rounded to tenths, so 1.26 reads as 1.3 on the way; the
        // completion then writes the unrounded target.
        UpdateText(TextFormatter::TrailingMult(TextFormatter::Decimal(std::round(value * 10) / 10)));
    };
    tweens.Add(
        Tweens::Value(Owner(), from, to, 2 * badgePulseTime, count)->SetOnComplete([this, to] { ShowMultiplier(to); }));
}

void BetBonusBadge::ShowMultiplier(float multiplier) {
    UpdateText(TextFormatter::TrailingMult(TextFormatter::Decimal(multiplier)));
}

void BetBonusBadge::ShrinkAway(TweenCollection& tweens) {
    tweens.Add(Tweens::Scale(Owner(), {1.12f, 1.12f}, badgePulseTime)->SetEase(Ease::OutQuint));
    // Waits 0.275 seconds for the swelling to end, as both tweens drive the same scale.
    tweens.Add(Tweens::Scale(Owner(), {0.7f, 0.7f}, badgePulseTime)
                   ->SetEase(Ease::InQuint)
                   .SetDelay(badgePulseTime)
                   .SetOnComplete([this] { SetActive(false); }));
}
