/*
 * Switches a cloud between two still pictures and a breaking figure, with at most one of the three
 * active at a time.
 */
#include "merge/props/views/effects/SquareCloud.h"

#include "engine/draw/Image.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"

FIELDS_OF(SquareCloud, staticImage, cornerImage, figure)

void SquareCloud::SetToStaticImage(bool isInCorner) {
    staticImage->GetObject().SetActive(!isInCorner);
    cornerImage->GetObject().SetActive(isInCorner);
    figure->GetObject().SetActive(false);
}

void SquareCloud::BreakCloud(Action<> broken) {
    staticImage->GetObject().SetActive(false);
    cornerImage->GetObject().SetActive(false);
    figure->GetObject().SetActive(true);
    figure->PlayClip("broken").OnComplete(On(this, [this, broken] {
        // The figure is off before the caller's action runs.
        figure->GetObject().SetActive(false);
        broken();
    }));
}
