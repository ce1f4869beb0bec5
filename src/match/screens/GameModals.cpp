/*
 * Opens the dialogs that only a match has, handing each the data it needs through the Show of the
 * common dialogs. The second chance comes in two forms, and the presence of a gift box streak
 * decides which.
 */
#include "match/screens/GameModals.h"

#include "events/streaks/GiftboxStreakMatch.h"
#include "events/streaks/screens/GiftBoxStreakTryAgainLifelineModal.h"
#include "match/screens/dialogs/AskCrowdModal.h"
#include "match/screens/dialogs/ReportQuestionModal.h"
#include "match/screens/dialogs/TryAgainLifelineModal.h"
#include "match/screens/question/QuestionTimer.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "ui/ScreenKit.h"

template <> struct Describe<GameModals> {
    using Base = BaseModals;
    static constexpr std::string_view name = "GameModals";
    static constexpr FieldList<> fields{};
};
template struct Registered<GameModals>;

void GameModals::ShowAskCrowdModal(std::vector<float> const& shares, std::vector<Model::Answer> const& answers,
                                   QuestionTimer const& timer) {
    // The dialog gets a handle to the timer itself, not the time left at the moment it opens.
    Show<AskCrowdModal>(shares, answers, Ref(timer));
}

void GameModals::ShowReportButtonModal(ReportQuestionModalData const& data) { Show<ReportQuestionModal>(data); }

void GameModals::ShowTryAgainLifeline(TryAgainLifelineModalData const& data, GiftboxStreakMatch const* atStake) {
    // Without a streak the plain dialog opens and nothing is logged. The cast drops whatever Show
    // gives back, so that the call can end a void method.
    if (!atStake) return void(Show<TryAgainLifelineModal>(data));
    QuizoraLogger::GiftBoxStreakEventExtraLifelineAppear();
    Show<GiftBoxStreakTryAgainLifelineModal>(atStake->Ladder(), atStake->InitialTierIndexBeforeGame(), data);
}
