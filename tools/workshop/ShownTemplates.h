// Which templates have been on display: a copy of them was switched on in the running game. When the environment names
// a file in QUIZORA_SHOWN, their names are added to it at the end, so that `tools/soak` can sum up many runs.
#pragma once
#include "engine/objects/SceneObject.h"

#include <set>
#include <string>
#include <vector>

class ShownTemplates : public Referable {
public:
    ShownTemplates();
    ~ShownTemplates() override;

    // After each frame.
    void Look();
    // Of the game's own; the gallery belongs to the preview.
    std::vector<std::string> NeverShown() const;

    Event<std::string const&, SceneObject&> FirstShown;

private:
    std::vector<std::pair<std::string, Ref<SceneObject>>> waiting; // copies of templates that were not shown yet
    std::set<std::string> shown;
};
