// Chooses between two profiles without asking anybody: the first field in which they differ decides.
#pragma once
#include "services/login/linking/IProfileSelector.h"

namespace Com::Tarv::Pelm {

struct ComparisonField {
    enum class ValueType { BOOLEAN, INTEGER, DOUBLE, DATE, TIMESTAMP };
    enum class Select { LARGER, SMALLER };

    std::string Key;
    int Priority = 0; // the lowest is compared first
    ValueType Type = ValueType::INTEGER;
    bool IgnoreFieldIfAbsent = false; // otherwise the profile that lacks it loses
    Select SelectionCriteria = Select::LARGER;
};

class DefaultProfileSelector : public IProfileSelector {
public:
    explicit DefaultProfileSelector(std::vector<ComparisonField> fields);

    std::vector<std::string> FieldsToFetch() const override;
    void SelectUserProfile(Profile const& first, Profile const& second, OnChosen callback) override;
    // None when no field decides.
    Profile const* SelectUserProfile(Profile const& first, Profile const& second) const;

private:
    std::vector<ComparisonField> userProfileKeys;
};

}
