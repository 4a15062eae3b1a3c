/*
 * Keeps the waiting props as a stack on two parallel lists, with the top at the back. Index i of
 * one list belongs to index i of the other, so each change is made to both. Carried items are
 * stored as text and parsed again when an entry is looked at or popped.
 */
#include "events/kit/board/DropQueue.h"

#include <algorithm>
#include <span>
#include <utility>

#include "engine/base/Lists.h"
#include "merge/props/PropLogic.h"
#include "tables/items/LazyItems.h"

namespace {
std::vector<MergeItemData> Parse(const std::string& text) {
    std::vector<MergeItemData> items = ItemsOf(text);
    std::erase_if(items, [](const MergeItemData& item) { return item.itemNum < 1; });
    return items;
}
}  // namespace

std::optional<MergeItemData> DropQueue::TopItem() const {
    if (propIDs.empty()) return std::nullopt;
    // A positive id is the prop itself; otherwise the text holds the content of a bubble, and one
    // without usable items has nothing to show.
    if (propIDs.back() > 0) return MergeItemData::FromSinglePropID(propIDs.back());
    const auto content = Parse(carriedTexts.back());
    if (content.empty()) return std::nullopt;
    return content.front();
}

void DropQueue::Add(int propID, std::string carriedText) {
    propIDs.push_back(propID);
    carriedTexts.push_back(std::move(carriedText));
}

void DropQueue::Push(int propID) {
    Add(propID, "");
}

void DropQueue::PushToBottom(int propID) {
    propIDs.insert(propIDs.begin(), propID);
    carriedTexts.emplace(carriedTexts.begin());
}

void DropQueue::PushBubble(const MergeItemData& content) {
    Add(Bubble, content.ToString());
}

void DropQueue::PutBack(const PropLogic& prop) {
    if (prop.isSmallBoardBubble) return PushBubble(prop.smallBoardBubbleContentMID);
    std::string carried;
    // Joins the rewards with ";" between them, the form that Parse reads back in Pop.
    for (const MergeItemData& reward : prop.notYetGetRewardList)
        carried += (carried.empty() ? "" : ";") + reward.ToString();
    Add(prop.propId, std::move(carried));
}

DropQueue::Entry DropQueue::Pop() {
    if (propIDs.empty()) return {};
    Entry top{propIDs.back(), Parse(carriedTexts.back())};
    propIDs.pop_back();
    carriedTexts.pop_back();
    return top;
}

// Rotates the tail by one and keeps the order of the rest: index 1 of {1, 2, 3, 4} gives {1, 3, 4,
// 2}.
void DropQueue::MoveToTop(std::size_t index) {
    const auto offset = static_cast<std::ptrdiff_t>(index);
    std::rotate(propIDs.begin() + offset, propIDs.begin() + offset + 1, propIDs.end());
    std::rotate(carriedTexts.begin() + offset, carriedTexts.begin() + offset + 1,
                carriedTexts.end());
}

bool DropQueue::LiftAll(std::span<const int> ids) {
    const std::vector<int> before = propIDs;
    std::size_t lifted = 0;
    // Each lift shifts the later entries down by one, hence the subtraction. With id 5, {5, 7, 5,
    // 9} becomes {7, 5, 9, 5}, then the second 5, now at index 1, moves and gives {7, 9, 5, 5}.
    for (std::size_t i = 0; i < before.size(); ++i)
        if (Contains(ids, before[i])) MoveToTop(i - lifted++);
    return propIDs != before;
}

bool DropQueue::LiftLowest(std::span<const int> ids) {
    for (std::size_t i = 0; i < propIDs.size(); ++i) {
        if (!Contains(ids, propIDs[i])) continue;
        MoveToTop(i);
        // False when the entry found was on top already.
        return i + 1 < propIDs.size();
    }
    return false;
}

void DropQueue::Repair() {
    const std::vector<int> ids = std::exchange(propIDs, {});
    std::vector<std::string> texts = std::exchange(carriedTexts, {});
    texts.resize(ids.size());  // a prop whose text is missing carries nothing
    // Entries are added anew to the emptied lists. A bubble needs at least one item with a count
    // of 1 or more.
    for (std::size_t i = 0; i < ids.size(); ++i)
        if (ids[i] > 0 || (ids[i] == Bubble && !Parse(texts[i]).empty())) Add(ids[i], texts[i]);
}
