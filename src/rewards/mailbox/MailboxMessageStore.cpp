/*
 * Keeps the mailbox in memory, keyed by place, and writes its changes to the database. A new
 * letter first gets a place from `GetAvailableReference`, and `AddNewMessage` then overwrites
 * whatever holds that place. `Load` must have run before, or occupied places look free.
 */
#include "rewards/mailbox/MailboxMessageStore.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/collections/OrderedMap.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/AccountKeys.h"
#include "core/numbers/Numbers.h"
#include "data/local/Transaction.h"
#include "rewards/LateRewards.h"

namespace MailboxMessageStore {
namespace {

OrderedMap<std::string, Message> messages;
bool loaded = false;

DateTime ReceivedDate(Message const& message) { return message->ReceivedDate; }

// The lowest gives way first, and of equals the oldest. What waits for its event can't be paid yet.
std::pair<int, DateTime> Worth(Message const& message) {
    // Among unread letters, one with a quantity of 0 ranks 0, a payable one 1, and one whose event
    // isn't running 2. The date decides only between equal ranks.
    return {!message->HasReward() ? 0 : message->Validate() ? 1 : 2, message->ReceivedDate};
}

template <class Condition> std::vector<Message> Where(Condition holds) {
    std::vector<Message> found;
    for (auto const& [reference, message] : messages)
        if (holds(*message)) found.push_back(message);
    return found;
}

}

// A forced load replaces the message objects, so pointers handed out earlier no longer belong to
// the mailbox. Items come first because checking a letter looks its item up.
void Load(bool force) {
    if (loaded && !force) return;
    loaded = true;
    ItemStore::Load();
    messages.clear();
    for (auto& message : PlayerData::ReadAllFromDB<Model::MailboxMessage>())
        messages.insert_or_assign(message->Reference, message);
}

void Unload() { loaded = false; }

void AddNewMessage(Message message) {
    Com::Tarv::Sqlite::Transaction transaction;
    // An unread letter in this place is paid before it is overwritten, and its rewards are kept
    // for showing later. The copied pointer keeps it alive during the payment, whatever happens to
    // the map.
    if (auto const before = messages.find(message->Reference); before != messages.end() && !before->second->Read)
        LateRewards::Add(Message(before->second)->PayOut(*Quizora::User));
    messages.insert_or_assign(message->Reference, message);
    message->Write();
    transaction.Commit();
    // Comes after the commit, so listeners find the letter stored.
    EventManager::Trigger(EventKeys::NewMail);
}

std::string GetAvailableReference() {
    if (auto const read = Where([](auto& message) { return message.Read; }); !read.empty())
        return read.front()->Reference;
    // With places 1 and 3 taken and nothing read, this gives "2".
    for (int place = 1; place <= MAX_MESSAGES; ++place)
        if (auto reference = NumberText(place); !messages.contains(reference)) return reference;
    return ListExtensions::MinItem(All(), Worth)->Reference;
}

std::vector<Message> All() {
    return Where([](auto&) { return true; });
}

std::vector<Message> AllValid() {
    return Where([](auto& message) { return message.Validate(); });
}

int Count() { return static_cast<int>(messages.size()); }

Message GetLatest() { return ListExtensions::MaxItem(All(), ReceivedDate); }

int UnseenCount() {
    return static_cast<int>(Where([](auto& message) { return message.Validate() && !message.Seen; }).size());
}

void MarkAllSeen() {
    // `Where` returns a list of its own, so changing the flags doesn't disturb the loop.
    for (auto const& message : Where([](auto& each) { return each.Validate() && !each.Seen; })) {
        message->Seen = true;
        message->Write();
    }
}

}
