// Lists of values by key, for an index that is built anew again and again: a cleared list waits, with
// the memory that it has grown to, for the next key.
#pragma once

#include <unordered_map>
#include <vector>

template <class K, class V>
class ZeroGCMultiValueDictionary {
public:
    using List = std::vector<V>;

    void Add(const K& key, V value) {
        auto found = data.find(key);
        if (found == data.end()) {
            found = NewList(key);
            activeKeys.push_back(key);
        }
        found->second.push_back(std::move(value));
    }
    void Clear() {
        for (const K& key : activeKeys) {
            listPool.push_back(data.extract(key));
            listPool.back().mapped().clear();
        }
        activeKeys.clear();
    }

    // Null when the key is absent. Nobody may hold the list across a Clear.
    const List* GetValues(const K& key) const {
        const auto found = data.find(key);
        return found == data.end() ? nullptr : &found->second;
    }
    bool ContainsKey(const K& key) const { return data.contains(key); }
    // In the order in which they were first added.
    const std::vector<K>& ActiveKeys() const { return activeKeys; }

    // Pairs of key and list, in no fixed order.
    auto begin() const { return data.begin(); }
    auto end() const { return data.end(); }

private:
    using Data = std::unordered_map<K, List>;

    typename Data::iterator NewList(const K& key) {
        if (listPool.empty()) {
            const auto added = data.try_emplace(key).first;
            added->second.reserve(8);
            return added;
        }
        auto list = std::move(listPool.back());
        listPool.pop_back();
        list.key() = key;
        return data.insert(std::move(list)).position;
    }

    Data data;
    std::vector<typename Data::node_type> listPool;
    std::vector<K> activeKeys;
};
