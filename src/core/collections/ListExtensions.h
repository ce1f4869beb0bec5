// What the game does with lists, beyond the algorithms of the standard library: picking at random, the best by a value,
// and answers for empty lists. A source that uses several of them says `using namespace ListExtensions;`.
//
// Unless the name says otherwise nothing given is changed, the first of equals wins, and where there is no such element
// the answer is the type's default: 0, false or none.
#pragma once
#include "core/chance/Random.h"
#include "core/collections/GenericComparer.h"
#include "core/collections/OrderedMap.h"

#include <algorithm>
#include <array>
#include <map>
#include <memory>
#include <ranges>
#include <unordered_set>

namespace ListExtensions {

template <class T>
concept Range = std::ranges::input_range<T>;
template <class T> using Element = std::ranges::range_value_t<T>;
// A callable that answers yes or no for an element; a pointer to a bool member will do as well.
// This is what sets Contains with a predicate apart from Contains with a value.
template <class Predicate, class List>
concept Test = requires(Predicate& test, Element<List> const& element) {
    { std::invoke(test, element) } -> std::convertible_to<bool>;
};

// --- Transforming

template <Range List, class Function> auto Map(List&& list, Function fn) {
    // The results are stored as plain values, so a function that returns a reference, or a pointer
    // to a member, gives a list of copies.
    std::vector<std::decay_t<std::invoke_result_t<Function&, std::ranges::range_reference_t<List>>>> results;
    // Room is made in advance only where the length is known without walking the list.
    if constexpr (std::ranges::sized_range<List>) results.reserve(std::ranges::size(list));
    for (auto&& element : list) results.push_back(std::invoke(fn, element));
    return results;
}
template <Range List, Test<List> Predicate> std::vector<Element<List>> Filter(List const& list, Predicate fn) {
    std::vector<Element<List>> kept;
    // The algorithm may copy its predicate; std::ref makes it use this one, so that a predicate
    // with a memory keeps it through the whole walk.
    std::ranges::copy_if(list, std::back_inserter(kept), std::ref(fn));
    return kept;
}
template <Range List, Test<List> Predicate> auto FindAll(List const& list, Predicate match) {
    return Filter(list, std::move(match));
}
template <Range List> std::vector<Element<List>> GetListCopy(List const& list) {
    return {std::ranges::begin(list), std::ranges::end(list)};
}
template <Range List> auto AsList(List const& list) { return GetListCopy(list); }
template <Range List, class Function> void ForEach(List&& list, Function action) {
    std::ranges::for_each(list, std::ref(action));
}
// A later element replaces the value of an equal key, which keeps its place.
template <Range List, class GetKey, class GetValue>
auto ToDictionary(List const& list, GetKey keyFunc, GetValue valueFunc) {
    using Key = std::decay_t<std::invoke_result_t<GetKey&, Element<List> const&>>;
    using Value = std::decay_t<std::invoke_result_t<GetValue&, Element<List> const&>>;
    OrderedMap<Key, Value> map;
    for (auto const& element : list) {
        // The key gets its own statement because the order in which the arguments of one call are
        // worked out is not fixed.
        Key key = std::invoke(keyFunc, element);
        map.insert_or_assign(std::move(key), std::invoke(valueFunc, element));
    }
    return map;
}
template <Range List> std::string Join(List const& texts, std::string_view separator) {
    std::string joined;
    bool first = true;
    for (auto const& text : texts) {
        // A flag rather than a look at whether `joined` is still empty, so that an empty first
        // text keeps its separator: "" and "b" with a comma give ",b".
        if (!std::exchange(first, false)) joined += separator;
        joined += text;
    }
    return joined;
}
template <Range List, class Format> std::string Join(List const& texts, std::string_view separator, Format formatter) {
    return Join(Map(texts, std::move(formatter)), separator);
}
template <Range Lists> auto Flatten(Lists const& lists) {
    std::vector<Element<Element<Lists>>> all;
    // Takes away one level only; lists inside the inner lists stay as they are.
    for (auto const& list : lists) all.insert(all.end(), list.begin(), list.end());
    return all;
}
// One list after the other, read only when it is walked; both must outlive it.
template <Range List> auto Concat(List const& list, List const& other) {
    // The result owns the array with the two views, but the views only refer to the lists.
    return std::views::join(std::array{std::ranges::ref_view(list), std::ranges::ref_view(other)});
}
template <class T> std::vector<T> SliceInclusive(std::vector<T> const& list, int startIndex, int endIndex) {
    // An end just below the start asks for an empty slice. With three elements, 3 to 2 passes and
    // gives nothing, while 4 to 3 raises.
    if (startIndex < 0 || endIndex < startIndex - 1 || endIndex >= std::ssize(list))
        throw OutOfRange("The slice lies outside the list.");
    return {list.begin() + startIndex, list.begin() + endIndex + 1};
}
template <class T> std::vector<T> GetRange(std::vector<T> const& list, int index, int length) {
    if (length < 0) throw OutOfRange("A range can't have a negative length.");
    // Length 0 becomes an end just below the start: index 2 asks for 2 to 1, which is the empty
    // slice.
    return SliceInclusive(list, index, index + length - 1);
}
template <class T> std::vector<std::vector<T>> SplitArray(std::vector<T> const& list, int chunkSize) {
    if (chunkSize < 1) throw OutOfRange("A chunk holds one element at least.");
    std::vector<std::vector<T>> chunks;
    for (auto rest = list.begin(); rest != list.end();) {
        // The last chunk takes what is left, so the iterator never passes the end: five elements
        // in chunks of two give 2, 2 and 1. An empty list gives no chunks.
        auto const end = rest + std::min<std::ptrdiff_t>(chunkSize, list.end() - rest);
        chunks.emplace_back(rest, end);
        rest = end;
    }
    return chunks;
}
inline std::vector<int> IndexList(int entryCount) {
    if (entryCount < 0) throw OutOfRange("A list can't have a negative length.");
    std::vector<int> indices;
    for (int index = 0; index < entryCount; ++index) indices.push_back(index);
    return indices;
}
template <Range List> auto WithoutNullElements(List const& list) {
    // Goes by the element's own conversion to bool, so in a list of numbers it would drop each 0
    // as well.
    return Filter(list, [](auto const& element) { return static_cast<bool>(element); });
}
// Pointers to a base seen as pointers to a class below it; one that is of another class raises InvalidCast.
template <class Derived, class Base>
std::vector<std::shared_ptr<Derived>> Cast(std::vector<std::shared_ptr<Base>> const& list) {
    return Map(list, [](std::shared_ptr<Base> const& element) {
        auto cast = std::dynamic_pointer_cast<Derived>(element);
        // A null element stays null and keeps its place; only one that was there before the cast
        // and is gone after it raises.
        if (element && !cast) throw InvalidCast("An element is of another type.");
        return cast;
    });
}

// --- Asking

template <Range List> bool IsEmpty(List const& list) { return std::ranges::empty(list); }
template <Range List> bool IsNotEmpty(List const& list) { return !std::ranges::empty(list); }
// For a list that may be missing.
template <class Pointer> bool IsDefinedAndHasElements(Pointer const& list) { return list && !list->empty(); }
// Gives a reference, not a copy. In place of a null pointer comes one shared empty list per
// element type, which lives until the program ends.
template <class T> std::vector<T> const& Safe(std::vector<T> const* list) {
    static std::vector<T> const nothing;
    return list ? *list : nothing;
}
template <Range List, class T>
requires(std::equality_comparable_with<Element<List>, T>) bool Contains(List const& list, T const& match) {
    return std::ranges::find(list, match) != std::ranges::end(list);
}
template <Range List, Test<List> Predicate> int CountWhere(List const& list, Predicate match) {
    return static_cast<int>(std::ranges::count_if(list, std::ref(match)));
}
// Asks about every element, also behind a match.
template <Range List, Test<List> Predicate> bool Contains(List const& list, Predicate predicate) {
    return CountWhere(list, std::move(predicate)) > 0;
}
template <Range List, Test<List> Predicate> bool ContainsExactlyOne(List const& list, Predicate predicate) {
    return CountWhere(list, std::move(predicate)) == 1;
}
template <Range List, Test<List> Predicate> bool Exists(List const& list, Predicate match) {
    // Stops at the first match, so a predicate with side effects may not see the whole list. An
    // empty list gives false.
    return std::ranges::any_of(list, std::ref(match));
}
template <Range List, Test<List> Predicate> bool All(List const& list, Predicate pred) {
    // True for an empty list, since nothing in it fails the test. IsSubsetOf builds on that.
    return std::ranges::all_of(list, std::ref(pred));
}
inline bool AnyTrue(std::vector<bool> const& list) { return Contains(list, true); }
inline bool AnyFalse(std::vector<bool> const& list) { return Contains(list, false); }
// An empty list holds no false and therefore counts as all true.
inline bool AllTrue(std::vector<bool> const& list) { return !AnyFalse(list); }
template <Range List, class Equal> bool SequenceEqual(List const& ourList, List const& otherList, Equal equalityFunc) {
    // Lists of different lengths are never equal, even when the shorter one matches the start of
    // the longer.
    return std::ranges::equal(ourList, otherList, std::ref(equalityFunc));
}

// --- Finding

template <Range List, Test<List> Predicate> Element<List> Find(List const& list, Predicate match) {
    auto const found = std::ranges::find_if(list, std::ref(match));
    // Returns a copy. A default value may mean that nothing was found or that such an element was;
    // where that matters, FindIndex tells them apart.
    return found == std::ranges::end(list) ? Element<List>() : *found;
}
// -1 when there is none.
template <Range List, Test<List> Predicate> int FindIndex(List const& list, Predicate match) {
    auto const found = std::ranges::find_if(list, std::ref(match));
    return found == std::ranges::end(list) ? -1 : static_cast<int>(std::ranges::distance(list.begin(), found));
}
template <Range List> Element<List> First(List const& list) {
    return std::ranges::empty(list) ? Element<List>() : *std::ranges::begin(list);
}
template <class T> T const& Last(std::vector<T> const& list) {
    // The result is a reference into the list, so unlike First this has no default to hand out.
    if (list.empty()) throw OutOfRange("An empty list has no last element.");
    return list.back();
}
template <class T> int IndexOf(std::vector<T> const& list, std::type_identity_t<T> const& element) {
    auto const found = std::ranges::find(list, element);
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}
template <class T> T const& ElementAt(std::vector<T> const& list, std::ptrdiff_t index) {
    // Both ends are checked here, so the functions below can pass the result of IndexOf plus or
    // minus one without a check of their own.
    if (index < 0 || index >= std::ssize(list)) throw OutOfRange("The list has no element at that place.");
    return list[static_cast<std::size_t>(index)];
}
// An element that isn't there counts as standing in front of the first one.
template <class T> bool HasElementAfter(std::vector<T> const& list, std::type_identity_t<T> const& element) {
    // A missing element has index -1, so this is true for it in any list that isn't empty; in an
    // empty one -1 < -1 is false. The signed length matters, as an unsigned one would turn -1 into
    // a huge number.
    return IndexOf(list, element) < std::ssize(list) - 1;
}
template <class T> bool HasElementBefore(std::vector<T> const& list, std::type_identity_t<T> const& element) {
    // The first element at 0 and a missing one at -1 both give false.
    return IndexOf(list, element) > 0;
}
template <class T> T const& ElementAfter(std::vector<T> const& list, std::type_identity_t<T> const& element) {
    // A missing element gives the first one, by -1 + 1 = 0. Behind the last one, and in an empty
    // list, OutOfRange is raised, so ask HasElementAfter first.
    return ElementAt(list, IndexOf(list, element) + 1);
}
template <class T> T const& ElementBefore(std::vector<T> const& list, std::type_identity_t<T> const& element) {
    // The first element asks for place -1 and a missing one for -2; both raise OutOfRange.
    return ElementAt(list, IndexOf(list, element) - 1);
}

// --- The greatest and the least

namespace Detail {

// The element whose key comes first by `better`; each key is worked out once.
template <class List, class GetValue, class Better> auto Best(List const& list, GetValue& getValue, Better better) {
    auto best = std::ranges::begin(list);
    auto const end = std::ranges::end(list);
    // The end itself is the answer for an empty list; ValueOr turns it into the default and Index
    // into -1.
    if (best == end) return best;
    auto bestKey = std::invoke(getValue, *best);
    // Only a strictly better key replaces the best so far, which is why the first of equals wins.
    // The list is walked with a second iterator while `best` stays behind, so it must allow more
    // than one pass.
    for (auto it = std::next(best); it != end; ++it)
        if (auto key = std::invoke(getValue, *it); better(key, bestKey)) {
            best = it;
            bestKey = std::move(key);
        }
    return best;
}
// The natural order with its sides swapped. As what is no number comes before every number, it
// loses here and wins in the search for the least: of 1, NaN and 3 the greatest is 3 and the least
// is NaN.
inline constexpr auto Greater = [](auto const& a, auto const& b) { return NaturalOrder()(b, a); };

template <class List, class It> Element<List> ValueOr(List const& list, It found) {
    return found == std::ranges::end(list) ? Element<List>() : *found;
}
template <class List, class It> int Index(List const& list, It found) {
    return found == std::ranges::end(list) ? -1 : static_cast<int>(std::distance(std::ranges::begin(list), found));
}
}

// Gives the element itself, not the value it was judged by.
template <Range List, class GetValue> Element<List> MaxItem(List const& list, GetValue getValue) {
    return Detail::ValueOr(list, Detail::Best(list, getValue, Detail::Greater));
}
template <Range List, class GetValue> Element<List> MinItem(List const& list, GetValue getValue) {
    return Detail::ValueOr(list, Detail::Best(list, getValue, NaturalOrder()));
}
template <Range List> Element<List> Max(List const& list) { return MaxItem(list, std::identity()); }
template <Range List> Element<List> Min(List const& list) { return MinItem(list, std::identity()); }
// -1 for an empty list.
template <Range List> int MaxElementIdx(List const& list) {
    // Best takes its function by reference, so it needs a named object rather than a temporary.
    std::identity itself;
    return Detail::Index(list, Detail::Best(list, itself, Detail::Greater));
}
template <Range List> int MinElementIdx(List const& list) {
    std::identity itself;
    return Detail::Index(list, Detail::Best(list, itself, NaturalOrder()));
}
// The greatest of the values and `least`.
template <Range List, class GetValue, class Value = int>
Value Max(List const& list, GetValue getValue, Value least = std::numeric_limits<int>::min()) {
    // The type of `least` decides the type of the result. When it is left out, each value is
    // converted to int, so 2.7 counts as 2; pass 0.0f to keep fractions. An empty list gives
    // `least` back.
    for (auto const& element : list) least = std::max<Value>(least, std::invoke(getValue, element), NaturalOrder());
    return least;
}
template <Range List, class GetValue, class Value> Value Min(List const& list, GetValue getValue, Value most) {
    // `most` is also a ceiling: values 7 and 9 with a `most` of 5 give 5, as does an empty list.
    for (auto const& element : list) most = std::min<Value>(most, std::invoke(getValue, element), NaturalOrder());
    return most;
}

// --- Adding up

// Starts at the first element when `initialValue` is the type's default: a product from 0 is the product.
template <Range List, class Function>
Element<List> Reduce(List const& list, Function fn, Element<List> initialValue = {}) {
    auto it = std::ranges::begin(list);
    if (it == std::ranges::end(list)) return initialValue;
    // For 2, 3 and 4 multiplied from the default 0, the start is 2, then come 6 and 24; from 10 it
    // goes 20, 60, 240. A default passed on purpose can't be told from one left out, and a single
    // element then comes back without a call of `fn`.
    if (initialValue == Element<List>()) initialValue = *it++;
    // The value so far is moved into the function, so that a long text or list need not be copied
    // at each step.
    for (; it != std::ranges::end(list); ++it) initialValue = std::invoke(fn, std::move(initialValue), *it);
    return initialValue;
}
// In the type of the values; whole numbers wrap at its width.
template <Range List, class GetValue = std::identity> auto Sum(List const& list, GetValue sumFunc = {}) {
    using Value = std::decay_t<std::invoke_result_t<GetValue&, Element<List> const&>>;
    if constexpr (std::floating_point<Value>) {
        Value sum = 0;
        for (auto const& element : list) sum += std::invoke(sumFunc, element);
        return sum;
    } else {
        // Added up without sign, because an overflow of signed numbers is undefined in C++. Here
        // 2147483647 + 1 becomes -2147483648, and -1 + 3 still gives 2, as the sum wraps back.
        std::make_unsigned_t<Value> sum = 0;
        for (auto const& element : list) sum += static_cast<std::make_unsigned_t<Value>>(std::invoke(sumFunc, element));
        return static_cast<Value>(sum);
    }
}

// --- Ordering

template <Range List, class Less = NaturalOrder>
std::vector<Element<List>> Sorted(List const& list, Less comparer = {}) {
    auto sorted = GetListCopy(list);
    // Stable, so equal elements keep the order they had. To sort by two properties, sort by the
    // lesser one first and by the main one after that.
    std::stable_sort(sorted.begin(), sorted.end(), std::move(comparer));
    return sorted;
}
template <Range List, class GetProperty> auto OrderedBy(List const& list, GetProperty getProperty) {
    // The property is worked out anew for each comparison, not once per element, so the function
    // should be cheap and must give the same answer each time.
    return Sorted(list, GenericComparer::Ascending(std::move(getProperty)));
}

// --- Equal elements

template <Range List, class GetProperty> auto DistinctBy(List const& list, GetProperty getProperty) {
    // Keeps copies of the properties, whose type needs a hash and an equality.
    std::unordered_set<std::decay_t<std::invoke_result_t<GetProperty&, Element<List> const&>>> seen;
    // An insert succeeds only for a property not seen before, and Filter walks from front to back,
    // so the first of each kind stays: 4, 2, 4, 1 gives 4, 2, 1.
    return Filter(list, [&](auto const& element) { return seen.insert(std::invoke(getProperty, element)).second; });
}
template <Range List> auto DistinctPreservingOrder(List const& list) { return DistinctBy(list, std::identity()); }
// Flattened first, so that repeats across different lists go as well: 1, 2 and 2, 3 give 1, 2, 3.
template <Range Lists> auto FlattenRemovingDupes(Lists const& lists) { return DistinctPreservingOrder(Flatten(lists)); }
template <Range List> bool AnyDuplicates(List const& list) {
    return std::ssize(DistinctPreservingOrder(list)) != std::ranges::distance(list);
}
template <Range List> OrderedMap<Element<List>, int> CountOccurrences(List const& list) {
    OrderedMap<Element<List>, int> counts;
    for (auto const& element : list) ++counts[element];
    return counts;
}
// The same elements equally often, in any order.
template <Range List> bool HasSameElementsAs(List const& ourList, List const& otherList) {
    return CountOccurrences(ourList) == CountOccurrences(otherList);
}
template <Range List> bool IsSubsetOf(List const& ourList, List const& otherList) {
    std::unordered_set<Element<List>> const others(otherList.begin(), otherList.end());
    // How often an element comes doesn't matter: 1, 1 is a subset of 1, 2. An empty list is a
    // subset of any other.
    return All(ourList, [&](auto const& element) { return others.contains(element); });
}

// --- Changing the list itself

template <class T> T PopAt(std::vector<T>& list, std::ptrdiff_t index) {
    // Called only for its check, before anything changes. Through it PopFirst and RemoveLast raise
    // OutOfRange for an empty list, the latter because it asks for place -1.
    ElementAt(list, index);
    // Moved out before the erase, which closes the gap by shifting the later elements down over
    // this place.
    T element = std::move(list[static_cast<std::size_t>(index)]);
    list.erase(list.begin() + index);
    return element;
}
template <class T> T PopFirst(std::vector<T>& list) { return PopAt(list, 0); }
template <class T> T RemoveLast(std::vector<T>& list) { return PopAt(list, std::ssize(list) - 1); }
template <class T> std::vector<T>& AddIfNotNull(std::vector<T>& list, std::type_identity_t<T> element) {
    // Judged by the element's conversion to bool, as in WithoutNullElements. The list comes back
    // so that calls can be chained.
    if (element) list.push_back(std::move(element));
    return list;
}
// Each group goes in front of the element that stood at its place before the call, or to the end.
template <class T> std::vector<T>& InsertMany(std::vector<T>& list, std::map<int, std::vector<T>> const& groups) {
    // The map is ordered by place, so a look at its first key covers all of them, and the list is
    // still untouched when this raises.
    if (!groups.empty() && groups.begin()->first < 0) throw OutOfRange("Nothing stands in front of a list.");
    std::ptrdiff_t inserted = 0;
    for (auto const& [index, group] : groups)
        for (T const& element : group) {
            // Every insert shifts the rest by one, which `inserted` makes up for. With a, b, c and
            // the groups 1: x, y and 2: z, the targets are 1, 2 and 4, which gives a, x, y, b, z,
            // c.
            std::ptrdiff_t const target = index + inserted;
            if (target <= std::ssize(list)) {
                list.insert(list.begin() + target, element);
                ++inserted;
            } else {
                // Places beyond the end are not filled up. Later groups have higher places, so
                // they land behind this one and the order of the groups is kept.
                list.push_back(element);
            }
        }
    return list;
}

// --- Chance

template <class T> void Shuffle(std::vector<T>& list, Random& random = Torvick::Rand()) {
    // Fills the places from the back, each with one drawn from those still open, its own included,
    // so that every order can come. Three elements take two draws, Next(3) and Next(2). With a
    // seeded source, a change to the number or order of draws changes what a seed gives.
    for (int rest = static_cast<int>(list.size()); rest > 1;) {
        auto const drawn = static_cast<std::size_t>(random.Next(rest));
        std::swap(list[static_cast<std::size_t>(--rest)], list[drawn]);
    }
}
// Removes any one element and returns it.
template <class T> T Pop(std::vector<T>& list) {
    // Raised before the draw, so that a failed call doesn't move the shared source on.
    if (list.empty()) throw OutOfRange("Nothing can be drawn from an empty list.");
    return PopAt(list, Torvick::Rand().Next(static_cast<int>(list.size())));
}

namespace Detail {
void ReportTooFew(int wanted, std::size_t there);
}

// So many different elements in random order; too few are reported, and all of them come.
template <Range List>
std::vector<Element<List>> Pick(List const& thingsToPickFrom, int quantity, Random& random = Torvick::Rand()) {
    auto picked = GetListCopy(thingsToPickFrom);
    // Only reported; the call goes on and returns the whole list in random order.
    if (std::ssize(picked) < quantity) Detail::ReportTooFew(quantity, picked.size());
    // The whole list is shuffled whatever the quantity: one element out of ten still costs nine
    // draws, which counts for a seeded source.
    Shuffle(picked, random);
    // A negative quantity is taken as 0 and gives an empty list, as it would otherwise point in
    // front of the beginning.
    if (std::ssize(picked) > quantity) picked.erase(picked.begin() + std::max(quantity, 0), picked.end());
    return picked;
}
// An empty list is reported by Pick, and First then gives the type's default. A list of one takes
// no draw.
template <Range List> Element<List> PickOne(List const& thingsToPickFrom) { return First(Pick(thingsToPickFrom, 1)); }
}

namespace IEnumeratorExtensions {

// The element that a walk has come to; the walk goes on behind it.
template <std::input_iterator It> std::iter_value_t<It> First(It& enumerator) { return *enumerator++; }
}

namespace IEnumerableExtensions = ListExtensions;
namespace ICollectionExtensions = ListExtensions;
namespace ArrayExtensions = ListExtensions;
namespace Com::Tarv::Extensions {
namespace IEnumerableExtensions = ::ListExtensions;
namespace ArrayExtensions = ::ListExtensions;
}
