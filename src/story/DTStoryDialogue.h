// The sentences of stories. The table is not loaded at the start but comes in buckets, one for each
// chapter: see StoryDialogueManager.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/data/Fields.h"

// With options it is a choice, else with an illustration a picture, else spoken.
struct StoryDialogueData {
    static constexpr int Thought = 2, OnThePhone = 3;  // kinds of bubble; any other is speech

    int storyID = 0;
    int sentenceID = 0;  // a story begins at 1
    std::string
        nextIDString;  // one id for each option, joined by "|"; an unknown id ends the story
    int characterIndex = 0;
    std::string overrideCharacterName;  // a term
    int dialogueImgType = 0;
    std::string expression;
    std::string dialogue;      // a term
    std::string choiceString;  // terms, joined by "|"
    std::string illustration;  // a picture's address
    FIELDS(StoryDialogueData, storyID, sentenceID, nextIDString, characterIndex,
           overrideCharacterName, dialogueImgType, expression, dialogue, choiceString, illustration)

    // Up to the first piece that is no number, which is logged.
    std::vector<int> NextIDList() const;
    std::vector<std::string> ChoiceList() const;
    bool IsWordless() const;  // spoken, but empty in the current language
};

using Story = std::map<int, const StoryDialogueData*>;  // by sentence id

struct DTStoryDialogue {
    std::vector<StoryDialogueData> storyDialogues;
    FIELDS(DTStoryDialogue, storyDialogues)

    // Empty, with an error in the log, for a story that it does not hold.
    Story GetStoryDialogueDataDicByStoryID(int storyID) const;
};
