/*
 * Sorts a table of groups once and then answers what is found, waiting, due or paid by comparing
 * them with the record's lists. Nothing is cached, so each question reads the lists as they are
 * now. The Take methods add to those lists, which are held by reference and must outlive the book.
 * Payment runs in order: gifts taken make a group due, and paid groups make the final rewards due.
 */
#include "events/kit/collection/CollectionBook.h"

#include <algorithm>

#include "engine/base/Lists.h"

CollectionBook::CollectionBook(std::vector<Group> rows, Record record) : record(record) {
    for (Group& row : rows) {
        if (!row.props.empty()) {
            groups.push_back(std::move(row));
        } else if (!finalRewards) {
            // The first row without props becomes the final rewards; a later one is dropped.
            finalRewards = std::move(row.rewards);
        }
    }
}

std::vector<int> CollectionBook::AllProps() const {
    std::vector<int> props;
    for (const Group& group : groups)
        for (const int propID : group.props) AddOnce(props, propID);
    return props;
}

int CollectionBook::FoundCount() const {
    return static_cast<int>(
        std::ranges::count_if(AllProps(), [this](int id) { return Contains(record.found, id); }));
}

std::vector<int> CollectionBook::WaitingGifts() const {
    std::vector<int> props = AllProps();
    std::erase_if(props, [this](int id) {
        return !Contains(record.found, id) || Contains(record.giftsTaken, id);
    });
    return props;
}

int CollectionBook::MarkOf(const Group& group) {
    // front() needs a prop, which holds because the constructor keeps rows without props out of
    // groups.
    return group.mark != 0 ? group.mark : group.props.front();
}

bool CollectionBook::IsPaid(const Group& group) const {
    return Contains(record.groupsPaid, MarkOf(group));
}

bool CollectionBook::IsFinalPaid() const {
    return Contains(record.groupsPaid, FinalMark);
}

const CollectionBook::Group* CollectionBook::DueGroup() const {
    // Taken gifts count here, not found props: a group of 1 and 2 with only gift 1 taken is not
    // due. The first due group in row order wins, so TakeGroup pays one group a call.
    for (const Group& group : groups)
        if (!IsPaid(group) && ContainsAll(record.giftsTaken, group.props)) return &group;
    return nullptr;
}

bool CollectionBook::IsFinalDue() const {
    return finalRewards && !IsFinalPaid() &&
           std::ranges::all_of(groups, [this](const Group& group) { return IsPaid(group); });
}

bool CollectionBook::HasAnythingToClaim() const {
    return !WaitingGifts().empty() || DueGroup() || IsFinalDue();
}

bool CollectionBook::TakeGift(int propID) {
    if (!Contains(WaitingGifts(), propID)) return false;
    record.giftsTaken.push_back(propID);
    return true;
}

std::optional<CollectionBook::Rewards> CollectionBook::TakeGroup() {
    const Group* due = DueGroup();
    if (!due) return std::nullopt;
    record.groupsPaid.push_back(MarkOf(*due));
    return due->rewards;
}

std::optional<CollectionBook::Rewards> CollectionBook::TakeFinal() {
    if (!IsFinalDue()) return std::nullopt;
    record.groupsPaid.push_back(FinalMark);
    return finalRewards;
}

// Marks nothing, so a second call gives the same result. With unpaid groups {1, 2} and {3}, all
// found and only gift 1 taken, it returns a card for 2 gifts, both groups' rewards and the final
// ones.
CollectionBook::Rewards CollectionBook::OwedRewards() const {
    Rewards owed;
    const int gifts = static_cast<int>(WaitingGifts().size());
    if (gifts > 0) owed.push_back(MergeItemData::AccelerateItemData(gifts));
    bool isComplete = !groups.empty();
    for (const Group& group : groups) {
        if (IsPaid(group)) continue;
        if (ContainsAll(record.found, group.props)) {
            AddAll(owed, group.rewards);
        } else {
            isComplete = false;
        }
    }
    if (isComplete && finalRewards && !IsFinalPaid()) AddAll(owed, *finalRewards);
    return owed;
}
