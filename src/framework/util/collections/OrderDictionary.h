// A map that knows the order in which its keys were added.
#pragma once

#include <memory>
#include <vector>

#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/SlotMap.h"
#include "framework/core/FrameworkError.h"

template <class K, class V>
class OrderDictionary {
public:
    using Map = SlotMap<K, V>;

    // Goes on with the given map, which others may hold, too: what is added here shows there.
    explicit OrderDictionary(std::shared_ptr<Map> map = nullptr)
        : values(map ? std::move(map) : std::make_shared<Map>()) {
        for (const auto& [key, value] : *values) keys.push_back(key);
    }

    const std::vector<K>& Keys() const { return keys; }
    const Map& Values() const { return *values; }

    bool ContainsKey(const K& key) const { return Contains(keys, key); }
    // Fails when the key is absent.
    const V& operator[](const K& key) const {
        const V* value = values->Find(key);
        if (!value) throw FrameworkError(Format("OrderDictionary lacks key {0}", key));
        return *value;
    }
    // A key that is new comes last.
    void Set(const K& key, V value) {
        AddOnce(keys, key);
        (*values)[key] = std::move(value);
    }
    // Fails when the key is there already.
    void Add(const K& key, V value) {
        if (ContainsKey(key)) throw FrameworkError(Format("OrderDictionary Contain Key:{0}", key));
        Set(key, std::move(value));
    }
    void Remove(const K& key) {
        values->erase(key);
        std::erase(keys, key);
    }
    void Clear() {
        keys.clear();
        values->clear();
    }

    // A copy that is walked in the order of the keys.
    Map ToDictionary() const {
        Map copy;
        for (const K& key : keys) copy[key] = (*this)[key];
        return copy;
    }
    // Defaults when it is empty.
    V GetLastValue() const { return keys.empty() ? V() : (*this)[keys.back()]; }
    K GetLastKey() const { return keys.empty() ? K() : keys.back(); }

private:
    std::vector<K> keys;
    std::shared_ptr<Map> values;
};
