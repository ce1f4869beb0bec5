// A button for each subject, and one to go on.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

#include <vector>

template <class T> struct Describe;
class JButton;

namespace View {

class SubjectCategoryButton;

class FTUEChooseCategoryView : public Component {
public:
    void Initialize(Callback onConfirm);
    // Refers to the view's own list, so it is valid only while the view exists.
    std::vector<Ref<SubjectCategoryButton>> const& AllSubjectCategoryButtons() const { return categoryButtons; }

private:
    friend struct Describe<FTUEChooseCategoryView>;

    // The position decides the subject: index 0 gets the value 1.
    std::vector<Ref<SubjectCategoryButton>> categoryButtons;
    Ref<JButton> confirmButton;
};

}
