// A subject with a number of stars that belong to no expert: what a task asks for.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"
#include "match/questions/records/Question.h"

class Image;

class SubjectDisplay : public Component {
public:
    struct SubjectDisplayOptionsData {
        Model::Question::SubjectType Subject{};
        int NumberOfFilledStars = 0;
        int TotalNumberOfStars = 0;
        bool ShowSubject = false;
        bool ShowStars = false;
        bool ShowUnfilledStars = false;
    };

    void Initialize(SubjectDisplayOptionsData const& data);

private:
    friend struct Describe<SubjectDisplay>;

    std::shared_ptr<SpriteDictionary const> subjectSprites;
    std::shared_ptr<ColorDictionary const> subjectColors;
    std::vector<Ref<Image>> filledStars;
    std::vector<Ref<Image>> unfilledStars;
    Ref<SceneObject> starSection;
    Ref<Image> subjectImage;
};
