#include "player/behaviour/GuideModel.h"

#include <algorithm>

#include "player/MergeGuideType.h"

namespace {
bool Contains(const std::vector<int>& ids, int id) {
    return std::ranges::find(ids, id) != ids.end();
}

bool BelongsToMainTutorial(std::string_view name) {
    return name.starts_with("MergeGuide_") || name.starts_with("WeakHint_") ||
           name.starts_with("TWH_");
}
}  // namespace

bool GuideModel::GetTargetGuideIsFinished(int guideID) const {
    return Contains(Data.finishedGuideIDList, guideID);
}

void GuideModel::SetTargetGuideFinished(int guideID) {
    if (!GetTargetGuideIsFinished(guideID)) Data.finishedGuideIDList.push_back(guideID);
    SaveToLocal();
}

void GuideModel::RestartTargetGuide(int guideID) {
    std::erase(Data.finishedGuideIDList, guideID);
    SaveToLocal();
}

bool GuideModel::GetTargetStoryIsFinished(int storyID) const {
    return Contains(Data.finishedStoryIDList, storyID);
}

void GuideModel::SetTargetStoryIDFinished(int storyID) {
    if (!GetTargetStoryIsFinished(storyID)) Data.finishedStoryIDList.push_back(storyID);
    SaveToLocal();
}

void GuideModel::FinishMainTutorial() {
    for (const EnumEntry& step : MergeGuideTypeEntries)
        if (BelongsToMainTutorial(step.name)) SetTargetGuideFinished(step.value);
}
