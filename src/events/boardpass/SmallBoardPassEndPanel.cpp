/*
 * Settles a pass that outlived its host: collects the rewards owed, ends the pass, pays them
 * without animation and then shows them. By the time the player sees the panel everything is
 * credited, so closing it early loses nothing.
 */
#include "events/boardpass/SmallBoardPassEndPanel.h"

#include "engine/scene/SceneObject.h"
#include "events/boardpass/SmallBoardPassModel.h"
#include "framework/events/EventComponent.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(SmallBoardPassEndPanel, EXCVStyleUnclaimedRewardPanel, bgTrans, rewardRoot)

namespace {
struct Shape {
    float confirmY, height;
};
constexpr Shape WithRewards{-700, 1500}, WithoutRewards{-500, 1350};
}  // namespace

bool SmallBoardPassEndPanel::CanOpen() {
    return !SmallBoardPassModel::Instance().IsEnded();
}

void SmallBoardPassEndPanel::OnOpen(const Value&) {
    SmallBoardPassModel& pass = SmallBoardPassModel::Instance();
    // Must be read before End, while the pass is still open.
    const std::vector<MergeItemData> rewards = pass.GetRewardsPaidAtTheEnd();
    // Ending comes before paying: CanOpen refuses an ended pass, so a second opening cannot pay
    // again.
    pass.End();
    RewardManager::Instance().AddRewardsWithoutAnim(rewards, "SmallBoardPass UnclaimedReward");
    GameManager::PlayerData->SyncAllItemData();
    GameManager::Event->Fire(CommonEventType::SmallBoardPassEnd);

    EXCVStyleUnclaimedRewardPanel::OnOpen(rewards);
    // Without rewards the reward area is hidden, so the background shrinks from 1500 to 1350 and
    // the button moves up from -700 to -500.
    const Shape shape = rewards.empty() ? WithoutRewards : WithRewards;
    confirmButton->GetTransform().SetAnchoredPosition({0, shape.confirmY});
    bgTrans->SetHeight(shape.height);
    rewardRoot->SetActive(!rewards.empty());
}
