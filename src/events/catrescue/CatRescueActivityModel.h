// The player's cat rescue. LadderEvent has the rules of score and stages; this class adds the
// event's table and its choice of ladder and skin.
#pragma once

#include "events/catrescue/DTCatRescueActivity.h"
#include "events/kit/ladder/LadderEvent.h"

struct CatRescueActivityModelData : LadderEventData {
    int activityRewardConfigIndex = -1;  // the reward experiment's set at the start; -1: not kept
    FIELDS_AFTER(CatRescueActivityModelData, LadderEventData,
                 activityRewardConfigIndex | KeepsDefault)
};

class CatRescueActivityModel : public BaseModel<CatRescueActivityModel, CatRescueActivityModelData>,
                               public LadderEvent {
public:
    CatRescueActivityModel();

    const CatRescueActivitySchedule* GetSchedule() const override;
    int GetMainItemID() const override;
    std::string Skinned(const std::string& name) const override;
    int GetNextSkinID() const;
    int GetEffectiveActivityRewardConfigIndex() const;

    void Debug_PrintData() const;

private:
    const CatRescueActivitySchedule* GetCurrentSchedule() const override;
    StageLadder ReadLadder(int infoID) const override;
    void OnStart() override;

    const CatRescueActivitySkin* GetSkin() const;
};
