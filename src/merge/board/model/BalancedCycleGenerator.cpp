/*
 * Builds an output order by cutting it into nearly equal parts and filling each with its share of
 * the items. Generate checks the counts, sizes the parts, gives all of them the same whole share
 * of an item, places the leftover copies where most room is left, then shuffles and joins the
 * parts. The sizes must be fixed before anything is filled, since the room left steers the
 * leftovers.
 */
#include "merge/board/model/BalancedCycleGenerator.h"

#include <numeric>
#include <stdexcept>

#include "engine/base/Chance.h"
#include "engine/base/Lists.h"

namespace {
struct Part {
    std::vector<int> items;
    int length = 0;
    int Room() const { return length - static_cast<int>(items.size()); }
};

// Copies of an item that the parts cannot share evenly.
struct Rest {
    int item, count, lot;
};

int DrawLot() {
    return Chance::Range(0, std::numeric_limits<int>::max());
}

// Every order is equally likely.
template <class T>
void Shuffle(std::vector<T>& list) {
    // An item may be swapped with itself: without i in the range none could keep its place, and
    // some orders would not come up.
    for (int i = static_cast<int>(list.size()) - 1; i > 0; --i)
        std::swap(list[static_cast<std::size_t>(i)],
                  list[static_cast<std::size_t>(Chance::Range(0, i + 1))]);
}

void Check(const std::vector<int>& allocations) {
    if (allocations.empty()) throw std::invalid_argument("there must be at least one kind of item");
    if (std::ranges::any_of(allocations, [](int count) { return count < 0; }))
        throw std::invalid_argument("an item's count must not be below 0");
    // MakeParts relies on this: it dereferences the search for a positive count and divides by
    // what it finds.
    if (std::ranges::all_of(allocations, [](int count) { return count == 0; }))
        throw std::invalid_argument("at least one item's count must be above 0");
}

// As many as the last item that occurs at all.
std::vector<Part> MakeParts(const std::vector<int>& allocations) {
    const int total = std::accumulate(allocations.begin(), allocations.end(), 0);
    // {5, 3, 2} gives 2 parts of 5. {5, 3, 3} gives 3 parts of 3, and the 2 left over lengthen two
    // drawn parts to 4. Trailing zeros are skipped.
    const int count = *std::find_if(allocations.rbegin(), allocations.rend(),
                                    [](int copies) { return copies > 0; });
    std::vector<Part> parts(static_cast<std::size_t>(count), Part{{}, total / count});
    std::vector<Part*> order;
    for (Part& part : parts) order.push_back(&part);
    Shuffle(order);
    for (int i = 0; i < total % count; ++i) ++order[static_cast<std::size_t>(i)]->length;
    return parts;
}

std::vector<Rest> ShareEvenly(const std::vector<int>& allocations, std::vector<Part>& parts) {
    const int count = static_cast<int>(parts.size());
    std::vector<Rest> rests;
    for (int i = 0; i < static_cast<int>(allocations.size()); ++i) {
        const int copies = allocations[static_cast<std::size_t>(i)];
        const int item = i + 1;
        for (Part& part : parts)
            part.items.insert(part.items.end(), static_cast<std::size_t>(copies / count), item);
        // For {5, 3, 2} both parts get 1 1 2 3, and one copy each of items 1 and 2 is left over.
        if (copies % count > 0) rests.push_back({item, copies % count, DrawLot()});
    }
    // Counts are negated to put the largest first. Lots are drawn beforehand, as a comparison that
    // drew anew could contradict itself during the sort.
    std::ranges::stable_sort(rests, [](const Rest& a, const Rest& b) {
        return std::pair(-a.count, a.lot) < std::pair(-b.count, b.lot);
    });
    return rests;
}

// One copy each to the parts with the most room.
void Place(const Rest& rest, std::vector<Part>& parts) {
    struct Candidate {
        Part* part;
        int lot;
    };
    std::vector<Candidate> candidates;
    for (Part& part : parts)
        if (part.Room() > 0) candidates.push_back({&part, DrawLot()});
    if (static_cast<int>(candidates.size()) < rest.count)
        throw std::logic_error("the items cannot be spread evenly");
    // Filling the roomiest parts first keeps their room within one of each other, so that later
    // leftovers still find enough different parts.
    std::ranges::stable_sort(candidates, [](const Candidate& a, const Candidate& b) {
        return std::pair(-a.part->Room(), a.lot) < std::pair(-b.part->Room(), b.lot);
    });
    for (int i = 0; i < rest.count; ++i)
        candidates[static_cast<std::size_t>(i)].part->items.push_back(rest.item);
}

// Two parts do not meet with the same item, where that can be helped.
void SmoothSeam(std::vector<int>& next, int last) {
    if (next.empty() || next.front() != last) return;
    std::vector<int*> others;
    for (int& item : next)
        if (item != last) others.push_back(&item);
    if (others.empty()) return;
    // After a 1, the part 1 2 1 3 2 may become 3 2 1 1 2. The swap stays within the part, so its
    // counts hold.
    const int drawn = Chance::Range(0, static_cast<int>(others.size()));
    std::swap(next.front(), *others[static_cast<std::size_t>(drawn)]);
}
}  // namespace

std::vector<int> BalancedCycleGenerator::Generate(const std::vector<int>& allocations) {
    Check(allocations);
    std::vector<Part> parts = MakeParts(allocations);
    for (const Rest& rest : ShareEvenly(allocations, parts)) Place(rest, parts);

    std::vector<int> order;
    for (Part& part : parts) {
        if (part.Room() != 0) throw std::logic_error("a part of the order was not filled exactly");
        Shuffle(part.items);
        if (!order.empty()) SmoothSeam(part.items, order.back());
        AddAll(order, part.items);
    }
    return order;
}
