/*
 * Answers whether frozen props are in season, how long one lasts and which ones lead to a target.
 * The season is read straight from the schedule rows, while the other two answers come from maps
 * that Prepare fills at the first lookup. Chains are kept as text in their rows and split into ids
 * on that occasion.
 */
#include "events/frozenprops/DTFrozenProp.h"

#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/util/Split.h"
#include "framework/util/WholeNumber.h"

std::vector<int> FrozenPropChain::FrozenPropIDList() const {
    std::vector<int> ids;
    // A blank text gives an empty list without an error for each piece; Prepare then reports the
    // whole row.
    if (frozenPropIDs.find_first_not_of(" \t") == std::string::npos) return ids;
    for (std::string_view piece : Split(frozenPropIDs, ';')) {
        // A piece that isn't a number reads as 0 and is refused together with zeros and negatives.
        // "12;x;15" gives 12 and 15 and logs x.
        if (const int id = ReadWholeNumberOr(piece, 0); id > 0) {
            ids.push_back(id);
        } else {
            Log::Error("Invalid FrozenPropChain prop ID: targetPropID={0}, value={1}", targetPropID,
                       piece);
        }
    }
    return ids;
}

bool DTFrozenProp::IsInFrozenPropSchedule() const {
    return DayWindow::First(frozenPropSchedules, TimeUtil::GetRecentTimeStampInSeconds(),
                            Edges::Both) != nullptr;
}

int DTFrozenProp::GetFrozenPropBreakTimestamp(int propID) const {
    Prepare();
    const auto found = frozenPropLastSecondDic.find(propID);
    return found == frozenPropLastSecondDic.end() ? 0 : found->second;
}

// The pointer leads into the table's own map, which doesn't change after Prepare, so it holds as
// long as the table does.
const std::vector<int>* DTFrozenProp::GetFrozenPropChain(int targetPropID) const {
    Prepare();
    const auto found = frozenPropChainDic.find(targetPropID);
    return found == frozenPropChainDic.end() ? nullptr : &found->second;
}

void DTFrozenProp::Prepare() const {
    // The flag is set before the work, so the maps are filled once. Rows changed after the first
    // lookup have no effect on them.
    if (std::exchange(isPrepared, true)) return;
    for (const auto& [propID, seconds] : frozenPropLastSecondConfigs) {
        if (propID < 1 || seconds < 1) {
            Log::Error("Invalid FrozenPropLastSecondConfig: propID={0}, lastSecond={1}", propID,
                       seconds);
        } else if (!frozenPropLastSecondDic.insert_or_assign(propID, seconds).second) {
            // The new value is already in place here; the false result only tells that the key was
            // known. Rows (7, 60) and (7, 90) leave 90.
            Log::Error("Duplicated FrozenPropLastSecondConfig propID: {0}", propID);
        }
    }
    for (const FrozenPropChain& chain : frozenPropChains) {
        const std::vector<int> ids = chain.FrozenPropIDList();
        // A chain that lost some bad ids is kept with the rest; only one with none left is
        // refused.
        if (chain.targetPropID < 1 || ids.empty()) {
            Log::Error("Invalid FrozenPropChain: targetPropID={0}", chain.targetPropID);
        } else if (!frozenPropChainDic.insert_or_assign(chain.targetPropID, ids).second) {
            Log::Error("Duplicated FrozenPropChain targetPropID: {0}", chain.targetPropID);
        }
    }
}
