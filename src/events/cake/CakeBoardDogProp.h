// The dog of the cake board. It waits for the treat of its stage, and then hands out that stage's
// rewards, one for each tap. Its state is the model's.
#pragma once

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "merge/props/views/marks/LockedChestPropGuide.h"
#include "merge/props/views/special/RewardHolderProps.h"
#include "ui/widgets/ImageSlot.h"

class Image;
class PropLogic;
class SceneObject;
class Skeleton;
struct MergeItemData;

class CakeBoardDogProp : public RewardHolder {
public:
    Ref<Skeleton> spineAnim;  // its clips: idle, down, idle2, up
    HAS_FIELDS

    void Initialize(PropLogic& propLogic) override;
    void OnDragStart() override;
    bool OnClick() override;
    void OnChestOpen() override;
    void ShowBubble() override;

private:
    void HandOutReward();
    void LoadFigure();
    void RefreshSkin();
    // The key's bubble while it waits, the mark while it gives.
    void RefreshUI();

    Ref<LockedChestPropGuide> lockedChestPropGuide;
    Ref<SceneObject> generatorMarkObj;
    bool isBasicSkin = true;
};

// A key bubble that shows its key a second time, on an apron.
class CakeApronLockedChest : public LockedChestPropGuide {
public:
    Ref<Image> apronImage;
    HAS_FIELDS

    void OnInit(const MergeItemData& key) override;
    void ResetImage(const MergeItemData& key) override;

private:
    ImageSlot apronPicture;
};
