// The facts that travel with an analytics event: `EventData().SetLocation("shop").SetAmount(3)`. Each fact has a key of
// its own; setting it again replaces it.
#pragma once
#include "core/collections/OrderedMap.h"
#include "engine/values/Json.h"

#include <optional>

// Gathers facts through chained setters and hands them to an event in one go. The setters lead to
// one of two private Set overloads: a text is checked and perhaps marked, a number or a truth
// value is stored without that check. Populate only reads, so one object can fill several events,
// and what is set afterwards does not reach an event that was filled before.
class EventData {
public:
    // May be absent: the key is there then, and its value null.
    using Text = std::optional<std::string>;

    // True also for a fact whose value is null or a number, where both getters return an absent
    // text.
    bool Contains(std::string_view key) const { return facts.contains(key); }
    // Absent for a fact that is no text. A missing key raises KeyNotFound, unless asked safely.
    Text GetString(std::string_view key) const;
    // An absent result has three possible causes: no such key, a null value, or a value that is no
    // text. Contains tells the first from the other two.
    Text SafeGetString(std::string_view key) const;
    // Takes the key out, so that Populate leaves the event's entry for it alone. Setting
    // std::nullopt instead hands over a null, which replaces a value added to the event earlier.
    EventData& Remove(std::string_view key);
    // The live map, not a copy: later setters show through the reference, and it must not outlive
    // this object.
    OrderedMap<std::string, Json> const& Facts() const { return facts; }
    // Hands every fact to the event, in place of what it held under that key.
    template <class Event> void Populate(Event& event) const {
        // The facts are const here, so the event gets copies and the originals stay for the next
        // one. Null facts are handed over too; BaseEvent::WriteEventInfo settles whether they are
        // written.
        for (auto const& [key, value] : facts) event.AddEventData(key, value);
    }

    // The text setters take a string, or std::nullopt for a key with a null value. They return
    // this same object, so a chain that starts on a temporary is good only within its full
    // expression; to keep the facts longer, copy the result into an EventData.
    EventData& SetEventClass(Text value) { return Set("event_class", std::move(value)); }
    EventData& SetMatchId(Text value) { return Set("match_id", std::move(value)); }
    EventData& SetSegment(Text value) { return Set("segment", std::move(value)); }
    EventData& SetQuestion(Text value) { return Set("question", std::move(value)); }
    EventData& SetStock(Text value) { return Set("stock", std::move(value)); }
    EventData& SetBoxId(Text value) { return Set("box_id", std::move(value)); }
    EventData& SetCurrency(Text value) { return Set("currency", std::move(value)); }
    EventData& SetItem(Text value) { return Set("item", std::move(value)); }
    EventData& SetCriteria(Text value) { return Set("criteria", std::move(value)); }
    // The key is "giftbox", while SetGiftBoxVal writes "gift_box": two separate facts that do not
    // replace each other.
    EventData& SetGiftbox(Text value) { return Set("giftbox", std::move(value)); }
    EventData& SetLocation(Text value) { return Set("location", std::move(value)); }
    EventData& SetSource(Text value) { return Set("source", std::move(value)); }
    EventData& SetExpertName(Text value) { return Set("expert_name", std::move(value)); }
    EventData& SetProductId(Text value) { return Set("product_id", std::move(value)); }
    EventData& SetProductName(Text value) { return Set("product_name", std::move(value)); }
    EventData& SetStatus(Text value) { return Set("status", std::move(value)); }
    // Like SetName, this writes into the event's data object. The type and name of the event
    // itself stand one level above and stay as they were.
    EventData& SetType(Text value) { return Set("type", std::move(value)); }
    EventData& SetTarvTransactionId(Text value) { return Set("tarv_transaction_id", std::move(value)); }
    EventData& SetTransactionId(Text value) { return Set("transaction_id", std::move(value)); }
    EventData& SetStage(Text value) { return Set("stage", std::move(value)); }
    EventData& SetStageReference(Text value) { return Set("stage_reference", std::move(value)); }
    EventData& SetEventRewardTier(Text value) { return Set("event_reward_tier", std::move(value)); }
    EventData& SetEventReference(Text value) { return Set("event_reference", std::move(value)); }
    // A start given as "1/5/2026" fits M/d/yyyy and is stored as "time_1/5/2026".
    EventData& SetLimitPeriodStart(Text value) { return Set("limit_period_start", std::move(value)); }
    EventData& SetExperimentName(Text value) { return Set("experiment_name", std::move(value)); }
    EventData& SetExperimentGroup(Text value) { return Set("experiment_group", std::move(value)); }
    // Where the event's kind has a language of its own, a value given here is written after it,
    // but ValidateLanguage is asked only about the event's own.
    EventData& SetLanguage(Text value) { return Set("language", std::move(value)); }
    // A text, unlike SetCorrect: what ReadBool takes for true is stored as "_True".
    EventData& SetNewUser(Text value) { return Set("new_user", std::move(value)); }
    EventData& SetPlacement(Text value) { return Set("placement", std::move(value)); }
    EventData& SetProvider(Text value) { return Set("provider", std::move(value)); }
    EventData& SetTarvAdId(Text value) { return Set("tarv_ad_id", std::move(value)); }
    EventData& SetAuthType(Text value) { return Set("auth_type", std::move(value)); }
    EventData& SetName(Text value) { return Set("name", std::move(value)); }
    EventData& SetExpertAnswer(Text value) { return Set("expert_answer", std::move(value)); }
    EventData& SetFacebookId(Text value) { return Set("facebook_id", std::move(value)); }
    EventData& SetRoundReference(Text value) { return Set("round_reference", std::move(value)); }
    EventData& SetLocalCurrency(Text value) { return Set("local_currency", std::move(value)); }
    EventData& SetExpertReference(Text value) { return Set("expert_reference", std::move(value)); }
    EventData& SetOutputItem(Text value) { return Set("output_item", std::move(value)); }
    EventData& SetMailType(Text value) { return Set("mail_type", std::move(value)); }
    EventData& SetInventoryToken(Text value) { return Set("inventory_token", std::move(value)); }
    EventData& SetSubject(Text value) { return Set("subject", std::move(value)); }
    // Free text is marked by the same rule: the answer "9:30" fits H:mm and is stored as
    // "time_9:30".
    EventData& SetAnswerText(Text value) { return Set("answer_text", std::move(value)); }
    EventData& SetAnswerTextUI(Text value) { return Set("answer_text_ui", std::move(value)); }
    EventData& SetWinStreakEventReference(Text value) { return Set("win_streak_event_reference", std::move(value)); }
    EventData& SetWinStreakEventSegment(Text value) { return Set("win_streak_event_segment", std::move(value)); }
    EventData& SetBetTier(Text value) { return Set("bet_tier", std::move(value)); }
    EventData& SetPrompt(Text value) { return Set("prompt", std::move(value)); }
    EventData& SetCategoryOne(Text value) { return Set("category_1", std::move(value)); }
    EventData& SetCategoryTwo(Text value) { return Set("category_2", std::move(value)); }
    EventData& SetCategoryThree(Text value) { return Set("category_3", std::move(value)); }
    EventData& SetCategoryFour(Text value) { return Set("category_4", std::move(value)); }
    EventData& SetCategoryFive(Text value) { return Set("category_5", std::move(value)); }

    // Numbers skip Sanitized. After SetAmount(3), Contains("amount") is true, yet
    // GetString("amount") is absent, because the fact is no text.
    EventData& SetTier(int value) { return Set("tier", value); }
    EventData& SetAmount(int value) { return Set("amount", value); }
    EventData& SetQuantity(int value) { return Set("quantity", value); }
    EventData& SetRank(int value) { return Set("rank", value); }
    EventData& SetExpertLevel(int value) { return Set("expert_level", value); }
    EventData& SetExpertRarity(int value) { return Set("expert_rarity", value); }
    EventData& SetTime(int value) { return Set("time", value); }
    EventData& SetPointsEarned(int value) { return Set("points_earned", value); }
    EventData& SetAmountAvailable(int value) { return Set("amount_available", value); }
    // The check of an item transaction reads the event's own "quantity" and "amount_before_event",
    // so values set under these keys here do not change its verdict.
    EventData& SetAmountBeforeEvent(int value) { return Set("amount_before_event", value); }
    EventData& SetRewardQuantity(int value) { return Set("reward_quantity", value); }
    EventData& SetEnergy(int value) { return Set("energy", value); }
    EventData& SetGiftBoxVal(int value) { return Set("gift_box", value); }
    EventData& SetNewLevel(int value) { return Set("new_level", value); }
    EventData& SetOldLevel(int value) { return Set("old_level", value); }
    // Takes an int, so a bool passed in is stored as the number 1 or 0 and not as a truth value.
    EventData& SetPlayerWon(int value) { return Set("player_won", value); }
    EventData& SetRewardTier(int value) { return Set("reward_tier", value); }
    EventData& SetBronzeQuestion(int value) { return Set("bronze_question", value); }
    EventData& SetSilverQuestion(int value) { return Set("silver_question", value); }
    EventData& SetWinStreakPlayerStats(int value) { return Set("win_streak", value); }
    EventData& SetCurrentWinStreakEvent(int value) { return Set("win_streak_event", value); }
    EventData& SetHighestWinStreakEvent(int value) { return Set("win_streak_event_highest", value); }
    EventData& SetWinStreakEventTierNumber(int value) { return Set("win_streak_event_tier_number", value); }
    EventData& SetWinStreakEventTierCount(int value) { return Set("win_streak_event_tier_count", value); }
    EventData& SetDuration(int value) { return Set("duration", value); }
    EventData& SetActualNumberOfTiers(int value) { return Set("actual_number_of_tiers", value); }

    // Scores are 64 bits wide: one above 2147483647 would not fit the int that the setters above
    // take.
    EventData& SetScore(std::int64_t value) { return Set("score", value); }
    EventData& SetOpponentScore(std::int64_t value) { return Set("opponent_score", value); }

    EventData& SetPlayerAverageRtp(double value) { return Set("player_average_rtp", value); }
    EventData& SetPlayerAverageScore(double value) { return Set("player_average_score", value); }
    // An int passed here becomes a double before Set is chosen, so Number is double for this key
    // whatever the caller holds.
    EventData& SetQuestionNumber(double value) { return Set("question_number", value); }
    EventData& SetUsdPrice(double value) { return Set("usd_price", value); }
    EventData& SetLocalPrice(double value) { return Set("local_price", value); }

    // Number is float here, which carries about seven significant digits.
    EventData& SetPlayerWinRate(float value) { return Set("player_win_rate", value); }

    // std::is_arithmetic_v holds for bool, so this takes the number overload and gets no "_True"
    // or "_False" mark.
    EventData& SetCorrect(bool value) { return Set("correct", value); }

private:
    // A text that reads as a date or a truth value gets a mark in front, so that nobody takes it for one.
    EventData& Set(std::string_view key, Text value);
    // The constraint keeps texts out. Without it a std::string or a literal would match this
    // template better than the overload that takes Text, and would be stored without passing
    // Sanitized.
    template <class Number>
    requires std::is_arithmetic_v<Number> EventData& Set(std::string_view key, Number value) {
        facts.insert_or_assign(std::string(key), Json(value));
        return *this;
    }

    // Both overloads of Set write here, under a copy of the key, so a caller's key need not
    // outlive the call. The order in which the map is walked is the order in which Populate adds
    // keys that are new to the event.
    OrderedMap<std::string, Json> facts;
};
