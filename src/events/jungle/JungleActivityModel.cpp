/*
 * Gives LadderEvent what is particular to this trip: its table rows, the ladder and skin picked at
 * a start, and its reports. OnStart stores the picks as ids in Data, and GetSkin goes by the
 * stored id, so a carousel that starts in mid-trip doesn't change the look. Token and asset names
 * both ask the skin first, then the schedule, and then fall back to a default.
 */
#include "events/jungle/JungleActivityModel.h"

#include "engine/data/RecordText.h"
#include "events/kit/ProgressReport.h"
#include "events/kit/ladder/MapEventRules.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "framework/core/Log.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"

namespace {
constexpr MapEventRules::ActivityGroups PurchaseSchemeGroups{.low = 5, .middle = 4, .high = 3};
constexpr int CarouselGroup = 7;  // its ladder pays the carousel's tokens

const DTJungleActivity& Table() {
    return *TableOf<DTJungleActivity>();
}
}  // namespace

// BaseModel stands first among the bases, so Data already exists when it is handed to LadderEvent.
JungleActivityModel::JungleActivityModel()
    : LadderEvent(*this, Data,
                  {.statusEvent = CommonEventType::JungleActivityStatusChange,
                   .rewardSource = "JungleActivity",
                   .analyticsName = "Jungle"}) {}

// Looks up the trip by its stored id, whereas GetCurrentSchedule asks which schedule is running
// now.
const JungleActivitySchedule* JungleActivityModel::GetSchedule() const {
    return Table().GetJungleActivitySchedule(Data.scheduleID,
                                             Data.dynamicScheduleStartDayTimestamp);
}

const JungleActivitySchedule* JungleActivityModel::GetCurrentSchedule() const {
    return Table().GetCurrentActivitySchedule(Data.dynamicScheduleStartDayTimestamp);
}

StageLadder JungleActivityModel::ReadLadder(int infoID) const {
    return {Table().jungleActivityInfos, infoID};
}

const JungleActivitySkin* JungleActivityModel::GetSkin() const {
    return FindSkin(Table().jungleActivitySkins, Data.skinID);
}

// A zero in the schedule means that it names no token, and the general one applies. A skin's token
// is taken as it is, without that test.
int JungleActivityModel::GetMainItemID() const {
    if (const JungleActivitySkin* skin = GetSkin()) return skin->mainItemID;
    const JungleActivitySchedule* schedule = GetSchedule();
    if (schedule && schedule->mainItemID != 0) return schedule->mainItemID;
    return MergeItemData::JUNGLE_ACTIVITY_TOKEN_ID;
}

std::string JungleActivityModel::Skinned(const std::string& name) const {
    if (const JungleActivitySkin* skin = GetSkin()) return name + skin->suffix;
    const JungleActivitySchedule* schedule = GetSchedule();
    return schedule ? name + schedule->suffix : name;
}

int JungleActivityModel::GetNextSkinID() const {
    // While the carousel runs, the trip wears the matching skin: a carousel suffix of "_B" looks
    // for "_LotteryWheel_B". If no skin has that suffix, the usual choice below applies.
    if (const auto& carousel = LotteryWheelV2Model::Instance(); carousel.Active()) {
        const std::string suffix =
            "_LotteryWheel" + (carousel.Schedule() ? carousel.Schedule()->suffix : "");
        for (const JungleActivitySkin& skin : Table().jungleActivitySkins)
            if (skin.suffix == suffix) return skin.skinID;
    }
    return NextSkinID(Table().jungleActivitySkins, Data.skinID);
}

int JungleActivityModel::ChooseGroup() const {
    // The carousel overrides the schedule's own group. Otherwise the schedule's row is read, so
    // its id must be in Data before OnStart runs.
    if (LotteryWheelV2Model::Instance().Active()) return CarouselGroup;
    return MapEventRules::ChooseGroup(GetSchedule()->infoGroupID, PurchaseSchemeGroups);
}

void JungleActivityModel::OnStart() {
    Data.infoGroupID = Table().GetInfoID(ChooseGroup());
    // Data still holds the previous skin while the next one is chosen, and NextSkinID is given
    // that id.
    Data.skinID = GetNextSkinID();
    GameManager::Firebase->RecordMessageByEvent("Jungle_Open",
                                                {{"SingleWave", MapEventRules::Wave()}});
}

void JungleActivityModel::OnEnd() {
    ReportWithWave("Jungle_Score", "SingleWave",
                   {{"TotalScore", Data.totalScore}, {"MergeScore", Data.mergeScore}});
}

void JungleActivityModel::Debug_PrintData() const {
    Log::Write(GameFrameworkLogLevel::Info, RecordText::Write(Data));
}

void JungleActivityModel::Debug_StartImmediately() {
    // The window has to be set before the start, because GetCurrentSchedule passes this timestamp
    // to the table.
    Change(Data.dynamicScheduleStartDayTimestamp, MapEventRules::PersonalWindowStart());
    StartNewSchedule();
    Log::Write(GameFrameworkLogLevel::Info,
               "JungleActivity debug start. schedule={0} stage={1} started={2}", Data.scheduleID,
               Data.stage, ActivityStarted());
}
