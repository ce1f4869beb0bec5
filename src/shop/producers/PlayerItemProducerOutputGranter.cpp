#include "shop/producers/PlayerItemProducerOutputGranter.h"

#include "app/Quizora.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/Transaction.h"
#include "data/settings/SettingsStore.h"
#include "player/User.h"
#include "shop/producers/PlayerItemProducerLifecycle.h"

namespace Model::PlayerItemProducerOutputGranter {

static constexpr std::chrono::hours producerDay{24};

DateTime NextRefreshTime(DateTime time) {
    std::chrono::hours const hour(SettingsStore::GetInt(Model::Settings::ITEM_PRODUCER_REFRESH_HOUR));
    return DateTimeExtensions::Ceil(time - hour, producerDay) + hour;
}

DateTime LastRefreshTime(DateTime time) { return NextRefreshTime(time) - producerDay; }

// A clock that ran ahead may have brought some days' output before their time.
static bool HasProducedAll(PlayerItemProducer const& owned) {
    return std::cmp_greater(owned.TimesProduced, owned.ItemProducer->ExpirationInHours / producerDay.count());
}

bool CanProduce(PlayerItemProducer const& owned) {
    return QzoSystemTime::HasServerTime() && !owned.IsExpired() && !HasProducedAll(owned) &&
           owned.LastProductionDate < LastRefreshTime(QzoSystemTime::Now());
}

TimeSpan TimeUntilNextRefresh(PlayerItemProducer const& owned) {
    if (owned.LastProductionDate < LastRefreshTime(QzoSystemTime::Now())) return {};
    // What was collected at the very turn counts for the day that begins with it.
    return TimeTools::TimeUntil(NextRefreshTime(owned.LastProductionDate + TimeSpan(1)));
}

std::optional<GrantedRewards> Produce(ItemProducer const& producer) {
    auto owned = PlayerItemProducerStore::GetPlayerItemProducer(producer);
    if (!owned || !CanProduce(*owned)) return std::nullopt;
    DateTime const now = QzoSystemTime::Now();

    bool const isLast = NextRefreshTime(now) >= owned->ExpirationDate();
    std::int64_t const reported = std::int64_t{owned->TimesProduced} + (isLast ? 0 : 1);

    Com::Tarv::Sqlite::Transaction transaction;
    // The last one counts, too: should the clock go back, the producer does as well.
    ++owned->TimesProduced;
    owned->LastProductionDate = now;
    PlayerItemProducerStore::Write(*owned);
    if (isLast) PlayerItemProducerLifecycle::Retire(producer);
    TransactionData reason("drip_claim", producer.Reference, EventData().SetTier(Clamped<int>(reported)));
    auto rewards = Quizora::User->Grant(producer.Output, reason);
    transaction.Commit();
    return rewards;
}

}
