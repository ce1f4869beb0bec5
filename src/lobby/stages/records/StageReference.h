// A stage as live events, goals and rooms name it: one by its reference, or so many below the player's highest.
#pragma once
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"

#include <memory>
#include <string>

namespace Model {

struct StageReference {
    std::string SpecificStageReference; // empty: counted from the highest unlocked stage
    int HUSMinusX = 0;

    std::shared_ptr<Model::Stage const> SpecificStage() const;
    // Follows the player's progress. None when there is no such stage.
    std::shared_ptr<Model::Stage const> GetStage() const;
    std::shared_ptr<Model::Stage const> Stage() const { return GetStage(); }
};

}

template <> struct Describe<Model::StageReference> {
    static constexpr std::string_view name = "StageReference";
    static constexpr FieldList fields{
        Field{"specific_stage", &Model::StageReference::SpecificStageReference, To<Model::Stage>},
        Member<&Model::StageReference::HUSMinusX>,
    };
};
