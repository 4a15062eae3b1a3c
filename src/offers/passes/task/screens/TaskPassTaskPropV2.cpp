/*
 * Fills the cards of a list of quests, one card for each ID in the order given. ApplyInfo joins
 * the quest's table row with the player's progress and payments, and sets each part anew, since a
 * card may have shown another quest before.
 */
#include "offers/passes/task/screens/TaskPassTaskPropV2.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/util/Children.h"
#include "merge/fronts/MergeMastersFront.h"
#include "offers/kit/OfferFlow.h"
#include "offers/passes/task/TaskPassManager.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerTaskPassData.h"
#include "player/behaviour/taskpass/DTTaskPassQuestsPoolV2.h"
#include "player/items/ItemIcons.h"
#include "services/language/LocalizedText.h"
#include "ui/widgets/sliders/SimpleSlider.h"

FIELDS_OF(TaskPassTaskPropV2, taskPassTaskTypeImage, taskDescriptionLocalize, progressSlider,
          pointText, bonusPointText, bonusRoot, MergeStyle, finishedMask)

void TaskPassTaskPropV2::FillCards(SceneObject& parent, const std::vector<int>& taskIDs) {
    // Walks along with the cards, so it relies on getting no more cards than there are IDs.
    auto id = taskIDs.begin();
    for (auto* card : GameUtility::FillWithFirstChild<TaskPassTaskPropV2>(
             parent, static_cast<int>(taskIDs.size())))
        card->ApplyInfo(*id++);
}

void TaskPassTaskPropV2::ApplyInfo(int taskID) {
    const TaskPassQuestDataV2* quest = TaskPassManager::GetTaskPassQuestV2(taskID);
    // An ID without a table row leaves the card as it is.
    if (!quest) return;
    const int target = quest->ConditionInt();
    const bool isPaid = Contains(TaskPassManager::Record().claimedTaskIDList, taskID);
    taskDescriptionLocalize->SetParameterValue("0", std::to_string(target), false);
    // The merge masters' orders bring points in place of coins.
    const bool countsPoints = quest->finishType == TaskPassTaskType::GetGold_6 &&
                              MergeMastersFront::Get().MergeMastersRound();
    taskDescriptionLocalize->SetTerm(quest->GetDisplayTaskDesc() + (countsPoints ? "_Alt" : ""));
    icon.Load(
        *taskPassTaskTypeImage,
        GameUtility::GetAltasSpriteName(quest->GetDisplayTaskIcon(), "UITaskPassTaskTypeImage"), {},
        false);

    // A quest not yet paid has a count of 0, which is raised to 1 so that the card shows the
    // points of the first payment; a count of 3 stays 3.
    const int times = std::max(TaskPassManager::GetTaskPassV2ClaimTimes(taskID), 1);
    pointText->SetText(std::to_string(TaskPassManager::PointsFor(*quest, times)));
    bonusPointText->SetText(std::to_string(quest->score_new));
    SetShown(bonusRoot, quest->IsNormalQuest() && quest->score_new > 0);
    SetShown(MergeStyle, quest->IsMergeQuest());
    SetShown(finishedMask, isPaid);

    progressSlider->TotalNum = static_cast<float>(target);
    // Set before the number, as it decides whether progress may pass the target. For a target of
    // 20, a merge quest may show 26.
    progressSlider->AllowExceedTotalNum = quest->IsMergeQuest();
    progressSlider->SetCurrentNum(
        static_cast<float>(isPaid ? target : GameManager::PlayerData->GetTaskIDProgress(taskID)));
}
