// The experts who are to be found at a stage, in a row that ends with its legendary one.
#pragma once
#include "engine/objects/Component.h"

template <class T> struct Describe;
class Image;
class Text;
namespace Model {
struct Stage;
}
namespace Utilities {
class MultiPrefabInstantiator;
class PrefabInstantiator;
}

class CollectExpertsView : public Component {
public:
    static constexpr int MaxExpertCount = 6;

    // Only ever hides it.
    void Initialize(bool show);
    void SetExpertList(Model::Stage const& stage);

    // "Find all 6 experts", and once the legendary one has come, what makes that one stronger.
    void ToggleCollectAllTexts(bool on);
    void ToggleCollectTexts(bool on);

private:
    friend struct Describe<CollectExpertsView>;

    Ref<Utilities::MultiPrefabInstantiator> expertMenuItemInstantiator;
    Ref<Utilities::PrefabInstantiator> legendaryExpertInstantiator;
    Ref<Text> collectText1;
    Ref<Text> collectText2;
    Ref<Text> collectAllText;
    Ref<Image> starImage;
};
