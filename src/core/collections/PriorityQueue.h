// The smallest comes out first.
#pragma once
#include "core/chance/Random.h"
#include "core/collections/ListExtensions.h"
#include "core/numbers/Numbers.h"

#include <iostream>

namespace Tarv::Core {

// A binary heap in a vector. The comparison is std::greater throughout, which puts the smallest
// element at index 0; another one in a single method would break the heap. Equal items come out in
// no promised order.
template <class T> class PriorityQueue {
public:
    void Enqueue(T item) {
        // push_heap expects the new item in the last place and a valid heap before it, so
        // appending comes first.
        data.push_back(std::move(item));
        std::push_heap(data.begin(), data.end(), std::greater<>());
    }
    T Dequeue() {
        Peek();
        // Moves the smallest item to the last place and mends the heap before it, so RemoveLast
        // can take it without shifting the others.
        std::pop_heap(data.begin(), data.end(), std::greater<>());
        return ListExtensions::RemoveLast(data);
    }
    T const& Peek() const { return ListExtensions::ElementAt(data, 0); }
    int Count() const { return static_cast<int>(data.size()); }
    void Clear() { data.clear(); }
    // Lists the items as the heap stores them, not sorted: 3, 1, 2 enqueued in turn give "1 3 2
    // count = 3".
    std::string ToString() const {
        std::string text;
        for (T const& item : data) text += NumberText(item) + " ";
        return text + "count = " + NumberText(Count());
    }
    bool IsConsistent() const { return std::is_heap(data.begin(), data.end(), std::greater<>()); }

private:
    std::vector<T> data;
};

// Changes a queue at random, looks after each change whether it is still in order, and says so.
inline bool TestPriorityQueue(int numOperations, std::ostream& out = std::cout) {
    Random random(0);
    PriorityQueue<double> queue;
    bool allPassed = true;
    for (int operation = 0; operation < numOperations; ++operation) {
        bool const enqueues = random.Next(2) == 0;
        if (enqueues)
            queue.Enqueue(RandomExtensions::NextDouble(random, 1, 100));
        else if (queue.Count() > 0)
            queue.Dequeue();
        // A dequeue drawn while the queue is empty changes nothing but still counts as an
        // operation and is checked.
        if (queue.IsConsistent()) continue;
        allPassed = false;
        out << "Test fails after " << (enqueues ? "enqueue" : "dequeue") << " operation # " << operation << '\n';
    }
    if (allPassed) out << "\nAll tests passed\n";
    return allPassed;
}
}
