// What is saved of the cat puzzle: whether the player has it, the first run, the campaign, tools.
#pragma once

#include "player/saves/BaseModel.h"
#include "tables/GameConfig.h"

#define RAZIZUDI_ELIGIBILITIES(X) X(Unknown, 0) X(Enabled, 1) X(Disabled, 2)
NAMED_ENUM(RazizudiFeatureEligibility, RAZIZUDI_ELIGIBILITIES)

enum class RazizudiTool { RevealCat, Hint };

struct RazizudiModelData : BaseModelData {
    bool hasFinishedRazizudiInit = false;
    RazizudiFeatureEligibility featureEligibility = RazizudiFeatureEligibility::Unknown;
    bool initialStoryDone = false;
    bool tutorialDone = false;    // the guide level
    int currentLevel = 1;         // the lowest one that is not won
    bool inTutorialDone = false;  // the whole first run
    int revealCatToolCount = GameConfig::RazizudiDefaultToolCount;
    int hintToolCount = GameConfig::RazizudiDefaultToolCount;
    bool introGuideDone = false;
    int newLevelBubbleAcknowledgedCampaignLevel = -1;  // -1: not set yet
    int attemptedCampaignLevelHighWaterMark = 0;
    bool tutorialProcessPoped = false;  // the start of the guide level was reported
    // On the level that is being played, which is not saved.
    int revealCatSpentOnLevel = 0, hintSpentOnLevel = 0;
    FIELDS(RazizudiModelData, hasFinishedRazizudiInit, featureEligibility, initialStoryDone,
           tutorialDone, currentLevel, inTutorialDone, revealCatToolCount, hintToolCount,
           introGuideDone, newLevelBubbleAcknowledgedCampaignLevel,
           attemptedCampaignLevelHighWaterMark, tutorialProcessPoped, revealCatSpentOnLevel,
           hintSpentOnLevel)
};

class RazizudiModel : public BaseModel<RazizudiModel, RazizudiModelData> {
public:
    void SetFeatureEligibility(RazizudiFeatureEligibility to) {
        Change(Data.featureEligibility, to);
    }
    void SetInitialStoryDone() { Change(Data.initialStoryDone, true); }
    void SetIntroGuideDone() { Change(Data.introGuideDone, true); }
    void AcknowledgeNewLevelBubble(int level) {
        Change(Data.newLevelBubbleAcknowledgedCampaignLevel, level);
    }

    // Each is true the first time only.
    bool TryMarkInitFinished() { return TryRaise(Data.hasFinishedRazizudiInit); }
    bool TryMarkTutorialStartAnalyticsSent() { return TryRaise(Data.tutorialProcessPoped); }
    bool TryMarkTutorialDone() { return TryRaise(Data.tutorialDone); }
    bool TryMarkInTutorialDone() { return TryRaise(Data.inTutorialDone); }
    // True unless this level or a higher one was begun before.
    bool TryMarkCampaignLevelAttempted(int campaignLevel);

    int GetCurrentLevel() const { return Data.currentLevel; }
    void SetCurrentLevel(int campaignLevel);
    void OnLevelWon(int campaignLevel);  // never lowers the current level

    int GetToolCount(RazizudiTool tool) const;
    // When the game is closed before the level has ended, the next start gives the tools back.
    bool TryConsumeTool(RazizudiTool tool);
    bool HasSpentTools() const { return Data.revealCatSpentOnLevel + Data.hintSpentOnLevel > 0; }
    void EndLevel();  // won, lost or left: what was spent on it is gone
    void AddTool(RazizudiTool tool, int count);

private:
    void Repair(RazizudiModelData& data) const override;
    bool TryRaise(bool& flag);
    int& CountOf(RazizudiTool tool);
    int& SpentOf(RazizudiTool tool);
};
