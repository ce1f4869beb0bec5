#include "match/screens/GameModals.h"

#include "match/screens/dialogs/AskCrowdModal.h"
#include "match/screens/dialogs/ReportQuestionModal.h"
#include "match/screens/dialogs/TryAgainLifelineModal.h"
#include "ui/ScreenKit.h"

template <> struct Describe<GameModals> {
    using Base = BaseModals;
    static constexpr std::string_view name = "GameModals";
    static constexpr FieldList<> fields{};
};
template struct Registered<GameModals>;

void GameModals::ShowAskCrowdModal(std::vector<float> const& shares, std::vector<Model::Answer> const& answers) {
    Show<AskCrowdModal>(shares, answers);
}

void GameModals::ShowReportButtonModal(ReportQuestionModalData const& data) { Show<ReportQuestionModal>(data); }

// Not yet: streak events. With a streak at stake their own dialog would be shown instead.
void GameModals::ShowTryAgainLifeline(TryAgainLifelineModalData const& data) { Show<TryAgainLifelineModal>(data); }
