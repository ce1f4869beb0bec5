// Where an ad was asked for. It travels with every request to show one, for the analytics.
#pragma once
#include <optional>
#include <string>

namespace Services::AdService {

struct AdLoggingDetails {
    std::optional<std::string> Location{};
    std::optional<std::string> BoxReference{};
    std::optional<std::string> BoxId{};
};

}
using Services::AdService::AdLoggingDetails;
