/*
 * Shows one reward amount and counts it up, first by a bonus that drains out of a label of its
 * own, then by what an ad adds. Initialize has to come first, because it stores the sequence into
 * which both queue methods put their steps. Base and bonus stay fixed from then on, so Total()
 * includes the bonus even before its animation has played, and the amount on screen catches up as
 * the sequence runs.
 */
#include "match/results/screens/sections/ResultsRewardTile.h"

#include "ui/ScreenKit.h"
#include "ui/buttons/LabelBadge.h"
#include "ui/format/TextFormatter.h"
#include "ui/tween/TweenAnimator.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<ResultsRewardTile> {
    static constexpr std::string_view name = "ResultsRewardTile";
    static constexpr FieldList fields{
        Member<&ResultsRewardTile::rewardText>,     Member<&ResultsRewardTile::bonusLabel>,
        Member<&ResultsRewardTile::adButton>,       Member<&ResultsRewardTile::bonusTextKey>,
        Member<&ResultsRewardTile::bonusAnimation>,
    };
};
template struct Registered<ResultsRewardTile>;

void ResultsRewardTile::Initialize(ResultsSequence& itsSequence, int baseAmount, int bonusAmount) {
    sequence = itsSequence;
    base = baseAmount;
    bonus = bonusAmount;
    rewardText->SetText(TextFormatter::Commas(base));
    bonusLabel->SetActive(false);
}

void ResultsRewardTile::QueueBonusAnim() {
    if (bonus <= 0) return;
    float const speed = sequence->AnimationSpeedMultiplier();
    // The multiplier stretches the delays and the count alike, so a value of 2 makes this pause
    // 0.4 seconds.
    sequence->QueueDelay(0.2f * speed);
    sequence->QueueAction([this] {
        bonusLabel->SetActive(true);
        SetBonusLabelCount(TextFormatter::Commas(bonus));
    });
    sequence->QueueAnimation(bonusAnimation + "_enter", speed);
    sequence->QueueAction([=, this] { PourBonus(BONUS_TEXT_COUNT_TIME * speed); });
    // The action before this one starts the count without waiting for it, so this delay holds the
    // queue: 0.7 seconds for a count of 0.6 at a multiplier of 1.
    sequence->QueueDelay((BONUS_TEXT_COUNT_TIME + 0.1f) * speed);
    sequence->QueueAction([=, this] {
        sequence->Transitioner().PlayAnimationByName(
            bonusAnimation + "_exit", WhileAlive(*this, [this] { bonusLabel->SetActive(false); }), speed);
    });
}

void ResultsRewardTile::SetBonusLabelCount(std::string const& count) {
    bonusLabel->UpdateText(TranslationStore::Format(bonusTextKey, {count}));
}

void ResultsRewardTile::PourBonus(float seconds) {
    TweenHelper::TweenCount(
        Owner(), [this](std::string const& count) { SetBonusLabelCount(count); }, bonus, 0, seconds,
        &TextFormatter::Commas);
    // Both counts take the same time: with a base of 100 and a bonus of 50, the label falls from
    // 50 to 0 while the amount climbs from 100 to 150.
    TweenHelper::TweenCashWithComma(*rewardText, base, Total(), seconds);
}

void ResultsRewardTile::QueueAdBonusCount(int adBonus) {
    adButton->Withdraw();
    sequence->Queue.Enqueue([=, this](Callback resume) {
        auto const show = [this](std::int64_t count) { rewardText->SetText(TextFormatter::Commas(count)); };
        // The sum is made in 64 bits, so that two large amounts cannot overflow an int. The
        // sequence goes on when the count calls `resume`.
        TweenHelper::TweenCount(Owner(), show, Total(), std::int64_t{Total()} + adBonus, 1.3f, resume);
    });
}
