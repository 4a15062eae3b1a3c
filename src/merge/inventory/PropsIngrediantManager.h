// What the player holds, against what the current orders ask for: which props are short, which
// would help, and what merges should bring because of that.
//
// Nothing is kept but the key props of the frame: each answer comes from the live board, the
// storage, the instruments and the orders as they are.
//
// Sources by chapter: PropsIngrediantManager.cpp (counts, orders), ...KeyProps.cpp, ...Useful.cpp,
// ...Bubbles.cpp, ...FrozenProps.cpp, ...RecycleTask.cpp.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/SlotMap.h"
#include "engine/base/SlotSet.h"
#include "framework/core/Singleton.h"
#include "merge/inventory/PropGraph.h"

struct MergeItemData;
struct MergeTaskData;

class PropsIngrediantManager : public Singleton<PropsIngrediantManager> {
public:
    using PropCounts = SlotMap<int, int>;  // by prop id

    // ---- What the player holds

    struct Holdings {
        // Props that can be used on the board, stored ones, and what is in instruments: their
        // materials, or the dish that they make.
        PropCounts counts;
        // Some props turn into others use by use: what is left of each piece.
        SlotMap<int, std::vector<int>> usesLeft;
    };
    Holdings PreparePropDic() const;
    PropCounts GetPropDicForFrozenProp() const { return PreparePropDic().counts; }
    PropCounts GetAllPropNumForPetalActivity() const { return PreparePropDic().counts; }
    // Every prop of the live board, whatever holds it.
    PropCounts GetAllPropNumOnBoard() const;
    // Water: one piece is enough.
    bool SkipWater(int propID) const;
    void DebugLogIngredientCachesForDebugger();
    // Writes what the orders lack, and what is left beside them, by name into the log.
    void TestPrintRes();

    // ---- Orders

    // With the pretend orders of events that count here.
    std::vector<const MergeTaskData*> GetAllTasks() const;
    // Every prop on the way to an ordered one.
    SlotSet<int> GetAllPropsAssociateWithTask() const;
    // Those of a pool that help with an order.
    SlotSet<int> PickTaskUsefulPropID(const SlotSet<int>& pool) const;
    // Whether the orders want more of a prop's route than the player has of the prop.
    bool CheckSpecialType3PropTriggerRestorationPotionGuide(int propID) const;

    // Key props come out of generators, or turn into others. Whether the orders still lack this
    // one, as of the first question in a frame.
    bool IsSufficientKeyProp(int propID);

    // The orders against what is held; none while another board than the main one is live.
    std::optional<PropGraph> GetCurrentPropGraph() const;
    std::optional<PropGraph> GetCurrentPropGraph(const Holdings& holdings) const;
    static PropGraph BuildPropGraph(const std::vector<const MergeTaskData*>& orders,
                                    const Holdings& holdings);
    // Those that are short.
    SlotSet<int> GetUsableProps(const SlotSet<int>& props) const;

    // ---- Bubbles: for each prop that orders call for, how many merges may bring. Both fill a map
    // anew.

    void ResetPropLimitToProduceDiscountBubble(PropCounts& limits) const;
    void ResetPropLimitToForceProduceBubble(PropCounts& limits) const;

    // ---- Frozen props, which lead to something that an order lacks

    static constexpr float FROZEN_PROP_GENERATE_THRESHOLD = 0.25f;
    // With `debugLog` both write into the log how they came to their answer.
    SlotSet<int> GetAllFrozenPropTargets(const PropCounts& counts, bool debugLog = false) const;
    // Those that a merge of this prop can lead to and the player is far from, with how far the
    // player is: 1 means that what is held makes one.
    SlotMap<int, float> GetBestTargets(int mergingPropID, const PropCounts& counts,
                                       bool debugLog = false) const;
    float GetPropPotential(int propID, const PropCounts& counts) const;
    // Energy to be spent until the next chain of frozen props, by what the player has.
    int GetFrozenPropEnergyThreshold() const;

    // ---- The recycle task: props to hand in that no order misses, and one in return that orders
    // do

    static bool IsPropValidForRecycleTaskV2(int propID, float& recycleValue);
    struct QuestTargets {
        std::vector<int> propIDs;
        float valueTotal = 0;
    };
    // Props whose values add up to something in the range, or near it. `previous`: the last task's,
    // which must not come again. None when too few will do.
    std::optional<QuestTargets> PrepareRecycleTaskV2QuestTargets(
        int count, int valueMinimum, int valueMaximum, const std::vector<int>& previous = {}) const;
    int PrepareRecycleTaskV2RewardItemID(float targetValue) const;  // -1 without one

private:
    void FindKeyProps();

    std::int64_t keyPropFrame = -1;  // in which these were found
    PropCounts keyPropNumDic;        // what the orders lack
    PropCounts propNumDic;           // what is left when they have taken theirs
};
