// Which steps of the tutorial (MergeGuideType) and which opening stories the player has finished.
// Features ask through PlayerDataComponent, which counts all steps as finished without a tutorial.
#pragma once

#include "player/saves/BaseModel.h"

struct GuideModelData : BaseModelData {
    std::vector<int> finishedGuideIDList;
    std::vector<int> finishedStoryIDList;
    FIELDS(GuideModelData, finishedGuideIDList, finishedStoryIDList)
};

class GuideModel : public BaseModel<GuideModel, GuideModelData> {
public:
    bool GetTargetGuideIsFinished(int guideID) const;
    void SetTargetGuideFinished(int guideID);
    void RestartTargetGuide(int guideID);
    bool GetTargetStoryIsFinished(int storyID) const;
    void SetTargetStoryIDFinished(int storyID);

    // Stores every step of the main game and its one-time hints, but no event's: for the console,
    // tests and tools.
    void FinishMainTutorial();
};
