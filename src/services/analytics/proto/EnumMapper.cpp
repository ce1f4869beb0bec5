/*
 * Translates in three ways: a purchase status by shifting its number, a purchase step by looking
 * up a function that builds the right message, and an ad type by comparing words. The three share
 * no state, and each logs what it can't match before it returns its fallback, so a caller goes on
 * with a usable value.
 */
#include "services/analytics/proto/EnumMapper.h"

#include "client/ondex/common/proto/v1/data/iap/lifecycle/iap_lifecycle_defer_data.pb.h"
#include "client/ondex/common/proto/v1/data/iap/lifecycle/iap_lifecycle_fulfill_data.pb.h"
#include "client/ondex/common/proto/v1/data/iap/lifecycle/iap_lifecycle_mark_claimed_fail_data.pb.h"
#include "client/ondex/common/proto/v1/data/iap/lifecycle/iap_lifecycle_mark_claimed_start_data.pb.h"
#include "client/ondex/common/proto/v1/data/iap/lifecycle/iap_lifecycle_mark_claimed_success_data.pb.h"
#include "client/ondex/common/proto/v1/data/iap/lifecycle/iap_lifecycle_native_fail_data.pb.h"
#include "client/ondex/common/proto/v1/data/iap/lifecycle/iap_lifecycle_native_start_data.pb.h"
#include "client/ondex/common/proto/v1/data/iap/lifecycle/iap_lifecycle_native_success_data.pb.h"
#include "client/ondex/common/proto/v1/data/iap/lifecycle/iap_lifecycle_register_start_data.pb.h"
#include "client/ondex/common/proto/v1/data/iap/lifecycle/iap_lifecycle_register_success_data.pb.h"
#include "client/ondex/common/proto/v1/data/simple_event.pb.h"
#include "core/diagnostics/Log.h"
#include "core/texts/StringExtensions.h"

namespace Com::Tarv::Ondex::EnumMapper {
namespace {

namespace iap = tarv::client::ondex::common::data::iap;

// One body serves all steps, so each message type in the table needs a transaction_id and a status
// that are messages with a value field. Without a detail the status stays unset, which differs
// from an empty text.
template <class Step> std::unique_ptr<Message> NewStep(std::string const& transactionId, Text const& detail) {
    auto step = std::make_unique<Step>();
    step->mutable_transaction_id()->set_value(transactionId);
    if (detail) step->mutable_status()->set_value(*detail);
    return step;
}

// A failed registration has no message of its own; its detail tells it apart.
constexpr std::pair<std::string_view, std::unique_ptr<Message> (*)(std::string const&, Text const&)> purchaseSteps[]{
    {"register_start", NewStep<iap::IapLifecycleRegisterStartData>},
    {"register_success", NewStep<iap::IapLifecycleRegisterSuccessData>},
    {"native_start", NewStep<iap::IapLifecycleNativeStartData>},
    {"native_success", NewStep<iap::IapLifecycleNativeSuccessData>},
    {"native_fail", NewStep<iap::IapLifecycleNativeFailData>},
    {"defer", NewStep<iap::IapLifecycleDeferData>},
    {"fulfill", NewStep<iap::IapLifecycleFulfillData>},
    {"mark_claimed_start", NewStep<iap::IapLifecycleMarkClaimedStartData>},
    {"mark_claimed_success", NewStep<iap::IapLifecycleMarkClaimedSuccessData>},
    {"mark_claimed_fail", NewStep<iap::IapLifecycleMarkClaimedFailData>},
    {"register_fail", NewStep<iap::IapLifecycleRegisterSuccessData>},
    {"mark_complete_start", NewStep<iap::IapLifecycleMarkClaimedStartData>},
    {"mark_complete_success", NewStep<iap::IapLifecycleMarkClaimedSuccessData>},
    {"mark_complete_fail", NewStep<iap::IapLifecycleMarkClaimedFailData>},
};
}

ProtoIapStatus MapJsonIapStatusToProto(IAPResponse::Status status) {
    // The protobuf values run one ahead: success is 0 and becomes 1, client_fail is 3 and becomes
    // 4. Both enums must keep the same order. The range check catches a number that was cast to
    // Status without being one of its enumerators.
    int const number = static_cast<int>(status);
    if (number >= 0 && number <= 3) return static_cast<ProtoIapStatus>(number + 1);
    Utilities::Log::Exception("status", "Unexpected IAP Status");
    return iap::IapResponseData::STATUS_UNSPECIFIED;
}

std::unique_ptr<Message> MapJsonIapStatusToProto(std::string const& transactionId, std::string_view step,
                                                 Text const& detail) {
    // Names must match exactly, case included. Several steps can share a message type:
    // mark_complete_fail and mark_claimed_fail build the same one, and the step's name is not
    // stored in it.
    for (auto const& [name, make] : purchaseSteps)
        if (name == step) return make(transactionId, detail);
    Utilities::Log::Exception("IapLifecycle*Data", "Unexpected IAP Status: " + std::string(step));
    // The result is never null, but this message has no field set, not even the transaction id.
    return std::make_unique<tarv::client::ondex::common::data::SimpleEvent>();
}

ProtoAdType MapJsonAdTypeToProto(std::string_view adType) {
    using tarv::client::ondex::common::ads::AdTypeEnum;
    // Case doesn't matter here, so "Rewarded" and "rewarded" give the same value. The word
    // "banner" is not among those known and ends in the fallback below.
    if (StringExtensions::EqualIgnoringCase(adType, "interstitial")) return AdTypeEnum::INTERSTITIAL;
    if (StringExtensions::EqualIgnoringCase(adType, "rewarded")) return AdTypeEnum::REWARDED;
    Utilities::Log::Exception("AdType", "Unexpected Ad Type");
    return AdTypeEnum::AD_TYPE_UNSPECIFIED;
}
}
