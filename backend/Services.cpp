// The table of the local services. Their clock is DeviceClock, so that a tool which moves it moves theirs, too.
#include "app/refdata/Stores.h"
#include "backend/LocalServer.h"
#include "backend/analytics/IngestionService.h"
#include "backend/bundles/BundleServer.h"
#include "backend/calendar/EventCalendar.h"
#include "backend/inventory/InventoryService.h"
#include "backend/login/LoginService.h"
#include "backend/profiles/ProfileService.h"
#include "backend/purchases/PurchaseService.h"
#include "backend/questions/QuestionService.h"
#include "backend/refdata/LiveRefData.h"
#include "backend/support/SupportService.h"
#include "core/time/DeviceClock.h"
#include "data/refdata/StoreRegistry.h"
#include "engine/assets/Packaged.h"

static std::vector<Com::Tarv::RefData::IStore*> AllStores() {
    Com::Tarv::RefData::StoreRegistry registry;
    RegisterStores(registry);
    return registry.Stores();
}

void LocalServer::AddServices() {
    auto& login = Add<LoginService>(folder / "login.sqlite");
    PlayerOfRequest const playerOf = [&login](httplib::Request const& request) { return login.PlayerOf(request); };

    auto& inventory = Add<InventoryService>(folder / "inventory.sqlite", playerOf);
    inventory.OwnsAccount = std::bind_front(&LoginService::HasProvedToOwn, &login);
    Add<ProfileService>(folder / "profiles.sqlite", login, inventory);

    EventCalendar const calendar(Packaged::Folder() / "server" / "calendar");
    Add<PurchaseService>(folder / "purchases.sqlite", playerOf);
    Add<LiveRefData>(AllStores()).AddRows([calendar] { return calendar.RowsAround(DeviceClock::UtcNow()); });

    Add<IngestionService>();

    Add<SupportService>(folder / "support-cases.jsonl");

    Add<QuestionService>(Packaged::Folder() / "server" / "packs");

    BundleServer::Serve(Routes());
}
