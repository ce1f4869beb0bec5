/*
 * Checks that spending was announced by a visible price, that upgrades cost the right number of
 * cards, and that one-time prizes don't come twice. Listeners collect gains, expenses and prizes
 * while the game runs, and NoteTexts remembers what was on the screen. Check then compares the two
 * and throws a DriveFailure at the first mismatch, so texts must be noted before the Check that
 * needs them.
 */
#include "tools/workshop/Ledger.h"

#include "app/Quizora.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/numbers/Numbers.h"
#include "data/local/PlayerDataHelper.h"
#include "engine/text/Text.h"
#include "events/LiveDynamicEvent.h"
#include "events/dice/PlayerDiceEvent.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "services/analytics/QuizoraLogger.h"
#include "ui/format/TextFormatter.h"

static constexpr char const* currencies[]{"soft_currency", "hard_currency"};
// A match takes its entry a while after the player has read the price.
static constexpr int looksToRemember = 30;

Ledger::Ledger(Driver& game) {
    game.Started.Add(*this, [this] { Listen(); });
    // NotePrize compares only with prizes, which receives those of a frame here. Two equal prizes
    // within one frame therefore don't count as a repeat.
    game.FrameComputed.Add(*this, [this](double) { prizes.merge(prizesOfFrame); });
    Listen();
}

void Ledger::Listen() {
    // Without earlier levels to compare with, the next CheckExperts only records.
    experts.clear();
    hasSeenLobby = false;
    ears->Listen(EventKeys::InventoryChanged, WhileAlive(*this, [this](Model::InventoryChangedData const& change) {
                     // Gains and expenses are summed apart, so they can't cancel out: going from
                     // 120 to 100 and back adds 20 to both.
                     auto const difference = change.QuantityAfter - change.QuantityBefore;
                     (difference < 0 ? taken : gained)[change.ItemReference] += std::abs(difference);
                 }));
}

void Ledger::NoteTexts(Sight const& sight) {
    ++looks;
    hasSeenLobby |= sight.Scene == "Lobby";
    for (auto const& text : sight.Texts)
        if (text) texts[text->Content()] = looks;
    // At look 40, a text last seen at look 10 stays, and one last seen at look 9 goes.
    std::erase_if(texts, [this](auto const& text) { return text.second < looks - looksToRemember; });
}

static bool HoldsNumber(std::string_view text, std::string const& number) {
    auto const isPart = [&](std::size_t at) {
        return at < text.size() && (std::isdigit(static_cast<unsigned char>(text[at])) || text[at] == ',');
    };
    // A digit or comma on either side means a longer number: "200" is not found in "1200" or
    // "1,200". At the start of the text, at - 1 wraps to a huge value, which the size test in
    // isPart turns down.
    for (auto at = text.find(number); at != text.npos; at = text.find(number, at + 1))
        if (!isPart(at - 1) && !isPart(at + number.size())) return true;
    return false;
}

void Ledger::CheckPrice(std::string const& currency, std::int64_t amount) const {
    if (!hasSeenLobby) return;
    // A label with a digit must itself show the price; otherwise a remembered text will do.
    bool const isOnButton = std::ranges::any_of(label, [](unsigned char letter) { return std::isdigit(letter); });
    for (auto const& number : {TextFormatter::Cash(amount), TextFormatter::CashInFull(amount),
                               TextFormatter::Commas(amount), NumberText(amount)})
        if (isOnButton ? HoldsNumber(label, number)
                       : std::ranges::any_of(texts, [&](auto const& text) { return HoldsNumber(text.first, number); }))
            return;
    throw DriveFailure("The player paid " + NumberText(amount) + " " + currency + ", and no price said so");
}

// A legendary expert rises by the stars of the others, and a first card becomes the expert.
void Ledger::CheckExperts() {
    auto const before = std::exchange(experts, {});
    for (auto const& expert : PlayerExpertStore::All()) {
        auto const& now = experts[expert->Reference] = {expert->Level, PlayerItemStore::GetQuantity(expert->Reference)};
        auto const known = before.find(expert->Reference);
        if (known == before.end() || expert->Expert()->Legendary || now.Level <= known->second.Level) continue;
        // Someone at level 2 with 10 cards who gains 15 and rises to level 4 pays the costs at
        // indices 2 and 3. If those are 8 and 12, 25 - 20 = 5 cards must remain.
        std::int64_t due = known->second.Cards + gained[expert->Reference];
        for (int level = known->second.Level; level < now.Level; ++level)
            due -= expert->Expert()->LevelInfo()->StatLevel.at(static_cast<std::size_t>(level)).CardCost;
        if (now.Cards != due)
            throw DriveFailure("After an upgrade the player has " + NumberText(now.Cards) + " cards of " +
                               expert->Reference + ", and not " + NumberText(due));
    }
}

// Its points have made room for others' since it ended. Nobody but the monkey still gets dice, and they begin its path
// anew.
static bool DiceBeginAnew() {
    auto const player = PlayerDiceEventStore::LastRecorded();
    return player && player->DynamicEvent()->IsExpired() && !player->DynamicEvent()->HasProgress();
}

// By all that the log says of it, but for the match.
void Ledger::NotePrize(std::string const& item, TransactionData const& why) {
    static std::set<std::string, std::less<>> const comeOnce{
        "event_tier_reward_claim", "gembash_reward_claim",      "early_engagement_reward_receive",
        "dice_reward_receive",     "bingo_goal_reward_receive", "bingo_meta_goal_reward_receive",
        "league_reward_receive",   "achievement_reward_receive"};
    if (!comeOnce.contains(why.EventName)) return;
    if (why.EventName == "dice_reward_receive" && DiceBeginAnew())
        std::erase_if(prizes, [](auto const& prize) { return prize.find(" dice_reward_receive ") != prize.npos; });
    // Recorded prizes outlast a restart, so the install date keeps those of different players
    // apart.
    auto const since = Model::User::StoredInstallDate();
    std::string prize =
        (since ? since->ToString("yyyy-MM-dd HH:mm:ss") : "") + " " + why.EventName + " " + why.Source + " " + item;
    for (auto const& [fact, value] : why.Data.Facts())
        if (fact != "match_id") prize += " " + fact + "=" + value.Write();
    // After a miss, the targets pay anew.
    if (why.Data.SafeGetString("event_class") == "target_blaster") prize += " in match " + QuizoraLogger::MatchId();
    // Only noted here, in the midst of the game's own update; the next Check throws it.
    if (prizes.contains(prize)) complaint = "A prize came again: " + prize;
    prizesOfFrame.insert(prize);
}

void Ledger::Check() {
    if (!Quizora::User || !PlayerDataHelper::AllLoaded()) return;
    // A new user object needs a listener of its own, and levels of the former one must not be
    // compared with it.
    if (std::exchange(follows, Quizora::User.get()) != Quizora::User.get()) {
        experts.clear();
        Quizora::User->OnItemUpdate.Add(
            *this, [this](std::string const& item, std::int64_t change, std::int64_t, TransactionData const& why) {
                if (change > 0) NotePrize(item, why);
            });
    }
    if (!complaint.empty()) throw DriveFailure(std::exchange(complaint, {}));
    // Needs the gains that the next line clears.
    CheckExperts();
    gained.clear();
    for (std::string const currency : currencies)
        if (auto const price = taken.find(currency); price != taken.end()) CheckPrice(currency, price->second);
    label.clear(); // what is taken later was agreed on before
}
