// The subjects that a new player chose for his first matches. The kill switch ends those matches for good.
#pragma once
#include "data/local/SinglePlayerRecord.h"
#include "match/questions/records/Question.h"

namespace Model {

class PlayerChooseQuestionCategories : public SinglePlayerRecord<PlayerChooseQuestionCategories> {
public:
    PlayerChooseQuestionCategories()
        : SinglePlayerRecord("player_choose_question_categories") {}

    // A new player may choose when he is in the trial, and when there are questions for it.
    void SetupChooseCategoriesStateForNewUser();
    bool ShouldShowCategorySelector() const;
    void SaveCategories(std::vector<Question::SubjectType> const& subjects);
    std::vector<Question::SubjectType> CategoryReferences() const;

    bool KillSwitchActive() const { return killSwitchActive > 0; }
    // Trips the switch once the player has seen enough of the chosen questions; true from then on.
    bool CheckKillSwitchState();
    void SetKillSwitchState(int state) { SetState(state, shouldShowCategorySelector); }

    // For the debug console.
    void Reset();
    void EnableChooseCategoriesForPlayer() { SetState(0, 1); }
    void DisableChooseCategoriesForPlayer() { SetState(1, 0); }
    std::vector<std::string> GetDebugInfo() const;

    // Who played before there was a choice is past his first matches.
    void MigrateForPreM33Players() { SetState(1, 0); }

private:
    friend struct Describe<PlayerChooseQuestionCategories>;
    void SetState(int killSwitch, int selector);

    std::string categoryReferences;
    int killSwitchActive = 0;
    int shouldShowCategorySelector = 0;
};

}

template <> struct Describe<Model::PlayerChooseQuestionCategories> {
    using Record = Model::PlayerChooseQuestionCategories;
    static constexpr std::string_view model = "player_choose_question_categories";
    static constexpr FieldList fields{
        Field{"category_references", &Record::categoryReferences},
        Field{"kill_switch_active", &Record::killSwitchActive},
        Field{"should_show_category_selector", &Record::shouldShowCategorySelector},
    };
};
