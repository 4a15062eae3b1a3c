/*
 * Buys a run of steps of one area at once. CollectAffordableStepsFrom picks the batch; cost, offer
 * and preview each work it out anew, so they agree only while coins and states stay the same.
 * TryOneClickDecorate picks once more and commits, then has the area loaded anew and the rewards
 * shown, and the caller's action comes last.
 */
#include "map/decoration/DecorationOneClickHelper.h"

#include "engine/base/Lists.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/steps/TaskComponent.h"
#include "map/MapDecorationBGPanel.h"
#include "map/decoration/Decorating.h"
#include "map/decoration/DecorationModel.h"
#include "player/PlayerDataComponent.h"
#include "player/items/Summed.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"
#include "services/remote/FirebaseExtension.h"
#include "startup/loading/MergeLoadingPanel.h"
#include "ui/GameUIComponent.h"

namespace DecorationOneClickHelper {
namespace {
using Steps = DecorationModel::Steps;

constexpr float ShortestCover = 1.9f;  // seconds

int CostOf(const Steps& steps) {
    int cost = 0;
    for (const DecorateItem* step : steps) cost += step->Price();
    return cost;
}

// States, coins and rewards change together, so that no save holds one without the others.
bool CommitOneClickRewardsAndSave(const Steps& steps) {
    const int cost = CostOf(steps);
    // A batch of free steps asks for no coins. A refusal returns before any state or reward has
    // changed.
    if (cost > 0 && !GameManager::PlayerData->UseCoin(cost)) return false;
    FirebaseExtension::RecordCoinSpend("Decorate", cost);

    DecorationModel& model = DecorationModel::Instance();
    RewardManager& rewards = RewardManager::Instance();
    std::vector<MergeItemData> props;
    for (const DecorateItem* step : steps) {
        // The earlier step may be in this same batch. In the table's order it has just been set to
        // Decorated and moves on to ChangedAgain here; in the reverse order Decorated would
        // overwrite that.
        if (step->extraChangeDecorateItem > 0)
            model.SetDecorationType(step->extraChangeDecorateItem, DecorationState::ChangedAgain);
        model.SetDecorationType(step->ID, DecorationState::Decorated);
        for (const MergeItemData& item : step->RewardItemDataList()) {
            if (item.IsMergeProp()) {
                props.push_back(item);
            } else {
                rewards.AddNeedGetReward(item, "DecorationStep");
            }
        }
        GameManager::Firebase->RecordMessageByEvent("DecorateItem_Completed",
                                                    {{"DecorateItemID", step->ID}});
    }
    // Props of all steps are added up first: two steps that give 2 of the same prop each make one
    // entry of 4.
    rewards.AddNeedGetReward(Summed(props), "DecorationStep");
    GameManager::Event->Fire(StarNumRefreshEventArgs{});
    return true;
}

void ReloadArea() {
    if (auto* map = MapDecorationBGPanel::Find()) map->ChangeDecorationArea();
}

void ReloadAreaBehind(MergeLoadingPanel& cover) {
    cover.RegisterOnCoverComplete([] { ReloadArea(); });
    const auto mayOpen = On(cover.Showing(), [&cover] {
        cover.RegisterCheckFinishAction(MapDecorationBGPanel::AreaIsLoaded());
    });
    // This check never reports ready, so the cover stays shut until ShortestCover is over and
    // mayOpen registers the one that asks for the loaded area.
    cover.RegisterCheckFinishAction([](bool& isReady) { isReady = false; });
    GameManager::Task->AddDelayTriggerTask(ShortestCover, mayOpen);
}
}  // namespace

// Stops at the first step that is too dear, even if a later one is cheaper. With 100 coins and
// prices 50, 70 and 30, the first leaves 50, the second would leave -20, and the batch is the
// first alone. Exactly 0 coins left is still enough. If the area's list lacks the given step, the
// batch is empty.
Steps CollectAffordableStepsFrom(const DecorateItem& fromItem) {
    const Steps area = DecorationModel::StepsOf(fromItem.Belong);
    int coins = GameManager::PlayerData->GetCoinNum();
    Steps batch;
    for (auto step = std::ranges::find(area, fromItem.ID, &DecorateItem::ID); step != area.end();
         ++step) {
        if (DecorationModel::Instance().IsDecorated((*step)->ID)) continue;
        coins -= (*step)->Price();
        if (coins < 0) break;
        batch.push_back(*step);
    }
    return batch;
}

int GetOneClickCost(const DecorateItem& fromItem) {
    return CostOf(CollectAffordableStepsFrom(fromItem));
}

bool CanShowOneClick(const DecorateItem& fromItem) {
    return std::ssize(CollectAffordableStepsFrom(fromItem)) >= ShowOneClickMinStepCount;
}

std::vector<MergeItemData> CollectPreviewRewardsFrom(const DecorateItem& fromItem) {
    std::vector<MergeItemData> rewards;
    for (const DecorateItem* step : CollectAffordableStepsFrom(fromItem))
        AddAll(rewards, step->RewardItemDataList());
    std::erase_if(rewards, [](const MergeItemData& item) { return item.itemNum == 0; });
    return Summed(rewards);
}

void TryOneClickDecorate(const DecorateItem& fromItem, Action<> onComplete) {
    const Steps steps = CollectAffordableStepsFrom(fromItem);
    if (steps.empty() || !CommitOneClickRewardsAndSave(steps)) {
        Decorating::GiveUp();
        return onComplete();
    }
    // Runs once the new look is in view, with or without a curtain. The star box and the finished
    // area wait until the rewards have been shown.
    const Action<> finish = Always([onComplete] {
        Decorating::ShowRewards(Always([onComplete] {
            GameManager::PlayerData->CheckStarTreasureBoxRewardAndAreaFinished_OneClick();
            onComplete();
        }));
    });
    const auto covered = Always([finish](MergeLoadingPanel& cover) {
        ReloadAreaBehind(cover);
        cover.onHideCompleteAction.Append(finish);
    });
    const auto uncovered = Always([finish] {
        ReloadArea();
        finish();
    });
    GameManager::UI->ShowUIFormWithGlobalMask<MergeLoadingPanel>(covered, uncovered);
}

}  // namespace DecorationOneClickHelper
