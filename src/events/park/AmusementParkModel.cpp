/*
 * Holds the park's saved progress and changes it in whole steps, each of which ends by saving.
 * Starting an activity fixes the tier, starting a stage fixes its goal, places, curve and rivals,
 * and ending an activity files its id as finished. It fires no events; that is left to the
 * manager. Repair brings the numbers of a record back into their ranges.
 */
#include "events/park/AmusementParkModel.h"

#include "engine/base/Lists.h"
#include "events/kit/contest/Contests.h"
#include "events/kit/contest/Racer.h"
#include "events/park/DTAmusementPark.h"
#include "framework/core/Log.h"
#include "services/experiments/ABTestManager.h"
#include "tables/tiers/DTPlayerActivityTier.h"

namespace {
int ChooseTierID() {
    const PlayerActivityTier* tier = TableOrEmpty<DTPlayerActivityTier>().GetTier();
    const std::vector<int> ids = tier ? tier->AmusementParkConfigDictionary() : std::vector<int>();
    if (ids.empty()) {
        Log::Error("The player's tier names no configuration of the amusement park");
        return 1;
    }
    const int index = ABTestManager::GetActivityRewardConfigDictionaryIndex();
    // An index past the end falls back to the first configuration: with two ids, index 2 gives
    // ids[0].
    return ids[index < std::ssize(ids) ? index : 0];
}
}  // namespace

bool AmusementParkModel::IsScheduleIDEverFinished(int id) const {
    return Contains(Data.everFinishedScheduleIDList, id);
}

void AmusementParkModel::StartActivity(int scheduleID) {
    Data.scheduleID = scheduleID;
    Data.tierID = ChooseTierID();
    Data.state = AmusementParkState::DifficultyNotSelected;
    // -1 stands for not chosen yet; the manager sets both when the difficulty is confirmed.
    Data.difficultyID = Data.stageID = -1;
    Data.tokenNum = 0;
    SaveToLocal();
}

void AmusementParkModel::StartStage(const AmusementParkOverallData& stage) {
    Data.state = AmusementParkState::InStage;
    // The goal and the number of places are copied into the record, so the running stage is judged
    // by these copies and not by the table.
    Data.tokenNumNeededCache = stage.NeedToken();
    Data.possiblePlayerPassNumCache = stage.restPlayer;
    Data.stageStartTimeStamp = Contests::Now();
    Data.useRandomCurve = true;
    Data.curveID = stage.GetRandomCurveID();
    Data.NPCHeadPortraitIDList.clear();
    for (const RivalLook& rival : RivalLook::Draw(RivalCount))
        Data.NPCHeadPortraitIDList.push_back(rival.portraitID);
    // Each warning is given once per stage, so a new stage or another try starts with all of them
    // open.
    Data.everInformedRestPlayerUnder50Per = Data.everInformedRestPlayerUnder10Per =
        Data.everInformedFail = false;
    SaveToLocal();
}

void AmusementParkModel::EndActivity() {
    // The id is filed before it is reset below; the other way round, -1 would land in the list.
    Data.everFinishedScheduleIDList.push_back(Data.scheduleID);
    Data.state = AmusementParkState::ActivityFinished;
    Data.scheduleID = Data.difficultyID = Data.stageID = -1;
    SaveToLocal();
}

// A graver banner makes the milder ones needless.
ParkBanner AmusementParkModel::TakeBanner(int restSlots) {
    const int places = Data.possiblePlayerPassNumCache;
    ParkBanner banner = ParkBanner::None;
    // Multiplying avoids a rounded division. Of 100 places, 50 left is half and 10 left is few. A
    // drop from 60 straight to 8 sets both flags but returns only FewPlacesAreLeft, so the milder
    // one does not follow later. A flag is set only once its limit is reached, since the exchange
    // runs after the comparison.
    if (restSlots * 2 <= places && !std::exchange(Data.everInformedRestPlayerUnder50Per, true))
        banner = ParkBanner::HalfTheRoomIsGone;
    if (restSlots * 10 <= places && !std::exchange(Data.everInformedRestPlayerUnder10Per, true))
        banner = ParkBanner::FewPlacesAreLeft;
    if (restSlots <= 0 && !std::exchange(Data.everInformedFail, true)) banner = ParkBanner::Failed;
    if (banner != ParkBanner::None) SaveToLocal();
    return banner;
}

void AmusementParkModel::NotePreviewShown() {
    Data.everShowedPreviewMenu = true;
    SaveToLocal();
}

void AmusementParkModel::NoteDifficultyMenuShown() {
    Data.everShowedStartMenu = true;
    Data.lastTimeShowDifficultySelectMenu = Contests::Now();
    SaveToLocal();
}

void AmusementParkModel::NoteWait() {
    // Noted both when a stage is won and when its result is settled, so the reminder counts its
    // hours from the settling.
    Data.enterNotStartedTimeStamp = Contests::Now();
    SaveToLocal();
}

void AmusementParkModel::Repair(AmusementParkModelData& record) const {
    constexpr int most = 1'000'000;
    using enum AmusementParkState;
    // An unknown state becomes ActivityFinished, in which no stage can be started or won.
    if (record.state < DifficultyNotSelected || record.state > ActivityFinished)
        record.state = ActivityFinished;
    // -1 stays allowed because it means no stage. The upper bound leaves room for the manager to
    // add to the number without overflow.
    record.stageID = std::clamp(record.stageID, -1, most);
    for (int* count :
         {&record.tokenNum, &record.tokenNumNeededCache, &record.possiblePlayerPassNumCache})
        *count = std::clamp(*count, 0, most);
    for (auto* moment : {&record.stageStartTimeStamp, &record.lastTimeShowDifficultySelectMenu,
                         &record.enterNotStartedTimeStamp})
        *moment = std::max<std::int64_t>(*moment, 0);
}
