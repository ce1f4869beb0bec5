// A reason for which a player may report a question.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

// One choice in the list of reasons; the store hands out those that are switched on.
struct CommunityReportButtonOptions {
    std::string Reference;
    // Refers to a Translation row, not to the words themselves; the data calls this field
    // "translation".
    std::string TranslationReference;
    // Off unless the data says otherwise, so a row without this value isn't offered.
    bool Enabled = false;
    bool MoveToNextModal = false;
};

}

template <> struct Describe<Model::CommunityReportButtonOptions> {
    static constexpr std::string_view name = "CommunityReportButtonOptions";
    static constexpr FieldList fields{
        Member<&Model::CommunityReportButtonOptions::Reference>,
        Field{"translation", &Model::CommunityReportButtonOptions::TranslationReference, To<Model::Translation>},
        Member<&Model::CommunityReportButtonOptions::Enabled>,
        Member<&Model::CommunityReportButtonOptions::MoveToNextModal>,
    };
};

struct CommunityReportButtonOptionsStore : ReferenceStore<Model::CommunityReportButtonOptions> {
    // Filters on Enabled alone. The result is empty when every reason is switched off, so callers
    // must cope with that.
    static std::vector<Row> GetAllEnabledOptions() {
        return All([](Model::CommunityReportButtonOptions const& reason) { return reason.Enabled; });
    }
};
