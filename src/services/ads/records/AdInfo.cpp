/*
 * Writes the records of an ad and of a failure as one line of text each, as used for the log. Both
 * leave out WaterfallInfo.
 */
#include "services/ads/records/AdInfo.h"

#include "core/texts/EnumNames.h"
#include "core/texts/Format.h"

namespace Com::Tarv::Spotrel {

std::string AdInfo::ToString() const {
    return Format("[AdInfo adUnitIdentifier: {0}, adFormat: {1}, networkName: {2}, networkPlacement: {3}, "
                  "creativeIdentifier: {4}, placement: {5}, revenue: {6}, revenuePrecision: {7}]",
                  {AdUnitIdentifier, AdFormat, NetworkName, NetworkPlacement, CreativeIdentifier, Placement, Revenue,
                   RevenuePrecision});
}

std::string ErrorInfo::ToString() const {
    // The code is written by its name, which is easier to read than the bare number.
    return Format("[ErrorInfo code: {0}, message: {1}, adLoadFailureInfo: {2}]",
                  {EnumExtensions::MemberName(Code), Message, AdLoadFailureInfo});
}

}
