/*
 * Connects the general ladder rules of LadderEvent to the cat rescue's table. The saved Data holds
 * the ids chosen at the start, and the getters look their rows up in the table when asked. OnStart
 * makes those choices: the reward set, the ladder and the skin. The constructor hands LadderEvent
 * the same Data, so both work on one state.
 */
#include "events/catrescue/CatRescueActivityModel.h"

#include "engine/data/RecordText.h"
#include "events/kit/ProgressReport.h"
#include "events/kit/ladder/MapEventRules.h"
#include "framework/core/Log.h"
#include "services/experiments/ABTestManager.h"
#include "tables/DataTableComponent.h"

namespace {
const DTCatRescueActivity& Table() {
    return *TableOf<DTCatRescueActivity>();
}
}  // namespace

CatRescueActivityModel::CatRescueActivityModel()
    : LadderEvent(*this, Data,
                  {.statusEvent = CommonEventType::CatRescueActivityStatusChange,
                   .rewardSource = "CatRescueActivity",
                   .analyticsName = "Rescue"}) {}

const CatRescueActivitySchedule* CatRescueActivityModel::GetSchedule() const {
    // The saved id and start day together pick the row, unlike GetCurrentSchedule, which goes
    // without the id.
    return Table().GetCatRescueActivitySchedule(Data.scheduleID,
                                                Data.dynamicScheduleStartDayTimestamp);
}

const CatRescueActivitySchedule* CatRescueActivityModel::GetCurrentSchedule() const {
    return Table().GetCurrentActivitySchedule(Data.dynamicScheduleStartDayTimestamp);
}

StageLadder CatRescueActivityModel::ReadLadder(int infoID) const {
    return {Table().catRescueActivityInfos, infoID};
}

const CatRescueActivitySkin* CatRescueActivityModel::GetSkin() const {
    return FindSkin(Table().catRescueActivitySkins, Data.skinID);
}

int CatRescueActivityModel::GetMainItemID() const {
    const CatRescueActivitySkin* skin = GetSkin();
    // Without a skin row the standard token is used.
    return skin ? skin->mainItemID : MergeItemData::CAT_RESCUE_ACTIVITY_TOKEN;
}

std::string CatRescueActivityModel::Skinned(const std::string& name) const {
    const CatRescueActivitySkin* skin = GetSkin();
    // A suffix of "_2" turns "Menu" into "Menu_2"; without a skin the name stays plain.
    return skin ? name + skin->suffix : name;
}

int CatRescueActivityModel::GetNextSkinID() const {
    return NextSkinID(Table().catRescueActivitySkins, Data.skinID);
}

int CatRescueActivityModel::GetEffectiveActivityRewardConfigIndex() const {
    return MapEventRules::EffectiveRewardSet(Data.activityRewardConfigIndex, IsHeld());
}

void CatRescueActivityModel::OnStart() {
    // The schedule must be found by now, as its row is used without a check.
    const int group = MapEventRules::ChooseGroup(GetSchedule()->infoGroupID);
    // Has to be set before GetInfoID, which reads it to find the ladder.
    Data.activityRewardConfigIndex = ABTestManager::GetActivityRewardConfigDictionaryIndex();
    Data.infoGroupID = Table().GetInfoID(group, Data.activityRewardConfigIndex);
    // The next skin is worked out from the saved one, which this line then replaces.
    Data.skinID = GetNextSkinID();
    ReportWithWave("Rescue_Open", "SingleWave");
}

void CatRescueActivityModel::Debug_PrintData() const {
    Log::Write(GameFrameworkLogLevel::Info, RecordText::Write(Data));
}
