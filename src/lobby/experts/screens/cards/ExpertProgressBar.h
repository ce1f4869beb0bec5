// Beside an expert that is for sale: the level, and how many cards the player has towards the next.
#pragma once
#include "engine/objects/Component.h"

#include <string>

template <class T> struct Describe;
class ProgressBar;
class Text;

namespace View {

class ExpertProgressBar : public Component {
public:
    void Initialize(std::string const& expertReference);

private:
    friend struct Describe<ExpertProgressBar>;

    void ShowWords(std::string_view textKey, bool full);

    Ref<ProgressBar> progressBar;
    Ref<Text> level;
};

}
