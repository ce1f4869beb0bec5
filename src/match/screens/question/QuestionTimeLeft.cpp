/*
 * Copies a running question's clock onto a small display: Follow keeps a reference to the timer
 * and refreshes at once, then Update repeats that in every frame, drawing nothing until there is a
 * timer to read.
 */
#include "match/screens/question/QuestionTimeLeft.h"

#include "match/screens/question/QuestionTimer.h"
#include "ui/ScreenKit.h"

template <> struct Describe<QuestionTimeLeft> {
    static constexpr std::string_view name = "QuestionTimeLeft";
    static constexpr FieldList fields{Member<&QuestionTimeLeft::seconds>, Member<&QuestionTimeLeft::ring>};
};
template struct Registered<QuestionTimeLeft>;

void QuestionTimeLeft::Follow(QuestionTimer const& questionTimer) {
    timer = questionTimer;
    Update();
}

void QuestionTimeLeft::Update() {
    if (!timer) return;
    seconds->SetText(std::to_string(timer->SecondsShown()));
    ring->SetFillAmount(timer->ShareShown());
    ring->SetTint(timer->ColorShown());
}
