// The clock of the running question, on the corner of a dialog that covers it.
#pragma once
#include "engine/objects/Component.h"

template <class T> struct Describe;
class Image;
class QuestionTimer;
class Text;

class QuestionTimeLeft : public Component {
public:
    void Follow(QuestionTimer const& questionTimer);
    void Update() override;

private:
    friend struct Describe<QuestionTimeLeft>;

    Ref<Text> seconds;
    Ref<Image> ring;
    Ref<QuestionTimer const> timer;
};
