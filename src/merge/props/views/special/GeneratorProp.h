// A cooking instrument. All levels of one share a figure and are its skins: "Oven_4" is a skin of
// "instrument-Oven". One that has none is a plain picture.
#pragma once

#include "merge/props/views/DefaultProp.h"

class Skeleton;

class GeneratorProp : public DefaultProp {
public:
    Ref<Skeleton> skeletonAnim;
    HAS_FIELDS

    void Initialize(PropLogic& propLogic) override;
    void OnRelease() override;
    void SetGray(float) override {}

    void SetToEmpty() override;
    void SetToOccupied(bool onlyUpdateUselessMark) override;
    void SetToCooking(float progress, bool forceStartCooking) override;
    void SetToFinished() override;

private:
    void TakeFigure(const AssetRequest& answer);
    void TakeExtraEffect(const AssetRequest& answer);
    void Show(const std::string& clip);
    bool HoldsUselessMaterials() const;

    AssetRequest skeletonDataHandle, extraCookingEffectHandle;
    Ref<SceneObject> extraCookingEffect;  // named by its row; seen while it cooks
    std::string shownClip;
};
