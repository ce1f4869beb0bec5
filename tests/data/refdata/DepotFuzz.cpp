// Looks for depots that break the reader. Whatever it finds becomes a case of DepotTest:
//
//     ninja -C build/test DepotFuzz && mkdir -p build/fuzz
//     build/test/bin/DepotFuzz -max_total_time=600 build/fuzz build/packaged/Refdata
#include "core/Failures.h"
#include "core/texts/Language.h"
#include "core/time/QzoSystemTime.h"
#include "data/refdata/Log.h"
#include "data/refdata/StoreSource.h"
#include "data/refdata/depots/Depot.h"
#include "events/records/DynamicEvent.h"

using namespace Com::Tarv::RefData;

// Nobody reads a million reports.
void Log::Warning(std::string const&) {}
void Log::Exception(std::exception const&) {}
// To read a depot takes neither the present time nor words.
DateTime Com::Tarv::Utilities::SystemTime::Now() { return {}; }
std::string Language::Translate(std::string_view) { return {}; }

extern "C" int LLVMFuzzerTestOneInput(char const* bytes, std::size_t size) {
    static RowType const events{
        .record = RecordTypeOf<Model::DynamicEvent>(),
        .localized = false,
        .make = []() -> std::shared_ptr<void> { return std::make_shared<Model::DynamicEvent>(); },
        .reference = nullptr,
        .active = nullptr,
        .prepare = nullptr,
    };
    static Com::Tarv::UserFilters::Criteria const player{
        {"app_version", "1.2"}, {"platform", "android"}, {"level", "3"}, {"vip", "b"}};
    try {
        ReadDepot({bytes, size}, events, player);
    } catch (Failure const&) {
    }
    return 0;
}
