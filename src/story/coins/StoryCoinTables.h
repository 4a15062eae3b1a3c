// The tables of the story coins: their chat stories and their chain of orders. The game does not
// read them at its start, so every user must cope without them.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/items/MergeItemData.h"

struct MurmelDialogueData {
    int storyID = 0;
    int sentenceID = 0;
    int dialogueType = 0;  // the box: 0 narration, 1 left, 2 right, 3 middle
    int characterID = 0;
    std::string expression;
    std::string dialogue;             // a term
    std::string backgroundAssetName;  // empty: the last one stays; "Black": none
    int cameraPosition = 0;
    std::string extraAction;  // tags, joined by ";"
    FIELDS(MurmelDialogueData, storyID, sentenceID, dialogueType, characterID, expression, dialogue,
           backgroundAssetName, cameraPosition, extraAction)

    bool HasTag(const std::string& tag) const;
};

struct MurmelDialogueCharacter {
    int id = 0;
    std::string resource;  // a layout with a figure
    std::string nameLocale;
    std::string textBoxColor;  // "#rrggbb"
    FIELDS(MurmelDialogueCharacter, id, resource, nameLocale, textBoxColor)
};

struct DTMurmelDialogue {
    // In it every character says one line.
    static constexpr int TestStoryID = 999999;

    std::vector<MurmelDialogueData> murmelDialogueDatas;
    std::vector<MurmelDialogueCharacter> murmelDialogueCharacters;
    FIELDS(DTMurmelDialogue, murmelDialogueDatas, murmelDialogueCharacters)

    // By sentence id. What the table lacks is logged, and is empty or null.
    std::vector<MurmelDialogueData> GetDialoguesByStoryID(int storyID) const;
    const MurmelDialogueCharacter* GetMurmelDialogueCharacter(int id) const;
};

struct MurmelTaskData {
    int taskID = 0;
    std::string recipeIDString;  // "recipe|times;..."
    int minSingleWave = 0;
    int scoreReward = 0;  // story coins
    int nextTaskID = 0;   // below 0: the chain ends
    FIELDS(MurmelTaskData, taskID, recipeIDString, minSingleWave, scoreReward, nextTaskID)

    std::vector<MergeItemData> RecipeItemDataList() const;
};

struct DTMurmelTaskData {
    std::vector<MurmelTaskData> murmelTaskDatas;
    FIELDS(DTMurmelTaskData, murmelTaskDatas)

    const MurmelTaskData* GetMurmelTaskData(int taskID) const;  // or null
};
