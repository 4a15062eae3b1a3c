/*
 * Searches for the best ways to get a prop, in up to two passes over its sources. The first pass
 * collects targets on the board and reports whether they give the prop directly; if not, a second
 * pass looks for one prop that is put away. Search remembers the series and converting props it
 * has been through, which keeps a pass from repeating work or circling. What the player owns is
 * asked through PropWhereabouts, so the search itself knows no board.
 */
#include "merge/ui/routes/page/FindTargets.h"

#include <set>

#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

namespace {
using Rows = std::vector<const MergePropData*>;

// Lists run from worst to best, so they are read backwards: ids {1, 2, 3} give the rows of 3, 2,
// 1. Ids without a row are dropped.
Rows BestFirst(const std::vector<int>& ids) {
    Rows rows;
    for (auto id = ids.rbegin(); id != ids.rend(); ++id)
        if (const auto* row = TableOf<DTMergePropData>()->GetDataRow(*id, true))
            rows.push_back(row);
    return rows;
}

bool IsPart(const MergePropData& prop) {
    return prop.propType == PropType::DefaultProp_1;
}
bool IsConverting(const MergePropData& prop) {
    return prop.propType == PropType::ChangeToOtherProp_3;
}

class Search {
public:
    explicit Search(const PropWhereabouts& props) : props(props) {}

    std::vector<FindTargetInfo> targets;

    // True when one of the targets gives the prop at a tap.
    bool OnBoard(const std::vector<int>& sources) {
        bool isDirect = false;
        for (const MergePropData* source : BestFirst(sources)) {
            if (isDirect && IsFull()) break;
            if (IsConverting(*source)) {
                Append(source->ID);
                isDirect |= !targets.empty();
                // A converting prop that is not on the board is replaced by whatever gives it. The
                // nested result is ignored, because such targets are a step further away and do
                // not count as direct. The insert stops props that convert into each other from
                // recursing forever.
                if (targets.empty() && searchedProps.insert(source->ID).second)
                    OnBoard(source->SourceIntList());
            }
            for (const MergePropData* member : UnsearchedChain(*source)) {
                // Parts come after the generators in the chain, so once something direct is found
                // the rest of the chain can be skipped.
                if (IsFull() || (IsPart(*member) && isDirect)) break;
                Append(member->ID);
                isDirect |= member->IsGenerator() && !targets.empty();
            }
        }
        return isDirect;
    }

    // While the board has something to point at, only what gives the prop at a tap is better.
    std::optional<FindTargetInfo> PutAway(const std::vector<int>& sources, bool onlyDirect) {
        for (const MergePropData* source : BestFirst(sources)) {
            if (IsConverting(*source)) {
                if (auto found = props.PutAway(source->ID); found || onlyDirect) return found;
                if (!searchedProps.insert(source->ID).second) continue;
                if (auto found = PutAway(source->SourceIntList(), false)) return found;
            }
            for (const MergePropData* member : UnsearchedChain(*source)) {
                if (IsPart(*member) && onlyDirect) break;
                if (auto found = props.PutAway(member->ID)) return found;
            }
        }
        return {};
    }

private:
    bool IsFull() const { return std::ssize(targets) >= MaxFindTargets; }

    void Append(int propId) {
        // The limit is checked for each target: with 3 found and 4 more offered, 2 are added and
        // the list stops at 5.
        for (const FindTargetInfo& found : props.OnBoard(propId))
            if (!IsFull()) targets.push_back(found);
    }

    // A generator's chain from its end, once: the generators, then their parts.
    Rows UnsearchedChain(const MergePropData& source) {
        // The series is marked even if nothing of it is found, so two sources of one series cost a
        // single walk through the chain.
        if (!source.IsGenerator() || !searchedSeries.insert(source.Series).second) return {};
        const PropMergeData* route =
            TableOf<DTMergePropMergeData>()->GetDataRowContainingTargetPropID(source.ID);
        // A generator without a merge route stands for its whole chain.
        if (!route) return {&source};
        Rows chain = BestFirst(route->MergeRoute());
        std::erase_if(chain,
                      [](auto* member) { return !member->IsGenerator() && !IsPart(*member); });
        return chain;
    }

    const PropWhereabouts& props;
    std::set<int> searchedSeries, searchedProps;
};
}  // namespace

std::vector<FindTargetInfo> CollectFindTargets(const std::vector<int>& sources,
                                               const PropWhereabouts& props) {
    Search board(props);
    if (board.OnBoard(sources)) return board.targets;
    // Needs a new Search, as the first one has marked its series as searched and would skip them
    // here.
    if (const auto away = Search(props).PutAway(sources, !board.targets.empty())) return {*away};
    return board.targets;
}
