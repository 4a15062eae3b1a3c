// Searching and filling lists; some short ones are used as sets.
#pragma once

#include <algorithm>
#include <vector>

template <class List, class T>
bool Contains(const List& list, const T& value) {
    return std::ranges::find(list, value) != std::ranges::end(list);
}

template <class List, class Values>
bool ContainsAll(const List& list, const Values& values) {
    return std::ranges::all_of(values, [&](const auto& value) { return Contains(list, value); });
}

// At the end, unless it is there already.
template <class T>
void AddOnce(std::vector<T>& list, const T& value) {
    if (!Contains(list, value)) list.push_back(value);
}

// At the end, each of them.
template <class List, class More>
void AddAll(List& list, const More& more) {
    list.insert(list.end(), std::ranges::begin(more), std::ranges::end(more));
}
