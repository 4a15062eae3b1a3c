// What the puzzle's screens are opened with.
#pragma once

#include "minigame/rules/RazizudiGame.h"

struct RazizudiMenuLaunchArgs {
    RazizudiPlayMode Mode = RazizudiPlayMode::Legacy;
    int LegacyLevelIndex = 0;   // in Campaign mode the level's number
    bool IsInTutorial = false;  // part of the first run

    static RazizudiMenuLaunchArgs Legacy(int index) { return {RazizudiPlayMode::Legacy, index}; }
    static RazizudiMenuLaunchArgs Campaign(int level) {
        return {RazizudiPlayMode::Campaign, level};
    }
    static RazizudiMenuLaunchArgs Tutorial() { return {RazizudiPlayMode::Tutorial}; }
    static RazizudiMenuLaunchArgs InTutorialCampaign(int level) {
        return {RazizudiPlayMode::Campaign, level, true};
    }
    static RazizudiMenuLaunchArgs InTutorialGuide() {
        return {RazizudiPlayMode::Tutorial, 0, true};
    }
};

struct RazizudiLevelSelectPanelParams {
    int JustCompletedLevel = 0;  // its check mark is drawn before the player's eyes
    bool SuppressOpenAnalytics = false;
};

struct RazizudiWinMenuParams {
    int CampaignLevel = 0;
    Action<> OnNextLevel, OnExitToMain;
};

struct RazizudiFailMenuParams {
    int PlacedCatCount = 0, TotalCatCount = 0;
    Action<> OnReplay;
};
