/*
 * Shows a subject's sprite, looked up in a dictionary under the name that NameOf gives for the
 * subject, so the dictionary's keys have to match those names.
 */
#include "lobby/tutorial/screens/SubjectCategoryIcon.h"

#include "ui/ScreenKit.h"

template <> struct Describe<View::SubjectCategoryIcon> {
    static constexpr std::string_view name = "SubjectCategoryIcon";
    static constexpr FieldList fields{Member<&View::SubjectCategoryIcon::sprites>,
                                      Member<&View::SubjectCategoryIcon::image>};
};
template struct Registered<View::SubjectCategoryIcon>;

void View::SubjectCategoryIcon::SetIcon(Model::Question::SubjectType subject) {
    image->SetSprite(sprites->Get(NameOf(subject)));
}
