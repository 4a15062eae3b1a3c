// The dress-up: two chapters in which a figure is dressed step by step, for story coins. Its
// progress is one number, the id of the last step that was bought. The game does not read the table
// at its start; without it there are no chapters.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "player/saves/BaseModel.h"
#include "tables/items/MergeItemData.h"

struct DressUpAreaData {
    int ID = 0;
    std::string nameTerm;
    std::string rewardString;  // of its chest
    int introStoryID = 0;
    FIELDS(DressUpAreaData, ID, nameTerm, rewardString, introStoryID)

    std::vector<MergeItemData> RewardList() const;
};

struct DressUpStepData {
    int ID = 0;  // rises in the order in which steps are bought
    int areaID = 0;
    int stepID = 0;  // its place in the chapter, from 1
    int animID = 0;  // the pose after it
    std::string stepTerm;
    std::string storyStepTitleTerm;  // in place of the name that stepTerm gives
    int activeAnimType = 0;          // the change plays 1: over the pose, 2: in place of it
    std::string activeAnimSFX;
    int requireID = 0;
    int appealEffect = 0;           // 1: shows before and after
    int storyStepDialogueID = 0;    // a chat story before it
    int dressUpStepDialogueID = 0;  // a story in bubbles after it
    int tokenCost = 0;
    std::string rewardString;  // shown, and not paid
    FIELDS(DressUpStepData, ID, areaID, stepID, animID, stepTerm, storyStepTitleTerm,
           activeAnimType, activeAnimSFX, requireID, appealEffect, storyStepDialogueID,
           dressUpStepDialogueID, tokenCost, rewardString)

    std::vector<MergeItemData> RewardItemDataList() const;
};

struct DTMurmelDressUp {
    std::vector<DressUpAreaData> dressupAreaData;
    std::vector<DressUpStepData> dressupStepData;
    FIELDS(DTMurmelDressUp, dressupAreaData, dressupStepData)
};

struct MurmelDressUpModelData : BaseModelData {
    int recentAreaID = 1;     // the newest chapter that is open
    int operatingAreaID = 0;  // the one being dressed; 0: the newest
    std::vector<int> areaGetRewardList;
    int finishedDressUpStepID = 0;
    bool needToShowDressUpChangeAreaAnim = false;
    int finishedAreaStoryIntro = 0;
    bool hasFinished251209Init = false;
    bool isNewPlayerAfterFormerMurmelEnd = false;
    bool hasPopedNotifyOrCompensationPanel = false;
    FIELDS(MurmelDressUpModelData, recentAreaID, operatingAreaID, areaGetRewardList,
           finishedDressUpStepID, needToShowDressUpChangeAreaAnim, finishedAreaStoryIntro,
           hasFinished251209Init, isNewPlayerAfterFormerMurmelEnd,
           hasPopedNotifyOrCompensationPanel)
};

class MurmelDressUpModel : public BaseModel<MurmelDressUpModel, MurmelDressUpModelData> {
public:
    using Steps = std::vector<const DressUpStepData*>;

    // ---- Chapters
    static const DressUpAreaData* GetDressUpArea(int areaID);  // or null
    static std::string GetAreaNameById(int areaID);            // its layout
    static std::vector<std::string> GetNeedDownloadByMenu();   // of all chapters
    int GetDressUpOperatingAreaID() const;
    // Makes it the chapter being dressed, once its intro was told.
    void StartArea(int areaID);
    bool CheckTargetAreaIsComplete(int areaID) const;
    bool GetTargetAreaGetReward(int areaID) const;
    void SetTargetAreaGetReward(int areaID, bool isPaid);
    // Pays the newest chapter's chest if that is due. `checked` hears whether it was.
    void CheckDressUpChapterFinish(Action<bool> checked);
    // Opens the chapter after one whose chest is paid; false when there is none to open.
    bool AdvanceDataToNextArea();
    void ResetProgress();  // back to a new player's
    void FinishChangeAreaAnim() { Change(Data.needToShowDressUpChangeAreaAnim, false); }

    // ---- Steps
    static Steps GetDressUpSteps(int areaID);
    // Null, with an error in the log, for an id without a row.
    static const DressUpStepData* GetDressUpStep(int stepID);
    // At a place in the chapter, from 0 on; null behind the last.
    static const DressUpStepData* GetTargetDecorationItem(int areaID, int position);
    // True while the step is not bought and the one that it requires is.
    bool GetTargetDecorationItemIsUnlocked(const DressUpStepData& step) const;
    Steps BoughtSteps(int areaID) const;
    const DressUpStepData* GetNextDressUpStepDataInRecentArea() const;  // or null
    int GetCanFinishStepNum() const;                                    // with the player's coins
    // False, with nothing changed, unless it is the next step and the coins pay for it.
    bool Buy(const DressUpStepData& step);

    // ---- The end of the former period
    static std::int64_t GetFormerMurmelEndTimeStamp();
    static bool IsFormerPeriodOver();
    // Players who begin after that end are never told of it.
    void InitIsNewPlayerFlag();
    void MarkToldOfChange() { Change(Data.hasPopedNotifyOrCompensationPanel, true); }

    // Tells analytics, with the player's wave and level.
    static void Report(const std::string& event, const std::string& idName = "", int id = 0);

private:
    void Repair(MurmelDressUpModelData& data) const override;
};
