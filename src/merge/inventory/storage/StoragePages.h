// Which pages the storage has, and how one gets from one to the next:
//
//   0, 1 ... 4    the slots, 49 a page
//   100, 101      the special slots, one for each highest generator
//   102           the generator storage
#pragma once

#include <vector>

class StoragePages {
public:
    static constexpr int Columns = 7;
    static constexpr int SlotsPerPage = Columns * Columns;
    static constexpr int SPECIAL_PAGE_OFFSET = 100;
    static constexpr int GeneratorStoragePageIndex = 102;

    static bool IsNormal(int page) { return page < SPECIAL_PAGE_OFFSET; }
    static bool IsSpecial(int page) { return !IsNormal(page) && page < GeneratorStoragePageIndex; }
    // Slots are numbered through all pages, so those of the special pages begin at 4900.
    static constexpr int FirstSlotOf(int page) { return page * SlotsPerPage; }
    static constexpr int FirstSpecialSlot = SPECIAL_PAGE_OFFSET * SlotsPerPage;

    StoragePages() = default;
    StoragePages(int capacity, int openSpecialSlots, bool hasGeneratorStorage);

    const std::vector<int>& All() const { return pages; }
    bool Has(int page) const;
    int LastPage() const { return pages.back(); }
    // The page itself, or the nearest one before it.
    int Clamp(int page) const;
    // At either end: the page itself.
    int LeftOf(int page) const { return Clamp(page - 1); }
    int RightOf(int page) const;

private:
    std::vector<int> pages{0};
};
