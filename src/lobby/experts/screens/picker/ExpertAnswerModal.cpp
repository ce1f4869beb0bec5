/*
 * Puts a response that was settled beforehand into words and coloured letters. Initialize sets up
 * the clock and the card, then picks the text and the colour by the type of the response. Say does
 * the rest, and fills one answer row for each entry of Weights.
 */
#include "lobby/experts/screens/picker/ExpertAnswerModal.h"

#include "lobby/experts/PlayerExpert.h"
#include "lobby/experts/screens/cards/ExpertMenuItem.h"
#include "match/screens/question/QuestionTimeLeft.h"
#include "ui/ScreenKit.h"

template <> struct Describe<ExpertAnswerModal> {
    using Base = GenericModal;
    using Self = ExpertAnswerModal;
    static constexpr std::string_view name = "ExpertAnswerModal";
    static constexpr FieldList fields{
        Field{"nameText", &Self::expertNameText},
        Field{"body", &Self::bodyText},
        Member<&Self::card>,
        Member<&Self::clock>,
        Member<&Self::answers>,
        Member<&Self::letters>,
        Member<&Self::answerTexts>,
        Field{"correctColor", &Self::correctOptionColor},
        Field{"incorrectColor", &Self::incorrectOptionColor},
    };
};
template struct Registered<ExpertAnswerModal>;

void ExpertAnswerModal::Initialize(Data const& data) {
    SetCloseAndBackButtonAction([this] { Dismiss(); });
    clock->Owner().SetActive(bool(data.Timer));
    if (data.Timer) clock->Follow(*data.Timer);
    card->Owner().SetActive(data.Expert != nullptr);
    expertNameText->SetText(data.Expert ? data.Expert->Expert()->Name() : "");
    if (data.Expert)
        card->Initialize(data.Expert->Expert(), 0, {},
                         {.GreyOutUnowned = true, .ShowMaxLevelBar = true, .ShowSliderStates = true});

    using enum Game::PowerUps::ExpertResponseType;
    switch (data.ExpertResponseType) {
    // The empty data carries no weights, so Say hides each answer row and the colour goes unused.
    case NO_ANSWER: return Say("expert_answer_modal.no_help", {}, {});
    case CORRECT: return Say("expert_answer_modal.answer", data, correctOptionColor);
    case REMOVE1:
    // Both kinds share one text; how many wrong answers are named follows from the length of
    // Weights.
    case REMOVE2: return Say("expert_answer_modal.remove", data, incorrectOptionColor);
    }
}

void ExpertAnswerModal::Say(std::string_view textKey, Data const& data, Color const& color) {
    bodyText->SetText(TranslationStore::GetText(textKey));
    // Runs over the rows that the prefab has, so weights beyond the last row are dropped. The
    // lists of letters and texts must reach as far as the rows in use.
    for (std::size_t i = 0; i < answers.size(); ++i) {
        answers[i]->SetActive(i < data.Weights.size());
        if (i >= data.Weights.size()) continue;
        auto const place = static_cast<std::size_t>(data.Weights[i]);
        // A weight of 2 gives the letter C and the text of Answers[2]. A place past the end of
        // Answers keeps its letter but gets an empty text.
        letters[i]->SetText(std::string(1, static_cast<char>('A' + place)));
        letters[i]->Owner().Parent()->Get<Image>()->SetTint(color);
        answerTexts[i]->SetText(place < data.Answers.size() ? data.Answers[place].Text : "");
    }
}
