// What queues and stacks lack. A stack is a vector whose last element is on top.
#pragma once
#include "core/collections/ListExtensions.h"

namespace QueueExtensions {

template <class Queue> bool IsEmpty(Queue const& queue) { return queue.empty(); }
}

namespace StackExtensions {

template <class T, class Predicate> bool Exists(std::vector<T> const& stack, Predicate predicate) {
    return ListExtensions::Exists(stack, std::move(predicate));
}

// Finds the topmost match and returns the stack without the lowest element that equals it.
template <class T, class Predicate> std::vector<T> Without(std::vector<T> stack, Predicate predicate) {
    auto const match = std::find_if(stack.rbegin(), stack.rend(), predicate);
    if (match == stack.rend()) throw InvalidOperation("The item does not exist in the stack");
    stack.erase(std::ranges::find(stack, *match));
    return stack;
}
}
