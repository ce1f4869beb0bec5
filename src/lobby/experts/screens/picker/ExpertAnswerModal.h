// What the expert who was asked has to say: the right letter, one or two wrong ones, or an apology.
#pragma once
#include "engine/graphics/Image.h"
#include "match/powerups/PowerUpUse.h"
#include "ui/dialogs/GenericModal.h"

class ExpertMenuItem;

class ExpertAnswerModal : public GenericModal {
public:
    struct Data {
        std::shared_ptr<Model::PlayerExpert> Expert;
        std::vector<int> Weights; // the places of the answers that he speaks of
        Game::PowerUps::ExpertResponseType ExpertResponseType{};
    };

    void Initialize(Data const& data);

private:
    friend struct Describe<ExpertAnswerModal>;

    void Say(std::string_view textKey, std::span<int const> answers, Color const& color);

    Ref<Text> expertNameText;
    Ref<Text> bodyText;
    Ref<ExpertMenuItem> card;
    Ref<SceneObject> letterRow;
    std::vector<Ref<Text>> letters; // each stands on a disc, its parent
    Color correctOptionColor;
    Color incorrectOptionColor;
};
