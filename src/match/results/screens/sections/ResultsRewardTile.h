// The coins or the XP of a match: the amount, the bonus of a flash event that pours into it, and the ad that adds more.
#pragma once
#include "match/results/screens/ResultsSequence.h"
#include "match/results/screens/sections/ResultsAdButton.h"

class LabelBadge;

class ResultsRewardTile : public Component {
public:
    static constexpr float BONUS_TEXT_COUNT_TIME = 0.6f;

    void Initialize(ResultsSequence& itsSequence, int baseAmount, int bonusAmount);
    int Total() const { return base + bonus; }
    ResultsAdButton& AdButton() const { return *adButton; }

    void QueueBonusAnim();
    void QueueAdBonusCount(int adBonus);

private:
    friend struct Describe<ResultsRewardTile>;
    void SetBonusLabelCount(std::string const& count);
    void PourBonus(float seconds);

    Ref<Text> rewardText;
    Ref<LabelBadge> bonusLabel;
    Ref<ResultsAdButton> adButton;
    std::string bonusTextKey;
    std::string bonusAnimation; // without its "_enter" and "_exit"

    Ref<ResultsSequence> sequence;
    int base = 0;
    int bonus = 0;
};
