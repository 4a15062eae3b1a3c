// Frozen props help a player who has spent the day's energy and is far from an ordered prop, the
// target: merges bring the props of its chain in ice, one at a time, each a level above what the
// player holds. One that is merged in time counts like any other. The state is saved in MergeModel.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/SlotMap.h"
#include "framework/core/Singleton.h"
#include "merge/fronts/FrozenProps.h"

class Square;
struct MergePropData;

class FrozenPropManager : public FrozenProps, public Singleton<FrozenPropManager> {
public:
    struct Merge {
        int propID = 0;  // of the two that were merged
        Square* square = nullptr;
        int pendingPropID = 0;  // their result, while that is not on the board yet
    };
    struct Target {
        int propID = 0;
        float potential = 0;  // 1: what the player holds makes one
    };

    static bool IsOnMainBoard();
    bool CanSelectNewTarget() const;
    // Chooses a target if there is none, and hands out the next prop of its chain.
    bool TryAdvanceFrozenProp(const Merge& merge, bool ignoreSelectionConditions = false);
    // After an order: drops a target that the orders no longer need.
    void CheckTarget();

    // The one that the player is furthest from; of equals the lowest id.
    static std::optional<Target> TrySelectTarget(const SlotMap<int, float>& candidates);
    // Its level, with the levels of the props that were converted on the way to it.
    static int GetFrozenPropLevel(const MergePropData& prop);

    std::int64_t GetBreakSeconds(int propId) const override;
    void Record(const std::string& action, int propId) override;
    bool IsFrozenPropTarget(int propId) const override;
    // The merge of a chain's last prop completes the target.
    void OnMerged(int propId) override;

    // For the developer console; they write to the log.
    bool DebugTryAdvanceFrozenProp(const PropLogic* selected);
    void DebugPrintSelection(const PropLogic* selected) const;
    void PrintActiveConditions() const;

private:
    bool SelectTarget(const Merge& merge);
    bool HandOutNext(const Merge& merge, Square& square);
    bool Refuse(const std::string& reason) const;
    bool DropTarget(const std::string& reason);
    void FrozenPropDebugLog(const std::string& message) const;

    bool isLogging = false;
};
