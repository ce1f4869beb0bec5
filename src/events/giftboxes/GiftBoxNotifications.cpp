/*
 * Three creators that each schedule at most one local notification, worked out from the boxes as
 * they stand when Create is called. One announces the end of the free box's wait, one the moment
 * when the active cell's box is ready, and one reminds the player later of boxes left lying. Each
 * returns without scheduling when it has nothing to tell.
 */
#include "events/giftboxes/GiftBoxNotifications.h"

#include "core/time/QzoSystemTime.h"
#include "data/settings/SettingsStore.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/free/FreeGiftboxStreak.h"
#include "events/giftboxes/free/MoneyPot.h"
#include "lobby/stages/records/Stage.h"
#include "services/language/records/Translation.h"

using Com::Tarv::LocalNotifications::INotificationScheduler;

namespace {

constexpr char const* forgotFreeBox = "local_notification.forgot_to_collect_pot";
constexpr char const* forgotReadyBox = "local_notification.forgot_to_collect_giftbox";
constexpr char const* forgotWaitingBox = "local_notification.forgot_to_start_giftbox";

bool IsReady(GiftBoxCellStore::Cell const& cell) { return cell->HasBox() && cell->IsReadyToCollect(); }

// The cell may be null unless the key is the one for a ready box; only that phrase names the box
// and its stage. An unknown stage leaves its name blank.
std::string PhraseFor(std::string const& key, GiftBoxCellStore::Cell const& readyCell) {
    if (key != forgotReadyBox) return TranslationStore::GetRawTranslation(key);
    auto const stage = StageStore::Get(readyCell->Stage);
    return TranslationStore::FormatWithRawTranslation(
        key, {readyCell->GetGiftBoxModel()->Name(), stage ? stage->Name() : ""});
}

}

void MoneyPotNotificationCreator::Create(INotificationScheduler& scheduler) {
    auto const streak = Model::FreeGiftboxStreak::Instance();
    if (!streak || Model::MoneyPot::IsReady()) return;
    std::string const key =
        streak->BonusOnNextClaim() ? "local_notification.pot_full.upgraded_box" : "local_notification.pot_full";
    scheduler.Schedule(*this, TranslationStore::GetRawTranslation(key), key, "pot_full",
                       QzoSystemTime::Now() + Model::MoneyPot::TimeRemaining());
}

void GiftBoxReadyNotificationCreator::Create(INotificationScheduler& scheduler) {
    auto const cell = GiftBoxCellStore::Active();
    // A box that is ready already needs no announcement; the reminder below covers it.
    if (!cell || cell->IsReadyToCollect()) return;
    constexpr char const* key = "local_notification.gift_box_ready";
    scheduler.Schedule(*this, TranslationStore::FormatWithRawTranslation(key, {cell->GetGiftBoxModel()->Name()}), key,
                       "gift_ready", cell->CompleteTime);
}

void ReminderNotificationCreator::Create(INotificationScheduler& scheduler) {
    auto const cells = GiftBoxCellStore::All();
    bool const freeBox = Model::MoneyPot::IsReady() && Model::MoneyPot::IsVisible();
    auto const ready = std::ranges::find_if(cells, IsReady);
    // Boxes count as waiting only while no cell is active.
    bool const waiting = !GiftBoxCellStore::HasActiveCell() && std::ranges::any_of(cells, [](auto const& cell) {
        return cell->HasBox() && !cell->IsReadyToCollect();
    });
    bool const ownBox = ready != cells.end() || waiting;
    if (!ownBox && !freeBox) return;

    auto const readyCell = ready == cells.end() ? nullptr : *ready;
    // A ready box goes before a waiting one: with one of each, only the ready one is mentioned.
    std::string const boxKey = readyCell ? forgotReadyBox : forgotWaitingBox;
    std::string key = ownBox ? boxKey : forgotFreeBox;
    std::string text;
    // A free box and an own box share one text, made of both phrases; a single one is wrapped in
    // its own frame. The key follows the same choice, except that the single frame keeps the key
    // of its phrase.
    if (ownBox && freeBox) {
        key = "local_notification.forgot_multiple";
        text = TranslationStore::FormatWithRawTranslation(
            key, {PhraseFor(forgotFreeBox, readyCell), PhraseFor(boxKey, readyCell)});
    } else
        text =
            TranslationStore::FormatWithRawTranslation("local_notification.forgot_single", {PhraseFor(key, readyCell)});
    scheduler.Schedule(*this, text, key, "reminder",
                       QzoSystemTime::Now() + std::chrono::seconds(SettingsStore::GetInt(
                                                  Model::Settings::LOCAL_NOTIFICATION_REMINDER_DELAY_SECONDS)));
}
