/*
 * Fills one column for each share and lets bar and percentage count up together from 0 to the
 * final value, while the clock follows the question's timer. ShowShare draws both for one column,
 * at the start and at each step of the tween.
 */
#include "match/screens/dialogs/AskCrowdModal.h"

#include "match/powerups/PowerUps.h"
#include "match/screens/question/QuestionTimeLeft.h"
#include "match/screens/question/QuestionTimer.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<AskCrowdModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "AskCrowdModal";
    static constexpr FieldList fields{
        Member<&AskCrowdModal::barColor>,  Member<&AskCrowdModal::barColorMax>,    Member<&AskCrowdModal::columns>,
        Member<&AskCrowdModal::barImages>, Member<&AskCrowdModal::percentageText>, Member<&AskCrowdModal::answerTexts>,
        Member<&AskCrowdModal::clock>,
    };
};
template struct Registered<AskCrowdModal>;

void AskCrowdModal::Initialize(std::vector<float> const& shares, std::vector<Model::Answer> const& answers,
                               Ref<QuestionTimer const> const& timer) {
    constexpr float countingSeconds = 0.6f;
    SetCloseAndBackButtonAction([this] { Dismiss(); });
    clock->Follow(*timer);
    // On a tie the first wins: shares of 0.4, 0.4 and 0.2 give the highest colour to place 0 only.
    auto const highest = static_cast<std::size_t>(std::ranges::max_element(shares) - shares.begin());
    for (std::size_t place = 0; place < columns.size(); ++place) {
        columns[place]->SetActive(place < shares.size());
        if (place >= shares.size()) continue;
        barImages[place]->SetTint(place == highest ? barColorMax : barColor);
        // Throws if there are fewer answers than shown shares.
        answerTexts[place]->SetText(answers.at(place).Text);
        ShowShare(place, 0);
        // The lambda keeps the place but not the shares, which belong to the caller.
        Tweens::Value(*columns[place], 0.f, shares[place], countingSeconds, [this, place](float share) {
            ShowShare(place, share);
        })->SetEase(Ease::OutCubic);
    }
}

void AskCrowdModal::ShowShare(std::size_t place, float share) {
    barImages[place]->Owner().SetActive(share > 0);
    // The share is the upper anchor, so 0.35 fills 35% of the parent's height.
    barImages[place]->Transform().SetAnchors({0, 0}, {1, share});
    percentageText[place]->SetText(TextFormatter::WholePercent(Game::PowerUps::Percent(share)));
}
