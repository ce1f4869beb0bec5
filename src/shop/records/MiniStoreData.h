// A request for the mini store: which currency the player lacks, what led here, and what goes on afterwards.
#pragma once
#include "core/Callback.h"

#include <memory>
#include <optional>
#include <string>

namespace Model {
struct BetScale;
}

struct MiniStoreData {
    using Text = std::optional<std::string>;

    explicit MiniStoreData(std::string currency, Text loggingTrigger = {}, Text optionalInfoMessage = {},
                           std::string contextData = {}, Callback onComplete = {})
        : Currency(std::move(currency))
        , LoggingTrigger(std::move(loggingTrigger))
        , ContextData(std::move(contextData))
        , OptionalInfoMessage(std::move(optionalInfoMessage))
        , OnComplete(std::move(onComplete)) {}

    std::string Currency;
    Text LoggingTrigger;
    Text LoggingLocationShown;
    Text LoggingCurrentStageRef;
    Text LoggingMatchId;
    std::string ContextData; // such as the power-up that was too dear
    Text OptionalInfoMessage;
    Text LoggingRound;
    std::shared_ptr<Model::BetScale const> LoggingBetScale;
    Callback OnComplete; // when the mini store closes for good

    void SetLoggingLocationShown(Text location, Text stage = {}, Text matchId = {}, Text round = {}) {
        LoggingLocationShown = std::move(location);
        LoggingCurrentStageRef = std::move(stage);
        LoggingMatchId = std::move(matchId);
        LoggingRound = std::move(round);
    }
    void SetBetScale(std::shared_ptr<Model::BetScale const> betScale) { LoggingBetScale = std::move(betScale); }
    void AddOnComplete(Callback next) {
        OnComplete = [first = std::move(OnComplete), next = std::move(next)] {
            SafeInvoke(first);
            SafeInvoke(next);
        };
    }
};
