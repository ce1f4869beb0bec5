// The player's state as it travels with every analytics event.
#include "core/time/QzoSystemTime.h"
#include "data/local/PlayerDataHelper.h"
#include "data/local/UserDataStore.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/records/Item.h"
#include "services/analytics/AppWatcher.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/analytics/runtime/OndexAnalytics.h"
#include "services/authentication/QzoAuthService.h"
#include "services/language/LocaleManager.h"
#include "shop/vip/VIPHelper.h"

namespace {

// Marks a refresh that is under way, so that an update asked for from inside it can be told from a
// new one.
struct ContextRefresh {
    bool running = false;
};

// -1 says that the cells aren't loaded, which leaves 0 to mean that they are and none holds a box.
int BoxesInSlots() {
    if (!GiftBoxCellStore::Loaded()) return -1;
    return static_cast<int>(std::ranges::count_if(GiftBoxCellStore::All(), &Model::GiftBoxCell::HasBox));
}

// "n/a" stands for player data that isn't all there yet and keeps it apart from "none", which is a
// real answer.
char const* Subscription() {
    if (!PlayerDataHelper::AllLoaded()) return "n/a";
    return VIPHelper::CheckIfVipIsActiveAndUpdateExpiryTracking() ? "vip" : "none";
}

std::string AuthType() {
    auto const* provider = QzoAuthService::Instance().GetAuthProviderWithMostRecentCredential();
    return provider ? provider->ProviderName() : "not authenticated";
}

// An empty text goes out as a default Json instead of "", so a value that isn't known doesn't look
// like a text.
Json TextOrNull(std::string const& text) { return text.empty() ? Json() : Json(text); }

void RefreshContext() {
    using PlayerItemStore::GetQuantity;
    // Read once, so that the level and the xp in one context come from the same number.
    std::int64_t const xp = GetQuantity(ItemStore::XP);
    Com::Tarv::Ondex::OndexAnalytics::Instance().UpdateEventContext({
        {"hard_currency", GetQuantity(ItemStore::HARD_CURRENCY)},
        {"soft_currency", GetQuantity(ItemStore::SOFT_CURRENCY)},
        {"level", Model::User::GetLevelForXpAmount(xp)},
        {"xp", xp},
        {"gift_box", BoxesInSlots()},
        {"subscription", Subscription()},
        {"powerup_fifty_fifty", GetQuantity(ItemStore::POWERUP_FIFTY_FIFTY)},
        {"powerup_crowd", GetQuantity(ItemStore::POWERUP_AUDIENCE)},
        {"question_swap", GetQuantity(ItemStore::POWERUP_QUESTION_SWAP)},
        {"milestone_maker", GetQuantity(ItemStore::POWERUP_MILESTONE_MAKER)},
        {"ask_expert", GetQuantity(ItemStore::POWERUP_EXPERT_ITEM)},
        {"extra_life", GetQuantity(ItemStore::POWERUP_EXTRA_LIFE)},
        {"jump_question", GetQuantity(ItemStore::POWERUP_JUMP_QUESTION)},
        {"auth_type", AuthType()},
        {"load_timestamp", TextOrNull(QuizoraLogger::LoadTimeStamp().value_or(""))},
        {"language", LocaleManager::LangKey()},
        {"user_id", TextOrNull(QzoAuthService::Instance().UserId())},
        {"online", QzoSystemTime::HasServerTime()},
    });
}
}

void QuizoraLogger::UpdateContextData() {
    // An update that comes too early is dropped, not kept for later; the context stays as it is
    // until somebody calls again.
    if (!Com::Tarv::Ondex::OndexAnalytics::Instance().Initialized()) return;
    // GetQuantity answers 0 for an item it doesn't find, so without this check a player whose
    // items aren't loaded would be reported as owning nothing.
    if (!PlayerItemStore::Loaded() || !UserDataStore::Loaded() || !LevelStore::Loaded()) return;
    // Asking for the membership may end it, and whoever hears of that reports again.
    bool& running = RunState<ContextRefresh>().running;
    // The outer call finds false and goes on; a nested one finds true and leaves without touching
    // the flag, which the outer call still needs.
    if (std::exchange(running, true)) return;
    Guard("analytics context", RefreshContext);
    // Has to run after each refresh, or every later update would return at the check above.
    running = false;
}
