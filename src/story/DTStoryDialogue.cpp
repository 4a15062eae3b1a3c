/*
 * Unpacks the fields of story rows that hold several values, and gathers one story's rows into a
 * map by sentence id. Faulty data is logged and the readable part is still returned. The map holds
 * pointers into storyDialogues, so it is valid only while that vector is neither changed nor
 * destroyed.
 */
#include "story/DTStoryDialogue.h"

#include <charconv>

#include "framework/core/Log.h"
#include "framework/util/Split.h"
#include "services/language/LocalizationComponent.h"

std::vector<int> StoryDialogueData::NextIDList() const {
    std::vector<int> ids;
    for (const std::string_view piece : Split(nextIDString, '|')) {
        int id = 0;
        const char* end = piece.data() + piece.size();
        const auto read = std::from_chars(piece.data(), end, id);
        // The whole piece must be a number: "12a" stops at the "a" and fails, as an empty piece
        // does. Ids read before it are kept, so "5|x|7" gives {5}.
        if (read.ec != std::errc() || read.ptr != end) {
            Log::Error("storyID = {0} sentenceID = {1}", storyID, sentenceID);
            break;
        }
        ids.push_back(id);
    }
    return ids;
}

std::vector<std::string> StoryDialogueData::ChoiceList() const {
    std::vector<std::string> terms;
    for (const std::string_view term : Split(choiceString, '|')) terms.emplace_back(term);
    return terms;
}

bool StoryDialogueData::IsWordless() const {
    return choiceString.empty() && illustration.empty() &&
           (dialogue.empty() || GameManager::Localization->GetString(dialogue).empty());
}

Story DTStoryDialogue::GetStoryDialogueDataDicByStoryID(int storyID) const {
    Story story;
    for (const StoryDialogueData& row : storyDialogues) {
        // emplace refuses a sentence id that is already there, so the first row of a pair wins.
        if (row.storyID != storyID || story.emplace(row.sentenceID, &row).second) continue;
        Log::Error("We DONNOT Expect duplicated storyID-sentenceID pair storyID {0} sentenceID {1}",
                   storyID, row.sentenceID);
    }
    if (story.empty()) Log::Error("GetStoryDialogueDataDicByStoryID failed storyID = {0}", storyID);
    return story;
}
