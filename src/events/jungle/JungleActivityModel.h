// The player's canoe trip. LadderEvent has the rules of score and stages; this class adds the
// trip's table, its choice of ladder and skin, and its reports.
#pragma once

#include "events/jungle/DTJungleActivity.h"
#include "events/kit/ladder/LadderEvent.h"

struct JungleActivityModelData : LadderEventData {
    FIELDS_AFTER(JungleActivityModelData, LadderEventData)
};

class JungleActivityModel : public BaseModel<JungleActivityModel, JungleActivityModelData>,
                            public LadderEvent {
public:
    JungleActivityModel();

    const JungleActivitySchedule* GetSchedule() const override;
    int GetMainItemID() const override;
    std::string Skinned(const std::string& name) const override;
    int GetNextSkinID() const;

    // For the developer console.
    void Debug_PrintData() const;
    void Debug_StartImmediately();  // in a personal window

private:
    const JungleActivitySchedule* GetCurrentSchedule() const override;
    StageLadder ReadLadder(int infoID) const override;
    void OnStart() override;
    void OnEnd() override;

    const JungleActivitySkin* GetSkin() const;
    int ChooseGroup() const;
};
