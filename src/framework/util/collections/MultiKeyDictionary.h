// A table that is addressed by two keys: a map of maps.
#pragma once

#include <stdexcept>
#include <unordered_map>

template <class K1, class K2, class V>
class MultiKeyDictionary : public std::unordered_map<K1, std::unordered_map<K2, V>> {
public:
    bool IsContain(const K1& first, const K2& second, V& value) const {
        const auto row = this->find(first);
        const bool isFound = row != this->end() && row->second.contains(second);
        value = isFound ? row->second.at(second) : V();
        return isFound;
    }
    // The default when the second key is absent. Fails when the first one is.
    V Get(const K1& first, const K2& second) const {
        const auto& row = this->at(first);
        const auto found = row.find(second);
        return found == row.end() ? V() : found->second;
    }
    // Into the map of the first key, which must be there. Fails when the second one has a value.
    void Add(const K1& first, const K2& second, V value) {
        if (!this->at(first).try_emplace(second, std::move(value)).second)
            throw std::invalid_argument("MultiKeyDictionary: the second key has a value already");
    }
};
