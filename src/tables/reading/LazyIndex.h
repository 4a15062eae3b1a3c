// Finds the rows of a table by key. The index is made at the first question, and anew when the
// table has got more rows.
//
//   const MailData* DTMail::GetSingleMail(int id) const {
//       return index.Find(mailData, id, [](const MailData& row) { return row.ID; });
//   }
//   mutable LazyIndex<int> index{"DTMail"};
#pragma once

#include <cstddef>
#include <map>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "framework/core/Log.h"

// Which of several rows with one key is found.
enum class SameKey { First, Last };

template <class Key>
class LazyIndex {
public:
    // A table with a name says when two of its rows have the same key.
    explicit LazyIndex(std::string_view table = {}, SameKey wins = SameKey::First)
        : table(table), wins(wins) {}

    // None when no row has that key. Rows for which `counts` is false are passed over.
    template <class Row, class KeyOf>
    const Row* Find(const std::vector<Row>& rows, const Key& key, KeyOf keyOf) {
        return Find(rows, key, keyOf, [](const Row&) { return true; });
    }
    template <class Row, class KeyOf, class Counts>
    const Row* Find(const std::vector<Row>& rows, const Key& key, KeyOf keyOf, Counts counts) {
        if (indexed != rows.size()) {
            places.clear();
            for (std::size_t i = 0; i < rows.size(); ++i)
                if (counts(rows[i])) Add(keyOf(rows[i]), i);
            indexed = rows.size();
        }
        const auto found = places.find(key);
        return found == places.end() ? nullptr : &rows[found->second];
    }

private:
    void Add(const Key& key, std::size_t place) {
        const auto [held, isNew] = places.try_emplace(key, place);
        if (isNew) return;
        if (!table.empty())
            Log::Error("{0}: rows {1} and {2} have the same key", table, held->second + 1,
                       place + 1);
        if (wins == SameKey::Last) held->second = place;
    }

    std::string_view table;
    SameKey wins;
    using Places =
        std::conditional_t<std::is_integral_v<Key>,  // the board asks all the time
                           std::unordered_map<Key, std::size_t>, std::map<Key, std::size_t>>;
    Places places;
    std::size_t indexed = 0;
};
