// Stands in for the vendor's kit for app analytics and crash reports. It remembers the last things it was told;
// nothing leaves the machine.
#pragma once
#include "core/BasicSingleton.h"
#include "engine/values/Json.h"

#include <deque>

class AppSdk : public BasicSingleton<AppSdk> {
public:
    enum class DependencyStatus { Available, UnavailableInvalid };
    struct Record {
        std::string Name;
        std::vector<Json::Member> Parameters;
    };

    // What its check of the device will find.
    DependencyStatus Dependencies = DependencyStatus::Available;
    std::string AnalyticsUserId;
    std::string CrashUserId;

    void LogEvent(std::string name, std::vector<Json::Member> parameters) {
        if (records.size() == 200) records.pop_front();
        records.push_back({std::move(name), std::move(parameters)});
    }
    std::deque<Record> const& Records() const { return records; }

private:
    std::deque<Record> records;
};
