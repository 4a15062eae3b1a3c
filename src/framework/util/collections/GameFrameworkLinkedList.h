// A doubly linked list that keeps its removed nodes and uses them again, so that steady adding and
// removing allocates nothing.
#pragma once

#include <algorithm>
#include <iterator>
#include <list>

#include "framework/core/FrameworkError.h"

template <class T>
class GameFrameworkLinkedList {
public:
    using Node = typename std::list<T>::iterator;

    int Count() const { return static_cast<int>(values.size()); }
    int CachedNodeCount() const { return static_cast<int>(cachedNodes.size()); }

    // end() when the list is empty.
    Node First() { return values.begin(); }
    Node Last() { return values.empty() ? values.end() : std::prev(values.end()); }
    Node begin() { return values.begin(); }
    Node end() { return values.end(); }

    Node AddFirst(T value) { return AddBefore(values.begin(), std::move(value)); }
    Node AddLast(T value) { return AddBefore(values.end(), std::move(value)); }
    Node AddAfter(Node node, T value) { return AddBefore(std::next(node), std::move(value)); }
    Node AddBefore(Node node, T value) {
        if (cachedNodes.empty()) return values.insert(node, std::move(value));
        const Node added = cachedNodes.begin();
        *added = std::move(value);
        values.splice(node, cachedNodes, added);
        return added;
    }

    // The first equal one; false when there is none.
    bool Remove(const T& value) {
        const Node found = Find(value);
        if (found == end()) return false;
        Remove(found);
        return true;
    }
    void Remove(Node node) {
        *node = T();
        cachedNodes.splice(cachedNodes.end(), values, node);
    }
    void RemoveFirst() {
        if (values.empty()) throw FrameworkError("First is invalid.");
        Remove(First());
    }
    void RemoveLast() {
        if (values.empty()) throw FrameworkError("Last is invalid.");
        Remove(Last());
    }
    void Clear() {
        while (!values.empty()) RemoveFirst();
    }
    void ClearCachedNodes() { cachedNodes.clear(); }

    bool Contains(const T& value) { return Find(value) != end(); }
    // end() when there is none.
    Node Find(const T& value) { return std::find(begin(), end(), value); }
    Node FindLast(const T& value) {
        for (Node node = end(); node != begin();)
            if (*--node == value) return node;
        return end();
    }

private:
    std::list<T> values;
    std::list<T> cachedNodes;  // with default values; the one that has waited longest comes first
};

// Consecutive nodes of such a list. The terminal node follows the last of them.
template <class T>
class GameFrameworkLinkedListRange {
public:
    using Node = typename GameFrameworkLinkedList<T>::Node;

    GameFrameworkLinkedListRange() = default;  // invalid
    GameFrameworkLinkedListRange(Node first, Node terminal) : first(first), terminal(terminal) {
        RequireValid();
    }

    bool IsValid() const { return first != terminal; }
    Node First() const { return first; }
    Node Terminal() const { return terminal; }
    int Count() const { return IsValid() ? static_cast<int>(std::distance(first, terminal)) : 0; }
    bool Contains(const T& value) const { return Find(value) != terminal; }
    // Terminal() when there is none.
    Node Find(const T& value) const { return std::find(first, terminal, value); }

    // A loop over an invalid range fails.
    Node begin() const {
        RequireValid();
        return first;
    }
    Node end() const { return terminal; }

private:
    void RequireValid() const {
        if (!IsValid()) throw FrameworkError("Range is invalid.");
    }
    Node first{}, terminal{};
};
