// The silver dish in the order bar: how many orders of this wave are served, and beside it the gold
// dish, which fills wave by wave. A tap opens OrderSingleWaveV2Panel.
#pragma once

#include "merge/orders/units/MergeBarUnit.h"

class DelayButton;
class Image;
class RectMaskSlider;
class Text;

class GoldDishSlider : public Component {
public:
    Ref<Image> fillImage;
    HAS_FIELDS

    void SetProgress(int waves);  // 0 to 5; any other number changes nothing
};

class OrderSingleWaveRewardUnit : public MergeBarUnit {
public:
    Ref<DelayButton> button;
    Ref<RectMaskSlider> progressSlider;
    Ref<Text> progressText;
    Ref<GoldDishSlider> goldDishSlider;
    Ref<SceneObject> normalObj;
    Ref<SceneObject> comingSoonObj;  // waves rest while the merge masters play
    Ref<Transform> silverDishTrans, goldDishTrans;
    Ref<SceneObject> stageCompFlagSpine;
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;
    void OnRefresh() override;
    void OnUnspawn() override;

private:
    void OnButtonClick();
};

// "3/7" and its bar, of the wave that the player is in. False for one that has no reward.
bool ShowWaveProgress(RectMaskSlider& slider, Text& text);
