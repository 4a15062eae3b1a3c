/*
 * Keeps lists of finished guide and story numbers; each change is saved at once.
 */
#include "player/behaviour/GuideModel.h"

#include "engine/base/Lists.h"
#include "player/MergeGuideType.h"

namespace {
// The underscore is part of the test: "MergeGuide_X" belongs, "MergeGuideX" does not.
bool BelongsToMainTutorial(std::string_view name) {
    return name.starts_with("MergeGuide_") || name.starts_with("WeakHint_") ||
           name.starts_with("TWH_");
}
}  // namespace

bool GuideModel::GetTargetGuideIsFinished(int guideID) const {
    return Contains(Data.finishedGuideIDList, guideID);
}

void GuideModel::SetTargetGuideFinished(int guideID) {
    AddOnce(Data.finishedGuideIDList, guideID);
    SaveToLocal();
}

// Erasing a number that is not in the list changes nothing, though it still saves.
void GuideModel::RestartTargetGuide(int guideID) {
    std::erase(Data.finishedGuideIDList, guideID);
    SaveToLocal();
}

bool GuideModel::GetTargetStoryIsFinished(int storyID) const {
    return Contains(Data.finishedStoryIDList, storyID);
}

void GuideModel::SetTargetStoryIDFinished(int storyID) {
    AddOnce(Data.finishedStoryIDList, storyID);
    SaveToLocal();
}

// Goes through SetTargetGuideFinished, so steps already finished are not listed twice.
void GuideModel::FinishMainTutorial() {
    for (const EnumEntry& step : MergeGuideTypeEntries)
        if (BelongsToMainTutorial(step.name)) SetTargetGuideFinished(step.value);
}
