/*
 * Picks the scene, skin and starting place for the pass's chest panels and leaves the show itself
 * to the base panels. Both Enter methods look up the open main menu, have it hide the chest that
 * stands there and start the panel's chest from that spot. Without an open menu the panels still
 * enter, only without this hand-over.
 */
#include "offers/passes/task/screens/TaskPassChestScreens.h"

#include "ads/limits/AdsStateManager.h"
#include "engine/motion/Skeleton.h"
#include "offers/passes/task/TaskPassManager.h"
#include "offers/passes/task/screens/TaskPassColumns.h"
#include "offers/passes/task/screens/TaskPassMainMenuV2.h"
#include "offers/passes/task/screens/TaskPassTaskAreaHorizontalV2.h"

namespace {
constexpr ChestScene EndlessChest{"open1", nullptr, 0.65f, -1, ChestTitle::AfterRewards, "idle1"};
constexpr ChestScene QuestChest{"open", "idle_open", 0.65f, -1, ChestTitle::AfterRewards, "idle"};
constexpr ChestScene BonusChest{.open = "open",
                                .rewards = 0.65f,
                                .effect = -1,
                                .title = ChestTitle::AfterRewards,
                                .arrival = "idle",
                                .jump = 0.5f,
                                .vanishes = true};
}  // namespace

TaskPassEndlessChestRewardPanel::TaskPassEndlessChestRewardPanel()
    : ClaimChestPanel(EndlessChest) {}

void TaskPassEndlessChestRewardPanel::Enter() {
    const auto* menu = TaskPassMainMenuV2::FindOpen();
    column = menu ? menu->GetEndlessChestScript() : nullptr;
    // The column is null when the menu is closed or the chest is scrolled far out of sight; the
    // start then stays where it was.
    if (column) chestStartTransRef->SetPosition(column->HideChestForRewardPanel());
    ClaimChestPanel::Enter();
}

void TaskPassEndlessChestRewardPanel::OnHide(bool quickHide, Action<> onHideComplete,
                                             Action<> onBlackBgHideStart) {
    if (column) column->ResumeChestFromRewardPanel();
    ClaimChestPanel::OnHide(quickHide, std::move(onHideComplete), std::move(onBlackBgHideStart));
}

TaskPassDailyProgressChestRewardPanelV2::TaskPassDailyProgressChestRewardPanelV2()
    : AdDoubledChestPanel(ownScene, "DoubleTaskPassDailyProgressChest", "TaskPass_EnergyBoxAD") {}

void TaskPassDailyProgressChestRewardPanelV2::Enter() {
    // Asked once and kept, since the scene, the skin, the hidden chest and AllowsAd must all agree
    // on one chest.
    isBonusChest = TaskPassManager::Instance().ConsumePendingChestFlySource() ==
                   TaskPassManager::TaskPassChestFlySource::BonusPointV2;
    // Chosen before the base's Enter runs, because the constructor could not yet know which chest
    // it would be.
    ownScene = isBonusChest ? BonusChest : QuestChest;
    chest->SetSkin(isBonusChest ? "violet" : "blue");
    if (const auto* menu = TaskPassMainMenuV2::FindOpen()) {
        TaskPassTaskAreaHorizontalV2& strip = *menu->taskPassTaskAreaHorizontal;
        chestStartTransRef->SetPosition(strip.HideChestAndGetChestPosition(isBonusChest));
    }
    AdDoubledChestPanel::Enter();
}

bool TaskPassDailyProgressChestRewardPanelV2::AllowsAd() const {
    // The bonus chest is never doubled, whatever the ad limits say.
    return !isBonusChest && AdsStateManager::AllowTaskPassProgressChest();
}
