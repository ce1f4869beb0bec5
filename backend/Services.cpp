// The table of the local services. Their clock is DeviceClock, so that a tool which moves it moves theirs, too.
#include "app/refdata/Stores.h"
#include "backend/LocalServer.h"
#include "backend/analytics/IngestionService.h"
#include "backend/bundles/BundleServer.h"
#include "backend/calendar/EventCalendar.h"
#include "backend/consent/LicensorService.h"
#include "backend/consent/ScrubService.h"
#include "backend/inbox/InboxService.h"
#include "backend/inventory/InventoryService.h"
#include "backend/leagues/LeagueService.h"
#include "backend/leagues/ScoreboardService.h"
#include "backend/leagues/ShippedRows.h"
#include "backend/leagues/TugOfWarCrowd.h"
#include "backend/login/LoginService.h"
#include "backend/profiles/ProfileService.h"
#include "backend/purchases/PurchaseService.h"
#include "backend/push/PushService.h"
#include "backend/questions/QuestionService.h"
#include "backend/refdata/LiveRefData.h"
#include "backend/support/SupportService.h"
#include "core/time/DeviceClock.h"
#include "data/local/Connection.h"
#include "data/local/DatabaseFailures.h"
#include "data/refdata/StoreRegistry.h"
#include "engine/assets/Packaged.h"
#include "engine/services/Log.h"

static std::vector<Com::Tarv::RefData::IStore*> AllStores() {
    Com::Tarv::RefData::StoreRegistry registry;
    RegisterStores(registry);
    return registry.Stores();
}

// A file that can't be read is kept aside, like the player's database, and its service starts anew: the game must
// start.
static std::filesystem::path Sound(std::filesystem::path const& file) {
    // Gives the path back in any case, also for a file that does not exist yet. The connection is
    // a temporary: it is closed before the handler renames the file, and before a service opens
    // it.
    try {
        if (std::filesystem::exists(file)) Com::Tarv::Sqlite::Connection(file).CheckForDamage();
    } catch (Com::Tarv::Sqlite::SqliteError const& error) {
        auto const aside = file.string() + ".damaged";
        // A file set aside earlier under the same name is replaced, so one damaged copy is kept at
        // most.
        std::filesystem::rename(file, aside);
        // SQLite would play it into the new file.
        std::filesystem::remove(file.string() + "-journal");
        Log::Error("A file of the local services is damaged and was set aside as " + aside + ": " + error.what());
    }
    return file;
}

// Runs before the loopback starts, so no request meets a half-built table. The order counts: login
// comes first, since others ask it who is playing, and inventory comes before profiles and
// leagues, which read from it. The references that `Add` returns stay good while the list of
// services grows, because the list holds pointers and the services themselves do not move.
void LocalServer::AddServices() {
    auto& login = Add<LoginService>(Sound(folder / "login.sqlite"));
    PlayerOfRequest const playerOf = [&login](httplib::Request const& request) { return login.PlayerOf(request); };

    auto& inventory = Add<InventoryService>(Sound(folder / "inventory.sqlite"), playerOf);
    inventory.OwnsAccount = std::bind_front(&LoginService::HasProvedToOwn, &login);
    // An id that belongs to no rival gives an empty list, not an error.
    inventory.RecordsOfStranger = [](std::string const& id) {
        auto const rival = Rival::Of(id);
        return rival ? rival->PublicRecords() : std::vector<Json>();
    };
    auto& profiles = Add<ProfileService>(Sound(folder / "profiles.sqlite"), login, inventory);

    auto& leagues =
        Add<LeagueService>(Sound(folder / "leagues.sqlite"), login, [&inventory](std::string const& player) {
            Json const level = inventory.Record(player, "user_data:level");
            // The level is stored as text, so "12" becomes 12. A player whose record is missing or
            // holds no text counts as level 1.
            return level.IsObject() && level["value"].IsText() ? ParseNumber<int>(level["value"].AsText()) : 1;
        });
    auto& scoreboards = Add<ScoreboardService>(Sound(folder / "scoreboards.sqlite"), login);
    scoreboards.AddCrowd(CrowdOfShippedBoard);

    // This calendar is gone when the function returns, so the callbacks below carry a length,
    // finished boards or a whole copy of it, not a reference.
    EventCalendar const calendar(Packaged::Folder() / "server" / "calendar");
    scoreboards.AddCrowd([length = calendar.LengthOf("TugOfWar")](auto const& board, DateTime now) {
        return CrowdOfTugOfWar(board, now, length);
    });
    leagues.AddLeagues([boards = LeagueRules::OfExpertEvents(calendar.LengthOf("Expert"))] { return boards; });
    Add<PurchaseService>(Sound(folder / "purchases.sqlite"), playerOf);
    auto& referenceData = Add<LiveRefData>(AllStores());
    // The clock is read inside the callback, at each call, so the rows follow the day while the
    // server runs.
    referenceData.AddRows([calendar] { return calendar.RowsAround(DeviceClock::UtcNow()); });
    // Whoever has a league wins nothing on the boards beside it.
    scoreboards.PaysNothing = [&referenceData](ScoreboardService::Board const& board) {
        // Both must hold for a board to pay nothing: it has a shipped row, and the feature is
        // switched on. The feature is looked up at each question, and a row without "enabled"
        // counts as off.
        Json const leagues = referenceData.Row("feature", "leagues");
        return ShippedRow("leaderboard", board.Reference()) && leagues.Find("enabled") && leagues["enabled"].AsBool();
    };

    Add<InboxService>(Sound(folder / "inbox.sqlite"), PopupPlan::Shipped(), playerOf,
                      [&inventory](std::string const& player) -> std::optional<DateTime> {
                          Json const date = inventory.Record(player, "user_data:created_at");
                          // Without a readable date the inbox is told that there is none, rather
                          // than given a made-up one.
                          if (!date.IsObject() || !date["value"].IsText()) return std::nullopt;
                          return DateTime::ParseIso(date["value"].AsText()).ToUniversalTime();
                      });

    Add<IngestionService>();

    // This is no database, so it does not go through `Sound`.
    auto& support = Add<SupportService>(folder / "support-cases.jsonl");
    // The captured references lead to the services, which outlive this function. A local object
    // such as `calendar` must not be captured this way. What support returns is the result of the
    // whole scrub.
    Add<ScrubService>(playerOf, [&](std::string const& player) {
        login.ForgetPerson(player);
        profiles.ForgetFields(player);
        leagues.ForgetPerson(player);
        scoreboards.ForgetPerson(player);
        return support.ForgetCases(player);
    });
    Add<LicensorService>();
    Add<PushService>(playerOf);

    Add<QuestionService>(Packaged::Folder() / "server" / "packs");

    // The bundles and pages have no object to keep, so they go straight to the routes without
    // `Add`.
    BundleServer::Serve(Routes());
    Routes().set_mount_point("/pages", (Packaged::Folder() / "server" / "pages").string());
}
