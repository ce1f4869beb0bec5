#include "lobby/experts/screens/picker/ExpertAnswerModal.h"

#include "lobby/experts/PlayerExpert.h"
#include "lobby/experts/screens/cards/ExpertMenuItem.h"
#include "ui/ScreenKit.h"

template <> struct Describe<ExpertAnswerModal> {
    using Base = GenericModal;
    using Self = ExpertAnswerModal;
    static constexpr std::string_view name = "ExpertAnswerModal";
    static constexpr FieldList fields{
        Field{"nameText", &Self::expertNameText},
        Field{"body", &Self::bodyText},
        Member<&Self::card>,
        Member<&Self::letterRow>,
        Member<&Self::letters>,
        Field{"correctColor", &Self::correctOptionColor},
        Field{"incorrectColor", &Self::incorrectOptionColor},
    };
};
template struct Registered<ExpertAnswerModal>;

void ExpertAnswerModal::Initialize(Data const& data) {
    SetCloseAndBackButtonAction([this] { Dismiss(); });
    card->Owner().SetActive(data.Expert != nullptr);
    expertNameText->SetText(data.Expert ? data.Expert->Expert()->Name() : "");
    if (data.Expert)
        card->Initialize(data.Expert->Expert(), 0, {},
                         {.GreyOutUnowned = true, .ShowMaxLevelBar = true, .ShowSliderStates = true});

    using enum Game::PowerUps::ExpertResponseType;
    switch (data.ExpertResponseType) {
    case NO_ANSWER: return Say("expert_answer_modal.no_help", {}, {});
    case CORRECT: return Say("expert_answer_modal.answer", data.Weights, correctOptionColor);
    case REMOVE1:
    case REMOVE2: return Say("expert_answer_modal.remove", data.Weights, incorrectOptionColor);
    }
}

void ExpertAnswerModal::Say(std::string_view textKey, std::span<int const> answers, Color const& color) {
    bodyText->SetText(TranslationStore::GetText(textKey));
    letterRow->SetActive(!answers.empty());
    for (std::size_t i = 0; i < letters.size(); ++i) {
        SceneObject& disc = *letters[i]->Owner().Parent();
        disc.SetActive(i < answers.size());
        if (i >= answers.size()) continue;
        letters[i]->SetText(std::string(1, static_cast<char>('A' + answers[i])));
        disc.Get<Image>()->SetTint(color);
    }
}
