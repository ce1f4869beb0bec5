/*
 * Checks a map whose iteration order is visible to callers, including which place a new key takes
 * after erasures. Small maps with one-letter keys show the order as a word, and a long random run
 * compares the contents with std::map. The last tests cover insertions that throw and insertions
 * whose argument lives in the map itself.
 */
#include "core/collections/OrderedMap.h"

#include <gtest/gtest.h>

#include <random>

using Map = OrderedMap<std::string, int>;

static std::string Keys(Map const& map) {
    std::string keys;
    for (auto const& [key, value] : map) keys += key;
    return keys;
}

TEST(OrderedMap, KeepsItsOrderAndRefillsThePlaceFreedLast) {
    Map map{{"a", 1}, {"b", 2}, {"c", 3}, {"d", 4}};
    map["b"] = 20;
    EXPECT_EQ(Keys(map), "abcd");
    map.erase("b");
    // Freed places are reused last first: "x" takes the place of "d", then "y" that of "b". No
    // hole is left for "z", which goes to the end.
    map.erase(std::string_view("d"));
    map["x"] = 5;
    EXPECT_EQ(Keys(map), "acx");
    map["y"] = 6;
    map["z"] = 7;
    EXPECT_EQ(Keys(map), "aycxz");

    for (auto it = map.begin(); it != map.end();) it = it->second > 5 ? map.erase(it) : std::next(it);
    EXPECT_EQ(Keys(map), "acx");
    // Clearing also forgets the freed places, so "n" and "m" line up in order of insertion again.
    map.clear();
    map["n"] = 1;
    map["m"] = 2;
    EXPECT_EQ(Keys(map), "nm");
}

TEST(OrderedMap, AnswersForAbsentKeys) {
    Map const map{{"a", 1}};
    EXPECT_EQ(map.find("b"), map.end());
    EXPECT_EQ(map.get_if("b"), nullptr);
    EXPECT_THROW(map.at("b"), KeyNotFound);
    EXPECT_EQ((Map{{"a", 1}, {"b", 2}}), (Map{{"b", 2}, {"a", 1}}));
    EXPECT_NE((Map{{"a", 1}}), (Map{{"b", 1}}));
}

TEST(OrderedMap, AgreesWithAnOrdinaryMapOverManyChanges) {
    OrderedMap<int, int> map;
    std::map<int, int> expected;
    // The fixed seed makes a failure repeatable. With only 500 keys over 20000 steps, keys are
    // overwritten, erased and inserted again many times.
    std::mt19937 chance(7);
    for (int step = 0; step < 20000; ++step) {
        int const key = static_cast<int>(chance() % 500);
        if (chance() % 3)
            expected[key] = map[key] = step;
        else
            EXPECT_EQ(map.erase(key), expected.erase(key));
    }
    EXPECT_EQ(map.size(), expected.size());
    EXPECT_EQ((std::map<int, int>(map.begin(), map.end())), expected);
}

TEST(OrderedMap, StaysWholeWhenAValueCannotBeMade) {
    struct Fussy {
        explicit Fussy(int number) {
            if (number < 0) throw InvalidArgument("negative");
        }
    };
    OrderedMap<int, Fussy> map;
    // The constructor throws halfway through the insertion, and the key must not keep a half-made
    // entry, or iteration would meet it before key 2.
    EXPECT_THROW(map.try_emplace(1, -1), InvalidArgument);
    EXPECT_FALSE(map.contains(1));
    map.try_emplace(2, 2);
    map.try_emplace(3, 3);
    EXPECT_EQ(map.begin()->first, 2);
    EXPECT_EQ(map.size(), 2u);
}

TEST(OrderedMap, TakesItsOwnEntriesAsNewValues) {
    OrderedMap<std::string, std::string> map{{"0", "a text too long to stand in the string itself"}};
    // The argument refers to a value inside the map, so an insertion that moves the storage must
    // not lose that value before copying it.
    for (int i = 1; i < 100; ++i) map.try_emplace(std::to_string(i), map.at(std::to_string(i - 1)));
    EXPECT_EQ(map.at("99"), map.at("0"));
}
