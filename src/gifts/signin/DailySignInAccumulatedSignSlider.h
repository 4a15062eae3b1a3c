// The track of thirty signed days, with a box at four of them.
#pragma once

#include <array>
#include <vector>

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Image;
class Skeleton;

class DailySignInAccumulatedSignSlider : public Component {
public:
    static constexpr std::array threshold{8, 15, 22, 30};

    Ref<Image> sliderFrontImage;
    // One of each for every box.
    std::vector<Ref<SceneObject>> textGOs;
    std::vector<Ref<Image>> checkImages;
    std::vector<Ref<Skeleton>> boxSkeletons;
    HAS_FIELDS

    void OnInit(int accumulatedDays);
    // `done` runs when the bar stands, and the box that it has reached is open.
    void AnimateTo(int accumulatedDays, Action<> done);
    // The bar jumps over the stretches that the boxes cover.
    static float CalculateFillAmount(int days);

private:
    static float CaculateLerp(int lowKey, int highKey, int key, float low, float high);
    void OpenBox(int days, const Action<>& done);
};
