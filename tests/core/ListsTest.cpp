/*
 * Checks the helpers for lists, maps, ordered sets, stacks and tuples, above all at their edges:
 * empty input, equal elements, missing keys and positions past the end. Draws are made repeatable
 * either by a FakeRandom handed in or by seeding the shared generator. Asking for too many
 * elements is reported through CrashReporter, where the test listens for as long as it needs.
 */
#include "core/collections/DictionaryExtensions.h"
#include "core/collections/ListExtensions.h"
#include "core/collections/OrderedSet.h"
#include "core/collections/QueuesAndStacks.h"
#include "core/collections/Tuples.h"
#include "engine/services/CrashReporter.h"
#include "support/FakeRandom.h"

#include "support/Support.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace ListExtensions;
using testing::ElementsAre;
using testing::UnorderedElementsAre;
using Ints = std::vector<int>;
using Texts = std::vector<std::string>;

TEST(Lists, TheFirstOfEqualsWins) {
    Ints const list{3, 7, 7, 1, 1};
    EXPECT_EQ(MaxElementIdx(list), 1);
    EXPECT_EQ(MinElementIdx(list), 3);
    std::vector<std::pair<int, char>> const pairs{{5, 'a'}, {9, 'b'}, {9, 'c'}};
    EXPECT_EQ(MaxItem(pairs, [](auto const& pair) { return pair.first; }).second, 'b');
    EXPECT_THAT(
        Map(DistinctBy(pairs, [](auto const& pair) { return pair.first; }), [](auto const& p) { return p.second; }),
        ElementsAre('a', 'b'));
    // The result is NaN, and a comparison with NaN is false; had -2 been returned, it would be
    // true. NaN also differs from itself, so it could not be compared for equality.
    EXPECT_EQ(Min(std::vector<float>{1, std::nanf(""), -2}) < 0, false); // What is no number comes first.
}

TEST(Lists, EmptyOnesHaveAnswers) {
    Ints const none;
    EXPECT_EQ(First(none), 0);
    EXPECT_EQ(Max(none), 0);
    EXPECT_EQ(MaxElementIdx(none), -1);
    // With a projection and no starting value, an empty list gives the lowest int, not the 0 of
    // plain Max.
    EXPECT_EQ(Max(none, std::identity()), std::numeric_limits<int>::min());
    // The starting value takes part in the contest, so 10 beats the 7 in the list.
    EXPECT_EQ(Max(Ints{4, 7}, std::identity(), 10), 10);
    EXPECT_EQ(Find(none, [](int) { return true; }), 0);
    EXPECT_THROW(Last(none), OutOfRange);
    EXPECT_FALSE(AnyTrue({}));
    EXPECT_FALSE(AnyFalse({}));
    EXPECT_TRUE(AllTrue({}));
    EXPECT_EQ(Safe<int>(nullptr), none);
}

TEST(Lists, FoldFromTheFirstElementUnlessToldOtherwise) {
    auto const times = std::multiplies<int>();
    EXPECT_EQ(Reduce(Ints{2, 3, 4}, times), 24);
    EXPECT_EQ(Reduce(Ints{2, 3, 4}, times, 5), 120);
    EXPECT_EQ(Reduce(Ints{}, times, 7), 7);
    // The sum wraps round to the lowest int instead of failing.
    EXPECT_EQ(Sum(Ints{2147483647, 1}), std::numeric_limits<int>::min());
}

TEST(Lists, NeighboursOfWhatIsNotThere) {
    Texts const list{"a", "b"};
    EXPECT_EQ(ElementAfter(list, "a"), "b");
    // A missing element counts as standing at index -1, so the one after it is the first of the
    // list.
    EXPECT_EQ(ElementAfter(list, "x"), "a");
    EXPECT_TRUE(HasElementAfter(list, "x"));
    EXPECT_FALSE(HasElementBefore(list, "a"));
    EXPECT_THROW(ElementAfter(list, "b"), OutOfRange);
    EXPECT_THROW(ElementBefore(list, "a"), OutOfRange);
}

TEST(Lists, CutAndJoin) {
    Texts list{"a", "b", "c"};
    EXPECT_THAT(SliceInclusive(list, 1, 1), ElementsAre("b"));
    // Both ends are included, so an end one below the start means an empty slice.
    EXPECT_THAT(SliceInclusive(list, 1, 0), ElementsAre());
    EXPECT_THROW(SliceInclusive(list, 1, 3), OutOfRange);
    EXPECT_THAT(SplitArray(IndexList(5), 2), ElementsAre(Ints{0, 1}, Ints{2, 3}, Ints{4}));
    EXPECT_EQ(Join(list, ", ", [](std::string const& text) { return text + "!"; }), "a!, b!, c!");
    EXPECT_THAT(FlattenRemovingDupes(std::vector<Ints>{{1, 2}, {2, 3}}), ElementsAre(1, 2, 3));

    Texts more{"x"};
    // Concat copies nothing: it looks into both lists, so the "y" added later is seen. Both lists
    // must outlive the result.
    auto both = Concat(list, more);
    more.push_back("y");
    EXPECT_THAT(Texts(both.begin(), both.end()), ElementsAre("a", "b", "c", "x", "y"));

    // Positions refer to the list as it was before the call, in whatever order they are given: 1
    // is in front of "b" and 0 in front of "a". Position 10 lies past the end and appends.
    InsertMany(list, {{1, {"x", "y"}}, {0, {"z"}}, {10, {"w"}}});
    EXPECT_THAT(list, ElementsAre("z", "a", "x", "y", "b", "c", "w"));
}

TEST(Lists, CompareWithoutOrder) {
    EXPECT_TRUE(HasSameElementsAs(Ints{1, 1, 2}, Ints{2, 1, 1}));
    EXPECT_FALSE(HasSameElementsAs(Ints{1, 1, 2}, Ints{1, 2, 2}));
    // Unlike HasSameElementsAs, this ignores how often an element occurs.
    EXPECT_TRUE(IsSubsetOf(Ints{1, 1}, Ints{1}));
    EXPECT_TRUE(AnyDuplicates(Ints{1, 2, 1}));
    auto const map = ToDictionary(
        std::vector<std::pair<char, int>>{{'a', 1}, {'b', 2}, {'a', 3}}, [](auto const& p) { return p.first; },
        [](auto const& p) { return p.second; });
    // A repeated key keeps its first place but takes the last value.
    EXPECT_THAT(map, ElementsAre(std::pair('a', 3), std::pair('b', 2)));
}

TEST(Lists, ChanceReachesEveryElement) {
    Texts list{"a", "b", "c"};
    FakeRandom random({0.7, 0.1}); // The third of three, then the first of two.
    Shuffle(list, random);
    // The first draw leaves "c" in the last place and the second swaps "a" with "b". The one
    // element left over needs no draw.
    EXPECT_THAT(list, ElementsAre("b", "a", "c"));
    EXPECT_EQ(random.Taken(), 2u);

    // The fixed seed makes the 200 rounds below come out the same on each run.
    Torvick::Rand() = Random(1);
    OrderedMap<int, int> popped, drawn;
    OrderedMap<int, char> const entries{{0, 'a'}, {1, 'b'}, {2, 'c'}};
    for (int round = 0; round < 200; ++round) {
        Ints three{0, 1, 2};
        ++popped[Pop(three)];
        ++drawn[DictionaryExtensions::GetRandomEntry(entries).first];
    }
    EXPECT_EQ(popped.size(), 3u);
    EXPECT_EQ(drawn.size(), 3u);
}

TEST(Lists, PickingTooManyIsReported) {
    Complaints::Expect("insufficient elements");
    std::string reported;
    auto const token = CrashReporter::Reports().Add([&](CrashReport const& report) {
        reported = report.Origin + ": " + report.Message;
        // The trace has to name the function that made the report, so ReportTooFew must remain a
        // frame of its own.
        EXPECT_NE(report.StackTrace.find("ReportTooFew"), std::string::npos) << report.StackTrace;
    });
    // Asking for too many still gives the whole list, in an order that is not promised.
    EXPECT_THAT(Pick(Ints{1, 2, 3}, 5), UnorderedElementsAre(1, 2, 3));
    EXPECT_EQ(reported, "Utilities: Pick(5) called on a list with insufficient elements (3)");
    reported.clear();
    EXPECT_EQ(Pick(Ints{1, 2, 3}, 2).size(), 2u);
    EXPECT_EQ(reported, "");
    CrashReporter::Reports().Remove(token);
}

TEST(Dictionaries, GroupAndCount) {
    using namespace DictionaryExtensions;
    OrderedMap<int, Texts> lists;
    CreateOrAddToList(lists, 1, "x");
    CreateOrAddToList(lists, 1, Texts{"y", "z"});
    CreateOrAddToList(lists, 2, Texts{});
    // Adding an empty list under a new key creates no entry, so key 2 is absent.
    EXPECT_THAT(lists, ElementsAre(std::pair(1, Texts{"x", "y", "z"})));

    OrderedMap<std::string, int> counts{{"a", 3}};
    EXPECT_TRUE(RemoveOrReduceCount(counts, "a", 1));
    // Taking 5 from the 2 that are left is refused and changes nothing. Taking exactly 2 later
    // removes the entry.
    EXPECT_FALSE(RemoveOrReduceCount(counts, "a", 5));
    EXPECT_FALSE(RemoveOrReduceCount(counts, "b", 1));
    EXPECT_EQ(GetValueOrDefault(counts, "a"), 2);
    EXPECT_EQ(GetValueOrDefault(counts, "b", 5), 5);
    EXPECT_EQ(GetKeyWithValue(counts, 2), "a");
    EXPECT_TRUE(RemoveOrReduceCount(counts, "a", 2));
    EXPECT_TRUE(counts.empty());
    EXPECT_EQ(FirstKey(counts), "");
}

TEST(OrderedSet, KeepsOneOfEachInOrder) {
    using Entry = std::pair<int, char>;
    Utilities::OrderedSet<Entry> set([](Entry const& a, Entry const& b) { return a.first < b.first; });
    for (Entry const& entry : {Entry{5, 'a'}, {1, 'b'}, {3, 'c'}, {1, 'd'}}) set.Add(entry);
    // The comparison looks at the number alone, so (1, 'd') equals (1, 'b') and is not added.
    EXPECT_THAT(set.GetList(), ElementsAre(Entry(1, 'b'), Entry(3, 'c'), Entry(5, 'a')));
    // PopMax takes the front of the list, which is the lowest entry in this order.
    EXPECT_EQ(set.PopMax(), Entry(1, 'b'));
    set.Remove({4, ' '});
    // Removal goes by the same comparison, so the blank matches 'c'. The 4 before it matched
    // nothing and was ignored.
    set.Remove({3, ' '});
    EXPECT_EQ(set.Count(), 1);
    EXPECT_THROW(set[1], OutOfRange);
    set.Clear();
    EXPECT_EQ(set.PopMax(), Entry());
}

TEST(Stacks, LoseTheLowestOfEquals) {
    EXPECT_THAT(StackExtensions::Without(Texts{"A", "B", "C"}, [](auto const& t) { return t == "B"; }),
                ElementsAre("A", "C"));
    // The first element is the bottom of the stack, and only the lowest match is taken out.
    EXPECT_THAT(StackExtensions::Without(Texts{"A", "B", "A"}, [](auto const& t) { return t == "A"; }),
                ElementsAre("B", "A"));
    // Having nothing to remove is an error, not an unchanged copy.
    EXPECT_THROW(StackExtensions::Without(Texts{"A"}, [](auto const&) { return false; }), InvalidOperation);
}

TEST(Tuples, HaveATextAndAHash) {
    EXPECT_EQ(ToString(Utilities::Pair(3, std::string("x"))), "Pair(3, x)");
    EXPECT_EQ(ToString(Utilities::Triplet(1, 2.5, true)), "Triplet(1, 2.5, True)");
    // The hashes are pinned as numbers, so a change in how the parts are mixed shows here.
    EXPECT_EQ((std::hash<Utilities::Pair<int, int>>()({1, 2})), 3u);
    EXPECT_EQ((std::hash<Utilities::Triplet<int, int, int>>()({1, 2, 3})), 6739u);
}
