// A map and a set with a fixed walking order, wherever "in the set's order" decides what a player
// gets: a new member takes the place freed last, else the end. Clearing starts anew.
#pragma once

#include <cstddef>
#include <iterator>
#include <optional>
#include <unordered_map>
#include <utility>
#include <vector>

// Entries sit in `slots`, which may have holes; `places` gives the index of each key, and `freed`
// stacks the indexes of the holes. Insert a, b, c, erase a, then b: d now takes slot 1 and e takes
// slot 0, so the walk reads e, d, c.
template <class K, class V>
class SlotMap {
public:
    using Entry = std::pair<const K, V>;

    template <class Slots, class Item>
    class Walk {
    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = Entry;
        using difference_type = std::ptrdiff_t;
        using pointer = Item*;
        using reference = Item&;

        Walk() = default;
        // Skipping at once puts begin() on the first filled slot; for end() the index equals the
        // size and nothing is skipped.
        Walk(Slots* slots, std::size_t at) : slots(slots), at(at) { SkipFree(); }
        Item& operator*() const { return *(*slots)[at]; }
        Item* operator->() const { return &*(*slots)[at]; }
        Walk& operator++() {
            ++at;
            SkipFree();
            return *this;
        }
        Walk operator++(int) {
            Walk before = *this;
            ++*this;
            return before;
        }
        // Compares the index alone, so both walks must belong to the same map.
        bool operator==(const Walk& other) const { return at == other.at; }

    private:
        friend class SlotMap;
        void SkipFree() {
            while (at < slots->size() && !(*slots)[at]) ++at;
        }
        // The vector and an index, not a pointer to the entry: a walk outlives growth of the
        // vector, and can step on after its own entry is erased.
        Slots* slots = nullptr;
        std::size_t at = 0;
    };
    using Slots = std::vector<std::optional<Entry>>;
    using iterator = Walk<Slots, Entry>;
    using const_iterator = Walk<const Slots, const Entry>;

    SlotMap() = default;
    SlotMap(std::initializer_list<Entry> entries) {
        // A key listed twice keeps its first place and takes the last value.
        for (auto& entry : entries) (*this)[entry.first] = entry.second;
    }
    // The holes are copied too, so a copy walks in the same order and fills the same places next.
    SlotMap(const SlotMap&) = default;
    SlotMap(SlotMap&&) = default;
    // Entries with constant keys cannot be assigned, so the copy is made first and swapped in.
    SlotMap& operator=(SlotMap other) noexcept {
        slots.swap(other.slots);
        freed.swap(other.freed);
        places.swap(other.places);
        return *this;
    }

    iterator begin() { return {&slots, 0}; }
    iterator end() { return {&slots, slots.size()}; }
    const_iterator begin() const { return {&slots, 0}; }
    const_iterator end() const { return {&slots, slots.size()}; }
    std::size_t size() const { return places.size(); }
    bool empty() const { return places.empty(); }
    bool contains(const K& key) const { return places.count(key) != 0; }

    // The pointer lasts until a new key is added, which may move all entries, or until this one is
    // erased.
    V* Find(const K& key) {
        auto found = places.find(key);
        return found == places.end() ? nullptr : &slots[found->second]->second;
    }
    // The cast is only there to share the lookup, which changes nothing.
    const V* Find(const K& key) const { return const_cast<SlotMap*>(this)->Find(key); }
    V& operator[](const K& key) {
        if (V* found = Find(key)) return *found;
        std::size_t place = slots.size();
        if (freed.empty()) {
            slots.emplace_back();
        } else {
            place = freed.back();
            freed.pop_back();
        }
        // emplace builds the entry in place, since its constant key rules out assignment. V needs
        // a default constructor.
        slots[place].emplace(key, V());
        places.emplace(key, place);
        return slots[place]->second;
    }
    bool erase(const K& key) {
        auto found = places.find(key);
        if (found == places.end()) return false;
        const std::size_t place = found->second;
        places.erase(found);
        // Empties the slot but leaves it standing, as removing it would shift the indexes held in
        // `places`. `key` is not read after this, so it may refer to the erased entry itself.
        slots[place].reset();
        freed.push_back(place);
        return true;
    }
    void clear() {
        slots.clear();
        freed.clear();
        places.clear();
    }
    // Order does not count: with equal sizes, finding each entry of one map in the other is
    // enough.
    bool operator==(const SlotMap& other) const {
        if (size() != other.size()) return false;
        for (auto& [key, value] : *this) {
            const V* found = other.Find(key);
            if (!found || !(*found == value)) return false;
        }
        return true;
    }

private:
    Slots slots;
    // Used as a stack: the last index in is the first to be filled again.
    std::vector<std::size_t> freed;
    std::unordered_map<K, std::size_t> places;
};
