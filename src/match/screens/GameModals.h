// The dialogs of the game scene: the common ones, and those that only a match has.
#pragma once
#include "match/questions/records/Question.h"
#include "scenes/BaseModals.h"

struct ReportQuestionModalData;
struct TryAgainLifelineModalData;

class GameModals : public BaseModals {
public:
    void ShowAskCrowdModal(std::vector<float> const& shares, std::vector<Model::Answer> const& answers);
    void ShowReportButtonModal(ReportQuestionModalData const& data);
    void ShowTryAgainLifeline(TryAgainLifelineModalData const& data);
};
