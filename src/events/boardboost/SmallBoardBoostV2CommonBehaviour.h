// How a board event hosts the boost. The event
//
//   - adds one subclass of this in its provider, and rows of its group to DTSmallBoardBoostV2;
//   - calls SmallBoardBoostV2Model::Reset when a run of it begins;
//   - puts a SmallBoardBoostV2EntranceAttachment on its unit in the order bar, and a
//     SmallBoardBoostV2ProgressBarAttachment over the target's picture in its level bar;
//   - hears SmallBoardBoostV2Status while its board is live, and after a start or a success calls
//     SmallBoardBoostV2MainPanel::Open.
#pragma once

#include <cstdint>
#include <map>

#include "merge/board/MergeComponentType.h"
#include "plugins/CustomContentBehaviour.h"

class SmallBoardBoostV2CommonBehaviour : public CustomContentBehaviour {
public:
    using ByProp = std::map<int, int>;

    bool Active() const override { return true; }
    virtual ::MergeComponentType MergeComponentType() const = 0;
    virtual int MainSeriesID() const = 0;
    virtual int ConfigGroupID() const = 0;
    virtual bool IsCurrentScheduleAvailable() const { return true; }
    // Of the event's run: a boost starts only when its whole time fits in before.
    virtual std::int64_t EndTime() const = 0;
    virtual bool GetPropsEverGot(int propID) const = 0;
    // For each prop of the main chain, what the lower ones that the player holds are worth in
    // props of level 1, once two of `propID` have merged. Count them and call PotentialsOf.
    virtual ByProp CalculatePropPotentialBeforeMerge(int propID) const = 0;

    // Null for a board without a host.
    static SmallBoardBoostV2CommonBehaviour* GetCommonBehaviourByMergeComponentType(
        ::MergeComponentType type);
    // Whether any host knows the prop as got.
    static bool CheckPropsEverGot(int propID);

protected:
    // `held`: how many of each prop the player has before the merge.
    ByProp PotentialsOf(ByProp held, int mergingPropID) const;
};
