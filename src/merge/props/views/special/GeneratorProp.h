// A cooking instrument. All levels of one share a figure and are its skins: "Oven_4" is a skin of
// "instrument-Oven". One that has none is a plain picture.
#pragma once

#include "merge/props/views/DefaultProp.h"

class Skeleton;
struct MergePropData;

class GeneratorProp : public DefaultProp {
public:
    Ref<Skeleton> skeletonAnim;
    HAS_FIELDS

    static std::string FigureAddress(const MergePropData& row);
    // Shows the figure that was loaded from there in place of the picture, if it has that level.
    static void ShowFigure(const AssetRequest& figure, const MergePropData& row, Skeleton& skeleton,
                           Image& picture);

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
