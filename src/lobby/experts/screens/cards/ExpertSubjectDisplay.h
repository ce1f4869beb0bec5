// How well an expert knows one subject: the stars that it has, and the empty places of those it can still gain.
#pragma once
#include "core/Callback.h"
#include "engine/assets/AssetTable.h"
#include "engine/frame/Routine.h"
#include "engine/frame/Waiting.h"
#include "engine/objects/Component.h"
#include "match/questions/records/Question.h"

class Animator;
class Image;
class JButton;
class Text;
namespace Model {
struct Expert;
}

namespace View {

class ExpertSubjectDisplay : public Component {
public:
    struct SubjectDisplayOptionsData {
        bool ShowTextOnNoStars = false; // otherwise a subject that it will never know is left out
        bool PressToShowSubjectName = false;
    };

    void Initialize(std::shared_ptr<Model::Expert const> shown, Model::Question::SubjectType shownSubject,
                    SubjectDisplayOptionsData options);
    // For a list with one display for each subject, in their order.
    static void InitializeAll(std::vector<Ref<ExpertSubjectDisplay>> const& displays,
                              std::shared_ptr<Model::Expert const> const& expert, SubjectDisplayOptionsData options);

    // The new stars land one by one; it answers how many they are.
    int AnimateStarsToNextLevel(int level, int nextLevel, float delay, Callback onComplete);
    void ReplaceStarsWithText(std::string_view text);
    void TintStarsAndLabel(Color color);

    void OnDisable() override;

private:
    friend struct Describe<ExpertSubjectDisplay>;

    void ShowStars(int filled, int places);
    void ShowSubjectName();
    Routine LandStars(int from, int to, float delay, Callback onComplete);

    std::shared_ptr<SpriteDictionary const> subjectSprites;
    std::shared_ptr<ColorDictionary const> subjectColors;
    Ref<Image> subjectImage;
    std::vector<Ref<Image>> filledStars;
    std::vector<Ref<Image>> unfilledStars; // each holds the filled one of its place
    Ref<Animator> starAnimator;
    Ref<Image> animatedStar;
    Ref<JButton> subjectIconButton;
    Ref<SceneObject> subjectNamePopup;
    Ref<Text> subjectNameText;
    Ref<Text> subjectLabel;
    Ref<Text> starReplacementText;

    std::shared_ptr<Model::Expert const> expert;
    Model::Question::SubjectType subject{};
    WaitHandle popupEnd;
};

}
