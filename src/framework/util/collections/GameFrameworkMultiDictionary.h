// Any number of values for each key, in the order in which they were added. All stand in one list
// that uses its nodes again; each key owns a range of it, and the terminal node behind that range.
//
//   GameFrameworkMultiDictionary<std::string, int> places;
//   places.Add("tea", 3);
//   if (places.Contains("tea"))
//       for (int place : places["tea"]) ...
#pragma once

#include <unordered_map>

#include "framework/util/collections/GameFrameworkLinkedList.h"

template <class K, class V>
class GameFrameworkMultiDictionary {
public:
    using Range = GameFrameworkLinkedListRange<V>;

    GameFrameworkMultiDictionary() = default;
    // Can be moved only: the ranges of a copy would point into the original's list.
    GameFrameworkMultiDictionary(GameFrameworkMultiDictionary&&) = default;

    int Count() const { return static_cast<int>(ranges.size()); }  // of keys
    // An invalid range when the key is absent.
    Range operator[](const K& key) const {
        Range range;
        TryGetValue(key, range);
        return range;
    }
    bool TryGetValue(const K& key, Range& range) const {
        const auto found = ranges.find(key);
        if (found == ranges.end()) return false;
        range = found->second;
        return true;
    }
    bool Contains(const K& key) const { return ranges.contains(key); }
    bool Contains(const K& key, const V& value) const { return (*this)[key].Contains(value); }

    void Add(const K& key, V value) {
        if (const auto found = ranges.find(key); found != ranges.end()) {
            values.AddBefore(found->second.Terminal(), std::move(value));
        } else {
            const auto first = values.AddLast(std::move(value));
            ranges.emplace(key, Range(first, values.AddLast(V())));
        }
    }
    // The key's first equal value; false when it has none.
    bool Remove(const K& key, const V& value) {
        const auto found = ranges.find(key);
        if (found == ranges.end()) return false;
        Range& range = found->second;
        const auto node = range.Find(value);
        if (node == range.Terminal()) return false;
        if (node == range.First()) {
            const auto next = std::next(node);
            if (next == range.Terminal()) return RemoveAll(key);
            range = Range(next, range.Terminal());
        }
        values.Remove(node);
        return true;
    }
    // False when the key is absent.
    bool RemoveAll(const K& key) {
        const auto found = ranges.find(key);
        if (found == ranges.end()) return false;
        const Range range = found->second;
        ranges.erase(found);
        for (auto node = range.First(); node != range.Terminal();) values.Remove(node++);
        values.Remove(range.Terminal());
        return true;
    }
    void Clear() {
        ranges.clear();
        values.Clear();
    }

    // Pairs of key and range, in no fixed order.
    auto begin() const { return ranges.begin(); }
    auto end() const { return ranges.end(); }

private:
    std::unordered_map<K, Range> ranges;
    GameFrameworkLinkedList<V> values;
};
