// A subject that a new player may tick as a favourite.
#pragma once
#include "engine/objects/Component.h"
#include "match/questions/records/Question.h"

// Declares a button that keeps its subject and whether it is selected, for others to read through
// Subject and IsSelected.
class Image;
class JButton;
class Text;
struct Sprite;

namespace View {

class SubjectCategoryIcon;

class SubjectCategoryButton : public Component {
public:
    void Initialize(Model::Question::SubjectType shown);
    void ToggleIsSelected();

    Model::Question::SubjectType Subject() const { return subject; }
    bool IsSelected() const { return isSelected; }

private:
    friend struct Describe<SubjectCategoryButton>;

    void UpdateElements();

    Ref<JButton> button;
    Ref<SubjectCategoryIcon> icon;
    Ref<Image> frame;
    std::shared_ptr<Sprite const> selectedFrame;
    Ref<Text> unselectedDescription;
    Ref<Text> selectedDescription;
    Ref<SceneObject> checkMark;

    // Holds the enum's zero value until Initialize is called.
    Model::Question::SubjectType subject{};
    // Changed by ToggleIsSelected alone, which also refreshes the looks.
    bool isSelected = false;
};

}
