// The game's own reference data, loaded once for all cases of a test.
#pragma once
#include "app/refdata/RefDataConfig.h"
#include "core/web/ServiceConfig.h"
#include "data/refdata/RefDataService.h"
#include "data/targeting/ABAssignments.h"
#include "engine/services/DataFolder.h"
#include "support/Support.h"

class ShippedGame : public testing::Test {
protected:
    static void SetUpTestSuite() {
        device.emplace();
        DataFolder::Set(device->Path());
        // The order matters: the data folder is set before the service starts, and the player's
        // groups exist before the stores load, because loading the settings throws without them.
        Com::Tarv::RefData::RefDataService::Instance().Initialize(std::make_unique<RefDataConfig>());
        Com::Tarv::Trebbit::ABTests::Initialize(std::make_unique<ServiceConfig>("/trebbit"));
        Com::Tarv::RefData::RefDataService::Instance().LoadAll();
    }
    void SetUp() override {
        namespace ABTests = Com::Tarv::Trebbit::ABTests;
        // A case may have deleted the groups, which ends their initialization, and a second
        // Initialize would throw.
        if (!ABTests::Initialized()) ABTests::Initialize(std::make_unique<ServiceConfig>("/trebbit"));
    }
    static void TearDownTestSuite() {
        // Forget goes first, while the folder still exists.
        Com::Tarv::RefData::RefDataService::Instance().Forget();
        device.reset();
    }

private:
    static inline std::optional<TempFolder> device;
};
