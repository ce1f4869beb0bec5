// Gives a tool or a test the game's texts in one language. What the game would write goes into a folder of its own,
// gone afterwards.
#pragma once
#include "app/refdata/RefDataConfig.h"
#include "core/web/ServiceConfig.h"
#include "data/refdata/RefDataService.h"
#include "data/targeting/ABAssignments.h"
#include "engine/services/DataFolder.h"
#include "services/language/LocaleManager.h"
#include "services/language/PlayerLocaleInfo.h"
#include "services/language/records/Translation.h"

// Works through global services, so two of these should not live at the same time: the end of one
// takes the reference data and the locale from the other.
class SpokenLanguage {
public:
    explicit SpokenLanguage(std::string const& langKey) {
        DataFolder::Set(folder.Path);
        namespace Trebbit = Com::Tarv::Trebbit;
        // The destructor leaves the A/B tests in place, so a later object in the same process
        // finds them initialized already.
        if (!Trebbit::ABTests::Initialized()) Trebbit::ABTests::Initialize(std::make_unique<ServiceConfig>("/trebbit"));
        Com::Tarv::RefData::RefDataService::Instance().Initialize(std::make_unique<RefDataConfig>());
        LocaleManager::InitializeForTesting(langKey, std::make_shared<Services::Language::PlayerLocaleInfo>());
        TranslationStore::Load();
    }
    ~SpokenLanguage() {
        Com::Tarv::RefData::RefDataService::Instance().Forget();
        LocaleManager::Cleanup();
    }

private:
    struct Folder {
        std::string Path = (std::filesystem::temp_directory_path() / "quizora-tool-XXXXXX").string();
        Folder() {
            // mkdtemp replaces the six X in Path itself, so Path holds the real folder name from
            // here on.
            if (!mkdtemp(Path.data())) throw std::runtime_error("No temporary folder can be made at " + Path);
        }
        ~Folder() {
            // With an error code remove_all reports a failure without throwing, which would end
            // the program in a destructor.
            std::error_code ignored;
            std::filesystem::remove_all(Path, ignored);
        }
    };
    // As a member it exists before the constructor body uses its path, and is deleted only after
    // the destructor body has shut the services down.
    Folder folder;
};
