// One level in the list of the royal pass. It shows the level that its row of the table leads to,
// and is reached once the player has left the row's own level behind.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/widgets/lists/ScrollArea.h"

class DelayButton;
class ItemSlot;
class RoyalPassMainMenu;
class Skeleton;
class Slider;
class Text;
struct MergePlayerLevelData;

class RoyalPassColumn : public Component {
public:
    Ref<Text> indexText;
    Ref<Slider> processSlider;
    Ref<Transform> reachedMark;
    Ref<Skeleton> lockSkeleton;  // over the royal reward
    // Left the free reward, right the royal one. A tap on its card claims it, too.
    std::vector<Ref<ItemSlot>> leftItemSlotList, rightItemSlotList;
    Ref<DelayButton> leftRewardButton, rightRewardButton;
    Ref<DelayButton> leftRewardClaimButton, rightRewardClaimButton;
    Ref<SceneObject> leftGetImg, rightGetImg;
    HAS_FIELDS

    void OnInit(RoyalPassMainMenu& menu, const MergePlayerLevelData& row);
    void OnRelease();
    void RefreshLayout(bool skipAnim);

    int GetRowLevel() const;
    bool CanClaimFree() const;
    bool CanClaimRoyal() const;

private:
    bool IsReached() const;
    bool IsBought() const;
    void SetLockSkeleton(bool skipAnim);
    void ClaimFree();
    void ClaimRoyal();

    Ref<RoyalPassMainMenu> royalPassMainMenu;
    const MergePlayerLevelData* data = nullptr;
};

// Its entry in the list, which has a column only while it is near the visible part.
class RoyalScrollColumn : public ScrollColumn {
public:
    RoyalScrollColumn(RoyalPassMainMenu& menu, const MergePlayerLevelData& row);

    std::string ColumnName() const override { return "RoyalPassColumn"; }
    void Spawn(Action<bool> done) override;
    void Unspawn() override;
    void Release() override { Unspawn(); }
    float Refresh(bool skipAnim) override;
    bool CheckSpawnComplete() const override { return !isSpawning; }

private:
    Ref<RoyalPassMainMenu> royalPassMainMenu;
    const MergePlayerLevelData& data;
    bool isSpawning = false;
    Living wish;  // ends when the column is no longer wanted
};
