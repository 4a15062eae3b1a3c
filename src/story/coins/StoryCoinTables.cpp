/*
 * Answers lookups in the chat and order tables by scanning their rows. Sentences are handed out as
 * sorted copies, whereas a character or an order is a pointer into the table's own vector, valid
 * only as long as that vector is neither changed nor freed. The recipe string of an order is
 * turned into item targets through the separate recipe table.
 */
#include "story/coins/StoryCoinTables.h"

#include <algorithm>

#include "framework/core/Log.h"
#include "merge/orders/DTMergeLevelRecipe.h"
#include "tables/DataTableComponent.h"
#include "tables/reading/Cells.h"

bool MurmelDialogueData::HasTag(const std::string& tag) const {
    // The added separators make only whole tags match: in ";FadeOut;Shake;" the tag "Shake" is
    // found, but "Fade" is not.
    return (";" + extraAction + ";").find(";" + tag + ";") != std::string::npos;
}

std::vector<MurmelDialogueData> DTMurmelDialogue::GetDialoguesByStoryID(int storyID) const {
    std::vector<MurmelDialogueData> story;
    for (const MurmelDialogueData& row : murmelDialogueDatas)
        if (row.storyID == storyID) story.push_back(row);
    // Rows that share a sentence id keep the order they have in the table.
    std::ranges::stable_sort(story, {}, &MurmelDialogueData::sentenceID);

    // Real rows under the test id are reported as an error and returned as they are; the made-up
    // story is built only when there are none.
    if (storyID == TestStoryID && !story.empty()) {
        Log::Error("Murmel Story ID Hit Test ID {0}", TestStoryID);
    } else if (storyID == TestStoryID) {
        // Sentence ids count from 1, because the size is read before the row is added: the first
        // character gets 0 + 1.
        for (const MurmelDialogueCharacter& character : murmelDialogueCharacters)
            story.push_back({.storyID = storyID,
                             .sentenceID = static_cast<int>(story.size()) + 1,
                             .dialogueType = 2,
                             .characterID = character.id,
                             .expression = "normal",
                             .dialogue = "Story.Finished",
                             .backgroundAssetName = "ChatBackground_Garden"});
    }
    if (story.empty()) Log::Error("There is no chat story {0}.", storyID);
    return story;
}

const MurmelDialogueCharacter* DTMurmelDialogue::GetMurmelDialogueCharacter(int id) const {
    const auto row = std::ranges::find(murmelDialogueCharacters, id, &MurmelDialogueCharacter::id);
    if (row != murmelDialogueCharacters.end()) return &*row;
    Log::Error("There is no chat character {0}.", id);
    return nullptr;
}

std::vector<MergeItemData> MurmelTaskData::RecipeItemDataList() const {
    std::vector<MergeItemData> targets;
    const auto* recipes = TableOf<DTMergeLevelRecipe>();
    for (auto& entry :
         Cells::Rows(recipeIDString, 2, {"MurmelTaskData", taskID, "recipeIDString"})) {
        // Without the recipe table, or for an unknown recipe, the entry is dropped, so the list
        // can be shorter than the string or empty.
        const MergeLevelRecipeData* recipe = recipes ? recipes->GetDataRow(entry[0]) : nullptr;
        if (!recipe) continue;
        const MergeItemData asked = recipe->DeliverableItemData();
        // The second number multiplies what the recipe asks for: a recipe for 3 of an item, with 2
        // times, becomes a target of 6.
        targets.push_back({MergeItemDataType::MergeProp, asked.itemID, asked.itemNum * entry[1]});
    }
    return targets;
}

const MurmelTaskData* DTMurmelTaskData::GetMurmelTaskData(int taskID) const {
    const auto row = std::ranges::find(murmelTaskDatas, taskID, &MurmelTaskData::taskID);
    return row == murmelTaskDatas.end() ? nullptr : &*row;
}
