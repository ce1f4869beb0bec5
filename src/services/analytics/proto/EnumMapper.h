// The words of the JSON events as the values and messages of the protobuf ones. What has no counterpart is reported,
// and gives a value that says nothing.
#pragma once
#include "client/ondex/common/proto/v1/data/ads/ad_type.pb.h"
#include "client/ondex/common/proto/v1/data/iap/iap_response_data.pb.h"
#include "services/analytics/events/StandardEvents.h"

namespace Com::Tarv::Ondex::EnumMapper {

using Message = google::protobuf::Message;
using ProtoIapStatus = tarv::client::ondex::common::data::iap::IapResponseData::Status;
using ProtoAdType = tarv::client::ondex::common::ads::AdTypeEnum::AdType;

ProtoIapStatus MapJsonIapStatusToProto(IAPResponse::Status status);
std::unique_ptr<Message> MapJsonIapStatusToProto(std::string const& transactionId, std::string_view step,
                                                 Text const& detail);
ProtoAdType MapJsonAdTypeToProto(std::string_view adType);
}
