/*
 * Builds the ascending list of page numbers that the storage offers, and finds neighbours in it by
 * binary search.
 */
#include "merge/inventory/storage/StoragePages.h"

StoragePages::StoragePages(int capacity, int openSpecialSlots, bool hasGeneratorStorage) {
    // A page comes a little early, so that the next slots to be had are in sight.
    constexpr int FurtherPageFrom[] = {48, 97, 145, 194};
    // With a capacity of 100 the list becomes 0, 1, 2: 48 and 97 are reached, 145 is not.
    for (const int from : FurtherPageFrom)
        if (capacity >= from) pages.push_back(pages.back() + 1);
    // Pages are appended in ascending order, which the binary searches below need.
    if (openSpecialSlots > 0) pages.push_back(SPECIAL_PAGE_OFFSET);
    if (openSpecialSlots >= FurtherPageFrom[0]) pages.push_back(SPECIAL_PAGE_OFFSET + 1);
    if (hasGeneratorStorage) pages.push_back(GeneratorStoragePageIndex);
}

bool StoragePages::Has(int page) const {
    return std::ranges::binary_search(pages, page);
}

int StoragePages::Clamp(int page) const {
    // From {0, 1, 100}, 99 gives 1; a page before the first gives 0.
    const auto next = std::ranges::upper_bound(pages, page);
    return next == pages.begin() ? *next : *std::prev(next);
}

int StoragePages::RightOf(int page) const {
    const auto next = std::ranges::upper_bound(pages, page);
    return next == pages.end() ? LastPage() : *next;
}
