#include "offers/passes/royal/RoyalPassColumn.h"

#include "engine/draw/Groups.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "offers/passes/royal/RoyalPassMainMenu.h"
#include "player/PlayerDataComponent.h"
#include "player/level/DTMergePlayerLevel.h"
#include "player/rewards/RewardManager.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/ItemSlot.h"
#include "ui/widgets/lists/ScrollArea.h"

FIELDS_OF(RoyalPassColumn, indexText, processSlider, reachedMark, lockSkeleton, leftItemSlotList,
          rightItemSlotList, leftRewardButton, rightRewardButton, leftRewardClaimButton,
          rightRewardClaimButton, leftGetImg, rightGetImg)

namespace {
constexpr const char* Pool = "RoyalPassColumnPool";
constexpr float ColumnHeight = 280;

void Fill(const std::vector<Ref<ItemSlot>>& slots, const std::vector<MergeItemData>& rewards) {
    for (std::size_t i = 0; i < slots.size(); ++i)
        slots[i]->OnInit(i < rewards.size() ? rewards[i] : MergeItemData());
}

void ShowClaimButton(DelayButton& button, bool canClaim) {
    if (canClaim && Motion::IsTweening(button)) return;
    Motion::Kill(button);
    button.GetObject().SetActive(canClaim);
    button.GetTransform().SetScale(1);
    if (!canClaim) return;
    Sequence pulse(button);
    for (const float scale : {1.125f, 0.9375f, 1.125f, 1.0f})
        pulse.Append(Motion::Scale(button, scale, 0.75f));
    pulse.Loops(-1);
}

void ShowClaimed(DelayButton& card, SceneObject& tick, bool isClaimed) {
    tick.SetActive(isClaimed);
    card.GetObject().FindOrAdd<GroupAlpha>().alpha = isClaimed ? 0.5f : 1;
}

void Give(const std::vector<MergeItemData>& rewards, const std::string& source, Action<> arrived) {
    RewardManager& manager = RewardManager::Instance();
    manager.AddNeedGetReward(rewards, source);
    manager.ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, true, std::move(arrived));
    GameManager::Event->Fire(ExpNumRefreshEventArgs{});
}
}  // namespace

void RoyalPassColumn::OnInit(RoyalPassMainMenu& menu, const MergePlayerLevelData& row) {
    royalPassMainMenu = &menu;
    data = &row;
    for (auto& button : {leftRewardButton, leftRewardClaimButton})
        button->OnInit(On(this, &RoyalPassColumn::ClaimFree));
    for (auto& button : {rightRewardButton, rightRewardClaimButton})
        button->OnInit(On(this, &RoyalPassColumn::ClaimRoyal));
    indexText->SetText(std::to_string(row.level + 1));
    Fill(leftItemSlotList, row.RewardItemDataList());
    Fill(rightItemSlotList, row.BattlePassRewardItemDataList());
    RefreshLayout(true);
}

void RoyalPassColumn::OnRelease() {
    data = nullptr;
    for (auto& button : {leftRewardButton, rightRewardButton}) button->OnReset();
    for (auto& button : {leftRewardClaimButton, rightRewardClaimButton}) {
        button->OnReset();
        ShowClaimButton(*button, false);
    }
    for (auto* slots : {&leftItemSlotList, &rightItemSlotList})
        for (auto& slot : *slots) slot->OnRelease();
}

int RoyalPassColumn::GetRowLevel() const {
    return data->level;
}

bool RoyalPassColumn::IsReached() const {
    return data->level < GameManager::PlayerData->GetLevel();
}

bool RoyalPassColumn::IsBought() const {
    return GameManager::PlayerData->GetTargetBPAreaIsBought(RoyalPassMainMenu::AreaOf(data->level));
}

bool RoyalPassColumn::CanClaimFree() const {
    return IsReached() && !GameManager::PlayerData->GetTargetLevelRewardIsClaimed(data->level);
}

bool RoyalPassColumn::CanClaimRoyal() const {
    return IsReached() && IsBought() &&
           !GameManager::PlayerData->GetTargetLevelBPRewardIsClaimed(data->level);
}

void RoyalPassColumn::RefreshLayout(bool skipAnim) {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    processSlider->SetValue(IsReached() ? 1 : 0);
    reachedMark->GetObject().SetActive(IsReached());
    ShowClaimButton(*leftRewardClaimButton, CanClaimFree());
    ShowClaimButton(*rightRewardClaimButton, CanClaimRoyal());
    leftRewardButton->interactable = CanClaimFree();
    rightRewardButton->interactable = CanClaimRoyal();
    ShowClaimed(*leftRewardButton, *leftGetImg, player.GetTargetLevelRewardIsClaimed(data->level));
    ShowClaimed(*rightRewardButton, *rightGetImg,
                player.GetTargetLevelBPRewardIsClaimed(data->level));
    SetLockSkeleton(skipAnim);
}

void RoyalPassColumn::SetLockSkeleton(bool skipAnim) {
    SceneObject& lock = lockSkeleton->GetObject();
    if (!IsBought() || skipAnim) {
        lockSkeleton->ClearTracks();
        lockSkeleton->ResetPose();
        lock.SetActive(!IsBought());
    } else if (lock.IsActiveSelf() && !lockSkeleton->GetCurrent().IsCurrent()) {
        lockSkeleton->PlayClip("active").OnComplete(On(&lock, [&lock] { lock.SetActive(false); }));
    }
}

void RoyalPassColumn::ClaimFree() {
    if (royalPassMainMenu->InAnim() || !CanClaimFree()) return;
    GameManager::PlayerData->SetTargetLevelRewardIsClaimed(data->level);
    RefreshLayout(true);
    Give(data->RewardItemDataList(), "LevelPass_Left",
         On(royalPassMainMenu->Showing(), [menu = royalPassMainMenu] { menu->CheckGuide103(); }));
}

void RoyalPassColumn::ClaimRoyal() {
    if (royalPassMainMenu->InAnim() || !CanClaimRoyal()) return;
    GameManager::PlayerData->SetTargetLevelBPRewardIsClaimed(data->level);
    RefreshLayout(true);
    Give(data->BattlePassRewardItemDataList(), "LevelPass_Right", {});
}

// ---- The entry of the list

RoyalScrollColumn::RoyalScrollColumn(RoyalPassMainMenu& menu, const MergePlayerLevelData& row)
    : ScrollColumn(*menu.scrollArea, ColumnHeight), royalPassMainMenu(&menu), data(row) {}

void RoyalScrollColumn::Spawn(Action<bool> done) {
    if (instance) return done(false);
    if (std::exchange(isSpawning, true)) return;
    const auto take = [this, done](SceneObject& made) {
        isSpawning = false;
        instance = &made;
        made.GetTransform().SetScale(1);
        done(true);
        made.Find<RoyalPassColumn>()->OnInit(*royalPassMainMenu, data);
    };
    GameManager::ObjectPool->Spawn(ColumnName(), Pool, {}, &scrollArea->content->GetObject(),
                                   On(wish, take), On(wish, [this] { isSpawning = false; }));
}

void RoyalScrollColumn::Unspawn() {
    wish.Retire();
    isSpawning = false;
    const Ref<SceneObject> column = std::exchange(instance, nullptr);
    if (!column) return;
    column->Find<RoyalPassColumn>()->OnRelease();
    GameManager::ObjectPool->Unspawn(Pool, *column);
}

float RoyalScrollColumn::Refresh(bool skipAnim) {
    if (instance) instance->Find<RoyalPassColumn>()->RefreshLayout(skipAnim);
    return 0;
}
