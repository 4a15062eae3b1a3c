// Watches every merge: it advances the running boost, or starts a new one.
#pragma once

#include <optional>

#include "plugins/BoardBehaviours.h"

class SmallBoardBoostV2CommonBehaviour;

class SmallBoardBoostV2MergeBehaviour : public MergeBehaviour {
public:
    using Host = SmallBoardBoostV2CommonBehaviour;

    bool Active() const override { return true; }
    int Priority() const override { return 100; }
    ProcessType Type() const override { return ProcessType::SmallBoardBoostV2OnMerge; }
    void OnPropMerged(const MergedProp& merged) override;

    static bool MatchesBoard(const MergePropData& merging, const Host* host);
    // The id of the first config that this merge starts.
    static std::optional<int> CheckSmallBoardBoostV2Start(const MergePropData& merging,
                                                          const Host* host);
};
