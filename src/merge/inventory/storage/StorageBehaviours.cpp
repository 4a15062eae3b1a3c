/*
 * Registers what the storage shows over the main board and decides when it may appear. The
 * settlement runs as a popup while the generator storage is enabled, or is called on the way back
 * from the storage; both ways meet in Settle(afterwards), which passes the collected props to
 * RewardManager. The recycling is a single PopupRow, whose filter asks the model whether the panel
 * is due.
 */
#include "merge/inventory/storage/StorageBehaviours.h"

#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "rewards/RewardManager.h"
#include "ui/GameUIComponent.h"

void MergeGeneratorStorageSettlementBehaviour::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    content.Add<MergeGeneratorStorageSettlementBehaviour>();
}

bool MergeGeneratorStorageSettlementBehaviour::Active() const {
    return MergeModel::Instance().IsGeneratorStorageEnabled();
}

void MergeGeneratorStorageSettlementBehaviour::MainBoardPopup() {
    Settle(PopupStep::Begin(Type()).WhenHidden());
}

void MergeGeneratorStorageSettlementBehaviour::Settle(Action<> afterwards) {
    const std::vector<MergeItemData> props =
        MergeModel::Instance().CollectGeneratorStorageRewards();
    // With nothing to hand out no panel opens, so the continuation has to be run here; the popup
    // step begun in MainBoardPopup would otherwise be left waiting.
    if (props.empty()) return afterwards();
    RewardManager& rewards = RewardManager::Instance();
    rewards.AddNeedGetReward(props, "MergeGeneratorStorage");
    rewards.ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, std::move(afterwards));
}

void MergeGeneratorStorageSettlementBehaviour::Settle() {
    Settle([] { TutorialFront::Get().CheckAndShow(MergeGuideType::MergeGuide_55_0); });
}

void MergeStorageSpecialPageBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    // One row serves both triggers, so panel, priority and filter are the same at the main board
    // and after a finished task.
    const PopupRow recycling{.type = ProcessType::MaxLevelGeneratorRecycle,
                             .priority = 3,
                             .panelName = "MergeStorageAutoRecyclePanel",
                             .filters = {[] { return NeedShowAutoRecyclePanel(); }}};
    content.Add<GeneralMainBoardPopupBehaviour>(recycling);
    content.Add<AfterTaskFinishPopupBehaviour>(recycling);
}

// Not over the open storage, whose page would put back what the recycling takes.
bool MergeStorageSpecialPageBehaviours::NeedShowAutoRecyclePanel() {
    return GameManager::UI->IsInMainBoard() &&
           GameManager::Merge->RecentType == MergeComponentType::MainBoard_1 &&
           MergeModel::Instance().GetNeedShowAutoRecyclePanel();
}
