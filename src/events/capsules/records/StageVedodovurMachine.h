// The capsule machine of a stage, and the player's level that opens it.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

struct StageVedodovurMachine {
    std::string Reference;
    // Holds the key alone; VedodovurMachine() gives the record it stands for.
    std::string VedodovurMachineReference;
    int UnlockLevel = 0;

    // The Model:: in the return type is needed, because inside this struct the bare name means the
    // function.
    std::shared_ptr<Model::VedodovurMachine const> VedodovurMachine() const;
};

}

template <> struct Describe<Model::StageVedodovurMachine> {
    static constexpr std::string_view name = "StageVedodovurMachine";
    // The machine's field is given its name by hand, as the column is not called after the member,
    // and To marks it as a reference to a machine record.
    static constexpr FieldList fields{
        Member<&Model::StageVedodovurMachine::Reference>,
        Field{"vedodovur_machine", &Model::StageVedodovurMachine::VedodovurMachineReference,
              To<Model::VedodovurMachine>},
        Member<&Model::StageVedodovurMachine::UnlockLevel>,
    };
};

struct StageVedodovurMachineStore : ReferenceStore<Model::StageVedodovurMachine> {};
