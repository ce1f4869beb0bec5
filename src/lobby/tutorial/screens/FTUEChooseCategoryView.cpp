/*
 * Connects the confirm button to its action and gives each category button its subject.
 */
#include "lobby/tutorial/screens/FTUEChooseCategoryView.h"

#include "lobby/tutorial/screens/SubjectCategoryButton.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<View::FTUEChooseCategoryView> {
    using Self = View::FTUEChooseCategoryView;
    static constexpr std::string_view name = "FTUEChooseCategoryView";
    static constexpr FieldList fields{Member<&Self::categoryButtons>, Member<&Self::confirmButton>};
};
template struct Registered<View::FTUEChooseCategoryView>;

void View::FTUEChooseCategoryView::Initialize(Callback onConfirm) {
    confirmButton->SetAction(std::move(onConfirm));
    // Subject values start at 1 here: the first button gets 1 and the fourth 4, so the order of
    // the list must follow the enum.
    for (std::size_t i = 0; i < categoryButtons.size(); ++i)
        categoryButtons[i]->Initialize(static_cast<Model::Question::SubjectType>(i + 1));
}
