// A part of the game that opens at a level and can be switched off from afar.
#pragma once
#include "core/Callback.h"
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "lobby/features/records/FeatureFilter.h"

namespace Model {

struct Feature {
    enum class PromoTextTypes : std::int32_t { None, New };

    std::string Reference;
    int UnlockLevel = 0;
    std::string NameReference;
    std::string DescriptionReference;
    PromoTextTypes PromoTextType = PromoTextTypes::None; // on the ribbon of the feature's banner
    bool Enabled = false;                                // if not, it is shown as coming soon
    bool IntroduceWithModal = false;
    std::string ModalLogName; // empty: the introduction is not logged
    std::string EventKey;     // what is raised on the bus to open the feature's screen
    std::vector<FeatureFilter> Filters;

    // Enabled, reached by the player's level, and let through by every filter.
    bool Available() const { return Enabled && Unlocked() && FilterCriteriaMet(); }
    bool Unlocked() const;
    bool FilterCriteriaMet() const;
    bool Introduced() const;

    std::string Name() const;
    std::string Description() const;
    std::string UnlockText() const;
    std::optional<std::string> PromoText() const;

    // Opens the feature's screen, which runs `onClose` when it closes. None for a feature without a screen.
    Callback OnIntroduction(Callback onClose) const;
};

}

template <> struct Names<Model::Feature::PromoTextTypes> {
    using PromoTextTypes = Model::Feature::PromoTextTypes;
    static constexpr std::pair<PromoTextTypes, std::string_view> entries[]{
        {PromoTextTypes::None, "None"},
        {PromoTextTypes::New, "New"},
    };
};

template <> struct Describe<Model::Feature> {
    static constexpr std::string_view name = "Feature";
    static constexpr FieldList fields{
        Member<&Model::Feature::Reference>,
        Member<&Model::Feature::UnlockLevel>,
        Field{"name", &Model::Feature::NameReference, To<Model::Translation>},
        Field{"description", &Model::Feature::DescriptionReference, To<Model::Translation>},
        Member<&Model::Feature::PromoTextType>,
        Member<&Model::Feature::Enabled>,
        Member<&Model::Feature::IntroduceWithModal>,
        Member<&Model::Feature::ModalLogName>,
        Member<&Model::Feature::EventKey>,
        Member<&Model::Feature::Filters>,
    };
};

struct FeatureStore : ReferenceStore<Model::Feature> {};
