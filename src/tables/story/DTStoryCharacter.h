// Who lives in the village: they speak in stories, and ask in orders.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/reading/LazyIndex.h"

struct StoryCharacterData {
    int characterID = 0;               // 1 is the heroine
    int dialogueDirection = 0;         // 1: stands on the left; else on the right
    std::string skeletonName;          // the portrait's asset; with "_Order" the one for cards
    std::string characterDefaultName;  // a term
    std::string characterColorInHex;   // of the frame around what they say
    FIELDS(StoryCharacterData, characterID, dialogueDirection, skeletonName, characterDefaultName,
           characterColorInHex)
};

struct DTStoryCharacter {
    std::vector<StoryCharacterData> storyCharacterData;
    FIELDS(DTStoryCharacter, storyCharacterData)

    const StoryCharacterData* GetStoryCharacterDataByCharacterID(int id) const {
        return index.Find(storyCharacterData, id, [](auto& row) { return row.characterID; });
    }

private:
    mutable LazyIndex<int> index{"DTStoryCharacter"};
};
