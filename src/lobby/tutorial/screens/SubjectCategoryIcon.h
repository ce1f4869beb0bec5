// The sign of a subject.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"
#include "match/questions/records/Question.h"

// Declares a component that joins a dictionary of sprites with the image that shows one of them.
class Image;

namespace View {

class SubjectCategoryIcon : public Component {
public:
    void SetIcon(Model::Question::SubjectType subject);
    // Gives out the image itself, which stays this component's own reference.
    Image* ImageComponent() const { return image.Get(); }

private:
    friend struct Describe<SubjectCategoryIcon>;

    std::shared_ptr<SpriteDictionary const> sprites;
    Ref<Image> image;
};

}
