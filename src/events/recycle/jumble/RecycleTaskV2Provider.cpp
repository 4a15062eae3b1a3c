/*
 * Makes the stall's next task for the standard provider: the empty squares set how many props it
 * asks for, and the last completed round sets their value range. An empty task means none could be
 * made, and the model then tries again later.
 */
#include "events/recycle/jumble/RecycleTaskV2Provider.h"

#include <algorithm>

#include "events/recycle/jumble/RecycleTaskV2Model.h"
#include "framework/core/DryRun.h"
#include "merge/board/MergeComponent.h"
#include "merge/inventory/PropsIngrediantManager.h"

bool RecycleTaskV2TaskDefinition::IsValid() const {
    // One bad target spoils the whole task.
    return !Targets.empty() && std::ranges::all_of(Targets, [](const MergeItemData& target) {
        return target.itemID > 0 && target.itemNum > 0;
    });
}

RecycleTaskV2TaskDefinition DisabledRecycleTaskV2Provider::CreateStage2Task(
    const RecycleTaskV2Context&) {
    const RecycleTaskV2Model& sale = RecycleTaskV2Model::Instance();
    if (!RecycleTaskV2Model::IsOnMainBoard()) return {};
    const RecycleTaskV2Config* round = sale.GetCurrentRoundConfig();
    if (!round) {
        DryRun::Tell("生成失败: 当前 Model 没有有效的轮次配置");
        return {};
    }
    const int emptySquares = GameManager::Merge->GetEmptySquareNum();
    const int count = TargetCountFor(emptySquares);
    DryRun::Tell("正式参数来源: emptySquareNum={0}, targetNum={1}, configValueRange=[{2}, {3}]",
                 emptySquares, count, round->valueMin, round->valueMax);
    // The targets now on offer are passed along, so the model must not clear them before it asks
    // for a replacement.
    const auto found = PropsIngrediantManager::Instance().PrepareRecycleTaskV2QuestTargets(
        count, round->valueMin, round->valueMax, sale.GetStage2TargetIDs());
    RecycleTaskV2TaskDefinition task;
    if (found)
        for (int propID : found->propIDs)
            task.Targets.push_back(MergeItemData::FromSinglePropID(propID));
    return task;
}
