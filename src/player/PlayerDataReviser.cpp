/*
 * Turns each revision from the server into a rewritten field of a stored record, a message in the
 * mailbox or a removal of items. Both entry points go through ApplyRevision(), which makes the
 * change and adds the id to a stored list in one transaction. That list keeps a revision from
 * being made again until ClearAppliedRevisions() takes the id out. ApplyRevisions() empties the
 * list it is given, while ApplyMailRevisions() takes out only what it has made and leaves the rest
 * for the other.
 */
#include "player/PlayerDataReviser.h"

#include "core/texts/StringExtensions.h"
#include "data/PlayerDataEvents.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "player/User.h"
#include "rewards/mailbox/MailboxMessageStore.h"

using Com::Tarv::Sqlite::Transaction;
using RemotePlayerDataManager::InventoryRevision;

namespace PlayerDataReviser {
namespace {

constexpr char const* INVENTORY_REVISIONS = "inventory_revisions";

// What the server gives as the reason. Any other number is a grant as well.
constexpr int INVITE_REWARD = 2;
constexpr int CUSTOM_INVENTORY_MOD = 3;
constexpr int ADMIN_GRANT_SPECIAL_MSG_1 = 4;
constexpr int ADMIN_GRANT_SPECIAL_MSG_3 = 6;

// The revision can't be made, now or ever.
struct Unusable {
    char const* why;
};

// Reasons 4 to 6 lead to the texts 1 to 3: for reason 5, 5 - 4 + 1 gives
// "mailbox.admin_message_custom_2". Other reasons get no text of their own.
std::string GetItemGrantMessageForReasonCode(int reason) {
    if (reason < ADMIN_GRANT_SPECIAL_MSG_1 || reason > ADMIN_GRANT_SPECIAL_MSG_3) return "";
    return "mailbox.admin_message_custom_" + std::to_string(reason - ADMIN_GRANT_SPECIAL_MSG_1 + 1);
}

// Reads the stored list anew each time, so it also knows the ids added earlier in the same loop.
bool IsApplied(std::string const& id) {
    auto const applied = AppliedRevisions();
    return std::ranges::find(applied, id) != applied.end();
}

void StoreAppliedRevisions(std::vector<std::string> const& ids) {
    UserDataStore::Set(INVENTORY_REVISIONS, ToJson(ids).Write(), false);
}

void MarkRevisionAsApplied(std::string const& id) {
    auto applied = AppliedRevisions();
    applied.push_back(id);
    StoreAppliedRevisions(applied);
}

// A whole number may take the place of a fraction, but not the reverse: 3 may replace 0.5, while
// 0.5 may not replace 3.
bool Fits(Json const& value, Json const& before) {
    return value.Type() == before.Type() ||
           (value.Type() == Json::Kind::Integer && before.Type() == Json::Kind::Double);
}

// Otherwise the next load would take the new XP for a new curve of levels, and keep the level.
void StoreLevelOf(std::int64_t totalXp, Model::User& user) {
    // The level comes first, since the XP pair is looked up for the level just set. With 30 XP
    // gained of a span of 120, the stored share is 0.25.
    user.UpdateCurrentLevel(totalXp);
    auto const xp = LevelStore::GetXpPair(totalXp, user.Level);
    UserDataStore::Set(Model::User::STORED_XP_PERCENT_KEY, static_cast<float>(xp.Gained) / static_cast<float>(xp.Span));
    UserDataStore::Set(Model::User::STORED_LEVEL_KEY, user.Level);
}

// Overwrites one attribute of one stored record, named as "model:reference". All checks come
// before the write, so a refused revision leaves the record as it was.
void ParseCustomRequest(InventoryRevision const& revision, Model::User& user) {
    if (revision.Value.IsNull()) throw Unusable{"null value"};
    auto const name = StringExtensions::Split(revision.ItemReference, ':');
    // There must be exactly one colon, and one of its two sides may be empty, but not both.
    if (revision.Attribute.empty() || name.size() != 2 || (name[0].empty() && name[1].empty()))
        throw Unusable{"invalid reference or attribute"};
    std::string const model(name[0]), reference(name[1]);
    auto record = PlayerData::ReadAsDictionary(model, reference);
    // Only user_data may lack a record; it then starts from an empty object.
    if (!record && model != "user_data") throw Unusable{"reference not found"};
    Json changed = record.value_or(Json::Object());
    // A value of another kind would make the whole record unreadable.
    Json const before = model == "user_data" ? Json("") : changed[revision.Attribute];
    // For user_data the value must always be text. Elsewhere an attribute that the record doesn't
    // have yet takes a value of any kind except null.
    if (!before.IsNull() && !Fits(revision.Value, before)) throw Unusable{"invalid value"};
    changed.Set(revision.Attribute, revision.Value);
    PlayerData::WriteEntry(model, reference, changed, true);
    if (revision.ItemReference == "player_item:xp" && changed["quantity"].Type() == Json::Kind::Integer)
        StoreLevelOf(changed["quantity"].AsInteger(), user);
}

// "…::name of the friend in Base64::id of the friend"
void ParseAsInviteReward(InventoryRevision const& revision) {
    if (!revision.Value.IsText()) throw Unusable{"null value"};
    auto const parts = StringExtensions::Split(revision.Value.AsText(), "::");
    // The first part is not looked at. Of name and id one may be missing, but not both.
    if (parts.size() != 3 || (parts[1].empty() && parts[2].empty())) throw Unusable{"invalid value"};
    std::string name;
    try {
        name = StringExtensions::DecodeFromBase64(parts[1]);
    } catch (InvalidFormat const&) {
        throw Unusable{"invalid value"};
    }
    MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewFacebookInviteReward(name, std::string(parts[2])));
}

// The bounds are for what the player has in the end.
std::int64_t BoundedAmount(InventoryRevision const& revision, std::int64_t count) {
    // With 80 in stock and an upper bound of 100, a grant of 50 shrinks to 20; with 120 in stock
    // it becomes 0, not a removal. In the same way, taking 20 from 10 with a lower bound of 3
    // takes only 7.
    std::int64_t const amount = revision.Value.AsInteger();
    if (amount > 0 && revision.UpperBound != InventoryRevision::NoBound)
        return std::clamp<std::int64_t>(revision.UpperBound - count, 0, amount);
    if (amount < 0 && revision.LowerBound != InventoryRevision::NoBound)
        return std::clamp<std::int64_t>(revision.LowerBound - count, amount, 0);
    return amount;
}

void ParseAsItemGrant(InventoryRevision const& revision, Model::User& user) {
    if (!ItemStore::Contains(revision.ItemReference)) throw Unusable{"invalid reference"};
    if (revision.Value.Type() != Json::Kind::Integer) throw Unusable{"non-integer value"};
    // The bounds are measured against the stock at this moment, not at the time the message is
    // opened.
    auto const amount = BoundedAmount(revision, user.ItemCount(revision.ItemReference));
    if (amount < 0) {
        TransactionData const data("admin_item_removal", "admin_item_removal");
        // The smallest 64-bit number has no positive counterpart, and negating it would overflow,
        // so it is passed as 0.
        user.Consume(revision.ItemReference, &data, amount == std::numeric_limits<std::int64_t>::min() ? 0 : -amount);
        // Must follow the removal, because the level is derived from the XP that is left.
        if (revision.ItemReference == ItemStore::XP) StoreLevelOf(user.TotalXp(), user);
    }
    // An amount that the bounds have cut to 0 sends no message, yet the revision still counts as
    // applied.
    if (amount > 0)
        MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewAdminGrantItem(
            revision.ItemReference, Clamped<int>(amount), GetItemGrantMessageForReasonCode(revision.Reason)));
}

// Removals and rewritten records change data at once and so have to wait for ApplyRevisions(). The
// kind of the value is tested before it is read as an integer.
bool RevisionShouldBeAppliedAsMail(InventoryRevision const& revision) {
    if (revision.Reason == INVITE_REWARD) return true;
    return revision.Reason != CUSTOM_INVENTORY_MOD && revision.Value.Type() == Json::Kind::Integer &&
           revision.Value.AsInteger() > 0;
}

void Make(InventoryRevision const& revision, Model::User& user) {
    if (revision.Reason == CUSTOM_INVENTORY_MOD) return ParseCustomRequest(revision, user);
    if (revision.Reason == INVITE_REWARD) return ParseAsInviteReward(revision);
    ParseAsItemGrant(revision, user);
}

// What can't be made counts as applied too, or the server would offer it for ever. True when a record was rewritten.
bool ApplyRevision(InventoryRevision const& revision, Model::User& user) {
    std::string error;
    Transaction transaction;
    try {
        // Only Unusable is caught. Any other exception leaves before the id is noted, so the
        // revision is not recorded as applied.
        Make(revision, user);
    } catch (Unusable const& unusable) {
        error = unusable.why;
    }
    MarkRevisionAsApplied(revision.Id);
    transaction.Commit();
    // Reported after the commit; an empty error means that the revision was made.
    PlayerDataEvents::InventoryAdjustment(revision, error);
    return error.empty() && revision.Reason == CUSTOM_INVENTORY_MOD;
}

}

bool ApplyRevisions(Revisions& revisions, Model::User& user) {
    bool rewritten = false;
    // The |= calls ApplyRevision() in every case; a short-circuiting || would skip the revisions
    // after the first rewritten record.
    for (auto const& [id, revision] : revisions)
        if (!IsApplied(id)) rewritten |= ApplyRevision(revision, user);
    revisions.clear();
    return rewritten;
}

void ApplyMailRevisions(Revisions& revisions, Model::User& user) {
    // The ids are collected first, since erasing from the map while walking through it would
    // disturb the loop.
    std::vector<std::string> done;
    for (auto const& [id, revision] : revisions) {
        if (IsApplied(id) || !RevisionShouldBeAppliedAsMail(revision)) continue;
        ApplyRevision(revision, user);
        done.push_back(id);
    }
    for (auto const& id : done) revisions.erase(id);
}

std::vector<std::string> AppliedRevisions() {
    return UserDataStore::GetObject<std::vector<std::string>>(INVENTORY_REVISIONS);
}

void ClearAppliedRevisions(std::vector<std::string> const& ids) {
    if (ids.empty()) return;
    auto applied = AppliedRevisions();
    // Only the confirmed ids go. One that was applied while the upload was under way stays in the
    // list for the next upload.
    std::erase_if(applied, [&](auto const& id) { return std::ranges::find(ids, id) != ids.end(); });
    StoreAppliedRevisions(applied);
    // An answer that crossed the upload may have brought them once more.
    for (auto const& id : ids) RemotePlayerDataManager::Revisions().erase(id);
}

}
