/*
 * Builds one map of names and texts, either from the stores in memory or from the rows of the
 * player's database. Both ways hand their collections to one template, which keeps names and
 * formats equal, so that a difference between two maps is one of content.
 */
#include "tools/workshop/Possessions.h"

#include "core/numbers/Numbers.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/progress/PlayerEventProgressStore.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/mailbox/MailboxMessageStore.h"

// The prefixes keep equal references of different kinds apart. An expert at level 3 is noted as
// "level 3". Read messages and events without points leave no entry.
static void NoteAllButItems(Possessions& possessions, auto const& slots, auto const& experts, auto const& messages,
                            auto const& events) {
    for (auto const& slot : slots) possessions["slot " + slot->Reference] = slot->GiftBoxReference;
    for (auto const& expert : experts)
        possessions["expert " + expert->Reference] = "level " + NumberText(expert->Level);
    for (auto const& message : messages)
        if (!message->Read) possessions["message " + message->Reference] = message->ItemReference;
    for (auto const& event : events)
        if (event->Progress != 0) possessions["points " + event->EventReference] = NumberText(event->Progress);
}

Possessions Belongings::InMemory() {
    Possessions possessions;
    // Quantities are asked for by reference, so this goes through all known items and leaves out
    // those with a count of zero.
    for (auto const& item : ItemStore::All())
        if (auto const count = PlayerItemStore::GetQuantity(item->Reference))
            possessions["item " + item->Reference] = NumberText(count);
    NoteAllButItems(possessions, GiftBoxCellStore::All(), PlayerExpertStore::All(), MailboxMessageStore::All(),
                    PlayerEventProgressStore::All());
    return possessions;
}

Possessions Belongings::InFile() {
    Possessions possessions;
    for (auto const& item : PlayerData::ReadAllFromDB<Model::PlayerItem>())
        possessions["item " + item->Reference] = NumberText(item->Quantity);
    NoteAllButItems(
        possessions, PlayerData::ReadAllFromDB<Model::GiftBoxCell>(), PlayerData::ReadAllFromDB<Model::PlayerExpert>(),
        PlayerData::ReadAllFromDB<Model::MailboxMessage>(), PlayerData::ReadAllFromDB<Model::PlayerEventProgress>());
    return possessions;
}
