/*
 * Answers what the reference data library asks of the game: which stores to fill, where the
 * shipped data lies, which version and language apply, and by what criteria alternative values are
 * chosen. The criteria join facts about the device and app with the player's test groups. After a
 * load, `CheckLoadedData` walks the filled stores and throws if something the game relies on is
 * absent.
 */
#include "app/refdata/RefDataConfig.h"

#include "app/refdata/Stores.h"
#include "core/Failures.h"
#include "core/web/ServiceConfig.h"
#include "data/targeting/ABAssignments.h"
#include "engine/assets/Packaged.h"
#include "engine/services/Device.h"
#include "engine/services/Log.h"
#include "events/giftboxes/records/GiftBox.h"
#include "lobby/features/records/Feature.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/stages/records/Level.h"
#include "lobby/stages/records/LockedStage.h"
#include "lobby/stages/records/Stage.h"
#include "match/records/PowerUp.h"
#include "match/records/QuestionTierValues.h"
#include "rewards/records/Item.h"
#include "services/language/LocaleManager.h"

void RefDataConfig::RegisterStores(Com::Tarv::RefData::IStoreRegistry& storeRegistry) {
    ::RegisterStores(storeRegistry);
}

std::filesystem::path RefDataConfig::GetResourcesDataPath() { return Packaged::Folder() / "Refdata"; }

Com::Tarv::UserFilters::Criteria RefDataConfig::GetAltValueCriteria() {
    Com::Tarv::UserFilters::Criteria criteria{
        {"version", GetAppVersion()}, // the same under both names: filters ask for "app_version"
        {"app_version", GetAppVersion()},
        {"platform", "android"},
        {"locale", LocaleManager::DeviceLocale()},
        {"language", GetLangKey()},
        {"region", LocaleManager::RegionKey()},
    };
    // The fixed facts are entered first and `try_emplace` leaves an existing key alone, so a test
    // can't replace them: one named "platform" leaves "android" in place and only logs the
    // warning.
    for (auto const& [test, group] : Com::Tarv::Trebbit::ABTests::ABGroups())
        if (!criteria.try_emplace(test, group).second)
            Log::Warning("The test \"" + test + "\" has the name of something else that is known of the player");
    return criteria;
}

std::string RefDataConfig::GetLocale() { return LocaleManager::Locale(); }

std::string RefDataConfig::GetLangKey() { return LocaleManager::LangKey(); }

std::string RefDataConfig::GetAppVersion() { return Device::ProductVersion; }

std::string RefDataConfig::GetGitRevision() { return Packaged::Read("Refdata/revision").value_or("Unknown"); }

std::unique_ptr<Com::Tarv::ApiClient::IApiConfig> RefDataConfig::GetRefdsApiConfig() {
    return std::make_unique<ServiceConfig>("/refds");
}

// The first rule that doesn't hold throws `InvalidFormat`, and the rules after it aren't tried.
// `what` ends the message, as in "The reference data has no first level".
void RefDataConfig::CheckLoadedData() {
    auto const require = [](bool holds, std::string const& what) {
        if (!holds) throw InvalidFormat("The reference data has no " + what);
    };
    require(LevelStore::XpRequired(1) >= 0, "first level");
    require(StageUnlockHelper::GetMaxUnlockedStageByLevel(1) != nullptr, "stage to play");
    for (std::string const item : {ItemStore::XP, ItemStore::SOFT_CURRENCY, ItemStore::HARD_CURRENCY})
        require(ItemStore::Contains(item), "item " + item);
    for (auto const& stage : StageStore::All()) {
        // A target's stage pays nothing by itself.
        if (!stage->IsCampaignStage && stage->QuestionTierValuesReference.empty()) continue;
        // The ladder may be null, so it is tested before its `Cash` is read. A campaign stage gets
        // here even with an empty reference.
        auto const ladder = stage->QuestionTierValues();
        require(ladder && !ladder->Cash.empty() && !stage->RewardTiers.empty(), "prizes for " + stage->Reference);
    }
    for (auto const& lockedStage : LockedStageStore::All())
        require(lockedStage->LockedRoom() != nullptr, "stage for " + lockedStage->Reference);
    for (auto const& box : GiftBoxStore::All()) {
        // 1000 passes and 1001 fails. Each rarity minimum is measured alone, not their sum.
        auto const fits = [](int cards) { return cards <= 1000; };
        require(fits(box->ItemCount) && std::ranges::all_of(box->RarityMins, fits),
                "sensible size for " + box->Reference);
    }
    // Screens ask for these by name.
    require(FeatureStore::HasAllShippedRows(), "row for one of the features");
    require(PowerUpStore::HasAllShippedRows(), "row for one of the lifelines");
}
