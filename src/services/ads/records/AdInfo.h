// What the ad network tells of itself, of an ad, and of a failure.
#pragma once
#include "engine/values/Describe.h"

#include <cstdint>
#include <string>

namespace Com::Tarv::Spotrel {

// Undetermined comes first and is also what a fresh AdsSdkConfiguration holds, so no answer is not
// taken for "does not apply".
enum class ConsentDialogState : std::int32_t { Undetermined, Applies, DoesNotApply };

struct AdsSdkConfiguration {
    // The member has the same name as its type, so the type needs its namespace in front.
    Spotrel::ConsentDialogState ConsentDialogState = Spotrel::ConsentDialogState::Undetermined;
    std::string CountryCode{};
};

// As it is made, it is the record of no ad.
struct AdInfo {
    std::string AdUnitIdentifier{};
    std::string AdFormat{};
    std::string NetworkName{};
    std::string NetworkPlacement{};
    std::string Placement{};
    // The house network puts the subject of its page here.
    std::string CreativeIdentifier{};
    // Below zero means that no revenue is known. An ad that earned nothing has 0, as those of the
    // house network do.
    double Revenue = -1;
    std::string RevenuePrecision{};
    std::string WaterfallInfo{}; // the network's own words

    std::string ToString() const;
};

// The numbers are set one by one and follow no order, so a new code needs its own value.
enum class ErrorCode : std::int32_t {
    Unspecified = -1,
    NoFill = 204,
    AdLoadFailed = -5001,
    NetworkError = -1000,
    NetworkTimeout = -1001,
    NoNetwork = -1009,
    FullscreenAdAlreadyShowing = -23,
    FullscreenAdNotReady = -24,
    NoActivity = -5601,
    DontKeepActivitiesEnabled = -5602
};

struct ErrorInfo {
    ErrorCode Code = ErrorCode::Unspecified;
    std::string Message{};
    std::string AdLoadFailureInfo{};
    std::string WaterfallInfo{};

    std::string ToString() const;
};

}

// Pairs each code with its text. The list is kept by hand, so a code added to the enum needs a
// line here as well.
template <> struct Names<Com::Tarv::Spotrel::ErrorCode> {
    using enum Com::Tarv::Spotrel::ErrorCode;
    static constexpr std::pair<Com::Tarv::Spotrel::ErrorCode, std::string_view> entries[]{
        {Unspecified, "Unspecified"},
        {NoFill, "NoFill"},
        {AdLoadFailed, "AdLoadFailed"},
        {NetworkError, "NetworkError"},
        {NetworkTimeout, "NetworkTimeout"},
        {NoNetwork, "NoNetwork"},
        {FullscreenAdAlreadyShowing, "FullscreenAdAlreadyShowing"},
        {FullscreenAdNotReady, "FullscreenAdNotReady"},
        {NoActivity, "NoActivity"},
        {DontKeepActivitiesEnabled, "DontKeepActivitiesEnabled"},
    };
};
