// A set with the walking order of a SlotMap.
#pragma once

#include "engine/base/SlotMap.h"

// The members are the keys of a SlotMap whose values are empty, so places are freed and filled
// again just as in the map.
template <class K>
class SlotSet {
    struct Nothing {
        // SlotMap compares values as well as keys; this one makes them equal.
        bool operator==(const Nothing&) const = default;
    };
    using Members = SlotMap<K, Nothing>;

public:
    // Shows only the key of each entry, and only as constant: a member changed in place would no
    // longer match the index of the map.
    class const_iterator {
    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = K;
        using difference_type = std::ptrdiff_t;
        using pointer = const K*;
        using reference = const K&;

        const_iterator() = default;
        explicit const_iterator(typename Members::const_iterator at) : at(at) {}
        const K& operator*() const { return at->first; }
        const K* operator->() const { return &at->first; }
        const_iterator& operator++() {
            ++at;
            return *this;
        }
        const_iterator operator++(int) {
            const_iterator before = *this;
            ++at;
            return before;
        }
        bool operator==(const const_iterator&) const = default;

    private:
        typename Members::const_iterator at;
    };

    SlotSet() = default;
    SlotSet(std::initializer_list<K> keys) {
        for (auto& key : keys) insert(key);
    }
    const_iterator begin() const { return const_iterator(members.begin()); }
    const_iterator end() const { return const_iterator(members.end()); }
    // False when it was a member already.
    bool insert(const K& key) {
        // Asked first because operator[] does not tell whether the key was new.
        if (members.contains(key)) return false;
        // Adds the key with an empty value; the returned reference is not needed.
        members[key];
        return true;
    }
    bool erase(const K& key) { return members.erase(key); }
    bool contains(const K& key) const { return members.contains(key); }
    std::size_t size() const { return members.size(); }
    bool empty() const { return members.empty(); }
    void clear() { members.clear(); }
    // Uses the map's comparison, so {1, 2} equals {2, 1} although they walk differently.
    bool operator==(const SlotSet&) const = default;

private:
    Members members;
};
