// The dialogs of the game scene: the common ones, and those that only a match has.
#pragma once
#include "match/questions/records/Question.h"
#include "scenes/BaseModals.h"

class GiftboxStreakMatch;
class QuestionTimer;
struct ReportQuestionModalData;
struct TryAgainLifelineModalData;

class GameModals : public BaseModals {
public:
    void ShowAskCrowdModal(std::vector<float> const& shares, std::vector<Model::Answer> const& answers,
                           QuestionTimer const& timer);
    void ShowReportButtonModal(ReportQuestionModalData const& data);
    // With a streak that the miss would end, or none.
    void ShowTryAgainLifeline(TryAgainLifelineModalData const& data, GiftboxStreakMatch const* atStake);
};
