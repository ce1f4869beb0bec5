// Asks a new player for favourite subjects, before an early match. It only collects the choice: any number will do.
#pragma once
#include "engine/objects/Component.h"
#include "match/questions/records/Question.h"
#include "match/screens/ISubViewController.h"

namespace View {
class FTUEChooseCategoryView;
}

class FTUEChooseCategoryController : public Component, public ISubViewController {
public:
    using Subjects = std::vector<Model::Question::SubjectType>;

    void Initialize(std::function<void(Subjects const&)> onConfirm);
    void Show(std::any const& data) override;
    void Hide() override;
    std::string GetLoggingName() const override { return "ftue_choose_categories"; }

    // In the order of the buttons.
    Subjects SelectedCategories() const;

private:
    friend struct Describe<FTUEChooseCategoryController>;

    void Confirm();

    Ref<View::FTUEChooseCategoryView> view;
    std::function<void(Subjects const&)> onCategoriesConfirm;
};
