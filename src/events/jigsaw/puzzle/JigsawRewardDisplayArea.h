// The strip with one chest for each stage. A tap on a chest that is still to come shows what it holds.
#pragma once

#include <vector>

#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class DelayButton;
class Image;
class Text;
class UISingleItem;

class JigsawRewardChest : public Component {
public:
    enum class State { Finished, Current, Coming };

    Ref<DelayButton> button;
    Ref<Image> chestImg;
    Ref<SceneObject> finishedMark, normalBg, highlightBg;
    Ref<Text> puzzleText, stageText;
    HAS_FIELDS

    void Show(int stage, State state);
};

class JigsawRewardDisplayArea : public Component {
public:
    std::vector<Ref<JigsawRewardChest>> chests;  // stage 1 first
    Ref<Transform> contentRoot;
    Vector2 highLevelChestDisplayerRef{-350, 0};  // its place while the later stages are shown
    // The bubble with a chest's rewards, and what closes it.
    Ref<Transform> rewardItemDisplayArea;
    std::vector<Ref<UISingleItem>> rewardItems;
    Ref<DelayButton> rewardItemDisplayAreaBg;
    HAS_FIELDS

    void OnInit();
    void OnRelease();
    void RefreshChestsStatus();
    // Brings the chest of `stage` into view.
    void SlideTo(int stage, bool animate);

private:
    void OnChestButtonClicked(int stage);
    void ShowRewards(bool isShown);
};
