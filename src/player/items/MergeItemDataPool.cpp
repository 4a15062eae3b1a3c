/*
 * Parses a table cell into weighted entries and draws one of them at random. In the header's
 * example the weights 10, 3 and 30 make a limit of 44: draws 0 to 10 give the first entry, 11 to
 * 13 the second, and 14 to 43 the blank.
 */
#include "player/items/MergeItemDataPool.h"

#include "engine/base/Chance.h"
#include "engine/base/Numbers.h"
#include "framework/core/Log.h"
#include "framework/util/Split.h"
#include "framework/util/WholeNumber.h"

MergeItemDataPool::MergeItemDataPool(std::string_view text) {
    int sum = 0;
    try {
        if (text.empty()) throw std::invalid_argument("nothing to read");
        for (std::string_view part : Split(text, ';')) {
            const auto colon = part.find(':');
            Entry entry;
            entry.isBlank = part.substr(0, colon) == "-1";
            if (!entry.isBlank) entry.item = MergeItemData(part.substr(0, colon));
            // Must come before the weight is cut out: npos + 1 wraps to 0, and the whole part
            // would be read as the weight.
            if (colon == std::string_view::npos) throw std::invalid_argument("a weight is missing");
            const std::string_view weight = part.substr(colon + 1);
            entry.weight = ReadWholeNumber(weight.substr(0, weight.find(':')));
            sum = AddSaturated(sum, entry.weight);
            entries.push_back(entry);
        }
        maxExclusive = AddSaturated(sum, 1);
    } catch (const std::exception& failure) {
        Log::Error("MergeItemDataPool Parse Failed {0} inputString = {1}", failure.what(), text);
    }
}

const MergeItemData* MergeItemDataPool::RandomItem() const {
    if (entries.empty()) return nullptr;
    const Entry* drawn = &entries.front();
    int left = Chance::Range(0, maxExclusive);
    for (const Entry& entry : entries) {
        left -= entry.weight;
        if (left >= 1) continue;
        drawn = &entry;
        break;
    }
    // Points into the pool's own entries, so the pool must outlive its use.
    return drawn->isBlank ? nullptr : &drawn->item;
}
