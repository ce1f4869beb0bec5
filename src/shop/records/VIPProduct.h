// Membership for a time. The tier says which benefits come with it.
#pragma once
#include "core/time/TimeSpan.h"
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

// Declaring the type is enough here, because only shared pointers to it are held. Whoever looks
// inside a benefit has to include VIPBenefit.h as well.
struct VIPBenefit;
using VIPBenefits = std::vector<std::shared_ptr<VIPBenefit const>>;

struct VIPBenefitCollection {
    std::vector<std::string> VIPBenefitsReference;

    // Without those that have no row.
    Model::VIPBenefits VIPBenefits() const;
};

struct VIPTier {
    std::string Reference;
    // Benefits are two steps away from a tier: it holds collections, and each of these holds the
    // references of benefits.
    std::vector<VIPBenefitCollection> BenefitCollections;

    VIPBenefits Benefits() const;
};

struct VIPProduct {
    std::string Reference;
    std::string VipTierReference;
    int DurationMinutes = 0;
    bool IsFreeTrial = false; // once for each player

    std::shared_ptr<Model::VIPTier const> VIPTier() const;
    // Whole minutes turned into a span: 90 gives an hour and a half, and the default of 0 gives an
    // empty span.
    TimeSpan Duration() const { return std::chrono::minutes(DurationMinutes); }
};

}

template <> struct Describe<Model::VIPBenefitCollection> {
    static constexpr std::string_view name = "VIPBenefitCollection";
    // The name is written out with an underscore after each capital of VIP. It is a name for the
    // data, so it must not be tidied without changing the data as well.
    static constexpr FieldList fields{
        Field{"v_i_p_benefits", &Model::VIPBenefitCollection::VIPBenefitsReference, To<Model::VIPBenefit>},
    };
};

template <> struct Describe<Model::VIPTier> {
    static constexpr std::string_view name = "VIPTier";
    static constexpr FieldList fields{
        Member<&Model::VIPTier::Reference>,
        Member<&Model::VIPTier::BenefitCollections>,
    };
};

template <> struct Describe<Model::VIPProduct> {
    static constexpr std::string_view name = "VIPProduct";
    static constexpr FieldList fields{
        Member<&Model::VIPProduct::Reference>,
        Member<&Model::VIPProduct::VipTierReference, To<Model::VIPTier>>,
        Member<&Model::VIPProduct::DurationMinutes>,
        Member<&Model::VIPProduct::IsFreeTrial>,
    };
};

struct VIPTierStore : ReferenceStore<Model::VIPTier> {};
struct VIPProductStore : ReferenceStore<Model::VIPProduct> {};
