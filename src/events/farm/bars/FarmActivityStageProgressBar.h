// The first skin of the farm's stage bar: a row with a chest for each stage.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "events/farm/bars/FarmStageBar.h"
#include "events/kit/scene/BoardPiece.h"

class DelayButton;
class Image;
class SceneObject;
class Transform;
class UISingleItem;

// The chest of a finished stage is pale and ticked.
class FarmActivityChest : public Component {
public:
    Ref<Image> chestImg;
    Ref<SceneObject> finishedMark;
    HAS_FIELDS

    void SetFinished(bool isFinished);
};

// A tap on a chest that is still to be won shows its rewards in a bubble.
class FarmActivityChestDisplayArea : public BoardPiece {
public:
    std::vector<Ref<FarmActivityChest>> chests;
    std::vector<Ref<DelayButton>> chestBtns;
    Ref<Transform> contentRoot;
    Vector2 highLevelChestDisplayerRef{-350, 0};  // where `contentRoot` stands in the later stages
    Ref<Transform> rewardItemDisplayArea;
    std::vector<Ref<UISingleItem>> rewardItems;
    Ref<DelayButton> rewardItemDisplayAreaBg;  // closes the bubble
    HAS_FIELDS

    void RefreshChestsStatus();
    void ResetPos();

    void OnInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

private:
    void OnChestButtonClicked(int stage);
    void ShowRewards(bool show);
};

class FarmActivityStageProgressBar : public FarmStageBar {
public:
    Ref<FarmActivityChestDisplayArea> chestDisplayArea;
    HAS_FIELDS

    Image* CompletedChest() const override;

protected:
    void ShowStage() override;
    void Celebrate(Action<> next) override;
};
