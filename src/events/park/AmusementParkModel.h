// What is saved of the amusement park: the schedule that was taken up, the chosen difficulty, and
// the stage that the player stands on.
#pragma once

#include <cstdint>
#include <vector>

#include "player/saves/BaseModel.h"

// A won or lost stage stays so until the main menu has played its result.
#define AMUSEMENT_PARK_STATES(X) \
    X(DifficultyNotSelected, -1) \
    X(NotStarted, 0) X(InStage, 1) X(StageWin, 2) X(StageLose, 3) X(ActivityFinished, 4)
NAMED_ENUM(AmusementParkState, AMUSEMENT_PARK_STATES)

struct AmusementParkModelData : BaseModelData {
    int scheduleID = 0;    // -1 after the end
    int difficultyID = 0;  // 1 to 3; -1 until it is chosen
    int stageID = 0;       // from 1
    int tokenNum = 0;
    int tokenNumNeededCache = 0, possiblePlayerPassNumCache = 0;  // the stage's target and places
    AmusementParkState state = AmusementParkState::NotStarted;
    std::int64_t stageStartTimeStamp = 0;
    std::vector<int> NPCHeadPortraitIDList;
    std::vector<int> everFinishedScheduleIDList;
    int tierID = 0;
    bool everShowedPreviewMenu = false, everShowedStartMenu = false;
    bool useRandomCurve = false;
    int curveID = 0;
    std::int64_t lastTimeShowDifficultySelectMenu = 0;
    // The banners of this stage.
    bool everInformedRestPlayerUnder50Per = false, everInformedRestPlayerUnder10Per = false;
    bool everInformedFail = false;
    std::int64_t enterNotStartedTimeStamp = 0;  // since when a won stage or the next one waits
    FIELDS(AmusementParkModelData, scheduleID, difficultyID, stageID, tokenNum, tokenNumNeededCache,
           possiblePlayerPassNumCache, state, stageStartTimeStamp, NPCHeadPortraitIDList,
           everFinishedScheduleIDList, tierID, everShowedPreviewMenu, everShowedStartMenu,
           useRandomCurve, curveID, lastTimeShowDifficultySelectMenu,
           everInformedRestPlayerUnder50Per, everInformedRestPlayerUnder10Per, everInformedFail,
           enterNotStartedTimeStamp)
};

struct AmusementParkOverallData;

enum class ParkBanner { None, HalfTheRoomIsGone, FewPlacesAreLeft, Failed, Won };

class AmusementParkModel : public BaseModel<AmusementParkModel, AmusementParkModelData> {
public:
    static constexpr int RivalCount = 6;

    bool IsScheduleIDEverFinished(int id) const;
    void StartActivity(int scheduleID);
    void StartStage(const AmusementParkOverallData& stage);
    void EndActivity();

    // The banner that so many remaining places call for; each comes once in a stage.
    ParkBanner TakeBanner(int restSlots);

    void NotePreviewShown();
    void NoteDifficultyMenuShown();
    void NoteWait();  // a won stage or the next one waits from now on

protected:
    void Repair(AmusementParkModelData& record) const override;
};
