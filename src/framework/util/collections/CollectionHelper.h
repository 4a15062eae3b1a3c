// Reads, writes and counters that get along with what a list or map lacks.
#pragma once

#include <algorithm>
#include <mutex>
#include <queue>
#include <stdexcept>
#include <unordered_map>
#include <vector>

#include "engine/base/Lists.h"
#include "engine/base/Value.h"

namespace CollectionHelper {
template <class K, class V>
using Map = std::unordered_map<K, V>;
template <class K>
using Untyped = Map<K, Value>;
template <class T>
using Of = std::type_identity_t<T>;  // an argument that takes its type from the collection

// ---- Lists

// Leaves so many default values.
template <class T>
std::vector<T>& Initialize(std::vector<T>& list, int maxSlot) {
    list.assign(static_cast<std::size_t>(maxSlot), T());
    return list;
}

// The default outside the list.
template <class T>
T Get(const std::vector<T>& list, int index) {
    const bool isWithin = index >= 0 && index < std::ssize(list);
    return isWithin ? list[static_cast<std::size_t>(index)] : T();
}

template <class T, class Predicate>
bool Has(const std::vector<T>& list, Predicate fits) {
    return std::ranges::any_of(list, fits);
}

// In place of the first element that fits, else at the end.
template <class T, class Predicate>
std::vector<T>& Merge(std::vector<T>& list, Of<T> data, Predicate fits) {
    const auto found = std::ranges::find_if(list, fits);
    if (found == list.end()) {
        list.push_back(std::move(data));
    } else {
        *found = std::move(data);
    }
    return list;
}

template <class T>
void Renew(std::vector<T>& list, const Of<T>& value) {
    AddOnce(list, value);
}

// Fills the list up to the index. With `isUnique` the value leaves the place where it stood first;
// a negative index then only takes it away.
template <class T>
void Set(std::vector<T>& list, int index, Of<T> value, Of<T> defaultValue = T(),
         bool isUnique = false) {
    if (isUnique) {
        const auto former = std::ranges::find(list, value);
        if (former != list.end()) *former = defaultValue;
    }
    if (index < 0) return;
    if (index >= std::ssize(list)) list.resize(static_cast<std::size_t>(index) + 1, defaultValue);
    list[static_cast<std::size_t>(index)] = std::move(value);
}

// As many of the wanted elements as there are.
template <class T>
std::vector<T> TryGetRange(const std::vector<T>& list, int index, int count) {
    if (index < 0 || count < 0) throw std::out_of_range("TryGetRange");
    const auto first = list.begin() + std::min<std::ptrdiff_t>(index, std::ssize(list));
    return {first, first + std::min<std::ptrdiff_t>(count, list.end() - first)};
}

// The pointers of a shared list that are not null.
template <class T>
std::vector<T> Filter(const std::vector<T>& list, std::mutex& lock) {
    const std::lock_guard guard(lock);
    std::vector<T> present;
    std::ranges::copy_if(list, std::back_inserter(present), [](auto& each) { return !!each; });
    return present;
}
// Takes them all out of it.
template <class T>
std::vector<T> Load(std::vector<T>& list, std::mutex& lock) {
    const std::lock_guard guard(lock);
    std::vector<T> taken = std::exchange(list, {});
    std::erase_if(taken, [](auto& each) { return !each; });
    return taken;
}

// Drops the oldest when there are too many.
template <class T>
void Enqueue(std::queue<T>& queue, Of<T> value, int maxSize) {
    queue.push(std::move(value));
    if (std::ssize(queue) > maxSize) queue.pop();
}

// The first in the order of the set; the default when it is empty.
template <class Set>
typename Set::value_type First(const Set& set) {
    return set.empty() ? typename Set::value_type() : *set.begin();
}

// ---- Maps

template <class K, class V>
V Get(const Map<K, V>& map, const Of<K>& key, Of<V> defaultValue = V()) {
    const auto found = map.find(key);
    return found == map.end() ? std::move(defaultValue) : found->second;
}

// What a value says as a number or flag; 0 and false when there is none. Fail for anything that
// cannot be read so.
int ToInt(const Value& value);
double ToDouble(const Value& value);
bool ToBool(const Value& value);
template <class K>
int GetInt(const Untyped<K>& map, const Of<K>& key) {
    return ToInt(Get(map, key));
}
template <class K>
double GetDouble(const Untyped<K>& map, const Of<K>& key) {
    return ToDouble(Get(map, key));
}
template <class K>
bool GetBool(const Untyped<K>& map, const Of<K>& key) {
    return ToBool(Get(map, key));
}

template <class K, class V>
void Set(Map<K, V>& map, const Of<K>& key, Of<V> value) {
    map.insert_or_assign(key, std::move(value));
}
template <class K, class V>
void Renew(Map<K, V>& map, const Of<K>& key, Of<V> value) {
    Set(map, key, std::move(value));
}

template <class K>
void Increase(Map<K, int>& map, const Of<K>& key, int amount) {
    map[key] += amount;
}
template <class K>
void Increase(Untyped<K>& map, const Of<K>& key, int amount) {
    map[key] = GetInt(map, key) + amount;
}

template <class K, class V>
void TryRemove(Map<K, V>& map, const Of<K>& key) {
    map.erase(key);
}

// Fails at a key that is there already; what was added before it stays.
template <class K, class V>
void Combine(Map<K, V>& map, const Map<K, V>& other) {
    for (const auto& [key, value] : other)
        if (!map.emplace(key, value).second) throw std::invalid_argument("Combine: key is present");
}

// ---- Maps of lists

template <class K, class V>
void Add(Map<K, std::vector<V>>& map, const Of<K>& key, const Of<V>& value,
         bool isUniqueItem = false) {
    std::vector<V>& list = map[key];
    if (!isUniqueItem || !Contains(list, value)) list.push_back(value);
}

// The key goes with its last value.
template <class K, class V, class Predicate>
void Remove(Map<K, std::vector<V>>& map, const Of<K>& key, Predicate fits) {
    const auto found = map.find(key);
    if (found == map.end()) return;
    std::erase_if(found->second, fits);
    if (found->second.empty()) map.erase(found);
}
}  // namespace CollectionHelper
